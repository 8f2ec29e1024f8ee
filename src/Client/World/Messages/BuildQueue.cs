using com.proto;

namespace Kel;

/// <summary>
/// The objects that wait to be built, oldest first, each with the newest position record that has come for it.
/// </summary>
internal sealed class BuildQueue
{
    private readonly Queue<long> AbsInfoQueue = [];
    private readonly Dictionary<long, AbsInfo> AbsInfoDic = [];
    private readonly HashSet<long> _queued = [];

    public int Count => AbsInfoQueue.Count;

    /// <summary>An object that waits already keeps its place.</summary>
    public void Add(AbsInfo record)
    {
        if (_queued.Add(record.id)) AbsInfoQueue.Enqueue(record.id);
        Keep(record);
    }

    /// <summary>Replaces the object's record, without giving it a place.</summary>
    public void Keep(AbsInfo record) => AbsInfoDic[record.id] = record;

    public AbsInfo? RecordOf(long id) => AbsInfoDic.GetValueOrDefault(id);

    /// <summary>Takes the object's record away; its place then comes up empty.</summary>
    public AbsInfo? Withdraw(long id) => AbsInfoDic.Remove(id, out AbsInfo? record) ? record : null;

    /// <summary>Takes the oldest place, and its record if it still has one.</summary>
    public AbsInfo? Next()
    {
        long id = AbsInfoQueue.Dequeue();
        _queued.Remove(id);
        return Withdraw(id);
    }

    public void Clear()
    {
        AbsInfoQueue.Clear();
        AbsInfoDic.Clear();
        _queued.Clear();
    }
}
