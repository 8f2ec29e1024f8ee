namespace Kel.Engine;

/// <summary>
/// Tweens made in code. Each starts from the value that it finds at its first step, and slows down towards its end.
/// </summary>
public static class Motions
{
    private static readonly List<Motion> Running = [];

    static Motions()
    {
        FrameLoop.Add(FramePhase.Tweens, Step);
        FrameLoop.Resetting += Running.Clear;
    }

    public static Motion Value(Func<float> get, Action<float> set, float to, float seconds) =>
        Start(get, set, to, seconds, float.Lerp);

    /// <summary>Counts a whole number up or down; the last value is exactly <paramref name="to"/>.</summary>
    public static Motion Number(Func<long> get, Action<long> set, long to, float seconds) =>
        Start(get, set, to, seconds, (from, end, share) => share == 1 ? end : from + (long)(((double)end - from) * share));

    public static Motion Move(SceneObject target, Vector3 to, float seconds) =>
        Start(() => target.Position, value => target.Position = value, to, seconds, Vector3.Lerp).BoundTo(target);

    public static Motion MoveLocal(SceneObject target, Vector3 to, float seconds) =>
        Start(() => target.LocalPosition, value => target.LocalPosition = value, to, seconds, Vector3.Lerp).BoundTo(target);

    public static Motion Scale(SceneObject target, Vector3 to, float seconds) =>
        Start(() => target.LocalScale, value => target.LocalScale = value, to, seconds, Vector3.Lerp).BoundTo(target);

    public static Motion Fill(Sprite sprite, float to, float seconds) =>
        Value(() => sprite.FillAmount, value => sprite.FillAmount = value, to, seconds).BoundTo(sprite);

    public static Motion Fade(Area area, float to, float seconds) =>
        Value(() => area.Alpha, value => area.Alpha = value, to, seconds).BoundTo(area);

    /// <summary>A motion that moves nothing: a timer that can be paused.</summary>
    public static Motion After(float seconds, Action completed) => Add(new Motion(seconds, null, null)).Then(completed);

    public static void Pause(object target) => ForEachOf(target, motion => motion.IsPaused = true);

    public static void Resume(object target) => ForEachOf(target, motion => motion.IsPaused = false);

    public static void Kill(object target) => ForEachOf(target, motion => motion.Kill());

    private static Motion Start<T>(Func<T> get, Action<T> set, T to, float seconds, Func<T, T, float, T> mix)
    {
        T from = to;
        return Add(new Motion(seconds, () => from = get(), share => set(mix(from, to, share))));
    }

    private static Motion Add(Motion motion)
    {
        Running.Add(motion);
        return motion;
    }

    private static void ForEachOf(object target, Action<Motion> action)
    {
        foreach (Motion motion in Running)
            if (target.Equals(motion.Target)) action(motion);
    }

    private static void Step()
    {
        // Motions that a callback starts take their first step in the next frame.
        for (int i = 0, count = Running.Count; i < count; i++)
        {
            try
            {
                Running[i].Step();
            }
            catch (Exception error)
            {
                Running[i].Kill();
                Faults.Report($"A tween of {Running[i].Target}", error);
            }
        }

        Running.RemoveAll(static motion => !motion.IsAlive);
    }
}
