namespace Kel.LocalServer;

/// <summary>An occupation's speeds over the ground while it jumps, in units a second.</summary>
/// <param name="Spurt">What the fourth jump adds.</param>
internal readonly record struct JumpSpeeds(float Plain, float Spurt);

/// <summary>
/// Decides whether a player can have come to where its client says. Time earns distance and each report spends it.
/// Little can be saved up: just enough for reports that the network has delayed and bunched.
/// </summary>
internal sealed class MoveTrack
{
    public const float LowestHeight = -20;

    private const float SpeedMargin = 1.15f;
    private const float SavedSeconds = 2;

    // From the top of the last leap off a high cliff, or from one leap to the next on a link that stalls.
    private const float LongestFallSeconds = 4;
    private const int LongestJumpMilliseconds = 10_000;
    private const int LastLeap = 4;
    private const float LongestSpurtSeconds = 0.82f;

    /// <summary>How long each leap lasts at least before the next may follow.</summary>
    private static readonly float[] LeapSeconds = [0.49f, 0.62f, 0.62f];

    // The client snaps its points to the ground in its own way, which takes no time.
    private const float Overdraft = 0.5f;

    private Vector3 _reported;
    private long _reportedAt;
    private long _mustLandBy;
    private float _credit;
    private float _followed;

    /// <summary>From 1 to 4; 0 on the ground.</summary>
    private int _leap;
    private bool _isLeapOnTheSpot;

    /// <summary>The ground covered since the leap began.</summary>
    private float _leapt;

    public bool IsInAir => _leap > 0;

    /// <summary>The last accepted place on the ground.</summary>
    public Vector3 Ground { get; private set; }

    public static bool IsAirborne(BaseStatus status) => status is >= BaseStatus.TakeOff and <= BaseStatus.FourthJump;

    public void Restart(Vector3 position, long now)
    {
        _reported = position;
        Ground = position;
        _reportedAt = now;
        _credit = Math.Min(_credit, 0);
        _followed = 0;
        _leap = 0;
    }

    /// <summary>
    /// The player has gone this much further along the course that it announced, which needs no saving up.
    /// </summary>
    public void Followed(float distance) => _followed += distance;

    /// <param name="position">On the mesh, unless the player is in the air.</param>
    /// <param name="runSpeed">Units a second; 0 while the player is held in place, which also keeps its
    /// leaps on the spot.</param>
    public bool TryAccept(MapInfo map, Vector3 position, BaseStatus status, long now, float runSpeed, JumpSpeeds jump)
    {
        if (IsInAir && now > _mustLandBy) return false;
        if (LeapOf(status) > 1 && LeapOf(status) != _leap + 1) return false;

        // A jump may clear a fence, but not end where no walk leads.
        if (!IsAirborne(status) && map.Mesh.RegionAt(position) != map.Mesh.RegionAt(Ground)) return false;

        float seconds = (now - _reportedAt) / 1000f;
        float speed = IsInAir && !_isLeapOnTheSpot ? Math.Max(runSpeed, jump.Plain) : runSpeed;
        float saved = speed * SavedSeconds * SpeedMargin;
        float most = IsInAir ? speed * LongestFallSeconds * SpeedMargin : saved + _followed * SpeedMargin;

        // Whoever has just been held or slowed was faster until then. The last stride may have been for the time after this report.
        float earned = Math.Max(seconds * speed, _followed - speed * GameServer.TickSeconds);
        float credit = Math.Min(_credit + earned * SpeedMargin, most);

        // The straight way first: it settles most offences without a search for the way round the walls.
        float distance = _reported.FlatDistanceTo(position);
        float cost = IsInAir ? CostOfFlight(distance, status, speed, jump) : distance;
        if (cost > credit + Overdraft) return false;
        if (!IsInAir)
            cost = map.TryStand(position, out Vector3 end)
                ? map.WalkingDistance(_reported, end)
                : float.PositiveInfinity;
        if (cost > credit + Overdraft) return false;

        _reported = position;
        _reportedAt = now;
        _credit = Math.Min(credit - cost, saved);
        _followed = 0;
        _leapt += distance;
        FollowJump(status, now, runSpeed > 0);
        return true;
    }

    /// <summary>Which leap of a jump the report begins; 0 when it begins none.</summary>
    private static int LeapOf(BaseStatus status) => status switch
    {
        BaseStatus.TakeOff => 1,
        >= BaseStatus.SecondJump and <= BaseStatus.FourthJump => status - BaseStatus.SecondJump + 2,
        _ => 0,
    };

    /// <summary>
    /// Time is spent on a leap too that covers little ground, or four at once would buy the last one's spurt. During
    /// the spurt the same time covers more ground.
    /// </summary>
    private float CostOfFlight(float distance, BaseStatus status, float speed, JumpSpeeds jump)
    {
        if (_leap == LastLeap)
        {
            float fastest = jump.Plain + jump.Spurt;
            float spurt = Math.Clamp(fastest * LongestSpurtSeconds - _leapt, 0, distance);
            return distance - spurt + spurt * Math.Min(1, speed / fastest);
        }

        return LeapOf(status) > 1 ? Math.Max(distance, LeapSeconds[_leap - 1] * speed - _leapt) : distance;
    }

    private void FollowJump(BaseStatus status, long now, bool canMove)
    {
        if (!IsAirborne(status))
        {
            Ground = _reported;
            _leap = 0;
            return;
        }

        int leap = LeapOf(status);
        if (!IsInAir)
        {
            _mustLandBy = now + LongestJumpMilliseconds;
            leap = Math.Max(leap, 1);
        }

        // A turn goes on with the leap that it is made in.
        if (leap == 0) return;

        _leap = leap;
        _leapt = 0;
        _isLeapOnTheSpot = !canMove;
    }
}
