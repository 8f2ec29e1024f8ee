namespace Kel.LocalServer;

/// <summary>
/// How many objects may still be described to players who didn't know them, in this tick. After a restart all
/// players come back at once, and each has to be told of everybody: that takes several ticks, so that
/// nobody's requests have to wait for it.
/// </summary>
internal sealed class Introductions
{
    public const int PerTick = 200;

    private int _left = PerTick;

    public void BeginTick() => _left = PerTick;

    public bool TryTake() => _left-- > 0;
}
