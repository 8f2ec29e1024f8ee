namespace Kel.Engine;

/// <summary>
/// A desk's system gives no warning when memory runs short, so this looks, and calls the components' hook.
/// </summary>
internal sealed class MemoryWatch
{
    private const double SecondsBetweenLooks = 5;
    private const double SecondsBetweenWarnings = 60;

    private double _nextLook = SecondsBetweenLooks;

    public void Step()
    {
        if (Time.RealtimeSinceStart < _nextLook) return;

        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        bool isShort = memory.MemoryLoadBytes > memory.HighMemoryLoadThresholdBytes;
        _nextLook = Time.RealtimeSinceStart + (isShort ? SecondsBetweenWarnings : SecondsBetweenLooks);
        if (isShort) Stage.NotifyLowMemory();
    }
}
