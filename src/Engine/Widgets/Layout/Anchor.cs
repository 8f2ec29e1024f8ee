namespace Kel.Engine;

/// <summary>
/// Keeps its object's origin on a side of another widget, such as an icon behind a text that changes.
/// </summary>
public sealed class Anchor : LayoutComponent
{
    public Widget? Target { get; set; }

    public Pivot Side { get; set; } = Pivot.Right;

    /// <summary>In units, y up.</summary>
    public Vector2 Offset { get; set; }

    private protected override void Settle()
    {
        if (!Target.Exists() || !Target.Object.IsShown || Object.Parent is not { } parent) return;

        Vector3 point = parent.ToLocal(Target.Object.ToWorld(new Vector3(Target.Bounds.At(Side.Share()), 0)));
        Object.LocalPosition = new Vector3(point.AsVector2() + Offset, Object.LocalPosition.Z);
    }
}
