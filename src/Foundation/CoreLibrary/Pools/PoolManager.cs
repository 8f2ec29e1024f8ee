namespace Kel;

/// <summary>The pools, one for each asset name. They outlast a return to the login.</summary>
public sealed class PoolManager : MonoSingleton<PoolManager>
{
    /// <summary>The model id of the map that the player is on.</summary>
    public static int MapModelID;

    /// <summary>Told of every name that leaves the table, sometimes twice.</summary>
    public DestroyBundle? destroyBundle;

    private readonly Dictionary<string, Pool> pools = [];
    private SceneObject rootPool = null!; // bound in Init

    static PoolManager() => FrameLoop.Resetting += () => MapModelID = 0;

    public delegate void DestroyBundle(string poolName);

    /// <summary>The parent of the world's live objects.</summary>
    public SceneObject RootObject { get; private set; } = null!; // bound in Init

    public override bool Init()
    {
        // Children only: the manager's own object is called "Pools" too.
        RootObject = Object.Find("Objects") ?? new SceneObject("Objects", Object);
        rootPool = Object.Find("Pools") ?? new SceneObject("Pools", Object);
        return base.Init();
    }

    public override void Clear() => StopAllRoutines();

    /// <summary>The pool of that name; the template counts only if it has to be made.</summary>
    public Pool CreatePool(string poolName, EngineObject? template)
    {
        if (pools.TryGetValue(poolName, out Pool? pool) && pool.Exists()) return pool;

        pools[poolName] = pool = new SceneObject(poolName, rootPool).Add<Pool>();
        pool.Init(poolName, template, isAsset: true);
        return pool;
    }

    public Pool? GetPool(string name)
    {
        if (!pools.TryGetValue(name, out Pool? pool)) Log.Warning($"Not Found this Pool: {name}");
        return pool;
    }

    public bool HasThisPool(string name) => pools.ContainsKey(name);

    /// <summary>Parks the object. Without such a pool it is destroyed, and the answer is false.</summary>
    public bool BackPool(string poolName, SceneObject? instance)
    {
        if (!instance.Exists()) return false;

        if (pools.TryGetValue(poolName, out Pool? pool)) pool.BackPool(instance);
        else instance.Destroy();
        return pool is not null;
    }

    public void DestroyPool(string poolName)
    {
        if (pools.Remove(poolName, out Pool? pool)) pool.DestroyPool();
    }

    public void RemovePool(string? name)
    {
        if (string.IsNullOrEmpty(name)) return;

        pools.Remove(name);
        destroyBundle?.Invoke(name);
    }

    public void RemovePools(Predicate<Pool>? condition)
    {
        if (condition is null) return;

        foreach ((string name, Pool pool) in pools.ToArray())
        {
            if (!condition(pool)) continue;

            if (pool.Exists()) pool.DestroyPool();
            RemovePool(name);
        }
    }

    /// <summary>A map has been entered: the pools that only earlier maps have used go.</summary>
    public void OnSceneLoaded() => RemovePools(static pool => !pool.Exists() || pool.CanRemove);

    internal bool HasOtherPool(Pool pool) => pools.TryGetValue(pool.PoolName, out Pool? listed) && listed != pool;
}
