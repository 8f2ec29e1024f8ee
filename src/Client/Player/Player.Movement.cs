namespace Kel;

// Running by the stick, and telling the server. A run is reported when its next corner changes, never frame by frame.
public sealed partial class Player
{
    private const float MoveStandardTime = 1;
    private const float ReaimDegrees = 30;
    private const float SpeedPerMetreAhead = 500;
    private const int ReachSteps = 10;
    private const int CornersOfDetour = 5;
    private const int MostReportedCorners = 3;
    private const float minDis = 0.01f;
    private const float FlagReach = 0.5f;

    private readonly List<Vector3> paths = [];
    private NavAgent? agent;

    // A run by the stick is armed, or under way and not yet reported.
    private bool bMove;
    private float ShapeMoveTime;
    private Vector3 joyStickDir;
    private Vector3 joyStickInputDir;
    private Vector3 Olddir;
    private Vector3 steeringTarget;

    public NavAgent? Agent => agent.Exists() ? agent : agent = Object.GetBelow<NavAgent>();

    /// <summary>The corners of the last way that was tried.</summary>
    public List<Vector3> Path { get; } = [];

    public bool CanMoveByJoyStick =>
        !IsJump && !TimeLineManager.Instance.PlayStartMovie && !SceneManager.Instance.IsLoadingScene && CanMove();

    private float Heading => Object.Euler.Y;

    /// <summary>Turns a direction on the screen into one of the world: up is away from the camera.</summary>
    public static Vector3 SeenFromCamera(Vector3 direction) =>
        Camera.Main is { } camera ? Rotations.Yaw(camera.Object.Euler.Y).Turn(direction) : direction;

    /// <summary>Takes the stick's direction, which is zero once when it is let go.</summary>
    public void OnMove(Vector3 direction)
    {
        if (direction != default) InterruptAutoFight();
        if ((joyStickInputDir == default && direction == default) || !CanMoveByJoyStick) return;

        joyStickInputDir = direction;
        if (direction != default) JoySticMove(SeenFromCamera(direction));
        else if (joyStickDir != default) Idle();
    }

    public void JoySticMove(Vector3 direction)
    {
        if (!bMove)
        {
            ShapeMoveTime = MoveStandardTime;
            bMove = CheckPosInNav(direction, 1) != default && IsAlive;
        }
        else
        {
            ShapeMoveTime -= Time.DeltaTime;
            bool hasTurned = Olddir == default || Maths.Angle(Olddir, direction) >= ReaimDegrees - 0.001f;
            if (hasTurned) Olddir = direction;
            if (hasTurned || ShapeMoveTime <= 0)
            {
                ShapeMoveTime = MoveStandardTime;
                Vector3 goal = CheckPosInNav(direction, 1);
                RunByHand(goal == default ? goal : LargeBodies.Reach(Position, goal));
            }
        }

        joyStickDir = direction;
    }

    /// <summary>
    /// A run that the user has ordered, which ends whatever the player was doing by itself. Zero starts no run.
    /// </summary>
    public void RunByHand(Vector3 destination, Action? arrived = null)
    {
        AiTaskContainer.OnUserControlMove();
        if (destination != default) RunTo(destination, arrived);
        WindowMain.Instance?.OnResetSkill();
    }

    /// <summary>The furthest point ahead that needs no detour; zero if there is none.</summary>
    /// <param name="rate">The share of two seconds' way with which to begin.</param>
    public Vector3 CheckPosInNav(Vector3 direction, float rate)
    {
        for (int tenths = (int)(rate * ReachSteps + 0.001f); tenths > 0; tenths--)
        {
            float reach = Speed / SpeedPerMetreAhead * tenths / ReachSteps;
            if (!Navigation.TryNearest(Position + direction.Normalized() * reach, reach, out Vector3 point)) continue;

            Navigation.FindPath(Position, point, Path);
            if (Path.Count < CornersOfDetour) return point;
        }

        Log.Info("判断NavMesh层上的可移动点:0");
        return default;
    }

    /// <summary>Walks up to a point and faces it.</summary>
    public void InsertFlag(Vector3 targetPos, Action? callback)
    {
        targetPos = targetPos.OnGround();
        LookAt(targetPos);
        if (Position.DistanceXZ(targetPos) > FlagReach) RunTo(targetPos, callback);
        else callback?.Invoke();
    }

    public override StatusBase? RunTo(Vector3 destination, Action? callback = null)
    {
        QuestManager.Instance.CancelRegularlyCheck();
        return base.RunTo(destination, callback);
    }

    public override bool RunBeforeHandler(Vector3 destination) => CanMove() && base.RunBeforeHandler(destination);

    public override void StopMove()
    {
        if (Agent is { } mover) mover.Enabled = false;

        // The next run must be reported even if it heads for the same corner, and a held stick must aim anew.
        steeringTarget = default;
        Olddir = default;
        base.StopMove();
    }

    public override bool Idle()
    {
        ReqSkillTime = 0;
        steeringTarget = default;
        joyStickDir = default;
        Olddir = default;
        if (Agent is { IsOnMesh: true } mover) mover.ResetPath();

        // The fallen lie until they are revived, whatever ends meanwhile.
        bool isIdle = !HasFallen && (GetBehavior(RoleBehavior.NoMove) ? Idle(changeStatus: false) : base.Idle());
        QuestManager.Instance.StartRegularlyCheck(updateLevel: false);
        if (!isIdle) return false;

        if (BeautyObject.Exists()) StartRoutine(BeautyObject.MoveEnd());
        Log.Info("Idle SendMoveMessage");
        MsgManager.Instance.SendMoveMessage(Position, Heading, Position, (int)PersonBaseStatus.STATIC_IDLE, ID);
        return true;
    }

    public void DoJump()
    {
        // A stick that is still held at the landing must aim anew at once.
        steeringTarget = default;
        Olddir = default;
        StatusType = StatusType.Jump;
        CurStatusBase?.Jump(null);
    }

    // After the agent's step, so that the first report of a run already has its heading.
    public override void LateUpdate()
    {
        base.LateUpdate();
        if (ID <= 0) return;

        WithdrawDiggingWhenAway();
        if (Agent is not { } mover) return;

        Vector3 corner = mover.SteeringTarget;
        if (!corner.IsNear(steeringTarget) && Position.DistanceXZ(corner) > minDis) SendMoveMessage(Position, Heading);
    }

    public void SendMoveMessage(Vector3 position, float heading)
    {
        bMove = false;
        steeringTarget = Agent?.SteeringTarget ?? default;
        PersonBaseStatus status = steeringTarget == default
            ? PersonBaseStatus.STATIC_IDLE
            : PersonBaseStatus.MOVE_PATROL;
        MsgManager.Instance.SendMoveMessage(position, heading, steeringTarget, (int)status, ID, GetTargets());
    }

    /// <summary>The next corners of the way, from the one that is steered for.</summary>
    public List<Vector3> GetTargets()
    {
        paths.Clear();
        if (Agent is not { } mover) return paths;

        foreach (Vector3 corner in mover.Corners)
        {
            if (paths.Count == 0 ? corner == steeringTarget : paths.Count < MostReportedCorners) paths.Add(corner);
        }

        return paths;
    }
}
