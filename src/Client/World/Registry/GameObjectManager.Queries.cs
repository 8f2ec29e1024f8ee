namespace Kel;

// The objects that have been built, and the ways to find them.
public sealed partial class GameObjectManager
{
    private readonly Dictionary<long, MapObject> allMapObject = [];

    /// <summary>Every built object, for a walk without garbage. Nothing may be added or removed meanwhile.</summary>
    public Dictionary<long, MapObject>.ValueCollection Objects => allMapObject.Values;

    public void AddMapObject(MapObject mapObject) => allMapObject[mapObject.ID] = mapObject;

    /// <summary>Forgets an object, but never the local player.</summary>
    public void RemoveMapObject(long id)
    {
        if (id != Player.MainPlayer.ID) allMapObject.Remove(id);
    }

    /// <summary>
    /// Like <see cref="GetMapObject{T}(long)"/>, for callers to whom a miss is nothing unusual: it logs nothing.
    /// </summary>
    public T? FindMapObject<T>(long id) where T : MapObject =>
        allMapObject.GetValueOrDefault(id) is T { IsDestroyed: false } found ? found : null;

    public T? GetMapObject<T>(long id) where T : MapObject
    {
        if (FindMapObject<T>(id) is { } found) return found;

        if (FindMapObject<MapObject>(id) is not null)
            Log.Warning($"Exception this role:{id} type is error{typeof(T).FullName}");
        Log.Warning($"not found this role:{id} type:{typeof(T).FullName}");
        return null;
    }

    public T? GetMapObject<T>(Func<T, bool>? predicate) where T : MapObject
    {
        foreach (MapObject candidate in Objects)
        {
            if (Passes(candidate, predicate)) return (T)candidate;
        }

        return null;
    }

    public T? GetrMapObject<T>(Func<T, bool>? predicate = null) where T : MapObject => GetMapObject(predicate);

    public List<T> GetMapObjects<T>(Func<T, bool>? predicate = null) where T : MapObject
    {
        List<T> found = [];
        foreach (MapObject candidate in Objects)
        {
            if (Passes(candidate, predicate)) found.Add((T)candidate);
        }

        return found;
    }

    public void InvokeMapObjects<T>(Action<T>? callback) where T : MapObject
    {
        if (callback is not null) GetMapObjects<T>().ForEach(callback);
    }

    /// <summary>The one nearest to the local player, who is a candidate too.</summary>
    public T? GetNearMapObject<T>(Func<T, bool>? predicate = null) where T : MapObject
    {
        Vector3 centre = Player.MainPlayer.Position;
        return GetMapObjects(predicate).MinBy(candidate => Vector3.DistanceSquared(centre, candidate.Position));
    }

    /// <summary>Finds the local player also while it is not registered.</summary>
    public RoleObject? GetRoleObject(long playerId) =>
        playerId == GameApp.Account.SelectPlayerID ? Player.MainPlayer : FindMapObject<RoleObject>(playerId);

    private static bool Passes<T>(MapObject candidate, Func<T, bool>? predicate) where T : MapObject =>
        candidate is T { IsDestroyed: false } typed && (predicate is null || predicate(typed));
}
