using System.Collections;

namespace Kel;

/// <summary>
/// The third-person camera of the object that carries it: three orbits, turned by dragging, zoomed by
/// the wheel, kept out of walls.
/// </summary>
public partial class CamrigController : Component
{
    public const int LookAtBindPoint = -2;

    private const int SelfPriority = 20;
    private const float StartHeight = 0.67f;
    private const float ZoomPerNotch = 0.88f;
    private const float FarthestZoom = 1.6f;
    private const float ZoomSeconds = 0.3f;

    /// <summary>
    /// How much further away the nearest zoom stays for each metre by which a mount lifts the camera.
    /// </summary>
    private const float RoomPerLift = 3.2f;

    /// <summary>
    /// From afar the camera looks over the head, to show what lies ahead; from near by it looks at the chest.
    /// </summary>
    private const float FarLookHeight = 1;
    private const float NearLookHeight = -0.5f;
    private const float NearLookDistance = 4.2f;
    private const float FarLookDistance = 11;

    /// <summary>Degrees of heading for a drag across the whole screen.</summary>
    public int m_XAxisSpeed = 360;

    /// <summary>The change of the height value for a drag down the whole screen.</summary>
    public int m_YAxisSpeed = 2;

    public float xyAngle = 70;

    private readonly CameraDrag _drag = new();
    private readonly RoomForFoe _roomForFoe = new();
    private float? m_PressXAxisValue;
    private float? m_PressYAxisValue;
    private float _wantedZoom = 1;
    private float fieldView;
    private TargetGroup cinematargetGroup = null!; // bound in OnCreate, like the rest of the rig
    private SceneObject playerTrans = null!;
    private SceneObject monsterTrans = null!;
    private OrbitCamera followRole = null!;
    private CameraCollider extension = null!;
    private OrbitCamera freeLookCinemaGroup = null!;
    private VirtualCamera virtualCamera = null!;

    public OrbitCamera freeLookCinema =>
        freeLookCinemaGroup.Priority < followRole.Priority ? followRole : freeLookCinemaGroup;

    public override void OnCreate()
    {
        var rig = new SceneObject("groupTarget", Object);
        followRole = new SceneObject("freeLookCinemaSelf", rig).Add<OrbitCamera>();
        fieldView = followRole.FieldOfView;
        extension = followRole.Object.Add<CameraCollider>();

        // The game frames the player alone. A script can frame a fight: it moves these two, lets the second camera
        // look at their group, and raises its priority.
        freeLookCinemaGroup = new SceneObject("freeLookCinemaGroup", rig).Add<OrbitCamera>();
        cinematargetGroup = new SceneObject("group", rig).Add<TargetGroup>();
        playerTrans = new SceneObject("player", rig);
        monsterTrans = new SceneObject("monster", rig);
        virtualCamera = new SceneObject("virtualCamera", rig).Add<VirtualCamera>();
    }

    public override void Start() => Init();

    public override void Update()
    {
        FollowDrag();
        FollowWheel();
        float farness = Maths.InverseLerp(NearLookDistance, FarLookDistance, followRole.Offset.Length());
        followRole.LookOffset = Vector3.UnitY * Maths.Lerp(NearLookHeight, FarLookHeight, farness);
        MakeRoomForMount();
    }

    public void Init()
    {
        cinematargetGroup.Members =
        [
            new GroupMember(playerTrans, Weight: 10, Radius: 1),
            new GroupMember(monsterTrans, Weight: 1, Radius: 3),
        ];
        InitCamrigFreeLook();
        StartRoutine(OnChangeScene());
    }

    /// <summary>Takes over the scene's camera, once there is one.</summary>
    public IEnumerator OnChangeScene()
    {
        // The login scene's camera belongs to the login pages.
        while (Camera.Main is null || SceneManager.LoginScene.Equals(Scenes.Active?.Name, StringComparison.OrdinalIgnoreCase))
            yield return null;

        CleanupCameraCollider();
        Camera.Main.Object.GetOrAdd<CameraDirector>();
        InitCamrigFreeLook();
        InitCameraRotate();
    }

    public void InitLookAt()
    {
        followRole.Follow = followRole.LookAt = Get<MapObject>()?.GetBindPos(LookAtBindPoint) ?? Object;
        extension.Mask = Layers.Mask(Layers.BlockCamera);
    }

    public virtual void InitCameraRotate() => freeLookCinema.Heading = SceneManager.Instance.GetMapRotationY();

    public void CleanupCameraCollider() => extension.Clear();

    /// <summary>Lets the camera swing behind the player by itself, if the settings allow that.</summary>
    public void SetTargetHeadingEnable(bool enable)
    {
        if (!enable || LocalSetting.SysSetting.AutoCamera) freeLookCinema.Recentering = enable;
    }

    private void InitCamrigFreeLook()
    {
        followRole.Priority = SelfPriority;
        followRole.FieldOfView = 40;
        followRole.NearClip = 0.1f;
        followRole.FarClip = 500;
        followRole.Dutch = 0;
        followRole.Heading = 0;
        followRole.Height = StartHeight;
        followRole.Top = new Orbit(Height: 12, Radius: 7, AimDamping: new Vector2(8, 5));
        followRole.Middle = new Orbit(Height: 7.5f, Radius: 12, AimDamping: new Vector2(8, 3));
        followRole.Bottom = new Orbit(Height: 3.5f, Radius: 4, AimDamping: new Vector2(8, 5));
        followRole.Recentering = false;
        followRole.RecenterWait = 1;
        followRole.RecenterTime = 3;
        followRole.LookOffset = Vector3.UnitY * FarLookHeight;
        extension.IgnoredTag = "Player";
        extension.Damping = 3;
        extension.KeepsHeight = true;
        m_PressXAxisValue = null;
        m_PressYAxisValue = null;
        InitLookAt();
        followRole.Cut();
    }

    private void FollowDrag()
    {
        _drag.Step(xyAngle);
        m_PressXAxisValue = _drag.Direction == DragDirection.Horizontal
            ? m_PressXAxisValue ?? followRole.Heading
            : null;
        m_PressYAxisValue = _drag.Direction == DragDirection.Vertical ? m_PressYAxisValue ?? followRole.Height : null;

        Vector2 screens = _drag.TotalDelta / Screen.Size;
        if (m_PressXAxisValue is { } heading) followRole.Heading = heading + screens.X * m_XAxisSpeed;
        if (m_PressYAxisValue is { } height) followRole.Height = height - screens.Y * m_YAxisSpeed;
    }

    // A rider's camera hangs higher, and his mount is longer than he is.
    private void MakeRoomForMount()
    {
        float lift = Get<HumanObject>() is { IsRide: true, Mount: { } mount } && mount.Exists()
            ? mount.CameraHeight
            : 0;
        float wanted = OrbitCamera.UsualEyeLevelDistance + lift * RoomPerLift;
        followRole.EyeLevelDistance = Maths.Lerp(
            followRole.EyeLevelDistance, wanted, Maths.Damp(ZoomSeconds, Time.DeltaTime));
    }

    private void FollowWheel()
    {
        if (Input.Wheel != 0 && WorldPointer.HasWheel)
        {
            _wantedZoom = Math.Clamp(
                _wantedZoom * MathF.Pow(ZoomPerNotch, Input.Wheel), OrbitCamera.NearestZoom, FarthestZoom);
        }

        if (Get<Player>() is { } player) _roomForFoe.Step(player, followRole.Zoom, extension.IsBroughtIn);
        float zoom = Math.Max(_wantedZoom, _roomForFoe.LeastZoom);
        followRole.Zoom = Maths.Lerp(followRole.Zoom, zoom, Maths.Damp(ZoomSeconds, Time.DeltaTime));
    }
}
