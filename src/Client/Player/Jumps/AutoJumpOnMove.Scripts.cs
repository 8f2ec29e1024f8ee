/*
 * Carries a player over a gap towards a point. Init stores the point and jumps at once, or first
 * dismounts a rider and waits for the dismount event. Update then starts another jump whenever the
 * last has ended without ground beyond the start, and stops the chain once ground is reached. The
 * jump-end event clears the state and, unless a task was already walking the player, runs him to
 * the point.
 */
namespace Kel;

/// <summary>
/// Beside the player: jumps towards a point until there is ground again on the other side, and walks the rest.
/// </summary>
public sealed class AutoJumpOnMove : Component
{
    private const float LeastWay = 4;
    private const float GroundReach = 50;
    /// <summary>
    /// The ray of IsGrounded starts this far above the object, so a margin of 50 looks 49.1 below
    /// its position.
    /// </summary>
    private const float RayHeight = 0.9f;
    private const float WalkDelay = 0.5f;

    private Player? jumpPlayer;
    private Vector3 targetPoint;
    private bool isAutoJumping;
    private bool IsAutoWayBeforeJump;
    private Vector3 StartPos;

    /// <summary>Where it was first above ground again.</summary>
    private Vector3? EnterWalkUpPos;

    public override void OnCreate() => DelegateManager.CancelAutoJumpOnDragJoystick = CancelAutoJumpOnDragJoystick;

    public override void OnDestroy()
    {
        CancelAutoJumpOnDragJoystick();
        DelegateManager.CancelAutoJumpOnDragJoystick -= CancelAutoJumpOnDragJoystick;
    }

    /// <param name="isAutoWay">A task is walking the player, and goes on by itself afterwards.</param>
    public bool Init(Player? player, Vector3 point, bool isAutoWay)
    {
        // True means only that the request was taken; the jump itself may still be refused in
        // DoAutoJump.
        if (!player.Exists() || point.IsZero()) return false;

        jumpPlayer = player;
        targetPoint = point;
        IsAutoWayBeforeJump = isAutoWay;
        if (player.IsRide)
        {
            // Subscribed before the dismount, so that the event is caught even if it is raised
            // within the call.
            DelegateManager.OnMainPlayerDownMount += JumpWhenDownMount;
            player.SetMountOn(false, tip: true);
        }
        else
        {
            DoAutoJump();
        }

        return true;
    }

    public void CancelAutoJumpOnDragJoystick()
    {
        DelegateManager.OnMainPlayerDownMount -= JumpWhenDownMount;
        DelegateManager.OnMainPlayerJumpEnd -= AutoFindWayOnJumpFinished;
        jumpPlayer?.EndAutoJump();
        jumpPlayer = null;
        isAutoJumping = false;
        StartPos = default;
    }

    public bool IsGrounded(float margin, string layerName) =>
        Physics.Raycast(
            new Ray(Object.Position + Vector3.UnitY * RayHeight, -Vector3.UnitY), out _, margin, Layers.Mask(Layers.ByName(layerName)));

    public override void Update()
    {
        if (!isAutoJumping || !jumpPlayer.Exists()) return;

        Vector3 place = jumpPlayer.Position;
        if (place.DistanceXZ(StartPos) > LeastWay && IsGrounded(GroundReach, "Walk")
            && Navigation.Mesh?.IsWalkable(place) != false)
        {
            // Keeps the first such place; with a radius of 0.5 the player must get more than 1
            // away from it before the chain ends.
            EnterWalkUpPos ??= place;
            if (place.DistanceXZ(EnterWalkUpPos.Value) > 2 * jumpPlayer.Radius)
                isAutoJumping = jumpPlayer.IsAutoJump = false;
        }
        else if (!jumpPlayer.IsJump && !jumpPlayer.AutoJumpTo(targetPoint))
        {
            // Neither in the air nor able to jump again, so the attempt ends without the walk.
            CancelAutoJumpOnDragJoystick();
        }
    }

    private void JumpWhenDownMount()
    {
        DelegateManager.OnMainPlayerDownMount -= JumpWhenDownMount;
        DoAutoJump();
    }

    private void DoAutoJump()
    {
        if (jumpPlayer is not { CanAutoJump: true } player || !player.AutoJumpTo(targetPoint)) return;

        isAutoJumping = true;
        StartPos = player.Position;
        EnterWalkUpPos = null;
        DelegateManager.OnMainPlayerJumpEnd = AutoFindWayOnJumpFinished;
    }

    private void AutoFindWayOnJumpFinished()
    {
        // No ground met yet: the state stays, and the next Update jumps again.
        if (isAutoJumping && EnterWalkUpPos is null) return;

        // Held here because the cancel clears the field before the delayed run needs it.
        Player? player = jumpPlayer;
        CancelAutoJumpOnDragJoystick();
        if (!IsAutoWayBeforeJump)
            StartRoutine(Helper.DelayToInvokeDo(() => player?.RunTo(targetPoint, null), WalkDelay));
    }
}
