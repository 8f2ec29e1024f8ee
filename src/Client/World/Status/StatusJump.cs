using com.proto;

namespace Kel;

/// <summary>A role's jump of up to four leaps. The local player steers and reports its own; those of others are replayed.</summary>
public sealed partial class StatusJump : StatusBase
{
    private const float LandingSeconds = 1;

    // How long another player may stand on the ground before its landing counts as lost.
    private const float ReportPatience = 0.5f;

    private readonly JumpFlight _flight = new();
    private RoleObject _role = null!; // Bound in Init.
    private int _leaps;
    private float _secondsInStage;
    private float _secondsOnGround;

    public JumpState CurrentJumpState { get; private set; }

    public bool IsInAir => CurrentJumpState is not (JumpState.NULL or JumpState.JUMPEND);

    public override bool Init(MapObject owner)
    {
        _role = (RoleObject)owner;
        base.Init(owner);
        StatusType = StatusType.Jump;
        _flight.UseJob(_role.Job);
        return true;
    }

    public override void Clear()
    {
        // Whatever cuts a jump short must not leave the body in the air.
        if (IsInAir) TouchDown();
        CurrentJumpState = JumpState.NULL;
        base.Clear();
    }

    /// <summary>Nobody stops in the air.</summary>
    public override bool Idle() => !IsInAir && base.Idle();

    public override bool PlayIdle() => CrossFade(Stance);

    /// <summary>Replays a stage that another player has reported.</summary>
    public override void Jump(AbsInfo absInfo, Action? callback)
    {
        base.Jump(absInfo, callback);
        PersonBaseStatus status = StateWord.BaseOf(absInfo.status);
        if (absInfo.position is { } place) _role.Position = place.ToVector3();
        _role.LocalRotation = new Vector3(0, absInfo.direction, 0);
        _flight.Direction = absInfo.targetPosition is [var aim, ..] ? aim.ToVector3().Flat().Normalized() : default;
        _flight.IsFree = TriggerTransmitTemplateData.IsOnLane(SceneManager.Instance.CurMapModelID, _role.Position, _flight.Direction);
        _secondsOnGround = 0;
        switch (status)
        {
            case PersonBaseStatus.DODGE_START:
                Leap(1);
                break;
            case >= PersonBaseStatus.DODGE_JUMP_2 and <= PersonBaseStatus.DODGE_JUMP_4:
                Leap(2 + (status - PersonBaseStatus.DODGE_JUMP_2));
                break;
            case PersonBaseStatus.DODGE_FALL:
                Land();
                break;
            case var _ when !IsInAir:
                // It has come into view in the middle of its jump.
                _flight.Leap(JumpState.JUMPDOWN);
                SetJump(JumpState.JUMPDOWN);
                break;
        }

        Log.Info($"轻功同步信息：ID={_role.ID},Status={absInfo.status},JumpState={CurrentJumpState},Position={_role.Position},Rotation={_role.LocalRotation},Direction={_flight.Direction}");
    }

    /// <summary>Hands the role back to its feet or its mount.</summary>
    public void Leave() => _role.StatusType = _role.Mount.Exists() ? StatusType.Mount : StatusType.Run;

    public override void Update()
    {
        base.Update();
        if (!obj.Exists() || obj.CurStatusBase != this) return;

        _secondsInStage += Time.DeltaTime;
        if (IsInAir) Fly();
        else if (_secondsInStage >= LandingSeconds && CurBehaviourType is BehaviourType.Jump or BehaviourType.Idle) StandAgain();
    }

    private void Fly()
    {
        bool isOwn = _role.IsMainRole();
        if (isOwn) Steer();
        if (_flight.Direction.IsNotZero()) TurnTo(_flight.Direction);

        bool isDown = _flight.Step(Object, Time.DeltaTime);
        if (_flight.IsFalling && CurrentJumpState != JumpState.JUMPDOWN) SetJump(JumpState.JUMPDOWN);
        if (isOwn)
        {
            GoOnOrLand(isDown);
        }
        else if (isDown)
        {
            _flight.Direction = default;
            _secondsOnGround += Time.DeltaTime;
            if (_secondsOnGround > ReportPatience) Land();
        }
    }

    private void Leap(int number)
    {
        JumpState stage = JumpState.JUMP1 + Math.Min(number - 1, JumpState.JUMP4 - JumpState.JUMP1);
        _leaps = number;
        _flight.Spurts = stage == JumpState.JUMP4 && !_flight.IsFree;
        _flight.Leap(stage);
        SetJump(stage);
    }

    private void Land()
    {
        TouchDown();
        SetJump(JumpState.JUMPEND);
    }

    private void TouchDown()
    {
        _role.Position = _role.Position.OnGround();
        _role.IsJump = false;
        ShadowManager.SetLowShadow(_role.MainModel, true, false);
        if (!_role.IsMainRole()) return;

        DelegateManager.OnMainPlayerJumpEnd?.Invoke();
        DelegateManager.EnableSkillButton?.Invoke();
    }

    private void StandAgain()
    {
        Leave();
        _role.CurStatusBase?.Idle();
    }

    private void SetJump(JumpState stage)
    {
        (CurrentJumpState, _secondsInStage) = (stage, 0);
        _role.IsJump = IsInAir;
        if (IsInAir) ShadowManager.SetLowShadow(_role.MainModel, false, false);
        CrossFade((ActionID)stage);
        if (_role.IsMainRole()) _role.PlayEffect(_flight.EffectsOf(stage));
    }

    private void TurnTo(Vector3 direction)
    {
        const float TurnSeconds = 0.4f;
        Object.Rotation = Quaternion.Slerp(Object.Rotation, Rotations.Looking(direction), Maths.Damp(TurnSeconds, Time.DeltaTime));
    }
}
