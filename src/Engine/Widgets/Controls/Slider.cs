namespace Kel.Engine;

/// <summary>
/// A value from 0 to 1 shown as a filled bar. With a <see cref="HitArea"/> beside it the player can move it.
/// </summary>
public class Slider : Component, IPressHandler, IDragHandler
{
    /// <summary>Held between 0 and 1. Setting it raises nothing.</summary>
    public float Value
    {
        get;
        set
        {
            float held = value > 0 ? Math.Min(value, 1) : 0;
            field = Steps > 1 ? MathF.Round(held * (Steps - 1)) / (Steps - 1) : held;
            HasNewValue = true;
            if (!Object.IsTemplate) Show();
        }
    }

    /// <summary>How many values it can have, both ends counted; 0 for any.</summary>
    public int Steps { get; set; }

    /// <summary>A slider rises to the right or upwards.</summary>
    public Orientation Direction { get; set; }

    /// <summary>Filled as far as the value goes; at its full size it is also the thumb's way.</summary>
    public Sprite? Foreground { get; set; }

    public Widget? Thumb { get; set; }

    /// <summary>The player has moved it.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>A value was set, be it the same as before, since a scroll area last looked.</summary>
    internal bool HasNewValue { get; set; }

    private Widget? Track => Foreground ?? Get<Widget>();

    public override void OnCreate() => Show();

    public override void Start() => Show();

    public virtual void OnPress(bool down)
    {
        if (down) OnDrag(default);
    }

    public virtual void OnDrag(Vector2 delta)
    {
        if (Track is not { } track) return;

        Bounds2 way = track.Bounds;
        MoveTo(Direction.Of((track.Object.ToLocal(Touch.WorldPoint).AsVector2() - way.Min) / way.Size));
    }

    private protected void MoveTo(float value)
    {
        float before = Value;
        Value = value;
        if (Value != before) Changed?.Invoke(Value);
    }

    private protected virtual void Show()
    {
        if (Foreground is not null)
        {
            if (Foreground.FillKind == FillKind.None && Direction == Orientation.Vertical)
                Foreground.FillKind = FillKind.Vertical;
            Foreground.FillAmount = Value;
        }

        if (Thumb is null || Track is not { } track) return;

        Bounds2 way = WidgetBounds.Lift(track.Bounds, track.Object, Thumb.Object.Parent!);
        Vector2 point = way.At(new Vector2(Value));
        Vector3 place = Thumb.Object.LocalPosition;
        Thumb.Object.LocalPosition = Direction == Orientation.Horizontal
            ? place with { X = point.X }
            : place with { Y = point.Y };
    }
}
