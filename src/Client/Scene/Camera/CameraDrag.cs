namespace Kel;

internal enum DragDirection
{
    None,
    Horizontal,
    Vertical,
}

/// <summary>
/// Follows a drag over the world. It acts along one axis at a time, and begins anew where it changes to the other.
/// </summary>
internal sealed class CameraDrag
{
    private const int RecentFrames = 5;

    private Vector2 _recent;
    private int _frames;

    public DragDirection Direction { get; private set; }

    /// <summary>The way since the press or the last change of direction, in interface units.</summary>
    public Vector2 TotalDelta { get; private set; }

    /// <summary>Takes in this frame's movement.</summary>
    /// <param name="xyAngle">Degrees from the horizontal above which a drag is vertical.</param>
    public void Step(float xyAngle)
    {
        if (!Touch.IsDown || !WorldPointer.PressedWorld || HeldButtons() != 1)
        {
            Direction = DragDirection.None;
            TotalDelta = default;
            _recent = default;
            _frames = 0;
            return;
        }

        if (_frames++ % RecentFrames == 0) _recent = default;
        _recent += Touch.Delta;
        TotalDelta += Touch.Delta;
        if (TotalDelta.Length() <= WorldPointer.TapSlack) return;

        float excess = Math.Abs(_recent.Y) - Math.Abs(_recent.X) * MathF.Tan(xyAngle * Maths.ToRadians);
        DragDirection direction = excess < 0 ? DragDirection.Horizontal : excess > 0 ? DragDirection.Vertical : Direction;
        if (Direction != DragDirection.None && direction != Direction) TotalDelta = default;
        Direction = direction;
    }

    private static int HeldButtons() =>
        Count(PointerButton.Left) + Count(PointerButton.Right) + Count(PointerButton.Middle);

    private static int Count(PointerButton button) => Input.IsHeld(button) ? 1 : 0;
}
