using com.proto;

namespace Kel;

// The server's last word on every object of the map, whether it has been built or not.
public sealed partial class GameObjectManager
{
    private readonly Dictionary<long, Snapshot> allMapObjectData = [];

    /// <summary>Every snapshot, for a walk without garbage. Nothing may be added or removed meanwhile.</summary>
    public Dictionary<long, Snapshot>.ValueCollection Snapshots => allMapObjectData.Values;

    public Snapshot? GetMapObjectData(long id) => allMapObjectData.GetValueOrDefault(id);

    /// <summary>The first that passes; the very first without a test.</summary>
    public Snapshot? GetrComMapObject(Func<Snapshot, bool>? predicate = null) =>
        Snapshots.FirstOrDefault(predicate ?? (_ => true));

    public List<Snapshot> GetMapObjectsData(Func<Snapshot, bool>? predicate) =>
        predicate is null ? [] : [.. Snapshots.Where(predicate)];

    /// <summary>
    /// Stores the snapshot, or merges it into the one that is stored, which a built object shares.
    /// Returns the stored one.
    /// </summary>
    public Snapshot UpdateAddMapObjectData(Snapshot snapshot)
    {
        if (allMapObjectData.TryAdd(snapshot.id, snapshot)) return snapshot;

        Snapshot stored = allMapObjectData[snapshot.id];
        stored.person = snapshot.person ?? stored.person;
        UpdateAbsInfo(stored.absInfo ??= snapshot.absInfo, snapshot.absInfo);
        return stored;
    }

    /// <summary>
    /// Copies what every position record carries: state, visibility, place, path and, when given, direction.
    /// </summary>
    public void UpdateAbsInfo(AbsInfo? oldInfo, AbsInfo? newInfo)
    {
        if (oldInfo is null || newInfo is null || oldInfo == newInfo) return;

        oldInfo.status = newInfo.status;
        oldInfo.type = newInfo.type;
        oldInfo.position = newInfo.position;
        oldInfo.targetPosition.Clear();
        oldInfo.targetPosition.AddRange(newInfo.targetPosition);
        if (newInfo.direction != 0) oldInfo.direction = newInfo.direction;
    }

    public void RemoveGetMapObjectData(long id) => allMapObjectData.Remove(id);
}
