namespace Kel;

// PERF: skills and their chants are timed from Update, since routines for each blow of a crowd would make garbage.
public partial class StatusBase
{
    private const double SameMoment = 1e-6;

    private ActionStep _nextStep;
    private double _nextStepAt;
    private float _followThrough;
    private Action? _stepCallback;

    private enum ActionStep { None, EndBehaviour, EndStiffness, EndSwing }

    /// <summary>Plays an action and stands again. The behaviour stays until something else is begun.</summary>
    public virtual void PlayBehaviour(float lastTime, BehaviourType behaviourType, ActionID ActionID, Action? callback)
    {
        if (!StopAction(false)) return;

        CurBehaviourType = behaviourType;
        if (CrossFade(ActionID)) Schedule(ActionStep.EndBehaviour, lastTime, callback);
    }

    /// <summary>
    /// Holds the object for the stiff time. Free again, it finishes its swing unless something else is begun.
    /// </summary>
    public virtual void PlayUseSkill(ActionID ActionID, float lastTime, float stiffTime, Action? callback, BehaviourType behaviourType)
    {
        StopAction(true);
        CurBehaviourType = behaviourType;
        if (Animator is { } states && StateOf(ActionID) is { } state)
        {
            bool repeats = !states.IsInTransition && states.CurrentState == state && states.NormalizedTime > 0;
            states.ForceCrossFade(state, Blend, repeats ? Blend : 0);
        }

        _followThrough = Math.Max(lastTime - stiffTime, 0);
        Schedule(ActionStep.EndStiffness, stiffTime, callback);
    }

    public override void Update()
    {
        if (_nextStep == ActionStep.None || Time.Now < _nextStepAt - SameMoment) return;

        ActionStep step = _nextStep;
        Action? callback = _stepCallback;
        _nextStep = ActionStep.None;
        _stepCallback = null;
        switch (step)
        {
            case ActionStep.EndBehaviour:
                CrossFade(Stance);
                callback?.Invoke();
                break;
            case ActionStep.EndStiffness:
                EndStiffness(callback);
                break;
            case ActionStep.EndSwing when CurBehaviourType == BehaviourType.Idle:
                PlayIdle();
                break;
        }
    }

    private void Schedule(ActionStep step, float seconds, Action? callback)
    {
        _nextStep = step;
        _nextStepAt = Time.Now + seconds;
        _stepCallback = callback;

        // A birth, as after a reconnect, leaves it switched off until the first step; a skill cast before
        // that would never end.
        Enabled = true;
    }

    private void EndStiffness(Action? callback)
    {
        bool hasMoved = CurBehaviourType is BehaviourType.MoveSkill or BehaviourType.Trans;
        CurBehaviourType = BehaviourType.Idle;
        Schedule(ActionStep.EndSwing, _followThrough, null);
        if (callback is not null || hasMoved) EndAction(callback);
        if (CurBehaviourType == BehaviourType.Idle) obj?.ResumeCourse();
    }
}
