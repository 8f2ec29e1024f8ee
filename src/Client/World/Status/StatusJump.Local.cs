namespace Kel;

public sealed partial class StatusJump
{
    private const float NextLeapAfter = 0.2f;
    private const float LeastReportedTurn = 45;
    private const int AutomaticJump = 1000;

    private bool _wantsNextLeap;

    /// <summary>The local player's press: it takes off, or leaps again once it has stopped rising.</summary>
    public override void Jump(Action? callback)
    {
        base.Jump(callback);
        if (IsInAir)
        {
            _wantsNextLeap |= _leaps < _flight.Row.maxnum && (_flight.IsFalling || _secondsInStage >= NextLeapAfter);
            return;
        }

        _wantsNextLeap = false;
        (_flight.Direction, _flight.IsFree) = (GetJumpDir(), _role.IsAutoJump);
        if (_role.Position.Y < SceneManager.Instance.CurMapJumpMinY) _role.Position = _role.Position with { Y = SceneManager.Instance.CurMapJumpMinY };
        Leap(1);
        Report(PersonBaseStatus.DODGE_START);
        DelegateManager.OnMainPlayerJumpStart?.Invoke();
        DelegateManager.DisableSkillButton?.Invoke(true);
    }

    /// <summary>Where the stick or the keys point in the world, or where an automatic jump leads.</summary>
    public Vector3 GetJumpDir()
    {
        if (_role.IsAutoJump) return _role.AutoJumpDir.Flat().Normalized();
        if (_role.isDisableDirController || _role is not Player { CanTouchMove: true }) return default;

        return Player.SeenFromCamera(PlayerControls.Steering).Flat().Normalized();
    }

    // Small turns of the stick are ignored, so that the others see the very same flight.
    private void Steer()
    {
        Vector3 wanted = GetJumpDir();
        _flight.IsFree = _role.IsAutoJump;
        bool isSame = wanted.IsZero() == _flight.Direction.IsZero() && Maths.Angle(wanted, _flight.Direction) < LeastReportedTurn;
        if (isSame) return;

        _flight.Direction = wanted;
        Report(PersonBaseStatus.DODGE_MOVE);
    }

    private void GoOnOrLand(bool isDown)
    {
        // An automatic jump never comes down where nobody can stand. After its last leap it begins anew.
        bool lacksGround = isDown && _role.IsAutoJump && Navigation.Mesh?.IsWalkable(_role.Position) == false;
        if (lacksGround || (_wantsNextLeap && _flight.IsFalling))
        {
            _wantsNextLeap = false;
            Leap((_leaps % _flight.Row.maxnum) + 1);
            Report(_leaps == 1 ? PersonBaseStatus.DODGE_START : PersonBaseStatus.DODGE_JUMP_2 + (CurrentJumpState - JumpState.JUMP2));
        }
        else if (isDown)
        {
            Land();
            Report(PersonBaseStatus.DODGE_FALL);
        }
    }

    private void Report(PersonBaseStatus stage)
    {
        int status = (int)stage + (_role.IsAutoJump ? AutomaticJump : 0);
        MsgManager.Instance.SendMoveMessage(_role.Position, Object.Euler.Y, _flight.Direction, status, _role.ID, null);
    }
}
