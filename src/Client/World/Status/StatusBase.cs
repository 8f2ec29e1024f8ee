using System.Collections;
using com.proto;

namespace Kel;

/// <summary>
/// Moves and animates a map object, which has one of these active at a time. It decides what may interrupt what, plays
/// the animation, and calls back when an action has ended.
/// </summary>
public partial class StatusBase : Component
{
    private const float DeadSeconds = 1;
    private const float LeastSinkingSeconds = 1;

    protected MapObject? obj;

    private Animator? _animator;
    private Action? _statusEndCallback;

    public StatusType StatusType { get; protected set; }

    /// <summary>None while the owner has no model. One that went back to its pool belongs to somebody else.</summary>
    public Animator? Animator => _animator.Exists() && _animator == obj?.Animator ? _animator : null;

    public BehaviourType CurBehaviourType
    {
        get;
        set
        {
            field = value;
            (obj as HumanObject)?.SetWingAnimator();
        }
    }

    /// <summary>Runs once, when the action is interrupted or when another callback takes its place.</summary>
    public Action? StatusEndCallback
    {
        get => _statusEndCallback;
        set
        {
            Action? replaced = _statusEndCallback;
            _statusEndCallback = value;
            replaced?.Invoke();
        }
    }

    /// <summary>Runs once, with the next <see cref="Clear"/>.</summary>
    public Action? ClearCallback { get; set; }

    /// <summary>Counts the granted stops: by it an action learns that its callback has begun the next one.</summary>
    protected int ActionNumber { get; private set; }

    protected bool IsInFight => obj?.FightStatus == PersonBaseStatus.Fight;

    /// <summary>How its owner stands while it does nothing.</summary>
    protected ActionID Stance =>
        obj is AnimalObject { IsStunned: true } ? ActionID.DIZZINESS : IsInFight ? ActionID.FSTAND : ActionID.IDLE;

    public virtual bool Init(MapObject owner)
    {
        Clear();
        obj = owner;
        _animator = owner.Animator;
        return true;
    }

    public override void OnDestroy() => (obj, _animator, _statusEndCallback, ClearCallback) = (null, null, null, null);

    public virtual bool IsEnable() => obj.Exists() && obj.Object.ActiveSelf;

    public virtual bool IsMoving() => false;

    /// <summary>Ends the current action. A skill or a translation yields only to force.</summary>
    public virtual bool StopAction(bool force)
    {
        if (!force && CurBehaviourType is (BehaviourType.Skill or BehaviourType.MoveSkill or BehaviourType.Trans))
            return false;

        ActionNumber++;
        SetAnimatorSpeed(1);
        StopAllRoutines();
        _nextStep = ActionStep.None;
        OnActionStopped();
        StatusEndCallback = null;
        return true;
    }

    public virtual void Clear()
    {
        StopAction(true);
        Rest();
    }

    public virtual bool PlayIdle() => true;

    public virtual bool PlayRun() => true;

    public virtual bool Idle()
    {
        if (!StopAction(false)) return false;

        CurBehaviourType = BehaviourType.Idle;
        PlayIdle();
        return true;
    }

    /// <summary>Goes back to running or standing.</summary>
    public virtual void ExitState()
    {
        if (IsMoving())
        {
            CurBehaviourType = BehaviourType.Run;
            PlayRun();
            return;
        }

        CurBehaviourType = BehaviourType.Idle;
        Idle();
    }

    public virtual bool RunTo(Vector3 destination, int speed, Action? callback) => BeginRun();

    public virtual bool RunTo(SceneObject target, float stopDis, int speed, Action? callback) => BeginRun();

    public virtual bool RunToInTime(Vector3 destination, float time, Action? callback) => BeginRun();

    public virtual bool RunToInTime(SceneObject target, float stopDis, float time, Action? callback) => BeginRun();

    public virtual void Translate(ActionID actionID, Vector3 destination, float time, Action? callback)
    {
        StopAction(true);
        CurBehaviourType = BehaviourType.Trans;
    }

    public virtual void Jump(Action? callback)
    {
        StopAction(false);
        CurBehaviourType = BehaviourType.Jump;
    }

    public virtual void Jump(AbsInfo absInfo, Action? callback)
    {
        StopAction(false);
        CurBehaviourType = BehaviourType.Jump;
    }

    public virtual void PlayInvoke(ActionID actionID, float waitTime, ActionID endAction, Action? callback) =>
        StartRoutine(_PlayInvoke(actionID, waitTime, endAction, callback));

    public virtual void Born(float lastTime, Action? callback)
    {
        StopAction(true);
        StartRoutine(_Born(lastTime, callback));
    }

    public virtual void Die(float lastTime, Action? callback)
    {
        Clear();
        CurBehaviourType = BehaviourType.Dead;
        StartRoutine(_PlayDie(lastTime, callback));
    }

    public virtual void Dead()
    {
        StopAction(true);
        PlayInvoke(ActionID.DEAD, DeadSeconds, ActionID.NULL, null);
    }

    /// <param name="speed">How far the model sinks in each frame.</param>
    public virtual void Disappear(Action? callback, float time, float speed)
    {
        CurBehaviourType = BehaviourType.Idle;
        StartRoutine(_Disappear(callback, time, speed));
    }

    /// <summary>A stop was granted; the end callback has not run yet.</summary>
    protected virtual void OnActionStopped()
    {
    }

    protected void Rest()
    {
        CurBehaviourType = BehaviourType.Idle;
        Action? cleared = ClearCallback;
        ClearCallback = null;
        cleared?.Invoke();
    }

    /// <summary>Whether a run may start. It may overlay a skill that moves.</summary>
    protected bool BeginRun()
    {
        if (!StopAction(false) && CurBehaviourType != BehaviourType.MoveSkill) return false;

        if (PlayRun()) CurBehaviourType = BehaviourType.Run;
        return true;
    }

    /// <summary>Calls back and leaves the action, unless the callback has begun the next.</summary>
    protected void EndAction(Action? callback)
    {
        int ended = ActionNumber;
        callback?.Invoke();
        if (ended == ActionNumber && !IsDestroyed) ExitState();
    }

    protected virtual IEnumerator _PlayInvoke(ActionID actionID, float waitTime, ActionID endAction, Action? callback)
    {
        if (!CrossFade(actionID)) yield break;

        yield return Yielders.WaitForSeconds(waitTime);
        if (endAction != ActionID.NULL) CrossFade(endAction);
        callback?.Invoke();
    }

    protected IEnumerator _Born(float lastTime, Action? callback)
    {
        CurBehaviourType = BehaviourType.Born;
        Play(ActionID.BORN);
        yield return Yielders.WaitForSeconds(lastTime);
        EndAction(callback);
    }

    protected virtual IEnumerator _PlayDie(float lastTime, Action? callback)
    {
        Play(ActionID.Die);
        Log.Info("播放死亡动作，并消失");
        yield return Yielders.WaitForSeconds(lastTime);
        callback?.Invoke();
    }

    protected virtual IEnumerator _Disappear(Action? callback, float time, float speed)
    {
        for (float left = Math.Max(LeastSinkingSeconds, time); left > 0; left -= Time.DeltaTime)
        {
            if (obj?.MainModel is { } model) model.Position -= Vector3.UnitY * speed;
            yield return null;
        }

        callback?.Invoke();
    }
}
