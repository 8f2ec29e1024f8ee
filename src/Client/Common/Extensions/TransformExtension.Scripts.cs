namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class TransformExtension
{
    /// <summary>Like <see cref="FindChildTransform"/>, but a missing object is made, at the world's origin.</summary>
    public static SceneObject FindCreateChildTransform(this SceneObject root, string name, bool isfuzzy = false)
    {
        if (root.FindChildTransform(name, isfuzzy) is { } found) return found;

        var created = new SceneObject(name);
        created.SetParentWithLayer(root, isReSetLocalInfo: false);
        return created;
    }

    public static T? FindInParents<T>(this SceneObject? start) where T : class =>
        start.Exists() ? start.GetAbove<T>() : null;
}
