using System.Collections;
using com.proto;

namespace Kel;

/// <summary>
/// The one role that the user controls. It lasts from the choice of a role to the return to the login.
/// </summary>
public sealed partial class Player : RoleObject
{
    private const string PlaceholderName = "MainPlayer_Empty";
    private const string MainRoleShader = "KEL/MainRole";
    private const string EntranceSound = "ui_chuangjian";
    private const string ReviveSound = "ui_fuhuo";
    private const int OwnSelectEffect = 2006;

    /// <summary>A request to be carried elsewhere awaits its answer.</summary>
    public bool isTransmiting;

    public bool CanTouchMove = true;
    public bool CanSkill = true;

    /// <summary>An escort is under way, as the server has said.</summary>
    public bool isEscort => Attribute.husongtask != 0;

    /// <summary>The abilities of the current hero form.</summary>
    public PlayerAbilityAttribute? heroAttribute;

    /// <summary>The skills that the server has released for use, each under its own id.</summary>
    public readonly Dictionary<int, int> SkillCanUse = [];

    private static Player? mainPlayer;

    private CamrigController? _CMController;
    private SceneObject? transformLookAt;

    /// <summary>Never null: outside the world it is an empty placeholder, which the role's data will fill.</summary>
    public static Player MainPlayer
    {
        get => mainPlayer.Exists() ? mainPlayer : CreatePlaceholder();
        set => mainPlayer = value;
    }

    public CamrigController CMController =>
        _CMController.Exists() ? _CMController : _CMController = Object.GetOrAdd<CamrigController>();

    public override void OnCreate()
    {
        Joystick.On_JoystickHolding = OnMove;
        base.OnCreate();
    }

    public override void OnDestroy()
    {
        if (Joystick.On_JoystickHolding == OnMove) Joystick.On_JoystickHolding = null;
        base.OnDestroy();
    }

    public override void Init()
    {
        base.Init();
        AiTaskContainer = Object.GetOrAdd<AITaskContainer>();
        Object.GetOrAdd<PlayerControls>();
        Object.GetOrAdd<Footsteps>();
    }

    /// <summary>The role's data are in.</summary>
    public void OnInit()
    {
        AiTaskContainer.StartTask<TaskPickUp>(AITaskType.AutoPickUp);
        SoundManager.Instance.Play2DSound(EntranceSound);
        OnBorn(true);
        Idle();
    }

    /// <summary>
    /// No message removes the local player; only the return to the login does, with its whole object.
    /// </summary>
    public override void Destroy()
    {
    }

    public override void DelayDestroy(float time)
    {
    }

    public override IEnumerator _LoadModel(string modelName, Action<SceneObject>? callback, Action<Pool>? poolCallback) =>
        base._LoadModel(modelName, callback, static pool => pool.DestroyOnChangeScene = false);

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        if (!go.Exists()) return;

        if (IsBeHero && HeroTemplateData.FindTemplate(FightHeroID) is { } hero)
            SoundManager.Instance.Play2DSound(hero.q_voice);
        GameObjectManager.Instance.DealRenderQueue(go.Find("skin"), MainRoleShader);
        Object.Find("Point_light")?.SetActive(false);
        CMController.InitLookAt();
    }

    public override void HideModel(bool hide)
    {
        if (!hide) CMController.InitLookAt();
        base.HideModel(hide);
    }

    public override SceneObject GetBindPos(int bindType)
    {
        if (bindType != CamrigController.LookAtBindPoint) return base.GetBindPos(bindType);
        if (transformLookAt.Exists()) return transformLookAt;

        transformLookAt = new SceneObject("LookAt");
        transformLookAt.SetParentWithLayer(Object);
        UpdateCameraLookAtHeight();
        return transformLookAt;
    }

    public void UpdateCameraLookAtHeight()
    {
        float height = CameraHeight + (IsRide && Mount.Exists() ? Mount.CameraHeight : 0);
        GetBindPos(CamrigController.LookAtBindPoint).GetOrAdd<LookPoint>().SetHeight(height);
    }

    protected override void GlideTo(Vector3 place, float seconds)
    {
        Vector3 from = Position;
        base.GlideTo(place, seconds);
        GetBindPos(CamrigController.LookAtBindPoint).GetOrAdd<LookPoint>().LagBehind(from - place, seconds);
    }

    public override void SetAttribute(PlayerAttribute attribute)
    {
        primerGoodsID = attribute.iquid;
        SetXMLData();
        base.SetAttribute(attribute);

        // The placeholder may have made its look-at point before the occupation was known.
        UpdateCameraLookAtHeight();
        OnSetHotkey(attribute.hotKey);
        GameApp.Account.UpdatePlayerAttribute(Attribute);
    }

    /// <summary>Where the player is, only this client knows best.</summary>
    public override bool UpdateAbsInfo(AbsInfo info)
    {
        SetServerState(info.status);
        return true;
    }

    /// <summary>
    /// Of its jump the player knows before the server does. What that says in a fight would hold after the landing, and
    /// forbid all skills.
    /// </summary>
    public override bool ChangeBaseStatus(PersonBaseStatus baseStatus) =>
        !baseStatus.IsJumpStage() && base.ChangeBaseStatus(baseStatus);

    public override bool SetBaseStatus(PersonBaseStatus status)
    {
        base.SetBaseStatus(status);
        CanTouchMove = CanSkill =
            status is not (PersonBaseStatus.STATIC_CANT_MOVE or PersonBaseStatus.STATIC_STOP_FRAME or PersonBaseStatus.STATIC_FAINT);
        return true;
    }

    public override bool CanBeHurt() => false;

    public override bool CanBeSelect(Player player) => false;

    public override int GetSelectEffectID() => OwnSelectEffect;

    public override void AddBuff(BasicBuff buff)
    {
        base.AddBuff(buff);
        DelegateManager.UpdateBuffList?.Invoke();
    }

    public override void RemoveBuff(long id)
    {
        base.RemoveBuff(id);
        DelegateManager.UpdateBuffList?.Invoke();
    }

    public override void OnHurt(int type, long value, float delay)
    {
        base.OnHurt(type, value, delay);
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIProgressBar);
    }

    public override void OnDeath(float time)
    {
        if (IsInBehaviourType(BehaviourType.Dead)) return;

        base.OnDeath(time);
        TreasureGoodsCreateID = 0;
        DelegateManager.UpdateBuffList?.Invoke();
        UIManager.Instance.Brocast("OnRoleDeath");
        AllSDKManager.Instance.SubmitData(
            SubmitType.RoleDie, new Dictionary<string, object> { ["RoleLevel"] = $"{Level}" });
    }

    public override void Relive(long hp, long mp)
    {
        base.Relive(hp, mp);
        SoundManager.Instance.Play2DSound(ReviveSound);
        SetBaseStatus(PersonBaseStatus.STATIC_IDLE);
        StopMove();
    }

    /// <summary>Ends the arrival on a map, and waits until the camera has arrived too.</summary>
    public IEnumerator OnChangeScene()
    {
        bool hasFallen = HasFallen;
        Idle();
        GameObjectManager.Instance.AddMapObject(this);
        if (DungeonManager.Instance.CurrentType is not (DungeonType.TianTiJJC or DungeonType.DFZC))
            SettleAutoFightOnArrival();
        if (hasFallen) Die(null, 0);

        Action? resume = OnChangeSceneCallback;
        OnChangeSceneCallback = null;
        resume?.Invoke();
        yield return CMController.OnChangeScene();
    }

    private static Player CreatePlaceholder()
    {
        // A destroy hook may ask for the player, and one made under a root that is gone would itself
        // never be destroyed.
        SceneObject? root = PoolManager.Instance.Exists() ? PoolManager.Instance.RootObject : null;
        var body = new SceneObject(PlaceholderName, root.Exists() ? root : null);
        body.Add<CamrigController>();

        // Stored before its creation hook runs, which may ask for the main player.
        Player player = body.Add<Player>(static created => mainPlayer = created);
        player.SetLayer("MainPlayer");
        return player;
    }
}
