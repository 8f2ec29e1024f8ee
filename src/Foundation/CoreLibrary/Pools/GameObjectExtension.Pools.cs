namespace Kel;

public static partial class GameObjectExtension
{
    /// <summary>Parks the object in its pool, or destroys it if it came from none.</summary>
    public static void BackPool(this SceneObject? target)
    {
        if (!target.Exists()) return;

        if (target.Get<PoolObject>() is { } mark) mark.BackPool();
        else target.Destroy();
    }

    /// <summary>Returns every pooled instance of the tree, the object itself included, each to its own pool.</summary>
    public static void DestroyChildsPool(this SceneObject? root, bool destroyAllChildren)
    {
        if (!root.Exists()) return;

        // One that is parked already must stay with its pool.
        List<PoolObject> marks = root.GetAllBelow<PoolObject>(includeInactive: true).FindAll(static mark => !mark.recycled);
        foreach (PoolObject mark in marks) mark.DetachParent();
        foreach (PoolObject mark in marks) mark.BackPool();
        while (destroyAllChildren && root.ChildCount > 0) root.Children[^1].Destroy();
    }
}
