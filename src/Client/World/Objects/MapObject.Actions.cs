/*
 * Carries out what a map object does by handing it to its Status, and adds the effects and sounds
 * of skills. Methods that return a bool give false when there is no Status, and overrides use that
 * to decide whether to go on. PlaySkill idles, starts the effects and then the action, while
 * PlayTranslate is a separate path for skills that move their caster. Durations in skill templates
 * are divided by Milliseconds before they reach the Status, which takes seconds.
 */
namespace Kel;

public partial class MapObject
{
    protected const int CastAction = 0;

    /// <summary>
    /// A float, so that the division keeps the fraction: 1500 becomes 1.5, and not 1.
    /// </summary>
    private const float Milliseconds = 1000;
    private const int CastEffect = 0;

    public virtual bool SetAnimatorSpeed(float speed)
    {
        if (Status is not { } status) return false;

        status.SetAnimatorSpeed(speed);
        return true;
    }

    public virtual bool Born(float lastTime, Action? callback = null)
    {
        // Happens before the check, so the model's offset is cleared even when no birth can play.
        LocalPosition = default;
        if (Status is not { } status || !mainModel.Exists()) return false;

        status.Born(lastTime, callback);

        // A rider plays no birth, and so nothing would bring its name back.
        if (status.CurBehaviourType != BehaviourType.Born) return true;

        status.StatusEndCallback = () => HasHeadUI = true;
        HasHeadUI = false;
        return true;
    }

    public virtual bool Die(Action? callback, float lastTime)
    {
        if (Status is not { } status) return false;

        status.Die(lastTime, callback);
        return true;
    }

    public virtual bool Dead()
    {
        if (Status is not { } status) return false;

        status.Dead();
        return true;
    }

    /// <summary>
    /// Without a status the callback is not run, and no result tells the caller so.
    /// </summary>
    public virtual void Disappear(Action? callback, float time, float speed) =>
        Status?.Disappear(callback, time, speed);

    public virtual bool PlayCrossSelf(ActionID actionID, float transitionDuration)
    {
        if (Status is not { } status) return false;

        status.CrossFade(actionID, transitionDuration);
        return true;
    }

    public virtual bool PlayBehaviour(float lastTime, BehaviourType behaviourType, ActionID ActionID, Action? callback = null)
    {
        if (Status is not { } status) return false;

        status.PlayBehaviour(lastTime, behaviourType, ActionID, callback);
        return true;
    }

    public virtual StatusBase? PlayUseSkill(
        ActionID ActionID, float lastTime, float stiffTime, Action? callback = null, BehaviourType behaviourType = BehaviourType.Skill)
    {
        // Read once, so that the status returned is the one that was asked to play.
        StatusBase? status = Status;
        status?.PlayUseSkill(ActionID, lastTime, stiffTime, callback, behaviourType);
        return status;
    }

    public virtual void PlaySkill(SkillTemplate skill, MapObject? target, Vector3 skillPos)
    {
        // Ends the present behaviour first. _PlaySkill does the same work without this step.
        Idle();
        _PlaySkill(skill, target, skillPos);
    }

    public virtual void _PlaySkill(SkillTemplate skillInfo, MapObject? target, Vector3 targetPos)
    {
        _PlaySkillEffect(skillInfo, target, targetPos, null);
        _PlaySkillActions(skillInfo, target, targetPos);
    }

    /// <param name="callback">Runs when the first of the effects has arrived.</param>
    public virtual void _PlaySkillEffect(SkillTemplate skillInfo, MapObject? target, Vector3 targetPos, Action? callback)
    {
        if (skillInfo.Roar_Sound1 != "")
        {
            // PERF: the voice comes with the first skill, or a chance would make it at any time of the fight.
            Object.GetOrAdd<SoundSource>();
            int gender = (this as AnimalObject)?.Gender ?? 0;
            // An empty name means that no voice is heard this time.
            string roar = Helper.Instance.IsPlaySoundProbability(skillInfo.Roar_Sound1, gender);
            if (roar != "") Play3DSound(roar, false);
        }

        // The effects of a skill that warns first are played with the warning.
        if (skillInfo.q_alert_number <= 0) PlayCastEffects(skillInfo, target, targetPos, callback);
    }

    public virtual void _PlaySkillActions(SkillTemplate skillInfo, MapObject? target, Vector3 targetPos)
    {
        // A skill without a cast action still has its effects, which _PlaySkill started before.
        if (skillInfo.GetSkillActionInfoM(CastAction) is not { } action) return;

        PlayUseSkill(
            (ActionID)action.ActionID, skillInfo.SkillLastTime / Milliseconds, skillInfo.q_stiff / Milliseconds);
    }

    /// <summary>Plays a skill that moves its caster.</summary>
    public virtual void PlayTranslate(SkillTemplate skill, Vector3 destination, Action? callback = null)
    {
        SkillActionTemplate? own = SkillMove.HasOwnAction(skill) ? skill.GetSkillActionInfoM(CastAction) : null;
        ActionID action = own is null ? ActionID.ATK_1 : (ActionID)own.ActionID;
        float seconds = skill.q_movetime / Milliseconds;
        // A zero destination counts as none. Nothing is played or moved then, and the callback
        // does not run.
        if (destination.IsZero() || Status is not { } status) return;

        // The parameter hides the field of the same name. This clears the field, while the glide
        // below goes to the parameter.
        this.destination = default;
        // Action, stiffness and glide all get the same seconds, so that the animation lasts as
        // long as the movement.
        status.PlayUseSkill(action, seconds, seconds, callback, BehaviourType.Trans);
        GlideTo(destination.OnGround(), seconds);
        if (!skill.MoveHide || !mainModel.Exists()) return;

        HideModel(true);
        // Assigned and not added, so it takes the place of an earlier end callback, such as the
        // one that Born sets. HumanObject's HideModel also covers the follower, which therefore
        // comes back by the same call.
        status.StatusEndCallback = () => HideModel(false);
    }

    /// <summary>Where a skill that moves its caster ends.</summary>
    public Vector3 GetPositionBySkill(SkillTemplate skillInfo, Vector3 destination, MapObject? target) =>
        (SkillMove.End(skillInfo, this, destination, target) with { Y = Position.Y }).OnGround();

    public virtual void PlayHurtSound()
    {
    }

    /// <param name="only">Leave it out while another sound of this object plays.</param>
    public virtual void Play3DSound(string name, bool only = false)
    {
        SoundSource source = Object.GetOrAdd<SoundSource>();
        if (!only || !source.IsPlaying) source.Play3DSound(name, false);
    }

    public virtual void Play2DSound(string name) => SoundManager.Instance.Play2DSound(name, Position);

    private void PlayCastEffects(SkillTemplate skill, MapObject? target, Vector3 targetPos, Action? onFirst)
    {
        // One delegate is shared by all rows, so whichever effect arrives first runs the callback.
        // If no row has the type CastEffect, it never runs.
        Action<Effect>? arrived = onFirst is null ? null : Once(onFirst);
        foreach (SkilleffectTemplate row in skill.skillEffects)
        {
            if (row.Effect_type == CastEffect) PlayManagerSkillEffect(skill, row, target, targetPos, arrived);
        }

        // The exchange empties the captured variable as it reads it. With three effects, the first
        // arrival gets the action and the other two get null and do nothing. Each call of Once
        // captures its own variable, so casts do not disturb one another.
        static Action<Effect> Once(Action? action) => _ => Interlocked.Exchange(ref action, null)?.Invoke();
    }
}
