using com.proto;

namespace Kel;

// The jumps of other players.
public sealed partial class StatusJump
{
    // How long another player may stand on the ground before its landing counts as lost.
    private const float ReportPatience = 0.5f;

    private float _secondsOnGround;

    /// <summary>Replays a stage that another player has reported.</summary>
    public override void Jump(AbsInfo absInfo, Action? callback)
    {
        base.Jump(absInfo, callback);
        PersonBaseStatus status = StateWord.BaseOf(absInfo.status);
        if (absInfo.position is { } place) roleObj.Position = place.ToVector3();
        roleObj.LocalRotation = new Vector3(0, absInfo.direction, 0);
        moveDirection = absInfo.targetPosition is [var aim, ..] ? aim.ToVector3().Flat().Normalized() : default;
        _isFree = TriggerTransmitTemplateData.IsOnLane(
            SceneManager.Instance.CurMapModelID, roleObj.Position, moveDirection);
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
                // The role has come into view in the middle of its jump.
                _climb = 0;
                SetJump(JumpState.JUMPDOWN);
                break;
        }

        Log.Info(
            $"轻功同步信息：ID={roleObj.ID},Status={absInfo.status},JumpState={CurrentJumpState},Position={roleObj.Position},Rotation={roleObj.LocalRotation},Direction={moveDirection}");
    }

    private void RoleJumpUpdate()
    {
        Advance(Time.DeltaTime);
        FallWhenRisen();
        if (!TouchesGround || _climb > 0) return;

        moveDirection = default;
        _secondsOnGround += Time.DeltaTime;
        if (_secondsOnGround > ReportPatience) Land();
    }

    private void Land()
    {
        Settle();
        SetJump(JumpState.JUMPEND);
    }
}
