namespace Kel.Engine;

/// <summary>
/// Shows and moves the place of a <see cref="ScrollArea"/>: 0 is the top or the left end. Its thumb is its child.
/// </summary>
public sealed class ScrollBar : Slider
{
    private const float ShortestThumb = 24;

    private float _grip;

    public ScrollBar() => Direction = Orientation.Vertical;

    /// <summary>The share of the contents that is in view; at 1 the bar is not seen.</summary>
    public float ViewShare
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            Get<Widget>()?.Alpha = field < 1 ? 1 : 0;
            Show();
        }
    } = 0.3f;

    private Bounds2 Way => Get<Widget>()?.Bounds ?? default;

    private float Length => Direction.Of(Way.Size);

    private float ThumbLength => Math.Min(Length, Math.Max(ShortestThumb, Length * ViewShare));

    private float PointerFromStart =>
        Vector2.Dot(Object.ToLocal(Touch.WorldPoint).AsVector2() - Way.At(Pivot.TopLeft.Share()), Direction.Onward());

    public override void OnPress(bool down)
    {
        if (!down) return;

        // The thumb is held where it was taken; beside it, its middle jumps to the pointer.
        _grip = PointerFromStart - Value * (Length - ThumbLength);
        if (_grip < 0 || _grip > ThumbLength) _grip = ThumbLength / 2;
        OnDrag(default);
    }

    public override void OnDrag(Vector2 delta) => MoveTo((PointerFromStart - _grip) / (Length - ThumbLength));

    private protected override void Show()
    {
        if (Thumb is null) return;

        Thumb.Pivot = Pivot.Center;
        Thumb.Size = Direction == Orientation.Horizontal
            ? Thumb.Size with { X = ThumbLength }
            : Thumb.Size with { Y = ThumbLength };
        Thumb.Object.LocalPosition = new Vector3(Way.Centre + Direction.Onward() * (Value - 0.5f) * (Length - ThumbLength), 0);
    }
}
