namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class TransformEx
{
    /// <summary>The object itself, then all below it, each after its own children.</summary>
    public static List<SceneObject> GetChildren(this SceneObject root)
    {
        List<SceneObject> found = [root];
        root.GetChildTrans(found);
        return found;
    }

    public static void GetChildTrans(this SceneObject root, List<SceneObject> found)
    {
        foreach (SceneObject child in root.Children)
        {
            child.GetChildTrans(found);
            found.Add(child);
        }
    }

    /// <inheritdoc cref="GetChildComponent"/>
    public static List<T>? GetChildsComponent<T>(this SceneObject? t, bool active, bool recursive) where T : class =>
        t.Exists() ? t.GetChildComponent(new List<T>(), active, recursive) : null;

    /// <summary>The components below the object.</summary>
    /// <param name="active">False leaves out every branch that isn't shown.</param>
    public static List<T> GetChildComponent<T>(this SceneObject t, List<T> found, bool active, bool recursive) where T : class
    {
        foreach (SceneObject child in t.Children)
        {
            if (!active && !child.IsActiveSelf()) continue;

            if (child.Get<T>() is { } component) found.Add(component);
            if (recursive) child.GetChildComponent(found, active, recursive);
        }

        return found;
    }
}

public static class ExtendClass
{
    public static T iGetComponent<T>(this SceneObject target) where T : Component, new() => target.GetOrAdd<T>();
}

public sealed class ExtendsClass;
