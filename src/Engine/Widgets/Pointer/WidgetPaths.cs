namespace Kel.Engine;

/// <summary>Finds objects by the paths of the robot's scripts.</summary>
internal static class WidgetPaths
{
    private const string AnyLevels = "*";

    public static SceneObject? FindShown(string path) => FindAll(path).FirstOrDefault(IsSeen);

    /// <summary>The first name is that of an object, or of a class on it, at any depth.</summary>
    public static IEnumerable<SceneObject> FindAll(string path)
    {
        string[] names = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
        IEnumerable<SceneObject> found = Tree(WidgetScreen.Root).Where(candidate => names.Length > 0 && IsCalled(candidate, names[0]));
        foreach (string name in names.Skip(1))
        {
            found = name == AnyLevels ? found.SelectMany(Tree) : found.SelectMany(parent => parent.Children.Where(child => child.Name == name));
        }

        return found;
    }

    public static bool IsSeen(SceneObject target) =>
        target.IsShown && target.Get<Area>() is not { Alpha: 0 } && (target.Parent is null || IsSeen(target.Parent));

    public static string WhyNotShown(string path)
    {
        if (FindAll(path).Any()) return $"'{path}' is hidden";

        int cut = path.LastIndexOf('/');
        if (cut < 0) return $"there is no '{path}'";

        return FindAll(path[..cut]).FirstOrDefault() is { } parent
            ? $"'{path[..cut]}' has no '{path[(cut + 1)..]}', only {string.Join(", ", parent.Children.Select(child => child.Name).Distinct())}"
            : WhyNotShown(path[..cut]);
    }

    private static bool IsCalled(SceneObject target, string name)
    {
        foreach (Component component in target.Components)
        {
            if (component.GetType().Name == name) return true;
        }

        return target.Name == name;
    }

    private static IEnumerable<SceneObject> Tree(SceneObject top) => top.Children.SelectMany(Tree).Prepend(top);
}
