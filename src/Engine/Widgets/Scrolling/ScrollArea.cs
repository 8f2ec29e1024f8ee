namespace Kel.Engine;

/// <summary>
/// Scrolls the <see cref="ClipPanel"/> of its object by drag, wheel and bar, with momentum and a soft
/// stop at both ends.
/// </summary>
public sealed class ScrollArea : LayoutComponent
{
    private const float WheelStep = 90;
    private const float Friction = 4;
    private const float Stiffness = 14;
    private const float StandStill = 8;

    // A glow or a dot that sticks out of the first row is no reason to scroll.
    private const float IgnoredOverhang = 12;

    private float _velocity;
    private float _draggedInFrame;
    private float _wheelLeft;
    private float _lastSeen;
    private bool _isCoasting;

    public Orientation Direction { get; set; } = Orientation.Vertical;

    /// <summary>Shows the place; a value given to it moves the contents.</summary>
    public ScrollBar? Bar { get; set; }

    public bool IsDragging { get; private set; }

    public Action? DragStarted { get; set; }

    public Action? DragEnded { get; set; }

    /// <summary>The contents are somewhere else than in the last frame, whoever moved them.</summary>
    public Action? Moved { get; set; }

    /// <summary>The movement that the player gave it is over.</summary>
    public Action? Stopped { get; set; }

    /// <summary>From 0 at the start to 1 at the end.</summary>
    public float Value
    {
        get
        {
            (float first, float last) = Range();
            return Maths.InverseLerp(first, last, Distance);
        }
        set
        {
            Stop();
            ArrangeContents();
            (float first, float last) = Range();
            Distance = Maths.Lerp(first, last, value);
        }
    }

    /// <summary>How far it is pulled beyond the end (positive) or the start (negative).</summary>
    public float Overshoot
    {
        get
        {
            (float first, float last) = Range();
            return Distance - Math.Clamp(Distance, first, last);
        }
    }

    /// <summary>How far it has been scrolled onwards from where its template put it.</summary>
    public float Distance
    {
        get => Vector2.Dot(Panel.Offset, Direction.Onward());
        set => Panel.MoveBy(Direction.Onward() * (Distance - value));
    }

    /// <summary>Whether it may rest beyond its ends, as a list that centres its rows does.</summary>
    internal bool IsHeldByOthers { get; set; }

    internal ClipPanel Panel => field ??= Object.GetOrAdd<ClipPanel>();

    private bool IsSprung => Get<Spring>() is { Enabled: true };

    public void ResetToStart() => Value = 0;

    /// <summary>Ends momentum and spring.</summary>
    public void Stop()
    {
        _velocity = 0;
        _wheelLeft = 0;
        Get<Spring>()?.Enabled = false;
    }

    /// <summary>Scrolls no further than it takes to show an object of its contents.</summary>
    public void ScrollIntoView(SceneObject target)
    {
        Stop();
        ArrangeContents();
        Bounds2 bounds = WidgetBounds.Lift(WidgetBounds.Of(target), target, Object);
        if (bounds.IsEmpty) return;

        (float start, float end) = Span(bounds);
        (float viewStart, float viewEnd) = Span(Panel.Bounds);
        Distance += start < viewStart ? start - viewStart : Math.Clamp(end - viewEnd, 0, start - viewStart);
    }

    public override void OnCreate() => Object.GetOrAdd<HitArea>();

    /// <summary>
    /// The area that scrolls for an object: the nearest linked or above it, of that direction if there is one.
    /// </summary>
    internal static ScrollArea? For(SceneObject target, Orientation? direction)
    {
        ScrollArea? nearest = null;
        for (SceneObject? above = target; above is not null; above = above.Parent)
        {
            if ((above.Get<DragLink>()?.Area ?? above.Get<ScrollArea>()) is not { IsRunning: true } area) continue;
            if (area.Direction == (direction ?? Orientation.Vertical)) return area;

            nearest ??= area;
        }

        return nearest;
    }

    /// <summary>Where a rectangle of the panel's space starts and ends along the way.</summary>
    internal (float Start, float End) Span(Bounds2 bounds) =>
        Direction == Orientation.Horizontal ? (bounds.Min.X, bounds.Max.X) : (-bounds.Max.Y, -bounds.Min.Y);

    internal void Brake() => (_velocity, _wheelLeft) = (0, 0);

    internal void Roll(float notches)
    {
        (float first, float last) = Range();
        float goal = Distance + _wheelLeft - notches * WheelStep;
        Stop();
        _wheelLeft = (IsHeldByOthers ? goal : Math.Clamp(goal, first, last)) - Distance;
        _isCoasting = true;
    }

    internal void StartDrag()
    {
        Stop();
        IsDragging = true;
        _draggedInFrame = 0;
        DragStarted?.Invoke();
    }

    internal void Drag(Vector2 delta)
    {
        float scale = Direction.Of(Object.WorldScale.AsVector2());
        float step = scale == 0 ? 0 : -Vector2.Dot(delta, Direction.Onward()) / scale;
        if (step * Overshoot > 0) step /= 2;
        Distance += step;
        _draggedInFrame += step;
    }

    internal void EndDrag()
    {
        IsDragging = false;
        _isCoasting = true;
        DragEnded?.Invoke();
    }

    private protected override void Settle()
    {
        float seconds = Time.UnscaledDeltaTime;
        if (Bar is { HasNewValue: true }) Value = Bar.Value;

        if (IsDragging && seconds > 0) _velocity = float.Lerp(_velocity, _draggedInFrame / seconds, Share(20, seconds));
        else if (IsSprung)
        {
            _velocity = 0;
            _wheelLeft = 0;
            _isCoasting = false;
        }
        else if (_isCoasting || Distance != 0) Coast(seconds);
        _draggedInFrame = 0;

        if (Bar.Exists()) ShowOnBar(Bar);
        if (Distance == _lastSeen) return;

        _lastSeen = Distance;
        Moved?.Invoke();
    }

    private static float Share(float rate, float seconds) => 1 - MathF.Exp(-rate * seconds);

    private void Coast(float seconds)
    {
        float beyond = Overshoot;
        float pull = IsHeldByOthers ? 0 : Math.Abs(beyond) < 0.5f ? beyond : beyond * Share(Stiffness, seconds);
        float rolled = Math.Abs(_wheelLeft) < 0.5f ? _wheelLeft : _wheelLeft * Share(Stiffness, seconds);
        _wheelLeft -= rolled;
        _velocity *= 1 - Share(beyond == 0 ? Friction : Friction * 8, seconds);
        if (Math.Abs(_velocity) < StandStill) _velocity = 0;

        float step = _velocity * seconds + rolled - pull;
        Distance += step;
        if (Math.Abs(step) > 0.001f || !_isCoasting) return;

        _isCoasting = false;
        Stopped?.Invoke();
    }

    private void ShowOnBar(ScrollBar bar)
    {
        (float first, float last) = Range();
        float view = Direction.Of(Panel.Size);
        bar.ViewShare = view / (view + last - first);
        bar.Value = Maths.InverseLerp(first, last, Distance);
        bar.HasNewValue = false;
    }

    private void ArrangeContents()
    {
        for (int i = 0; i < Object.ChildCount; i++) ChildLayout.ArrangeDue(Object.Children[i]);
    }

    // The distances between which the view shows contents. Contents shorter than the view stay where the
    // template put them.
    private (float First, float Last) Range()
    {
        Bounds2 contents = WidgetBounds.OfChildren(Object);
        if (contents.IsEmpty) return (0, 0);

        (float start, float end) = Span(contents);
        (float viewStart, float viewEnd) = Span(Bounds2.Around(Panel.BaseRegion.AsVector2(), Panel.Size));
        float last = end - viewEnd + Direction.Of(Panel.Softness);
        return (start < viewStart - IgnoredOverhang ? start - viewStart : 0, end > viewEnd + 0.5f ? last : 0);
    }
}
