using System.Diagnostics.CodeAnalysis;

namespace Kel;

/// <summary>
/// Showing and hiding by scale: a hidden object stays active, and its components and routines run on.
/// </summary>
public static partial class GameObjectEx
{
    /// <summary>
    /// Does nothing, and raises nothing, unless the object's being shown changes: it may be called in every frame.
    /// </summary>
    public static void SetActiveScale(this SceneObject? target, bool active)
    {
        if (!target.Exists() || target.IsActiveSelf() == active) return;

        if (active) target.SetActive(true);
        target.LocalScale = active ? Vector3.One : Vector3.Zero;
        (active ? DelegateManager.OnEnable : DelegateManager.OnDisable)?.Invoke(target);
    }

    /// <summary>Shows or hides the component's object.</summary>
    public static void SetActiveScale(this Component? target, bool active) => target?.Object.SetActiveScale(active);

    public static bool IsActiveSelf([NotNullWhen(true)] this SceneObject? target) =>
        target.Exists() && target.ActiveSelf && target.LocalScale.IsView();

    public static bool IsActiveInHierarchy([NotNullWhen(true)] this SceneObject? target) =>
        target.Exists() && target.ActiveInHierarchy && target.WorldScale.IsView();
}
