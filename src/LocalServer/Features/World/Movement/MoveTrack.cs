namespace Kel.LocalServer;

/// <summary>An occupation's speeds over the ground while it jumps, in units a second.</summary>
/// <param name="Spurt">What the fourth jump adds.</param>
internal readonly record struct JumpSpeeds(float Plain, float Spurt);

/// <summary>
/// Decides whether a player can have come to where its client says. Time earns distance and each report spends it. Little can
/// be saved up: just enough for reports that the network has delayed and bunched.
/// </summary>
internal sealed class MoveTrack
{
    public const float LowestHeight = -20;

    private const float SpeedMargin = 1.15f;
    private const float SavedSeconds = 2;
    private const int LongestJumpMilliseconds = 10_000;
    private const int LongestSpurtMilliseconds = 4000;

    // The client snaps its points to the ground in its own way, which takes no time.
    private const float Overdraft = 0.5f;

    private Vector3 _reported;
    private long _reportedAt;
    private long _mustLandBy;
    private float _credit;
    private float _followed;
    private BaseStatus? _jumpStage;

    public bool IsInAir => _jumpStage is not null;

    /// <summary>The last accepted place on the ground.</summary>
    public Vector3 Ground { get; private set; }

    public static bool IsAirborne(BaseStatus status) => status is >= BaseStatus.TakeOff and <= BaseStatus.FourthJump;

    public void Restart(Vector3 position, long now)
    {
        (_reported, Ground, _reportedAt) = (position, position, now);
        (_credit, _followed, _jumpStage) = (Math.Min(_credit, 0), 0, null);
    }

    /// <summary>The player has gone this much further along the course that it announced, which needs no saving up.</summary>
    public void Followed(float distance) => _followed += distance;

    /// <param name="position">On the mesh, unless the player is in the air.</param>
    /// <param name="runSpeed">Units a second.</param>
    public bool TryAccept(MapInfo map, Vector3 position, BaseStatus status, long now, float runSpeed, JumpSpeeds jump)
    {
        if (IsInAir && now > _mustLandBy) return false;
        if (status == BaseStatus.FourthJump && _jumpStage != BaseStatus.ThirdJump) return false;

        // A jump may clear a fence, but not end where no walk leads.
        if (!IsAirborne(status) && map.Mesh.RegionAt(position) != map.Mesh.RegionAt(Ground)) return false;

        float airSpeed = _jumpStage == BaseStatus.FourthJump ? jump.Plain + jump.Spurt : jump.Plain;
        float saved = runSpeed * SavedSeconds;
        float credit = _credit + (now - _reportedAt) / 1000f * Math.Max(runSpeed, IsInAir ? airSpeed : 0) * SpeedMargin;
        if (!IsInAir) credit = Math.Min(credit, saved + _followed * SpeedMargin);

        // The straight way first: it settles most offences without a search for the way round the walls.
        float cost = _reported.FlatDistanceTo(position);
        if (cost > credit + Overdraft) return false;
        if (!IsInAir) cost = map.TryStand(position, out Vector3 end) ? map.WalkingDistance(_reported, end) : float.PositiveInfinity;
        if (cost > credit + Overdraft) return false;

        (_reported, _reportedAt, _credit, _followed) = (position, now, Math.Min(credit - cost, saved), 0);
        FollowJump(status, now);
        return true;
    }

    private void FollowJump(BaseStatus status, long now)
    {
        if (!IsAirborne(status))
        {
            (Ground, _jumpStage) = (_reported, null);
            return;
        }

        if (!IsInAir) _mustLandBy = now + LongestJumpMilliseconds;
        if (status == BaseStatus.FourthJump) _mustLandBy = Math.Min(_mustLandBy, now + LongestSpurtMilliseconds);
        if (!IsInAir || status != BaseStatus.TurnInAir) _jumpStage = status;
    }
}
