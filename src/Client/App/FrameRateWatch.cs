namespace Kel;

/// <summary>Counts frames in samples of a good second, and averages them by the minute.</summary>
internal sealed class FrameRateWatch
{
    private const int SamplesInAverage = 60;
    private const int LowestBearable = 16;

    private double lastInterval;
    private int lastFrame;
    private int statisticCount;
    private int totalFPS;

    public int FPS { get; private set; }

    public int statisticFPS { get; private set; }

    /// <summary>Leaves out what has passed since the last sample.</summary>
    public void Skip(double now, int frame)
    {
        lastFrame = frame;
        lastInterval = now;
    }

    /// <summary>Notes a frame; true when it ends a minute that was too slow.</summary>
    public bool Count(double now, int frame)
    {
        if (lastFrame == 0)
        {
            lastFrame = frame;
            lastInterval = now;
        }

        if (now <= lastInterval + 1) return false;

        FPS = frame - lastFrame;
        lastFrame = frame;
        lastInterval = now;
        totalFPS += FPS;
        if (++statisticCount < SamplesInAverage) return false;

        statisticFPS = totalFPS / SamplesInAverage;
        totalFPS = 0;
        statisticCount = 0;
        return statisticFPS < LowestBearable;
    }
}
