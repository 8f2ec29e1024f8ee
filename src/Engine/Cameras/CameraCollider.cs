namespace Kel.Engine;

/// <summary>
/// Beside a <see cref="VirtualCamera"/>: keeps it above the ground and, near eye level, in front of walls. From above
/// it looks through them, which scenery lets it do (see <see cref="Camera.Subject"/>).
/// </summary>
public sealed class CameraCollider : Component
{
    private const float WallGap = 0.3f;
    private const float GroundGap = 0.45f;
    private const int Probes = 10;

    /// <summary>Seconds in which it makes way. Meanwhile the wall gives way to the eye.</summary>
    private const float YieldingSeconds = 0.35f;

    /// <summary>No wall brings it nearer than this: rather it looks through.</summary>
    private const float LeastDistance = 1.6f;

    /// <summary>The share of the way from which on it counts as brought in.</summary>
    private const float LeastPull = 0.1f;

    private float _pulledIn;
    private float _lift;

    public int Mask { get; set; } = Layers.Mask(Layers.BlockCamera);

    public string? IgnoredTag { get; set; }

    /// <summary>Seconds that the way back out takes.</summary>
    public float Damping { get; set; }

    /// <summary>
    /// The camera moves level, and so comes to look down over a wall; otherwise it moves along the line of sight.
    /// </summary>
    public bool KeepsHeight { get; set; }

    /// <summary>A wall has brought it nearer than it would be, or just had.</summary>
    public bool IsBroughtIn => _pulledIn > LeastPull;

    /// <summary>Forgets the wall that it last met.</summary>
    public void Clear() => (_pulledIn, _lift) = (0, 0);

    internal Vector3 KeepInSight(Vector3 wanted, Vector3 target, float seconds)
    {
        Vector3 way = wanted - target;
        Approach(ref _pulledIn, NeededPull(way, target), seconds);
        Vector3 position = target + Along(way, 1 - _pulledIn);
        Approach(ref _lift, Math.Max(GroundGap - HeightOverGround(position), 0), seconds);
        return position + Vector3.UnitY * _lift;
    }

    private static float HeightOverGround(Vector3 position)
    {
        const float Above = 100;
        var down = new Ray(position + Vector3.UnitY * Above, -Vector3.UnitY);
        return Physics.Raycast(down, out RayHit hit, mask: Layers.Mask(Layers.Walk))
            ? hit.Distance - Above
            : float.MaxValue;
    }

    private void Approach(ref float value, float needed, float seconds) =>
        value += (needed - value) * Maths.Damp(needed > value ? YieldingSeconds : Damping, seconds);

    /// <summary>The place at a share of the way out.</summary>
    private Vector3 Along(Vector3 way, float share)
    {
        Vector3 place = way * share;
        return KeepsHeight
            ? place with { Y = Math.Min(way.Y, Math.Max(HighestFrom(place.Flat().Length()), place.Y)) }
            : place;
    }

    /// <summary>The nearer it is, the less it may look down: nobody wants to see the top of a head.</summary>
    private static float HighestFrom(float distance) => distance * (0.6f + 0.2f * distance);

    private float NeededPull(Vector3 way, Vector3 target)
    {
        if (!IsHidden(way, target)) return 0;

        float hidden = 0;
        float free = 1;
        for (int i = 0; i < Probes; i++)
        {
            float middle = (hidden + free) / 2;
            if (IsHidden(Along(way, 1 - middle), target)) hidden = middle;
            else free = middle;
        }

        return Math.Min(free + WallGap / way.Length(), 1);
    }

    private bool IsHidden(Vector3 way, Vector3 target) =>
        way.Length() > LeastDistance && Sight.IsBlocked(target, target + way, Mask, IgnoredTag);
}
