namespace Kel;

/// <summary>
/// Carries out one movement after another for a <see cref="StatusRun"/>. The way is found once, at the first step.
/// </summary>
public sealed class RunCoroutine(NavAgent agent, MapObject obj, StatusRun status)
{
    private const float FastestTimedRun = 10;

    // A stop that is reported a moment late lies this near behind.
    private const float StepBackWithin = 1;
    private const float MakesRoomWithin = 3;

    private readonly float _initStopDis = agent.StoppingDistance;
    private SceneObject? _target;
    private Vector3 _destination;
    private float _stopDis;
    private float? _time;
    private Action? _callback;
    private bool _isSentOff;

    public bool IsUnderWay { get; private set; }

    /// <summary>The object goes backwards.</summary>
    public bool IsStepBack { get; private set; }

    /// <summary>In the server's unit. A run by speed takes a new one at once.</summary>
    public int Speed
    {
        get;
        set
        {
            field = value;
            if (_time is null) agent.Speed = WorldMeasures.MetresPerSecond(value);
        }
    }

    public void RunTo(Vector3 destination, int speed, Action? callback)
    {
        Begin(null, destination, _initStopDis, null, callback);
        Speed = speed;
    }

    public void RunTo(SceneObject target, float stopDis, int speed, Action? callback)
    {
        Begin(target, target.Position, stopDis, null, callback);
        Speed = speed;
    }

    public void RunToInTime(Vector3 destination, float time, Action? callback) =>
        Begin(null, destination, _initStopDis, time, callback);

    public void RunToInTime(SceneObject target, float stopDis, float time, Action? callback) =>
        Begin(target, target.Position, stopDis, time, callback);

    /// <summary>One frame of the movement; false when it has ended.</summary>
    public bool MoveNext()
    {
        if (!_isSentOff) SendOff();
        if (status.IsMoving() || TurnCorner()) return true;

        Action? arrived = _callback;
        Reset();
        obj.Idle();
        arrived?.Invoke();
        return false;
    }

    /// <summary>Ends the movement without idling and without its callback.</summary>
    public void Abandon()
    {
        IsUnderWay = false;
        _target = null;
        _callback = null;
    }

    public void Reset()
    {
        Abandon();
        agent.IsStopped = true;
        agent.StoppingDistance = _initStopDis;
        agent.Speed = WorldMeasures.MetresPerSecond(obj.Speed);
    }

    private void Begin(SceneObject? target, Vector3 destination, float stopDis, float? time, Action? callback)
    {
        _target = target;
        _destination = destination;
        _time = time;
        _callback = callback;
        _stopDis = Math.Max(stopDis, _initStopDis);
        IsUnderWay = true;
        _isSentOff = false;
    }

    private void SendOff()
    {
        _isSentOff = true;
        agent.ResetPath();
        float distance = _destination.DistanceXZ(obj.Position);
        bool isFar = _time is null ? distance > _stopDis : distance >= _stopDis;
        if (!isFar || !status.TryStandOnMesh() || !agent.SetDestination(_destination.OnGround())) return;

        agent.StoppingDistance = _stopDis;
        IsStepBack = LeadsBack(distance);
        agent.AngularSpeed = IsStepBack ? 0 : StatusRun.TurningSpeed;
        if (_time is not { } time) return;

        float needed = Math.Max(agent.RemainingDistance, distance) / (time < 0 ? StatusRun.ShortestTime : time);
        agent.Speed = Math.Min(Math.Max(needed, WorldMeasures.MetresPerSecond(obj.Speed)), FastestTimedRun);
    }

    // Somebody who has run a little too far is put right without turning his back on where he went, and a monster makes
    // room without turning it on its enemy.
    private bool LeadsBack(float distance)
    {
        bool isPutRight = distance < StepBackWithin && obj.BaseStatus == PersonBaseStatus.STATIC_IDLE
            && !obj.IsMainRole();
        bool makesRoom = distance < MakesRoomWithin
            && obj is { Type: ObType.Monster, FightStatus: PersonBaseStatus.Fight }
            && !ComesNearer(Player.MainPlayer);
        return (isPutRight || makesRoom) && Vector3.Dot(obj.Object.Forward, _destination - obj.Position) < 0;
    }

    // Whoever has run past a monster is followed face first.
    private bool ComesNearer(MapObject enemy) => enemy.Position.DistanceXZ(_destination) < enemy.Position.DistanceXZ(obj.Position);

    private bool TurnCorner()
    {
        while (_target is null && !agent.IsStopped && obj.TryTurnCorner(out Vector3 corner))
        {
            _destination = corner;
            SendOff();
            if (status.IsMoving()) return true;
        }

        return false;
    }
}
