namespace Kel.Engine;

/// <summary>
/// What has just come onto the screen. No key can have been meant for it, nor a press if it has come unasked: the hand was on
/// its way to what lay there before. And Enter struck twice is one answer.
/// </summary>
public static class Newcomers
{
    private const double NewFor = 0.4;

    private static readonly List<Newcomer> Known = [];

    private static double _answeredUntil;

    static Newcomers() => FrameLoop.Resetting += () =>
    {
        Known.Clear();
        _answeredUntil = 0;
    };

    /// <summary>It has just come, or asks something else from now on.</summary>
    /// <param name="isUnasked">Others have sent it, or the game by itself.</param>
    public static void Add(SceneObject newcomer, bool isUnasked)
    {
        Known.RemoveAll(static known => known.Until <= Time.Now);
        Known.Add(new Newcomer(newcomer, isUnasked, Time.Now + NewFor));
    }

    /// <summary>Whether the key of this frame is meant for that button or field. If not, it is ignored.</summary>
    /// <param name="isWritten">The player has just typed what it sends.</param>
    internal static bool Admits(HitArea control, bool isWritten = false)
    {
        bool isEnter = Input.WasPressed(Key.Enter) || Input.WasPressed(Key.KeypadEnter);
        bool isSecond = isEnter && !control.Rapid && Time.Now < _answeredUntil;
        Input.IsKeyIgnored = !isWritten && (isSecond || IsIn(control, unaskedOnly: false));
        if (isEnter && !Input.IsKeyIgnored) _answeredUntil = Time.Now + NewFor;
        return !Input.IsKeyIgnored;
    }

    internal static bool TakesNoPress(HitArea? control) => control is not null && IsIn(control, unaskedOnly: true);

    private static bool IsIn(HitArea control, bool unaskedOnly)
    {
        foreach (Newcomer known in Known)
        {
            if (Time.Now < known.Until
                && (known.IsUnasked || !unaskedOnly)
                && known.Object.Exists()
                && control.Object.IsWithin(known.Object))
            {
                return true;
            }
        }

        return false;
    }

    private readonly record struct Newcomer(SceneObject Object, bool IsUnasked, double Until);
}
