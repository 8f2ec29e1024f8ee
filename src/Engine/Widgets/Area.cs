namespace Kel.Engine;

/// <summary>A rectangle of the interface: a widget or a panel.</summary>
public abstract class Area : Component
{
    /// <summary>From 0 to 1; it also fades everything below it. At 0 nothing is drawn or hit.</summary>
    public float Alpha
    {
        get;
        set
        {
            float alpha = Maths.Clamp01(value);
            if (alpha == field) return;

            if (alpha == 0 || field == 0) Object.KeptIn?.Forget();
            else Object.KeptIn?.ForgetMeasures();
            field = alpha;
        }
    } = 1;

    /// <summary>Lifts it, with all below it, among the contents of the panel around it.</summary>
    public int Depth
    {
        get;
        set
        {
            if (value == field) return;

            field = value;
            Object.KeptIn?.Forget();
        }
    }

    /// <summary>In units, before the object's scale.</summary>
    public abstract Vector2 Size { get; set; }

    /// <summary>The rectangle in its object's own space.</summary>
    public abstract Bounds2 Bounds { get; }

    /// <summary>The upright rectangle around it in the world.</summary>
    public Bounds2 WorldBounds => Bounds.Transformed(Object.WorldMatrix);

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public Vector3[] WorldCorners =>
        [Corner(Pivot.BottomLeft), Corner(Pivot.TopLeft), Corner(Pivot.TopRight), Corner(Pivot.BottomRight)];

    /// <summary>Shown, not faded out, and not wholly cut away by a panel above it.</summary>
    public bool Visible => IsRunning && Object.IsShown && !VisiblePart(Object, WorldBounds).IsEmpty;

    internal override void HandDown(ref OrderedItem inherited)
    {
        inherited.Alpha *= Alpha;
        inherited.Depth += Depth;
    }

    /// <summary>What the panels above an object leave of a rectangle of the world.</summary>
    internal static Bounds2 VisiblePart(SceneObject target, Bounds2 part)
    {
        for (SceneObject? above = target; above is not null; above = above.Parent)
        {
            if (above.Get<Area>() is { Alpha: 0 }) return Bounds2.Empty;
            if (above.Get<ClipPanel>() is { Clips: true } panel) part = part.Intersect(panel.WorldBounds);
        }

        return part;
    }

    private Vector3 Corner(Pivot corner) => Object.ToWorld(new Vector3(Bounds.At(corner.Share()), 0));
}
