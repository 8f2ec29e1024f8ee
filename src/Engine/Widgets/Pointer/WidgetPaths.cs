/*
 * Resolves slash-separated paths against the widget tree by walking it depth first from
 * WidgetScreen.Root. Search tries each object as the start of the path, and Follow matches the
 * remaining names downwards from there. When only seen objects are wanted, both drop a hidden
 * object with everything below it.
 */
namespace Kel.Engine;

/// <summary>Finds objects by the paths of the robot's scripts.</summary>
public static class WidgetPaths
{
    private const string AnyLevels = "*";

    public static SceneObject? FindShown(string path) => FindAll(path, onlySeen: true).FirstOrDefault();

    /// <summary>The first name is that of an object, or of a class on it, at any depth.</summary>
    public static List<SceneObject> FindAll(string path, bool onlySeen = false)
    {
        List<SceneObject> found = [];
        // Splitting comes first, so the words after a colon can't contain a slash. A path without
        // names finds nothing.
        if (path.Split('/', StringSplitOptions.RemoveEmptyEntries) is not [_, ..] names) return found;

        Search(WidgetScreen.Root);
        return found;

        // PERF: a script that waits asks in every frame, and most of the tree is hidden.
        bool IsLeftOut(SceneObject target) => onlySeen && !ShowsItself(target);

        void Search(SceneObject target)
        {
            if (IsLeftOut(target)) return;

            if (IsCalled(target, names[0])) Follow(target, 1);
            // Goes on below a match as well, so nested objects of the same name each start a path.
            for (int i = 0; i < target.ChildCount; i++) Search(target.Children[i]);
        }

        void Follow(SceneObject target, int next)
        {
            if (IsLeftOut(target)) return;

            if (next == names.Length)
            {
                found.Add(target);
                return;
            }

            bool skipsLevels = names[next] == AnyLevels;
            if (skipsLevels) Follow(target, next + 1);
            for (int i = 0; i < target.ChildCount; i++)
            {
                SceneObject child = target.Children[i];
                if (skipsLevels || Fits(child, names[next])) Follow(child, skipsLevels ? next : next + 1);
            }
        }
    }

    /// <summary>
    /// One hidden ancestor is enough to hide the object.
    /// </summary>
    public static bool IsSeen(SceneObject target) =>
        ShowsItself(target) && (target.Parent is null || IsSeen(target.Parent));

    /// <summary>
    /// Shortens the path until a parent exists: if Shop has no List, "Shop/List/Buy" reports what
    /// Shop has instead. When no reason is needed it skips the searches, and its result still isn't
    /// null, so callers count it as a failure.
    /// </summary>
    public static string WhyNotShown(string path)
    {
        if (!RobotCall.NeedsReason) return "";
        if (FindAll(path).Count > 0) return $"'{path}' is hidden";

        int cut = path.LastIndexOf('/');
        if (cut < 0) return $"there is no '{path}'";

        return FindAll(path[..cut]).FirstOrDefault() is { } parent
            ? $"'{path[..cut]}' has no '{path[(cut + 1)..]}', only {string.Join(", ", parent.Children.Select(child => child.Name).Distinct())}"
            : WhyNotShown(path[..cut]);
    }

    private static bool IsCalled(SceneObject target, string name)
    {
        // Compares the exact class, so the name of a base class doesn't match.
        foreach (Component component in target.Components)
        {
            if (component.GetType().Name == name) return true;
        }

        return Fits(target, name);
    }

    /// <summary>Among rows of one name, "Row:words" is the one in which those words are shown.</summary>
    private static bool Fits(SceneObject target, string name) => name.IndexOf(':') is >= 0 and int colon
        ? name.AsSpan(0, colon).SequenceEqual(target.Name)
            && target.GetAllBelow<Label>().Exists(
                label => IsSeen(label.Object) && label.Text.AsSpan().Contains(name.AsSpan(colon + 1), StringComparison.Ordinal))
        : target.Name == name;

    /// <summary>
    /// Full transparency counts as hidden; an object without an Area depends on IsShown alone.
    /// </summary>
    private static bool ShowsItself(SceneObject target) => target.IsShown && target.Get<Area>() is not { Alpha: 0 };
}
