namespace Kel;

/// <summary>Ten notices at most, the highest priority first, and otherwise in the order of their coming.</summary>
public sealed class NoticeQueue
{
    private const int MostWaiting = 10;

    // Oldest first.
    private readonly List<(string Text, int Priority)> _waiting = [];

    public int Count => _waiting.Count;

    public void Add(string text, int priority)
    {
        if (_waiting.Count == MostWaiting) _waiting.RemoveAt(0);
        _waiting.Add((text, priority));
    }

    public string Dequeue()
    {
        (string Text, int) next = _waiting.MaxBy(notice => notice.Priority);
        _waiting.Remove(next);
        return next.Text;
    }
}
