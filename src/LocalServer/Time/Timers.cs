/*
 * Queues actions by due time; RunDue runs those whose time has come, earliest first.
 */
namespace Kel.LocalServer;

/// <summary>Something that is to be done later.</summary>
public sealed class Delayed(Action action)
{
    private Action? _action = action;

    /// <summary>
    /// The entry stays queued and does nothing when its time comes.
    /// </summary>
    public void Cancel() => _action = null;

    internal void Run() => _action?.Invoke();
}

internal sealed class Timers
{
    /// <summary>
    /// Number settles equal due times: first added, first run.
    /// </summary>
    private readonly PriorityQueue<Delayed, (long Due, long Number)> _waiting = new();
    private long _count;

    public Delayed Add(long due, Action action)
    {
        var delayed = new Delayed(action);
        _waiting.Enqueue(delayed, (due, _count++));
        return delayed;
    }

    public void RunDue(long now)
    {
        // Also runs what an action adds meanwhile, if already due.
        while (_waiting.TryPeek(out _, out var next) && next.Due <= now)
        {
            GameServer.Guard(_waiting.Dequeue(), static delayed => delayed.Run());
        }
    }
}
