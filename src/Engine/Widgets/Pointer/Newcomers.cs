namespace Kel.Engine;

/// <summary>
/// What has just come onto the screen. No key can have been meant for it, nor a press if it has come unasked: the hand was on
/// its way to what lay there before.
/// </summary>
public static class Newcomers
{
    private const double NewFor = 0.4;

    private static readonly List<Newcomer> Known = [];

    static Newcomers() => FrameLoop.Resetting += Known.Clear;

    /// <summary>It has just come, or asks something else from now on.</summary>
    /// <param name="isUnasked">Others have sent it, or the game by itself.</param>
    public static void Add(SceneObject newcomer, bool isUnasked)
    {
        Known.RemoveAll(static known => known.Until <= Time.Now);
        Known.Add(new Newcomer(newcomer, isUnasked, Time.Now + NewFor));
    }

    internal static bool TakesNoKey(HitArea control) => IsIn(control, unaskedOnly: false);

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
