using com.proto;

namespace Kel;

/// <summary>
/// An object that the server keeps in step with all clients. It holds the snapshot and the state word; its active
/// status component does the moving and animating.
/// </summary>
public partial class MapObject : GameBaseObject
{
    protected const float BirthSeconds = 1;

    protected readonly Dictionary<StatusType, StatusBase> statusBases = new(4);
    protected Animator? animator;
    protected StatusBase? curStatusBase;
    protected bool hasStatusBase = true;
    protected Snapshot? data;

    private StatusType _statusType;

    public Snapshot Data => data ??= new Snapshot();

    /// <summary>The player that a summoned creature, a drop or an escort belongs to.</summary>
    public long OwnerID { get; set; }

    /// <summary>The id of the map's instance.</summary>
    public long MapUID { get; set; }

    public int MapModelID { get; set; }

    /// <summary>The real time of the last skill request.</summary>
    public float ReqSkillTime { get; set; }

    public virtual Animator? Animator => animator;

    public StatusBase? CurStatusBase => curStatusBase;

    /// <summary>Setting it starts that status component afresh; only a jump in the air goes on.</summary>
    public StatusType StatusType
    {
        get => _statusType;
        set
        {
            _statusType = value;
            if (GetStatusBase(value) is not { } status) return;
            if (status == curStatusBase && status is StatusJump { IsInAir: true }) return;

            ResetStatusBases();
            curStatusBase = status;
            status.Enabled = true;
            status.Init(this);
            if (BaseStatus == PersonBaseStatus.STATIC_IDLE) status.Idle();
        }
    }

    public virtual bool IsMainRole() => ID == GameApp.Account.SelectPlayerID;

    public virtual StatusBase? GetStatusBase(StatusType type) => statusBases.GetValueOrDefault(type);

    /// <summary>
    /// Binds all components to this object's animator. The active one comes last, and so has the say over the agent.
    /// </summary>
    public void InitStatusBase()
    {
        foreach (StatusBase status in statusBases.Values)
        {
            if (status != curStatusBase) status.Init(this);
        }

        curStatusBase?.Init(this);
    }

    public virtual void SetMapObjectData(Snapshot _data)
    {
        data = _data;
        Type = (ObType)_data.type;
        LocalRotation = new Vector3(0, _data.absInfo?.direction ?? 0, 0);
        OnBorn(false);
        if (_data.person is { } person) SetAttribute(person);
        if (_data.absInfo is { } place) UpdateAbsInfo(place);
    }

    /// <summary>Applies a position record. An object that returns false gets it again later.</summary>
    public virtual bool UpdateAbsInfo(AbsInfo absinfo)
    {
        SetServerState(absinfo.status);
        Vector3 position = absinfo.position?.ToVector3() ?? default;
        if (Position.IsZero() || absinfo.type == ViewChange.Comes) PlaceAt(position);
        if (absinfo.type == ViewChange.Comes) CatchUpWith(absinfo);
        SetOnlineState(absinfo);

        // In a jump the record's target is a direction, not a place.
        if (BaseStatus.IsJumpStage()) return true;

        bool travels = BaseStatus is not (PersonBaseStatus.STATIC_IDLE or PersonBaseStatus.STATIC_DIE);
        Vector3 target = travels && absinfo.targetPosition is [var first, ..] ? first.ToVector3() : default;
        Destination = (target.IsZero() ? position : target).OnGround();
        if (target.IsNotZero()) KeepLaterCorners(absinfo);
        return true;
    }

    public virtual void OnBorn(bool ignoreStatus)
    {
        HasHeadUI = true;
        LocalPosition = default;
        curStatusBase?.Init(this);
        if (!ignoreStatus && BaseStatus != PersonBaseStatus.NONE) return;

        HideModel(false);
        ResetStatusBases();
        Born(BirthSeconds);
        SetBaseStatus(PersonBaseStatus.STATIC_BORN);
    }

    public virtual void OnDeath(float time)
    {
        if (BaseStatus == PersonBaseStatus.STATIC_DIE) return;

        StopMove();
        SetPause(true);
        SetBaseStatus(PersonBaseStatus.STATIC_DIE);
        Log.Info("执行取消选中操作!");
        UIManager.Instance.CancelSelectObject(ID);
        Player.MainPlayer.OnMapObjectDie(this);
        TimeLineManager.Instance.DeathTrigger(ID);
    }

    public virtual void SetPause(bool pause)
    {
        if (pause) curStatusBase?.Clear();
        else curStatusBase?.Init(this);
    }

    public override bool OnModelLoad(SceneObject? go)
    {
        if (!base.OnModelLoad(go)) return false;

        ShowHeadThatWaited();
        ResumeCourse();
        return true;
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        animator = go.Exists() ? go.Get<Animator>() : null;
        InitHudHead();
        InitStatusBase();

        // The last owner may have given the model back from the saddle or the air, where it has no blob.
        ShadowManager.SetLowShadow(go, show: GameApp.Instance.IsUseLowShadow, forceSet: true);
    }

    public override void OnModelDestroy(SceneObject? old)
    {
        if (!old.Exists()) return;

        // What hangs on the model must not go to the pool with it.
        if (hudHead.Exists() && hudHead.Object.IsWithin(old)) HangHeadOn(Object);
        using var carried = Scratch<GameBaseObject>.Rent();
        old.GetAllBelow(carried.Items, includeInactive: true);
        foreach (GameBaseObject part in carried.Items) part.Object.SetParent(Object);

        if (animator?.Object == old) animator = null;
        base.OnModelDestroy(old);
    }

    public override void Destroy()
    {
        DestroyEffect(null);
        hudHead?.Object.BackPool();
        hudHead = null;
        foreach (StatusBase status in statusBases.Values) status.DestroyNow();
        statusBases.Clear();
        curStatusBase = null;
        base.Destroy();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        animator = null;
        hudHead = null;
        hudheadname = null;
    }

    public override void ClearData()
    {
        OrgName = "";
        DisName = "";
        hasHeadUI = _wantsHead = false;
        State = 0;
        OwnerID = 0;
        MapUID = 0;
        MapModelID = 0;
        level = 0;
        base.ClearData();
    }

    protected void ResetStatusBases()
    {
        foreach (StatusBase status in statusBases.Values)
        {
            status.Clear();
            status.Enabled = false;
        }
    }

    private void PlaceAt(Vector3 position)
    {
        Position = position.OnGround();
        if (mainModel.Exists()) mainModel.LocalPosition = default;
        else Log.Error($"{ID}   MainModel不存在");
    }

    private void CatchUpWith(AbsInfo absinfo)
    {
        // First the maximum: measured against that of a battle, full hit points look low, and the player
        // would take medicine.
        SetMaxHP(absinfo.hpMax);
        SetHP(absinfo.hp);
        SetSpeed(absinfo.speed);
        OwnerID = absinfo.ownerId;
        SetAvatarID((int)absinfo.avatarId);
    }
}
