namespace Kel;

// The local player's jump.
public sealed partial class StatusJump
{
    private const float NextJumpAfter = 0.2f;
    private const float LeastReportedTurn = 45;
    private const float FootReach = 1.2f;
    private const float RoofReach = 1;
    private const float VoidDepth = 100;
    private const int AutomaticJump = 1000;

    private Vector3 lastDirection;
    private bool isNeedSendDirChangeMsg;
    private bool readyJump;
    private int nextJumpNum;
    private float sourceY;

    /// <summary>One press for each leap is taken, once the leap before it is well under way.</summary>
    private bool IsAllowNextJump => nextJumpNum == 0 && _secondsInStage >= NextJumpAfter;

    /// <summary>The local player's press.</summary>
    public override void Jump(Action? callback)
    {
        base.Jump(callback);
        DoJump();
    }

    /// <summary>Begins a jump, or asks for its next leap.</summary>
    public void DoJump()
    {
        if (currJumpNum >= _config.maxnum) return;

        if (GetWillEndJumpState() == JumpState.NULL) StartJump();
        else if (IsAllowNextJump) nextJumpNum = currJumpNum + 1;
    }

    /// <summary>Gets ready to take off with the next step; false during a jump.</summary>
    public bool StartJump()
    {
        if (IsInAir) return false;

        currJumpNum = 1;
        nextJumpNum = 0;
        lastDirection = default;
        _climb = 0;
        readyJump = roleObj.IsJump = true;
        DelegateManager.OnMainPlayerJumpStart?.Invoke();
        DelegateManager.DisableSkillButton?.Invoke(true);
        return true;
    }

    /// <summary>
    /// Where the stick or the keys point in the world, or where an automatic jump leads. Small turns are ignored, so
    /// that the others see the very same flight.
    /// </summary>
    public Vector3 GetJumpDir()
    {
        Vector3 wanted = roleObj.IsAutoJump ? roleObj.AutoJumpDir.Flat().Normalized()
            : roleObj.isDisableDirController || roleObj is not Player { CanTouchMove: true } ? default
            : Player.SeenFromCamera(PlayerControls.Steering).Flat().Normalized();
        if (wanted.IsZero() != lastDirection.IsZero() || Maths.Angle(wanted, lastDirection) >= LeastReportedTurn)
        {
            lastDirection = wanted;
            isNeedSendDirChangeMsg = true;
        }

        return lastDirection;
    }

    /// <summary>Begins the leap that was asked for, which the fall of the one before it allows.</summary>
    public bool ChangeJumpState()
    {
        if (nextJumpNum == 0 || !IsCanChangeJumpState()) return false;

        Leap(nextJumpNum);
        nextJumpNum = 0;
        Report(currJumpNum == 1 ? PersonBaseStatus.DODGE_START : PersonBaseStatus.DODGE_JUMP_2 + (CurrentJumpState - JumpState.JUMP2));
        return true;
    }

    /// <summary>Tells the server, and through it the others, of a stage.</summary>
    public void SendJumpMessage(Vector3 position, float heading, Vector3 direction, PersonBaseStatus status) =>
        MsgManager.Instance.SendMoveMessage(
            position, heading, direction, (int)status + (roleObj.IsAutoJump ? AutomaticJump : 0), roleObj.ID, null);

    private void JumpUpdate()
    {
        moveDirection = GetJumpDir();
        _isFree = roleObj.IsAutoJump;
        bool isGrounded = IsGrounded(FootReach, nameof(Layers.Walk));
        if (readyJump)
        {
            if (isGrounded || TouchesGround) TakeOff();
        }
        else if (IsCanChangeJumpState() && (isGrounded || (TouchesGround && !_isFree)))
        {
            Settle();
            Report(PersonBaseStatus.DODGE_FALL);
            currJumpNum = nextJumpNum = 0;
            SetJump(JumpState.JUMPEND);
            TellOfLanding();
            return;
        }
        else if (isNeedSendDirChangeMsg)
        {
            Report(PersonBaseStatus.DODGE_MOVE);
        }

        if (IsOverNoGround())
        {
            nextJumpNum = (currJumpNum % _config.maxnum) + 1;
            sourceY = GetSourceY(0);
        }

        if (!ChangeJumpState()) FallWhenRisen();
        Advance(Time.DeltaTime);
    }

    private void TakeOff()
    {
        readyJump = false;
        sourceY = GetSourceY(0);
        Leap(1);
        Report(PersonBaseStatus.DODGE_START);
    }

    /// <summary>
    /// An automatic jump never comes down where nobody can stand, and begins anew after its last leap.
    /// </summary>
    private bool IsOverNoGround()
    {
        if (!_isFree || !IsCanChangeJumpState()) return false;

        return TouchesGround || IsGrounded(RoofReach, nameof(Layers.BlockLayer))
            || (roleObj.Position.Y <= sourceY
                && !IsGrounded(VoidDepth, nameof(Layers.Walk))
                && !IsGrounded(VoidDepth, nameof(Layers.BlockLayer)));
    }

    private void Report(PersonBaseStatus stage)
    {
        isNeedSendDirChangeMsg = false;
        SendJumpMessage(roleObj.Position, Object.Euler.Y, moveDirection, stage);
    }
}
