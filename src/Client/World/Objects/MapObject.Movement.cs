using com.proto;

namespace Kel;

public partial class MapObject
{
    protected Vector3 destination;

    // The corners that the server announced beyond the destination, the nearest last.
    private readonly List<Vector3> _laterCorners = new(16);
    private Action? _stopMove;

    /// <summary>Where it is heading; zero for nowhere. Setting it runs there and stops.</summary>
    public virtual Vector3 Destination
    {
        get => destination;
        set
        {
            destination = value;
            _laterCorners.Clear();
            if (value.IsNotZero() && value != Position)
            {
                RunTo(value, _stopMove ??= StopMove);
                return;
            }

            (this as HumanObject)?.InitMountAction();
            if (IsInBehaviourType(BehaviourType.Walk) || IsInBehaviourType(BehaviourType.Run)) StopMove();
        }
    }

    /// <summary>The active status component, while it takes requests.</summary>
    private StatusBase? Status => curStatusBase.Exists() && curStatusBase.IsEnable() ? curStatusBase : null;

    public virtual bool IsInBehaviourType(BehaviourType behaviour) => Status?.CurBehaviourType == behaviour;

    public virtual bool Idle() => Idle(true);

    public virtual bool Idle(bool changeStatus)
    {
        if (changeStatus) BaseStatus = PersonBaseStatus.STATIC_IDLE;
        destination = default;
        _laterCorners.Clear();
        return Status?.Idle() ?? false;
    }

    public virtual void StopMove() => Idle();

    /// <summary>May veto a run.</summary>
    public virtual bool RunBeforeHandler(Vector3 destination) => true;

    public virtual StatusBase? RunTo(Vector3 destination, Action? callback = null)
    {
        if (PrepareRun(destination) is not { } status) return null;

        if (destination.IsZero())
        {
            Idle();
            return status;
        }

        status.RunTo(destination, Speed, callback);
        if (this is RoleObject { BeautyObject: { } escort } && escort.Exists()) escort.SetDestination(Destination);
        return status;
    }

    public virtual bool RunToBySpeed(Vector3 destination, int speed, Action? callback = null)
    {
        if (PrepareRun(destination) is not { } status) return false;

        if (destination.IsZero()) Idle();
        else status.RunTo(destination, speed, callback);
        return true;
    }

    public virtual bool RunToInTime(Vector3 destination, float time, Action? callback = null)
    {
        if (PrepareRun(destination) is not { } status) return false;

        if (destination.IsZero()) Idle();
        else status.RunToInTime(destination, time, callback);
        return true;
    }

    /// <summary>False, with the callback run at once, when it is near enough already.</summary>
    public virtual bool RunTo(SceneObject target, float stopDis, Action? callback = null)
    {
        if (PrepareRun(target.Position) is not { } status) return false;

        if (Position.DistanceXZ(destination) <= stopDis)
        {
            callback?.Invoke();
            return false;
        }

        if (destination.IsZero()) Idle();
        else status.RunTo(target, stopDis, Speed, callback);
        return true;
    }

    public virtual bool RunToBySpeed(SceneObject target, float stopDis, int speed, Action? callback = null)
    {
        if (PrepareRun(target.Position) is not { } status) return false;

        if (destination.IsZero()) Idle();
        else status.RunTo(target, stopDis, speed, callback);
        return true;
    }

    public virtual bool RunToInTime(SceneObject target, float stopDis, float time, Action? callback = null)
    {
        if (PrepareRun(target.Position) is not { } status) return false;

        if (destination.IsZero()) Idle();
        else status.RunToInTime(target, stopDis, time, callback);
        return true;
    }

    /// <summary>Moves in a straight line and in that time, while the action plays.</summary>
    public virtual StatusBase? Translate(ActionID actionID, Vector3 destination, float time, Action? callback = null)
    {
        this.destination = destination;
        if (Status is not { } status) return null;

        if (destination.IsZero()) Idle();
        else status.Translate(actionID, destination, time, callback);
        return status;
    }

    /// <summary>
    /// Heads for the next announced corner, so that it doesn't halt there until the next record has come.
    /// </summary>
    internal bool TryTurnCorner(out Vector3 corner)
    {
        corner = default;
        if (_laterCorners.Count == 0) return false;

        destination = corner = _laterCorners[^1];
        _laterCorners.RemoveAt(_laterCorners.Count - 1);
        return true;
    }

    /// <summary>
    /// Takes up the server's last order, which it couldn't follow without a model or in the middle of an action.
    /// </summary>
    internal void ResumeCourse()
    {
        if (IsMainRole() || destination.IsZero() || destination == Position) return;

        RunTo(destination, _stopMove ??= StopMove);
    }

    private void KeepLaterCorners(AbsInfo absinfo)
    {
        for (int i = absinfo.targetPosition.Count - 1; i > 0; i--)
            _laterCorners.Add(absinfo.targetPosition[i].ToVector3());

        // The object may stand on the first corner already.
        while (destination.IsZero() || Position.DistanceXZ(destination) <= StatusRun.ArrivalDistance)
        {
            if (!TryTurnCorner(out _)) return;
            ResumeCourse();
        }
    }

    private StatusBase? PrepareRun(Vector3 target)
    {
        destination = target;
        if (!RunBeforeHandler(target)) return null;

        // Nobody waits for the landing to be played out.
        if (curStatusBase is StatusJump { IsInAir: false } landed) landed.Leave();
        return Status;
    }
}
