namespace Kel.LocalServer;

/// <summary>
/// Decides whether a player can have come to where its client says. Time earns distance and each report spends it. Little can
/// be saved up: just enough for reports that the network has delayed and bunched.
/// </summary>
internal sealed class MoveTrack
{
    public const float LowestHeight = -20;

    private const float SpeedMargin = 1.15f;
    private const float SavedSeconds = 2;
    private const int LongestJumpMilliseconds = 12_000;

    // What the way may cost before it is worth looking for detours, which corners cut by a hair would cause.
    private const float AlwaysClear = 0.6f;

    private Vector3 _reported;
    private long _reportedAt;
    private long _tookOffAt;
    private float _credit;
    private float _followed;
    private float _airSpeed;

    public bool IsInAir => _airSpeed > 0;

    /// <summary>The last accepted place on the ground.</summary>
    public Vector3 Ground { get; private set; }

    public void Restart(Vector3 position, long now)
    {
        (_reported, Ground, _reportedAt) = (position, position, now);
        (_credit, _followed, _airSpeed) = (AlwaysClear, 0, 0);
    }

    /// <summary>The player has gone this much further along the course that it announced, which needs no saving up.</summary>
    public void Followed(float distance) => _followed += distance;

    /// <param name="position">On the mesh, unless the player is in the air.</param>
    /// <param name="runSpeed">Units a second.</param>
    /// <param name="airSpeed">Units a second from here on; 0 on the ground.</param>
    public bool TryAccept(MapInfo map, Vector3 position, long now, float runSpeed, float airSpeed)
    {
        if (IsInAir && now - _tookOffAt > LongestJumpMilliseconds) return false;

        float earned = (now - _reportedAt) / 1000f * Math.Max(runSpeed, _airSpeed) * SpeedMargin;
        float saved = runSpeed * SavedSeconds;
        float credit = IsInAir ? _credit + earned : Math.Min(_credit + earned, saved + _followed * SpeedMargin);

        float cost = _reported.FlatDistanceTo(position);
        if (cost > credit) return false;
        if (!IsInAir && cost > AlwaysClear) cost = map.TryStand(position, out Vector3 end) ? map.WalkingDistance(_reported, end) : float.MaxValue;
        if (cost > credit) return false;

        // A jump may clear a fence, but not end where no walk leads.
        if (airSpeed == 0 && map.Mesh.RegionAt(position) != map.Mesh.RegionAt(Ground)) return false;

        if (!IsInAir) _tookOffAt = now;
        if (airSpeed == 0) Ground = position;
        (_reported, _reportedAt, _credit, _followed, _airSpeed) = (position, now, Math.Min(credit - cost, saved), 0, airSpeed);
        return true;
    }

    /// <summary>The speed in the air after a report; a turn keeps that of its stage.</summary>
    public float AirSpeedAfter(BaseStatus status, float jumpSpeed, float spurtSpeed) => status switch
    {
        BaseStatus.TakeOff or BaseStatus.SecondJump or BaseStatus.ThirdJump => jumpSpeed,
        BaseStatus.TurnInAir => Math.Max(_airSpeed, jumpSpeed),
        BaseStatus.FourthJump => jumpSpeed + spurtSpeed,
        _ => 0,
    };
}
