namespace Kel;

public static partial class GameObjectExtension
{
    public static T GetAddComponent<T>(this SceneObject target) where T : Component, new() => target.GetOrAdd<T>();

    /// <summary>
    /// Every <typeparamref name="T"/> of the tree, with the <typeparamref name="V"/> beside it if there is one.
    /// </summary>
    public static Dictionary<T, V?> GetAllComponent<T, V>(this SceneObject root) where T : class where V : class =>
        root.GetComponentInchild(new Dictionary<T, V?>());

    public static Dictionary<T, V?> GetComponentInchild<T, V>(this SceneObject root, Dictionary<T, V?> pairs)
        where T : class where V : class
    {
        if (root.Get<T>() is { } key) pairs[key] = root.Get<V>();
        foreach (SceneObject child in root.Children) child.GetComponentInchild(pairs);
        return pairs;
    }

    /// <summary>Passes over every branch on <see cref="Layers.Exempt"/>.</summary>
    public static void SetLayerRecursively(this SceneObject root, int layer) => root.SetLayerBelow(layer);
}
