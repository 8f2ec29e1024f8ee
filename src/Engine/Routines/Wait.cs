namespace Kel.Engine;

/// <summary>Something that a routine can yield to sleep until it is done.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

internal enum RoutineMoment { Frame, FixedStep, EndOfFrame }

/// <summary>
/// What a routine yields to wait. It can also yield null (the next frame), another iterator (run in place), or an
/// <see cref="IWaitable"/> such as another routine. A wait holds no progress, so any number of routines may share it.
/// </summary>
public sealed class Wait
{
    /// <summary>After this frame was drawn.</summary>
    public static readonly Wait EndOfFrame = new(RoutineMoment.EndOfFrame, 0);

    /// <summary>After the next fixed step.</summary>
    public static readonly Wait FixedStep = new(RoutineMoment.FixedStep, 0);

    private Wait(RoutineMoment moment, float duration) => (Moment, Duration) = (moment, duration);

    public float Duration { get; }

    internal RoutineMoment Moment { get; }

    /// <summary>Seconds of scaled game time; 0 is the next frame.</summary>
    public static Wait Seconds(float seconds) => new(RoutineMoment.Frame, seconds);

    /// <summary>The first later frame in which the condition holds.</summary>
    public static IWaitable Until(Func<bool> condition) => new Condition(condition);

    private sealed class Condition(Func<bool> holds) : IWaitable
    {
        public bool IsDone => holds();
    }
}
