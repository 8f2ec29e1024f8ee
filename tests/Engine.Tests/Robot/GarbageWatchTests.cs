namespace Kel.Engine.Tests;

public sealed class GarbageWatchTests : EngineTest
{
    [Theory]
    [InlineData(1, true)]
    [InlineData(60, false)]
    public void Only_what_comes_in_most_frames_counts(int everyFrames, bool isTold)
    {
        int frame = 0;
        object? kept = null;
        Action litter = () => kept = frame++ % everyFrames == 0 ? new byte[100] : kept;
        FrameLoop.Add(FramePhase.Effects, litter);
        using var watch = new GarbageWatch(frames: 31);
        while (!watch.IsDone) FrameLoop.Step();

        FrameLoop.Remove(FramePhase.Effects, litter);
        Assert.Equal(isTold, watch.UsualBytes >= 100);
    }
}
