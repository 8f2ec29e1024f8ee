namespace Kel.Engine;

public enum Clipping { None, Soft }

/// <summary>
/// Holds widgets: it fades them together, is one item in the order of the panel around it, and may cut them off.
/// </summary>
public sealed class ClipPanel : Area
{
    public Clipping Clip { get; set; }

    /// <summary>How far inside the edges the contents start to fade.</summary>
    public Vector2 Softness { get; set; }

    /// <summary>Centre x, centre y, width and height in the panel's own space.</summary>
    public Vector4 BaseRegion { get; set; } = new(0, 0, Screen.DesignSize.X, Screen.DesignSize.Y);

    /// <summary>Moves the region; it undoes the panel's own movement while it scrolls.</summary>
    public Vector2 Offset { get; set; }

    public Vector4 FinalRegion => BaseRegion + new Vector4(Offset, 0, 0);

    public Vector2 ViewSize => Size;

    public override Vector2 Size
    {
        get => new(BaseRegion.Z, BaseRegion.W);
        set => BaseRegion = BaseRegion with { Z = value.X, W = value.Y };
    }

    public override Bounds2 Bounds => Bounds2.Around(BaseRegion.AsVector2() + Offset, Size);

    internal bool Clips => Clip != Clipping.None && Enabled;

    /// <summary>Moves the contents while the region stays where it is on the screen.</summary>
    public void MoveBy(Vector2 distance)
    {
        Object.LocalPosition += new Vector3(distance, 0);
        Offset -= distance;
    }

    public override void OnEnable() => WorldPanels.Review(this);

    public override void OnDisable() => WorldPanels.Review(this);

    public override void OnReparented() => WorldPanels.Review(this);
}
