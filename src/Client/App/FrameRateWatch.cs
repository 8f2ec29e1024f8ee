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

    /// <summary>Notes a frame; true when it ends a minute that was too slow.</summary>
    public bool Count(double now, int frame)
    {
        if (lastFrame == 0) (lastFrame, lastInterval) = (frame, now);
        if (now <= lastInterval + 1) return false;

        (FPS, lastFrame, lastInterval) = (frame - lastFrame, frame, now);
        totalFPS += FPS;
        if (++statisticCount < SamplesInAverage) return false;

        (statisticFPS, totalFPS, statisticCount) = (totalFPS / SamplesInAverage, 0, 0);
        return statisticFPS < LowestBearable;
    }
}
