namespace Kel.Engine;

public enum InputKind { Move, Press, Release, Wheel, KeyDown, KeyUp, Text, Composition, FocusLost }

public enum PointerButton { Left, Right, Middle }

/// <summary>One thing that the player, or the robot, did.</summary>
public readonly record struct InputEvent(InputKind Kind)
{
    /// <summary>Where the pointer is, in the units of <see cref="Input.Pointer"/>.</summary>
    public Vector2 Position { get; init; }

    public PointerButton Button { get; init; }

    /// <summary>Notches; positive is away from the player.</summary>
    public float Wheel { get; init; }

    /// <summary>By its place on the keyboard, so that WASD lie together in every layout.</summary>
    public Key Key { get; init; }

    /// <summary>The letter that the key has in the player's layout. Shortcuts such as copying go by that.</summary>
    public Key Letter { get; init; }

    public KeyModifiers Modifiers { get; init; }

    /// <summary>The key went down again only because it is held.</summary>
    public bool IsRepeat { get; init; }

    /// <summary>What was typed, or all that the input method is composing (empty when it has ended).</summary>
    public string Text { get; init; } = "";

    /// <summary>The caret's place in the composition.</summary>
    public int Caret { get; init; }

    public static InputEvent Move(Vector2 position) => new(InputKind.Move) { Position = position };

    public static InputEvent Press(Vector2 position, PointerButton button = PointerButton.Left) =>
        new(InputKind.Press) { Position = position, Button = button };

    public static InputEvent Release(Vector2 position, PointerButton button = PointerButton.Left) =>
        new(InputKind.Release) { Position = position, Button = button };

    public static InputEvent Scroll(float notches) => new(InputKind.Wheel) { Wheel = notches };

    public static InputEvent KeyDown(Key key, KeyModifiers modifiers = default) =>
        new(InputKind.KeyDown) { Key = key, Letter = key, Modifiers = modifiers };

    public static InputEvent KeyUp(Key key) => new(InputKind.KeyUp) { Key = key };

    public static InputEvent Typed(string text) => new(InputKind.Text) { Text = text };

    public static InputEvent Composing(string text, int caret) =>
        new(InputKind.Composition) { Text = text, Caret = caret };
}
