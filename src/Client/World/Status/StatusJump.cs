namespace Kel;

/// <summary>
/// A role's jump: up to four leaps, each of which rises, falls and may lead to the next, and a landing. The local
/// player steers and reports its own; those of others are replayed.
/// </summary>
public sealed partial class StatusJump : StatusBase
{
    private const float LandingSeconds = 1;
    private const string TakeOffSound = "snd_jump";
    private const string LeapSound = "snd_leap";
    private const string LandingSound = "snd_land";

    // The shares of a leap's animation after which the next leap may be asked for, and the fall begins.
    private const float GoesOnAfter = 0.2f;
    private const float FallsAfter = 0.9f;

    private static readonly JumpTemplate Usual = new()
    {
        maxnum = 4,
        gravity = 16,
        upspeed1 = 10,
        upspeed2 = 12,
        upspeed3 = 14,
        upspeed4 = 10,
        dirspeed = 8,
        spurtspeed = 20,
    };

    private JumpTemplate _config = Usual;
    private RoleObject roleObj = null!; // bound in Init
    private int currJumpNum;
    private float _secondsInStage;

    public JumpState CurrentJumpState { get; private set; }

    public bool IsInAir => readyJump || CurrentJumpState is not (JumpState.NULL or JumpState.JUMPEND);

    private bool IsRising => CurrentJumpState is >= JumpState.JUMP1 and <= JumpState.JUMP4;

    /// <summary>
    /// The share of the leap's animation that is over, also if a blow or a missing model has kept it from being seen.
    /// </summary>
    private float LeapProgress =>
        Animator?.LengthOf(ActionNameDic[(ActionID)CurrentJumpState]) is > 0 and var length ? _secondsInStage / length : _climb < 0 ? 1 : 0;

    public override bool Init(MapObject owner)
    {
        roleObj = (RoleObject)owner;
        base.Init(owner);
        StatusType = StatusType.Jump;
        InitJumpConfig();
        return true;
    }

    /// <summary>Takes the numbers and effects of the role's occupation.</summary>
    public void InitJumpConfig() => _config = JumpTemplateData.FindTemplate(roleObj.Job) ?? Usual;

    public override void Clear()
    {
        // Whatever cuts a jump short must not leave the body in the air.
        bool wasInAir = IsInAir;
        if (wasInAir) Settle();
        CurrentJumpState = JumpState.NULL;
        currJumpNum = 0;
        nextJumpNum = 0;
        readyJump = false;
        if (wasInAir) TellOfLanding();
        base.Clear();
    }

    /// <summary>Nobody stops in the air.</summary>
    public override bool Idle() => !IsInAir && base.Idle();

    public override bool PlayIdle() => CrossFade(Stance);

    /// <summary>Hands the role back to its feet or its mount.</summary>
    public void Leave() => roleObj.StatusType = roleObj.Mount.Exists() ? StatusType.Mount : StatusType.Run;

    public override void Update()
    {
        base.Update();
        if (!obj.Exists() || obj.CurStatusBase != this) return;

        _secondsInStage += Time.DeltaTime;
        if (!IsInAir)
        {
            // A run that was ordered in the air has gone nowhere.
            if (_secondsInStage >= LandingSeconds && CurBehaviourType is BehaviourType.Jump or BehaviourType.Idle or BehaviourType.Run)
                StandAgain();
        }
        else if (roleObj.IsMainRole())
        {
            JumpUpdate();
        }
        else
        {
            RoleJumpUpdate();
        }
    }

    public void SetJump(JumpState jumpState)
    {
        CurrentJumpState = jumpState;

        // A fall belongs to its leap.
        if (jumpState != JumpState.JUMPDOWN) _secondsInStage = 0;
        roleObj.IsJump = IsInAir;
        ShadowManager.SetLowShadow(roleObj.MainModel, !IsInAir, false);
        CrossFade((ActionID)jumpState);
        if (roleObj.IsMainRole()) roleObj.PlayEffect(EffectsOf(jumpState).Split(','));
    }

    /// <summary>The leap that has come far enough to be followed by another, or the fall; NULL for neither.</summary>
    public JumpState GetWillEndJumpState() =>
        CurrentJumpState == JumpState.JUMPDOWN || (IsRising && LeapProgress >= GoesOnAfter)
            ? CurrentJumpState
            : JumpState.NULL;

    public bool IsCanChangeJumpState() => CurrentJumpState == JumpState.JUMPDOWN;

    public bool IsCanChangeJumpDown() => IsRising && LeapProgress >= FallsAfter;

    private void Leap(int number)
    {
        currJumpNum = number;
        JumpState stage = JumpState.JUMP1 + Math.Min(number - 1, JumpState.JUMP4 - JumpState.JUMP1);
        isNeedASpeed = stage == JumpState.JUMP4 && !_isFree;
        _climb = stage switch
        {
            JumpState.JUMP1 => _config.upspeed1,
            JumpState.JUMP2 => _config.upspeed2,
            JumpState.JUMP3 => _config.upspeed3,
            _ => _config.upspeed4,
        };
        SetJump(stage);
        if (roleObj.IsMainRole()) roleObj.Play3DSound(stage == JumpState.JUMP1 ? TakeOffSound : LeapSound);
    }

    // Nobody glides over the ground to the end of an animation.
    private void FallWhenRisen()
    {
        if (!IsCanChangeJumpDown() && !(IsRising && _climb < 0 && TouchesGround)) return;

        isNeedASpeed = false;
        SetJump(JumpState.JUMPDOWN);
    }

    private void Settle()
    {
        roleObj.Position = roleObj.Position.OnGround();
        roleObj.IsJump = false;
        ShadowManager.SetLowShadow(roleObj.MainModel, true, false);
    }

    private void TellOfLanding()
    {
        if (!roleObj.IsMainRole()) return;

        roleObj.Play3DSound(LandingSound);
        DelegateManager.OnMainPlayerJumpEnd?.Invoke();
        DelegateManager.EnableSkillButton?.Invoke();
    }

    private void StandAgain()
    {
        Leave();

        // The server tells of the landing, but not that one stands after it.
        if (roleObj.BaseStatus.IsJumpStage()) roleObj.SetBaseStatus(PersonBaseStatus.STATIC_IDLE);
        roleObj.CurStatusBase?.Idle();
    }

    private string EffectsOf(JumpState stage) => stage switch
    {
        JumpState.JUMP1 => _config.jump1Effect,
        JumpState.JUMP2 => _config.jump2Effect,
        JumpState.JUMP3 => _config.jump3Effect,
        JumpState.JUMP4 => _config.jump4Effect,
        JumpState.JUMPDOWN => _config.jumpDownEffect,
        _ => _config.jumpEndEffect,
    };
}
