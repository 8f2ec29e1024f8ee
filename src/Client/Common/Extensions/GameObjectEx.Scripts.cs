namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class GameObjectEx
{
    /// <summary>The component of the first direct child that has one.</summary>
    public static T? GetChildComponent<T>(this SceneObject parent) where T : class
    {
        foreach (SceneObject child in parent.Children)
        {
            if (child.Get<T>() is { } found) return found;
        }

        return null;
    }
}
