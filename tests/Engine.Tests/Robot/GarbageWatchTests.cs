/*
 * Checks that a garbage watch reports frequent litter in its usual bytes and disregards rare
 * litter.
 */
namespace Kel.Engine.Tests;

public sealed class GarbageWatchTests : EngineTest
{
    [Theory]
    [InlineData(1, true)]
    [InlineData(6, true)]
    [InlineData(60, false)]
    public void What_comes_several_times_a_second_counts(int everyFrames, bool isTold)
    {
        int frame = 0;
        object? kept = null;
        // Over 61 steps, 60 litters in frames 0 and 60 alone, 6 in every sixth.
        Action litter = () => kept = frame++ % everyFrames == 0 ? new byte[100] : kept;
        FrameLoop.Add(FramePhase.Effects, litter);
        using var watch = new GarbageWatch(frames: 61);
        while (!watch.IsDone) FrameLoop.Step();

        FrameLoop.Remove(FramePhase.Effects, litter);
        Assert.Equal(isTold, watch.UsualBytes >= 100);
    }
}
