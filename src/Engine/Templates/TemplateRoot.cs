namespace Kel.Engine;

/// <summary>Marks the top of a tree that was made from a template.</summary>
public sealed class TemplateRoot : Component
{
    /// <summary>The template's name.</summary>
    public string Template { get; set; } = "";

    /// <summary>
    /// The window that an object belongs to: the nearest template instance at or above it whose top is a panel.
    /// </summary>
    internal static SceneObject Around(SceneObject target)
    {
        while (target.Parent is not null && (target.Get<TemplateRoot>() is null || target.Get<ClipPanel>() is null))
            target = target.Parent;
        return target;
    }
}
