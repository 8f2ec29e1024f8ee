namespace Kel.Engine;

/// <summary>All live scene objects.</summary>
public static class Stage
{
    internal static readonly List<SceneObject> RootList = [];

    private static readonly List<(EngineObject Target, double Due)> Doomed = [];

    /// <summary>The objects without a parent.</summary>
    public static ListView<SceneObject> Roots => new(RootList);

    /// <summary>
    /// Changes when any object is made, removed, re-parented, reordered, switched, or hidden or shown by scale.
    /// </summary>
    public static int StructureVersion { get; internal set; }

    /// <summary>The first active object of that name at any depth; a path goes on from its first name.</summary>
    public static SceneObject? Find(string nameOrPath) => FindFirst(nameOrPath.Split('/', 2), static (candidate, parts) =>
        candidate.Name == parts[0] && (parts.Length == 1 ? candidate : candidate.Find(parts[1])) is { ActiveInHierarchy: true })
        ?.Find(nameOrPath.Split('/', 2) is [_, var rest] ? rest : "");

    /// <summary>The first active object with that tag.</summary>
    public static SceneObject? FindWithTag(string tag) =>
        FindFirst(tag, static (candidate, tag) => candidate.ActiveInHierarchy && candidate.Tag == tag);

    /// <summary>Every such component on the stage. It walks everything: not for each frame.</summary>
    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (SceneObject root in RootList)
        {
            if (includeInactive || root.ActiveSelf) root.GetAllBelow(found, includeInactive);
        }

        return found;
    }

    /// <summary>Destroys, at once, all that doesn't survive a scene change.</summary>
    public static void ClearScene()
    {
        foreach (SceneObject root in RootList.ToArray())
        {
            if (root is { Parent: null, SurvivesSceneChange: false }) root.DestroyNow();
        }
    }

    /// <summary>Tells the components of all active objects that the window was minimised, or is back.</summary>
    public static void NotifyPause(bool paused) => Notify(component => component.OnPause(paused));

    public static void NotifyLowMemory() => Notify(static component => component.OnLowMemory());

    public static void NotifyQuit() => Notify(static component => component.OnQuit());

    internal static void DestroyLater(EngineObject target, float delay) => Doomed.Add((target, Time.Now + delay));

    internal static void DestroyDue()
    {
        // By index: destroy hooks doom others, and those go in the same pass.
        int kept = 0;
        for (int i = 0; i < Doomed.Count; i++)
        {
            (EngineObject target, double due) = Doomed[i];
            if (due <= Time.Now) target.DestroyNow();
            else if (!target.IsDestroyed) Doomed[kept++] = Doomed[i];
        }

        Doomed.RemoveRange(kept, Doomed.Count - kept);
    }

    internal static void Clear()
    {
        while (RootList.Count > 0) RootList[^1].DestroyNow();
        DestroyDue();
        Doomed.Clear();
    }

    private static SceneObject? FindFirst<TState>(TState state, Func<SceneObject, TState, bool> test)
    {
        foreach (SceneObject root in RootList)
        {
            if ((test(root, state) ? root : root.FindBelow(state, test)) is { } found) return found;
        }

        return null;
    }

    private static void Notify(Action<Component> hook)
    {
        foreach (Component component in FindAll<Component>()) component.Call(hook);
    }
}
