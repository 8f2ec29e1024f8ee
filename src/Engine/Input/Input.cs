namespace Kel.Engine;

/// <summary>
/// Mouse, keys and text. Everything passes through one queue, so nothing between two frames is lost, and every press
/// ends in exactly one release, also when the window loses the focus.
/// </summary>
public static class Input
{
    private static readonly Queue<InputEvent> Queued = [];
    private static readonly List<InputEvent> Current = [];
    private static readonly HashSet<Key> HeldKeys = [];
    private static readonly bool[] HeldButtons = new bool[3];

    /// <summary>All that happened since the last frame, in order.</summary>
    public static ListView<InputEvent> Events => new(Current);

    /// <summary>
    /// In interface units with y up: the window's centre is (640, 360), whatever its size. A window that isn't 16:9
    /// reaches beyond 0 to 1280 or 0 to 720.
    /// </summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>This frame's notches of the wheel; positive is away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>When mouse or keys were last touched, on the clock of <see cref="Time.Now"/>.</summary>
    public static double LastTouched { get; private set; }

    /// <summary>
    /// The caret of the field that takes text, as its lower end and its height; null while none does.
    /// </summary>
    public static (Vector2 Position, float Height)? TextCaret { get; private set; }

    /// <summary>A field takes the keys, so they steer nothing.</summary>
    public static bool IsTyping => TextCaret is not null;

    /// <summary>This frame's key came too soon to be meant (see <see cref="Newcomers"/>), and does nothing.</summary>
    public static bool IsKeyIgnored { get; internal set; }

    /// <summary>A stick's deflection, added to the keys' axes.</summary>
    public static Vector2 Stick { get; set; }

    /// <summary>-1 to 1, from A and D or the arrows.</summary>
    public static float Horizontal =>
        Axis(Stick.X, IsHeld(Key.A) || IsHeld(Key.Left), IsHeld(Key.D) || IsHeld(Key.Right));

    /// <summary>-1 to 1, from S and W or the arrows.</summary>
    public static float Vertical => Axis(Stick.Y, IsHeld(Key.S) || IsHeld(Key.Down), IsHeld(Key.W) || IsHeld(Key.Up));

    /// <summary>Queues an event for the next frame.</summary>
    public static void Post(InputEvent input) => Queued.Enqueue(input);

    public static bool IsHeld(Key key) => HeldKeys.Contains(key);

    public static bool IsHeld(PointerButton button) => HeldButtons[(int)button];

    /// <summary>The key went down since the last frame, however briefly.</summary>
    public static bool WasPressed(Key key) => Happened(InputKind.KeyDown, key, default);

    public static bool WasReleased(Key key) => Happened(InputKind.KeyUp, key, default);

    public static bool WasPressed(PointerButton button) => Happened(InputKind.Press, Key.None, button);

    public static bool WasReleased(PointerButton button) => Happened(InputKind.Release, Key.None, button);

    /// <summary>Takes a key's press out of this frame, so that nobody who comes later acts on it too.</summary>
    public static void Consume(Key key)
    {
        for (int i = 0; i < Current.Count; i++)
        {
            if (Current[i].Kind == InputKind.KeyDown && Current[i].Key == key)
                Current[i] = Current[i] with { Key = Key.None };
        }
    }

    /// <summary>
    /// Asks for text, with the input method's candidates beside the caret. Call it again when the caret moves.
    /// </summary>
    public static void BeginText(Vector2 caret, float height) => TextCaret = (caret, height);

    public static void EndText() => TextCaret = null;

    internal static void BeginFrame()
    {
        Current.Clear();
        Wheel = 0;
        IsKeyIgnored = false;
        while (Queued.TryDequeue(out InputEvent input)) Apply(input);
        if (Current.Count > 0) LastTouched = Time.Now;
    }

    internal static void Clear()
    {
        Queued.Clear();
        Current.Clear();
        HeldKeys.Clear();
        Array.Clear(HeldButtons);
        Pointer = default;
        Stick = default;
        Wheel = 0;
        LastTouched = 0;
        IsKeyIgnored = false;
        TextCaret = null;
    }

    private static void Apply(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Move:
                Pointer = input.Position;
                break;
            case InputKind.Press or InputKind.Release:
                bool down = input.Kind == InputKind.Press;
                if (IsHeld(input.Button) == down) return;

                HeldButtons[(int)input.Button] = down;
                Pointer = input.Position;
                break;
            case InputKind.Wheel:
                Wheel += input.Wheel;
                break;
            case InputKind.KeyDown:
                HeldKeys.Add(input.Key);
                break;
            case InputKind.KeyUp when !HeldKeys.Remove(input.Key):
                return;
            case InputKind.FocusLost:
                Current.Add(input with { Position = Pointer });
                foreach (Key key in HeldKeys.ToArray()) Apply(InputEvent.KeyUp(key));
                foreach (PointerButton button in Enum.GetValues<PointerButton>())
                    Apply(InputEvent.Release(Pointer, button));
                return;
        }

        Current.Add(input with { Position = Pointer });
    }

    private static bool Happened(InputKind kind, Key key, PointerButton button)
    {
        foreach (InputEvent input in Current)
        {
            if (input.Kind == kind && input.Key == key && input.Button == button && !input.IsRepeat) return true;
        }

        return false;
    }

    private static float Axis(float stick, bool less, bool more) =>
        Math.Clamp(stick + (IsTyping ? 0 : (more ? 1 : 0) - (less ? 1 : 0)), -1, 1);
}
