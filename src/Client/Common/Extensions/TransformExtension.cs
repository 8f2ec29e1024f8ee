namespace Kel;

public static partial class TransformExtension
{
    /// <summary>
    /// Hangs the child under the parent, where it stays in the world unless reset, and gives it the parent's layer.
    /// </summary>
    public static void SetParentWithLayer(this SceneObject child, SceneObject? parent, bool isReSetLocalInfo = true)
    {
        if (!parent.Exists()) return;

        child.Layer = parent.Layer;
        child.SetParent(parent);
        SetLayerOfActive(child, parent.Layer);
        if (isReSetLocalInfo) child.ClearPRS();
    }

    public static void ClearPRS(this SceneObject target) => target.ResetLocal();

    /// <summary>The object itself or the first below it, depth first, that has the name or (fuzzy) holds it.</summary>
    public static SceneObject? FindChildTransform(this SceneObject root, string name, bool isfuzzy = false)
    {
        if (isfuzzy) return root.Name.Contains(name) ? root : root.FindContaining(name);
        return root.Name == name ? root : root.FindBelow(name);
    }

    /// <summary>Has the child follow the parent without hanging under it.</summary>
    public static void Joint(this SceneObject child, SceneObject parent) =>
        child.GetOrAdd<MyFixedJoint>().Parent = parent;

    public static void BreakJoint(this SceneObject child)
    {
        if (child.Get<MyFixedJoint>() is { } joint)
        {
            // At once, or a joint made later in this frame would be the doomed one.
            joint.Parent = null;
            joint.DestroyNow();
        }

        child.ClearPRS();
    }

    private static void SetLayerOfActive(SceneObject target, int layer)
    {
        if (!target.ActiveInHierarchy) return;

        if (target.Layer != Layers.Exempt) target.Layer = layer;
        foreach (SceneObject child in target.Children) SetLayerOfActive(child, layer);
    }
}
