namespace Kel.Engine;

/// <summary>The mouse as the interface sees it. Any button presses and drags; only the left one reaches controls.</summary>
public static class Touch
{
    private const float DragThreshold = 8;
    private const float HoverLight = 0.16f;
    private const float PressedLight = -0.14f;

    private static readonly List<Key> TypedKeys = [];
    private static HitArea? _hovered;
    private static HitArea? _held;
    private static HitArea? _turned;
    private static ScrollArea? _scrolled;
    private static PointerButton _button;
    private static bool _dragsHeld;
    private static bool _hasPointer;

    static Touch()
    {
        FrameLoop.Add(FramePhase.Pointer, Step);
        FrameLoop.Resetting += () =>
        {
            _hovered = null;
            _held = null;
            _turned = null;
            _scrolled = null;
            Pressed = null;
            PressedAnywhere = null;
            _hasPointer = false;
            _dragsHeld = false;
            IsDown = false;
            IsDragging = false;
            Position = Delta = TotalDelta = default;
            IsIgnored = false;
            SecondPress.Reset();
        };
    }

    /// <summary>The left button went down on that object, or with none on the world; raised before the object hears of it.</summary>
    public static event Action<SceneObject?>? PressedAnywhere;

    /// <summary>In the units of <see cref="Input.Pointer"/>; inside a handler, where its event happened.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>The same point among the widgets, for <see cref="SceneObject.ToLocal"/>.</summary>
    public static Vector3 WorldPoint => WidgetScreen.ToWorld(Position);

    public static bool IsDown { get; private set; }

    /// <summary>The pointer has moved too far since the press for a tap.</summary>
    public static bool IsDragging { get; private set; }

    /// <summary>The movement in this frame while down.</summary>
    public static Vector2 Delta { get; private set; }

    /// <summary>The movement since the press.</summary>
    public static Vector2 TotalDelta { get; private set; }

    /// <summary>What the press began on, until the end of the frame of its release; none for the world.</summary>
    public static SceneObject? Pressed { get; private set; }

    public static string PressedTag => Pressed?.Tag ?? "";

    public static SceneObject? Hovered => _hovered?.Object;

    /// <summary>Something of the interface takes the pointer where it is, so the world shouldn't.</summary>
    public static bool IsOverWidget => _hovered is not null;

    /// <summary>The wheel scrolls what lies under the pointer.</summary>
    public static bool IsOverScrollArea => _hovered is not null && ScrollArea.For(_hovered.Object, null) is not null;

    /// <summary>
    /// The last press came too soon for what lies there now (see <see cref="SecondPress"/> and <see cref="Newcomers"/>), so it
    /// is no click, neither on a control nor on the world. It may still turn the camera or a figure, or pull a list.
    /// </summary>
    public static bool IsIgnored { get; private set; }

    /// <summary>The object that a press at this point would reach.</summary>
    public static SceneObject? HitTest(Vector2 point) => WidgetScreen.HitTest(point)?.Object;

    /// <summary>How much brighter (or darker) a control is drawn.</summary>
    internal static float LightOn(HitArea area) =>
        area != _hovered || _scrolled is not null ? 0 : area == _held ? PressedLight : IsDown ? 0 : HoverLight;

    internal static void Forget(HitArea area)
    {
        if (_turned == area) _turned = null;
        if (_held == area) LetGo();
        if (_hovered == area) Hover(null);
    }

    private static void Step()
    {
        Delta = default;
        if (!IsDown)
        {
            Pressed = null;
            IsDragging = false;
        }

        if ((_held?.Object ?? _scrolled?.Object) is { IsShown: false }) LetGo();

        for (int i = 0; i < Input.Events.Count; i++)
        {
            try
            {
                Handle(Input.Events[i]);
            }
            catch (Exception error)
            {
                Faults.Report("A handler of the pointer or the keys", error);
            }
        }

        foreach (Key key in TypedKeys) Input.Consume(key);
        TypedKeys.Clear();
        if (_hasPointer)
        {
            Hover(WidgetScreen.HitTest(Position));
            SecondPress.Watch(Position, _hovered);
        }

        TextInput.Focused?.KeepFocus();
    }

    private static void Handle(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Move:
                Move(input.Position);
                break;
            case InputKind.Press when !IsDown:
                Move(input.Position);
                Press(input.Button);
                break;
            case InputKind.Release when IsDown && input.Button == _button:
                Move(input.Position);
                Release();
                break;
            case InputKind.Wheel:
                if (WidgetScreen.HitTest(Position) is { } under && ScrollArea.For(under.Object, null) is { } rolled)
                {
                    SecondPress.Pause();
                    rolled.Roll(input.Wheel);
                }

                break;
            case InputKind.FocusLost:
                LetGo();
                break;
            case InputKind.Text or InputKind.Composition or InputKind.KeyDown when TextInput.Focused is { } field:
                if (input.Kind == InputKind.KeyDown && field.Keeps(input.Key)) TypedKeys.Add(input.Key);
                field.Handle(input);
                break;
        }
    }

    private static void Press(PointerButton button)
    {
        HitArea? hit = WidgetScreen.HitTest(Position, out HitArea? turned);
        SecondPress.Watch(Position, hit);
        IsIgnored = button == PointerButton.Left && (SecondPress.IsTooSoon || Newcomers.TakesNoPress(hit));
        IsDown = true;
        IsDragging = false;
        TotalDelta = default;
        Pressed = hit?.Object;
        _button = button;
        Hover(hit);
        if (button != PointerButton.Left) return;

        _turned = turned;
        if (IsIgnored) return;

        SecondPress.Begin();
        if (TextInput.Focused is { } field && field.Object != Pressed && WidgetHost.Current?.LeavesCaret(Pressed, field.Object) != true)
            field.Blur();
        PressedAnywhere?.Invoke(Pressed);
        if (hit is not { IsRunning: true }) return;

        _held = hit;
        ScrollArea.For(hit.Object, null)?.Brake();
        if (hit.Reacts) hit.Get<Sprite>()?.ShowPressed(true);
        hit.Press(true);
    }

    private static void Move(Vector2 position)
    {
        Vector2 step = position - Position;
        Position = position;
        _hasPointer = true;
        if (!IsDown || step == default) return;

        Delta += step;
        TotalDelta += step;
        if (!IsDragging)
        {
            if (TotalDelta.Length() < DragThreshold) return;

            IsDragging = true;
            step = TotalDelta;
            StartDrag();
        }

        if (_dragsHeld) _held?.Drag(step);
        else _scrolled?.Drag(step);
    }

    private static void StartDrag()
    {
        if (_turned is { IsRunning: true } turned && turned != _held)
        {
            LetGo();
            _held = turned;
        }

        _dragsHeld = _held is { TakesDrags: true };
        if (_dragsHeld)
        {
            _held!.StartDrag();
            return;
        }

        // Whoever clicks a row and then pulls the list means both.
        SceneObject? pulled = IsIgnored ? Pressed : _held?.Object;
        if (!pulled.Exists()) return;

        bool isSideways = Math.Abs(TotalDelta.X) > Math.Abs(TotalDelta.Y);
        _scrolled = ScrollArea.For(pulled, isSideways ? Orientation.Horizontal : Orientation.Vertical);
        if (_scrolled is null) return;

        _held?.Get<Sprite>()?.ShowPressed(false);
        _scrolled.StartDrag();
    }

    private static void Release()
    {
        IsDown = false;
        HitArea? clicked = !_dragsHeld && _scrolled is null && WidgetScreen.HitTest(Position) == _held ? _held : null;
        bool isAsked = clicked is not null && SecondPress.IsStillFor(clicked);
        LetGo();
        if (!isAsked || clicked is not { IsRunning: true }) return;

        SecondPress.End(clicked);
        clicked.Click();
    }

    private static void LetGo()
    {
        HitArea? held = _held;
        ScrollArea? scrolled = _scrolled;
        bool dragged = _dragsHeld;
        _held = null;
        _turned = null;
        _scrolled = null;
        _dragsHeld = false;
        if (dragged || scrolled is not null) SecondPress.Pause();
        held?.Get<Sprite>()?.ShowPressed(false);
        try
        {
            if (dragged) held?.EndDrag();
            if (scrolled.Exists()) scrolled.EndDrag();
        }
        finally
        {
            held?.Press(false);
        }
    }

    private static void Hover(HitArea? area)
    {
        if (area == _hovered) return;

        HitArea? left = _hovered;
        _hovered = area;
        left?.Hover(false);
        area?.Hover(true);
    }
}
