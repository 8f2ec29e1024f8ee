namespace Kel.Engine;

public sealed partial class SceneObject
{
    /// <summary>The object at a child path such as "a/b/c", active or not. A trailing '/' is allowed.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        if (path.IsEmpty) return this;

        int cut = path.IndexOf('/');
        ReadOnlySpan<char> name = cut < 0 ? path : path[..cut];
        ReadOnlySpan<char> rest = cut < 0 ? default : path[(cut + 1)..];
        foreach (SceneObject child in _children)
        {
            if (name.SequenceEqual(child.Name) && child.Find(rest) is { } found) return found;
        }

        return null;
    }

    /// <summary>The first object of that name at any depth below, depth first.</summary>
    public SceneObject? FindBelow(string name) => FindBelow(name, static (candidate, name) => candidate.Name == name);

    /// <summary>The first object at any depth below whose name holds the text, depth first.</summary>
    public SceneObject? FindContaining(string text) =>
        FindBelow(text, static (candidate, text) => candidate.Name.Contains(text));

    /// <summary>The first object at any depth below that passes the test, depth first.</summary>
    public SceneObject? FindBelow<TState>(TState state, Func<SceneObject, TState, bool> test)
    {
        foreach (SceneObject child in _children)
        {
            if (test(child, state)) return child;
            if (child.FindBelow(state, test) is { } found) return found;
        }

        return null;
    }

    /// <summary>
    /// The first such component on this object or below it. The object itself is searched even when inactive.
    /// </summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class
    {
        if (Get<T>() is { } own) return own;

        foreach (SceneObject child in _children)
        {
            if ((includeInactive || child.ActiveSelf) && child.GetBelow<T>(includeInactive) is { } found) return found;
        }

        return null;
    }

    /// <summary>All such components on this object and below it, depth first.</summary>
    public List<T> GetAllBelow<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, includeInactive);
        return found;
    }

    /// <summary>Adds them to a list of the caller's, for code that runs every frame.</summary>
    public void GetAllBelow<T>(List<T> found, bool includeInactive = false) where T : class
    {
        foreach (Component component in _components)
        {
            if (component is T match) found.Add(match);
        }

        foreach (SceneObject child in _children)
        {
            if (includeInactive || child.ActiveSelf) child.GetAllBelow(found, includeInactive);
        }
    }

    /// <summary>The nearest such component on this object or above it.</summary>
    public T? GetAbove<T>(bool includeInactive = true) where T : class =>
        (includeInactive || ActiveInHierarchy ? Get<T>() : null) ?? Parent?.GetAbove<T>(includeInactive);
}
