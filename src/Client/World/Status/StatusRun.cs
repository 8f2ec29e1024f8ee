using System.Collections;

namespace Kel;

/// <summary>Standing and running on the walkable mesh.</summary>
public class StatusRun : StatusBase
{
    public const float ArrivalDistance = 0.01f;

    /// <summary>The time of a timed move that was given a negative one.</summary>
    internal const float ShortestTime = 0.1f;

    /// <summary>Degrees a second: it turns at once.</summary>
    internal const float TurningSpeed = 10000;

    protected NavAgent? agent;

    public RunCoroutine? runCoroutine { get; private set; }

    public override bool Init(MapObject owner)
    {
        agent = owner.Object.GetOrAdd<NavAgent>();
        agent.AngularSpeed = TurningSpeed;
        base.Init(owner);
        agent.StoppingDistance = Math.Max(agent.StoppingDistance, ArrivalDistance);
        runCoroutine ??= new RunCoroutine(agent, owner, this);
        agent.Enabled = true;
        return true;
    }

    // PERF: stepped from here, since starting a routine for each of a crowd's moves would make garbage.
    public override void Update()
    {
        base.Update();
        if (runCoroutine is { IsUnderWay: true }) runCoroutine.MoveNext();
        if (!IsMoving()) return;

        agent!.Body = obj is HumanObject { Mount: { CarriesRider: true } mount } ? mount.MainModel : obj!.CurModel;
        KeepStep(runCoroutine is { IsStepBack: true } ? -agent.Speed : agent.Speed);
    }

    public override void OnDisable() => runCoroutine?.Abandon();

    public override void OnDestroy()
    {
        base.OnDestroy();
        agent = null;
        runCoroutine = null;
    }

    public override bool IsMoving() => agent is { HasPath: true, IsStopped: false };

    public override bool StopAction(bool force)
    {
        agent?.Enabled = true;
        return base.StopAction(force);
    }

    public override void Clear()
    {
        base.Clear();
        agent?.Enabled = false;
    }

    public override bool PlayIdle()
    {
        CrossFade(Stance);
        agent?.ResetPath();
        agent?.IsStopped = true;
        return true;
    }

    public override bool PlayRun()
    {
        if (CurBehaviourType == BehaviourType.MoveSkill) return false;

        CrossFade(IsInFight ? ActionID.FRUN : ActionID.RUN);
        return true;
    }

    /// <summary>Halts also when the action goes on.</summary>
    public override bool Idle()
    {
        bool isGranted = base.Idle();
        if (TryStandOnMesh()) agent!.IsStopped = true;
        return isGranted;
    }

    public override void Born(float lastTime, Action? callback)
    {
        base.Born(lastTime, callback);
        TryStandOnMesh();
    }

    public override void Disappear(Action? callback, float time, float speed)
    {
        OnActionStopped();
        base.Disappear(callback, time, speed);
    }

    public override bool RunTo(Vector3 destination, int speed, Action? callback)
    {
        if (obj?.BaseStatus == PersonBaseStatus.STATIC_DIE) return false;
        if (IsThere(destination, ArrivalDistance)) return true;
        if (!BeginRun()) return false;

        runCoroutine!.RunTo(destination, speed, callback);
        return SetOff();
    }

    public override bool RunTo(SceneObject target, float stopDis, int speed, Action? callback)
    {
        if (IsThere(target.Position, stopDis)) return true;
        if (!BeginRun()) return false;

        runCoroutine!.RunTo(target, stopDis, speed, callback);
        return SetOff();
    }

    public override bool RunToInTime(Vector3 destination, float time, Action? callback)
    {
        if (IsThere(destination, ArrivalDistance)) return true;
        if (!BeginRun()) return false;

        runCoroutine!.RunToInTime(destination, time, callback);
        return SetOff();
    }

    public override bool RunToInTime(SceneObject target, float stopDis, float time, Action? callback)
    {
        if (IsThere(target.Position, stopDis)) return true;
        if (!BeginRun()) return false;

        runCoroutine!.RunToInTime(target, stopDis, time, callback);
        return SetOff();
    }

    public override void Translate(ActionID actionID, Vector3 destination, float time, Action? callback)
    {
        base.Translate(actionID, destination, time, callback);
        StartRoutine(_Translate(actionID, destination, time, callback));
    }

    /// <summary>Lets the feet go as fast as the ground below them, or as fast backwards.</summary>
    /// <param name="speed">Metres a second.</param>
    protected virtual void KeepStep(float speed) => Animator?.Pace = speed / obj!.LocalScale;

    /// <summary>Whether the agent can be used, after it was put onto the mesh if need be.</summary>
    internal bool TryStandOnMesh() => agent is { IsRunning: true } && (agent.IsOnMesh || agent.Warp(Object.Position));

    // The agent halts with the run: left alone, it would carry the body on through the next action.
    protected override void OnActionStopped()
    {
        runCoroutine?.Abandon();
        agent?.ResetPath();
    }

    protected virtual IEnumerator _Translate(ActionID actionID, Vector3 destination, float time, Action? callback)
    {
        MapObject owner = obj!;
        Play(actionID);
        if (owner.Position.DistanceXZ(destination) >= ArrivalDistance && TryStandOnMesh())
        {
            for (float left = time < 0 ? ShortestTime : time; left > 0; left -= Time.DeltaTime)
            {
                // A share of what is left, so that a body that was put at its goal meanwhile doesn't fly past it.
                agent!.Move((destination - owner.Position) * Math.Min(Time.DeltaTime / left, 1));
                yield return null;
            }
        }

        owner.Position = destination.OnGround();
        agent!.Speed = WorldMeasures.MetresPerSecond(owner.Speed);
        EndAction(callback);
    }

    private bool IsThere(Vector3 destination, float within)
    {
        MapObject owner = obj!;
        if (destination == owner.Position) return true;
        if (destination.DistanceXZ(owner.Position) >= within) return false;

        owner.Position = destination.OnGround();
        agent!.ResetPath();
        ExitState();
        return true;
    }

    private bool SetOff()
    {
        Enabled = true;
        runCoroutine!.MoveNext();
        return true;
    }
}
