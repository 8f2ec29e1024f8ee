namespace Kel.Engine;

/// <summary>
/// Counts what each frame allocates, from its first step to its picture. A server that moves with the frames is
/// not counted: its turn comes afterwards.
/// </summary>
public sealed class GarbageWatch : IDisposable
{
    private readonly long[] _frames;
    private long _before = -1;
    private int _count;

    public GarbageWatch(int frames)
    {
        _frames = new long[frames];
        FrameLoop.Add(FramePhase.Begin, Begin);
        FrameLoop.Add(FramePhase.Draw, End);
    }

    public bool IsDone => _count == _frames.Length;

    /// <summary>What one frame in eight exceeds, so that a text which changes once a second does not count.</summary>
    public long UsualBytes => _frames.Order().ElementAt(_frames.Length * 7 / 8);

    public void Dispose()
    {
        FrameLoop.Remove(FramePhase.Begin, Begin);
        FrameLoop.Remove(FramePhase.Draw, End);
    }

    private void Begin() => _before = GC.GetAllocatedBytesForCurrentThread();

    private void End()
    {
        if (_before >= 0 && !IsDone) _frames[_count++] = GC.GetAllocatedBytesForCurrentThread() - _before;
    }
}
