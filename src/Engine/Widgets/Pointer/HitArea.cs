namespace Kel.Engine;

/// <summary>Lets the pointer hit the widget or panel of its object. While disabled, the pointer passes through.</summary>
public sealed class HitArea : Component
{
    /// <summary>Smaller controls reach this far where no other control is hit exactly.</summary>
    internal const float SmallestSide = 40;

    public event Action? Clicked;

    /// <summary>True on the press, false on its release.</summary>
    public event Action<bool>? Pressed;

    public event Action<bool>? Hovered;

    public event Action? DragStarted;

    /// <summary>With the movement in units, y up.</summary>
    public event Action<Vector2>? Dragged;

    public event Action? DragEnded;

    /// <summary>Grows the area on all sides.</summary>
    public float Padding { get; set; }

    /// <summary>Whether the pictures on and below it light up under the pointer and darken while pressed.</summary>
    public bool Reacts { get; set; }

    /// <summary>
    /// Each click counts, however fast: it raises, counts, sorts, turns a page or goes on. Elsewhere a double click is one click.
    /// </summary>
    public bool Rapid { get; set; }

    /// <summary>A press that doesn't become a drag goes to what lies behind it, if there is anything.</summary>
    public bool TakesOnlyDrags { get; set; }

    internal override OrderRole OrderRole => OrderRole.HitArea;

    internal bool IsListenedTo => Clicked is not null || Get<IClickHandler>() is not null;

    /// <summary>The keys that stand for a click on it, where somebody offers them with <see cref="ClickByKey"/>.</summary>
    public Key[] Key { get; set; } = [];

    /// <summary>In its object's own space.</summary>
    public Bounds2 Bounds =>
        (Get<Widget>() ?? Get<Area>())?.Bounds.Grown(new Vector2(Padding)) ?? Bounds2.Around(default, new Vector2(SmallestSide));

    internal bool TakesDrags => Dragged is not null || Get<IDragHandler>() is not null;

    /// <summary>
    /// Clicks the last of the shown controls below an object that have this key, if the key is meant for it. False when there is none.
    /// </summary>
    public static bool ClickByKey(SceneObject scope, Key key)
    {
        HitArea? control = scope.GetAllBelow<HitArea>().FindLast(area => area.Key.Contains(key) && area.IsRunning && area.Object.IsShown);
        if (control is null) return false;

        if (Newcomers.Admits(control)) control.Click();
        return true;
    }

    internal override void HandDown(ref OrderedItem inherited)
    {
        if (Reacts) inherited.Light = Touch.LightOn(this);
    }

    /// <summary>As if the player had clicked it.</summary>
    public void Click()
    {
        Get<Toggle>()?.Flip();
        Tell<IClickHandler, bool>(true, static (handler, _) => handler.OnClick());
        Clicked?.Invoke();
    }

    internal void Press(bool down)
    {
        Tell<IPressHandler, bool>(down, static (handler, down) => handler.OnPress(down));
        Pressed?.Invoke(down);
    }

    internal void Hover(bool over)
    {
        Tell<IHoverHandler, bool>(over, static (handler, over) => handler.OnHover(over));
        Hovered?.Invoke(over);
    }

    internal void StartDrag()
    {
        Tell<IDragHandler, bool>(true, static (handler, _) => handler.OnDragStart());
        DragStarted?.Invoke();
    }

    internal void Drag(Vector2 delta)
    {
        Tell<IDragHandler, Vector2>(delta, static (handler, delta) => handler.OnDrag(delta));
        Dragged?.Invoke(delta);
    }

    internal void EndDrag()
    {
        Tell<IDragHandler, bool>(false, static (handler, _) => handler.OnDragEnd());
        DragEnded?.Invoke();
    }

    public override void OnDisable() => Touch.Forget(this);

    private void Tell<THandler, TValue>(TValue value, Action<THandler, TValue> call)
    {
        foreach (Component component in Object.Components)
        {
            if (component is not THandler handler || !component.Enabled) continue;

            try
            {
                call(handler, value);
            }
            catch (Exception error)
            {
                component.Report(error);
            }
        }
    }
}
