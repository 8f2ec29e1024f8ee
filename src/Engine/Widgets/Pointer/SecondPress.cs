namespace Kel.Engine;

/// <summary>
/// Keeps a press from what it wasn't meant for. People double-click, and press again when nothing seems to happen; by then
/// the answer may be there, with something else under the pointer. So a double click is one click, unless the control is
/// <see cref="HitArea.Rapid"/>, and what has just come takes no press at first, unless it is what the last press was for.
/// </summary>
internal static class SecondPress
{
    /// <summary>A hand trembles this far.</summary>
    private const float SameSpot = 12;

    private const double NewFor = 0.4;

    /// <summary>A stray walk ends an errand, and nobody is in a hurry to begin one. Cards follow each other after a second.</summary>
    private const double GroundIsNewFor = 1.2;

    private static Aim? _asked;
    private static Aim _there;
    private static Vector2 _pointer;
    private static Vector2 _changedAt;
    private static double _newUntil;
    private static bool _isPaused;

    public static bool IsTooSoon =>
        !_isPaused && Time.Now < _newUntil && _there != _asked && Vector2.Distance(_pointer, _changedAt) < SameSpot;

    public static void Reset()
    {
        _asked = null;
        _there = default;
        _newUntil = 0;
        _isPaused = true;
    }

    /// <summary>What is under the pointer has been pressed.</summary>
    public static void Begin()
    {
        _asked = _there;
        _isPaused = false;
    }

    /// <summary>The control does what it did when it was pressed. What was blank then has only been filled in.</summary>
    public static bool IsStillFor(HitArea pressed)
    {
        Aim now = Aim.At(pressed);
        return now == _asked || now with { Caption = default } == _asked;
    }

    /// <summary>The press has become a click. Unless it is rapid, the control takes no other half of a double click.</summary>
    public static void End(HitArea clicked)
    {
        // Fields and sliders hear presses, not clicks.
        if (clicked.Rapid || !clicked.IsListenedTo) return;

        _asked = null;
        _changedAt = _pointer;
        _newUntil = Time.Now + NewFor;
    }

    /// <summary>Until the next press, things may glide past under the pointer: the player scrolls them.</summary>
    public static void Pause() => _isPaused = true;

    /// <summary>Takes in what is under the pointer now.</summary>
    public static void Watch(Vector2 pointer, HitArea? under)
    {
        if (_asked is { IsOnScreen: false }) _asked = null;
        Aim there = Aim.At(under);
        if (there != _there && !HasMovedOff(pointer))
        {
            _changedAt = pointer;
            _newUntil = Time.Now + (under is null ? GroundIsNewFor : NewFor);
        }

        _there = there;
        _pointer = pointer;
    }

    /// <summary>The pointer has moved on to something else, and where it was nothing has changed.</summary>
    private static bool HasMovedOff(Vector2 pointer) =>
        Vector2.Distance(pointer, _pointer) >= SameSpot
        || (pointer != _pointer && Aim.At(WidgetScreen.HitTest(_pointer)) == _there);
}
