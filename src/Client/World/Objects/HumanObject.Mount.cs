/*
 * Keeps a mount in step with its rider. SetMountID looks up the template row and either gets the
 * rider on, which hangs the mount and switches to the Mount status, or gets it off and back to
 * Run. The action overrides pass to the mount what the base has started, and nearly all of them
 * ask the base first. Callbacks go to the rider alone, so that each is handed over once.
 */
namespace Kel;

// Whatever the rider starts, the mount does too. It only animates: the rider's object carries it along.
public partial class HumanObject
{
    private const float MountBirthSeconds = 1;

    protected MountObject? mount;

    public MountObject? Mount => mount;

    public int MountID => Attribute.horseID;

    /// <summary>
    /// Tells of the id in the attributes and not of the mount object, so it can be true while mount
    /// is null. Radius therefore tests both.
    /// </summary>
    public bool IsRide => MountID > 0;

    public int DefaultMountId
    {
        get => Attribute.defaultHorseID;
        set => Attribute.defaultHorseID = value;
    }

    public int AdvanceMountId { get; set; }

    public override float Radius
    {
        get => mount.Exists() && IsRide ? mount.Radius : base.Radius;
        set => base.Radius = value;
    }

    /// <summary>Whether it rides afterwards.</summary>
    public override bool SetMountID(int mountID)
    {
        base.SetMountID(mountID);
        MountTemplate? row = mountID > 0 ? MountTemplateData.GetTemplate(mountID) : null;
        // An id above 0 without a template row is treated like 0: a present mount is left, and the
        // result is false. An id that is already set runs GetOn again, which OnModelLoadSuccess
        // relies on after a change of body.
        if (row is not null) GetOn(row);
        else if (mount.Exists()) GetOff();
        return row is not null;
    }

    public void ClearMountState() => mount?.CurStatusBase?.Clear();

    public void InitMountAction()
    {
        if (IsRide && !HasFallen && curStatusBase is StatusMount) curStatusBase.PlayIdle();
    }

    /// <summary>The rider's mount has come to carry it.</summary>
    internal void SitDown()
    {
        InitHudHead();
        if (!HasFallen && curStatusBase is StatusMount rider) rider.SitDown(IsInBehaviourType(BehaviourType.Run));
    }

    public override bool Idle(bool changeStatus)
    {
        mount?.Idle(changeStatus);
        return base.Idle(changeStatus);
    }

    public override bool Born(float lastTime, Action? callback = null)
    {
        if (!base.Born(lastTime, callback)) return false;

        // The mount's birth takes its own time of one second, whatever lastTime the rider was
        // given.
        mount?.Born(MountBirthSeconds);
        return true;
    }

    public override bool Die(Action? callback, float lastTime)
    {
        if (!base.Die(callback, lastTime)) return false;

        // No callback here, or what follows the rider's death would be started by the mount as
        // well.
        mount?.Die(null, lastTime);
        return true;
    }

    public override bool PlayCrossSelf(ActionID actionID, float transitionDuration)
    {
        if (!base.PlayCrossSelf(actionID, transitionDuration)) return false;

        mount?.PlayCrossSelf(actionID, transitionDuration);
        return true;
    }

    public override StatusBase? RunTo(Vector3 destination, Action? callback = null)
    {
        StatusBase? status = base.RunTo(destination, callback);
        // Must come after the base call, because RunningMount reads the behaviour that this call
        // has just set.
        RunningMount(status is not null)?.RunTo(destination);
        return status;
    }

    public override bool RunTo(SceneObject target, float stopDis, Action? callback = null)
    {
        bool started = base.RunTo(target, stopDis, callback);
        RunningMount(started)?.RunTo(target, stopDis);
        return started;
    }

    public override bool RunToBySpeed(Vector3 destination, int speed, Action? callback = null)
    {
        bool started = base.RunToBySpeed(destination, speed, callback);
        RunningMount(started)?.RunToBySpeed(destination, speed);
        return started;
    }

    public override bool RunToBySpeed(SceneObject target, float stopDis, int speed, Action? callback = null)
    {
        bool started = base.RunToBySpeed(target, stopDis, speed, callback);
        RunningMount(started)?.RunToBySpeed(target, stopDis, speed);
        return started;
    }

    public override bool RunToInTime(Vector3 destination, float time, Action? callback = null)
    {
        bool started = base.RunToInTime(destination, time, callback);
        RunningMount(started)?.RunToInTime(destination, time);
        return started;
    }

    public override bool RunToInTime(SceneObject target, float stopDis, float time, Action? callback = null)
    {
        bool started = base.RunToInTime(target, stopDis, time, callback);
        RunningMount(started)?.RunToInTime(target, stopDis, time);
        return started;
    }

    // After a run that ended inside its own start the mount would run on the spot for ever.
    private MountObject? RunningMount(bool started) => started && IsInBehaviourType(BehaviourType.Run) ? mount : null;

    private void GetOn(MountTemplate row)
    {
        mount = HangPart(mount, "Mount", Object);
        mount.ShowModelOnly = true;
        mount.Role = this;
        mount.MountItem = row;
        // HideCurModel reaches only the mount that exists at that time, so one that comes while
        // the figure is hidden has to be hidden here.
        if (_isHidden) mount.Object.SetActive(false);
        GoOnAs(StatusType.Mount);
    }

    private void GetOff()
    {
        MountObject leaving = mount!;
        // Cleared before the status changes, so that the idle, death or run that GoOnAs starts no
        // longer reaches the mount left behind.
        mount = null;
        leaving.DownMount();
        GoOnAs(StatusType.Run);
    }

    private void GoOnAs(StatusType status)
    {
        // Read before StatusType changes, so that it tells of the status being left. A fallen
        // rider then dies anew in the new status and returns early, as idling or resuming its
        // course would bring it back to its feet. After GetOn the mount dies with it; after GetOff
        // there is none to do so.
        bool hasFallen = HasFallen;
        InitHudHead();
        StatusType = status;
        if (hasFallen)
        {
            Die(LeaveScene, DyingSeconds);
            return;
        }

        // Idle comes first, since it would otherwise cut off the run that ResumeCourse may start.
        curStatusBase?.PlayIdle();
        ResumeCourse();
    }
}
