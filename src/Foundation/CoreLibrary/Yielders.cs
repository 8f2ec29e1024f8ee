namespace Kel;

/// <summary>Shared waits, so that a routine that waits makes no garbage.</summary>
public static class Yielders
{
    private const double SameWithin = 0.00001;

    /// <summary>False makes a new timed wait for every request.</summary>
    public static bool Enabled = true;

    public static int _internalCounter;

    // Keyed by the duration in steps of the tolerance; a match may lie in a neighbouring step.
    private static readonly Dictionary<long, Wait> _waitForSecondsYielders = new(100);

    public static Wait WaitForEndOfFrame()
    {
        _internalCounter++;
        return Wait.EndOfFrame;
    }

    /// <summary>Seconds of game time; 0 is the next frame.</summary>
    public static Wait WaitForSeconds(float seconds)
    {
        _internalCounter++;
        if (!Enabled) return Wait.Seconds(seconds);

        long step = (long)(seconds / SameWithin);
        for (int offset = -1; offset <= 1; offset++)
        {
            Wait? near = _waitForSecondsYielders.GetValueOrDefault(step + offset);
            if (near is not null && Math.Abs(near.Duration - seconds) <= SameWithin) return near;
        }

        return _waitForSecondsYielders[step] = Wait.Seconds(seconds);
    }
}
