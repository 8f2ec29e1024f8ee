namespace Kel;

/// <summary>Marks an instance that a pool has handed out, and knows its way back.</summary>
public sealed class PoolObject : Component
{
    public string poolName = "";

    /// <summary>The object is parked in its pool.</summary>
    public bool recycled;

    public void BackPool()
    {
        if (PoolManager.Instance.Exists()) PoolManager.Instance.BackPool(poolName, Object);
    }

    public void DetachParent() => Object.SetParent(null);
}
