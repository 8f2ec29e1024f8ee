namespace Kel.Engine;

/// <summary>A component that takes room in a list although it draws nothing there.</summary>
internal interface ITakesRoom
{
    /// <summary>In its object's own space.</summary>
    Bounds2 Room { get; }
}

/// <summary>Measures trees of widgets. It works from local places, so also inside a window that is hidden.</summary>
public static class WidgetBounds
{
    /// <summary>
    /// Around the widgets on the object and the shown ones below it, in its own space. A clipping panel
    /// counts as its region.
    /// </summary>
    public static Bounds2 Of(SceneObject target)
    {
        if (target.Get<ClipPanel>() is { Clips: true } panel) return panel.Bounds;

        Bounds2 bounds = OfChildren(target);
        if (target.Get<Widget>() is { Enabled: true } widget and not Label { Text: "" })
            bounds = bounds.Union(widget.Bounds);
        return target.Get<ITakesRoom>() is { } layout ? bounds.Union(layout.Room) : bounds;
    }

    /// <summary>As <see cref="Of"/>, without what is on the object itself.</summary>
    public static Bounds2 OfChildren(SceneObject parent)
    {
        Bounds2 bounds = Bounds2.Empty;
        foreach (SceneObject child in parent.Children)
        {
            if (TakesPart(child)) bounds = bounds.Union(InParent(child));
        }

        return bounds;
    }

    /// <summary>As <see cref="Of"/>, in the space of the object's parent.</summary>
    public static Bounds2 InParent(SceneObject target) => Of(target).Transformed(ToParent(target));

    /// <summary>Carries a rectangle from an object's space into that of an object above it.</summary>
    internal static Bounds2 Lift(Bounds2 bounds, SceneObject from, SceneObject above)
    {
        for (SceneObject? step = from; step is not null && step != above; step = step.Parent)
            bounds = bounds.Transformed(ToParent(step));
        return bounds;
    }

    internal static bool TakesPart(SceneObject target) => target.ActiveSelf && !target.HiddenByScale;

    private static Matrix4x4 ToParent(SceneObject target)
    {
        var matrix = Matrix4x4.CreateScale(target.LocalScale);
        if (!target.LocalRotation.IsIdentity) matrix *= Matrix4x4.CreateFromQuaternion(target.LocalRotation);
        matrix.Translation = target.LocalPosition;
        return matrix;
    }
}
