namespace Kel.Engine;

/// <summary>Marks the child of a button that says there is something to do behind it.</summary>
public sealed class RedDot : Component
{
    /// <summary>Shows or hides the dot among the object's children.</summary>
    /// <returns>False when it has none.</returns>
    public static bool Set(SceneObject owner, bool shown)
    {
        foreach (SceneObject child in owner.Children)
        {
            if (child.Get<RedDot>() is null) continue;

            child.LocalScale = shown ? Vector3.One : Vector3.Zero;
            return true;
        }

        return false;
    }
}
