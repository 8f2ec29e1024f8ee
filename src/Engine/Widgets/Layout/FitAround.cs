namespace Kel.Engine;

/// <summary>Keeps the widget of its object around another one, such as a bubble around a text.</summary>
public sealed class FitAround : LayoutComponent
{
    /// <summary>
    /// A sibling, which it follows, or a child, which must lie where this widget's pivot leaves the padding around it.
    /// </summary>
    public Widget? Target { get; set; }

    /// <summary>On each side.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>Fits inside the call.</summary>
    public void Fit()
    {
        if (!Target.Exists() || Get<Widget>() is not { } widget) return;

        Bounds2 box = WidgetBounds.Lift(Target.Bounds, Target.Object, Target.Object.Parent!).Grown(Padding);
        widget.Size = box.Size;
        if (Target.Object.Parent == Object.Parent)
            Object.LocalPosition = new Vector3(box.At(widget.Pivot.Share()), Object.LocalPosition.Z);
    }

    private protected override void Settle() => Fit();
}
