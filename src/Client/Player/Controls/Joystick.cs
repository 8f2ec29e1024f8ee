namespace Kel;

public delegate void JoystickEventHandler(Vector3 direction);

/// <summary>
/// The stick on the main screen: a pad that comes to where a drag begins, and a thumb that follows the pointer on it.
/// </summary>
public sealed partial class Joystick : Component, IDragHandler
{
    public const string ObjectName = "Joystick";

    public static bool IsUseJoystick;
    public static JoystickEventHandler? On_JoystickMoveStart;

    /// <summary>Raised in every frame while the stick is deflected, and once with zero when it is let go.</summary>
    public static JoystickEventHandler? On_JoystickHolding;

    public static JoystickEventHandler? On_JoystickMoveEnd;

    public string joystickName = ObjectName;
    public bool isLimitInCircle = true;
    public int radius = 60;
    public float minAlpha = 0.5f;
    public bool isForBid;

    private const float FadeSeconds = 0.5f;
    private static readonly Vector3 RestingPlace = new(-50, -50, 0);

    private Widget root => field ??= Get<Widget>()!;
    private SceneObject bg => field ??= Find("joystickpad/bg");
    private SceneObject thumb => field ??= Find("joystickpad/thumb");
    private SceneObject joystickpad => field ??= Find("joystickpad");
    private bool isSetJoystickPadPos;
    private Motion? tweener;

    static Joystick() => FrameLoop.Resetting += () =>
    {
        IsUseJoystick = false;
        GetDir = default;
        On_JoystickMoveStart = On_JoystickHolding = On_JoystickMoveEnd = null;
    };

    /// <summary>Right is x and up is z, each from -1 to 1.</summary>
    public static Vector3 GetDir { get; private set; }

    public bool IsHolding { get; private set; }

    public int Radius => radius;

    public override void OnCreate()
    {
        Name = joystickName;
        DelegateManager.OnUIBottomLeftHide = Init;
        Init();
    }

    public override void OnDestroy()
    {
        if (DelegateManager.OnUIBottomLeftHide == Init) DelegateManager.OnUIBottomLeftHide = null;
    }

    public override void Update()
    {
        if (GetDir != default) On_JoystickHolding?.Invoke(GetDir);
    }

    public void Init()
    {
        // Whoever is being steered must learn that the stick is gone, or would run on.
        if (IsHolding) CalculateJoystickAxis(holding: false);
        IsHolding = false;
        bg.LocalPosition = thumb.LocalPosition = default;
        ResetJoystickPad();
        Lighting(minAlpha);
    }

    public void ResetJoystickPad()
    {
        joystickpad.LocalPosition = RestingPlace;
        isSetJoystickPadPos = false;
        GetDir = default;
    }

    /// <param name="pos">A point among the widgets.</param>
    public void SetJoystickPos(Vector3 pos)
    {
        joystickpad.LocalPosition = Object.ToLocal(pos) with { Z = 0 };
        isSetJoystickPadPos = true;
    }

    public static Vector3 ScreenPosToUIPos(Vector2 screenPos) => WidgetScreen.ToWorld(screenPos);

    public void Lighting(float alpha)
    {
        tweener?.Kill();
        root.Alpha = alpha;
    }

    public void FadeOut(float fromAlpha, float toAlpha)
    {
        Lighting(fromAlpha);
        tweener = Motions.Fade(root, toAlpha, FadeSeconds);
    }

    public void CalculateJoystickAxis(bool holding)
    {
        GetDir = default;
        if (holding)
        {
            Vector3 offset = joystickpad.ToLocal(ScreenPosToUIPos(Touch.Position)) with { Z = 0 };
            if (isLimitInCircle && offset.Length() > radius) offset = offset.Normalized() * radius;
            thumb.LocalPosition = offset;
            GetDir = new Vector3(offset.X, 0, offset.Y) / radius;
        }

        On_JoystickHolding?.Invoke(GetDir);
    }

    public void OnDragStart()
    {
        if (isForBid) return;

        // Where the press was: a mouse may have come a long way by the time that the press counts as a drag.
        if (!isSetJoystickPadPos) SetJoystickPos(ScreenPosToUIPos(Touch.Position - Touch.TotalDelta));
        Lighting(1);
        CalculateJoystickAxis(holding: false);
        On_JoystickMoveStart?.Invoke(default);
        IsHolding = true;
        if (Player.MainPlayer.IsAutoJump) DelegateManager.CancelAutoJumpOnDragJoystick?.Invoke();
    }

    public void OnDrag(Vector2 delta)
    {
        if (IsHolding) CalculateJoystickAxis(holding: true);
    }

    public void OnDragEnd()
    {
        if (!IsHolding) return;

        CalculateJoystickAxis(holding: false);
        On_JoystickMoveEnd?.Invoke(default);
        thumb.LocalPosition = default;
        FadeOut(1, minAlpha);
        IsHolding = false;
        ResetJoystickPad();
    }
}
