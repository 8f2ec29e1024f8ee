namespace Kel.Engine;

/// <summary>Beside a <see cref="VirtualCamera"/>: pulls it in front of what would hide its target, at once, and lets it back slowly.</summary>
public sealed class CameraCollider : Component
{
    private const float WallGap = 0.3f;
    private const int Probes = 12;

    private float _pulledIn;

    public int Mask { get; set; } = Layers.Mask(Layers.BlockCamera);

    public string? IgnoredTag { get; set; }

    /// <summary>Seconds that the way back out takes.</summary>
    public float Damping { get; set; }

    /// <summary>The camera moves level, and so comes to look down over a wall; otherwise it moves along the line of sight.</summary>
    public bool KeepsHeight { get; set; }

    /// <summary>Forgets the wall that it last met.</summary>
    public void Clear() => _pulledIn = 0;

    internal Vector3 KeepInSight(Vector3 wanted, Vector3 target, float seconds)
    {
        // Never quite above the target: looking straight down has no heading.
        Vector3 inmost = Vector3.Lerp(KeepsHeight ? target with { Y = wanted.Y } : target, wanted, 0.1f);
        _pulledIn = Math.Max(NeededPull(wanted, inmost, target), _pulledIn * (1 - Maths.Damp(Damping, seconds)));
        Vector3 position = Vector3.Lerp(wanted, inmost, _pulledIn);

        // Under a roof no level place is free.
        return IsHidden(position, target, out RayHit hit) ? Maths.MoveTowards(hit.Point, target, Math.Min(WallGap, hit.Distance / 2)) : position;
    }

    private float NeededPull(Vector3 wanted, Vector3 inmost, Vector3 target)
    {
        if (!IsHidden(wanted, target, out _)) return 0;

        (float hidden, float free) = (0, 1);
        for (int i = 0; i < Probes; i++)
        {
            float middle = (hidden + free) / 2;
            if (IsHidden(Vector3.Lerp(wanted, inmost, middle), target, out _)) hidden = middle;
            else free = middle;
        }

        return Math.Min(free + WallGap / Math.Max(Vector3.Distance(wanted, inmost), WallGap), 1);
    }

    private bool IsHidden(Vector3 position, Vector3 target, out RayHit hit) => Physics.Linecast(target, position, out hit, Mask, IgnoredTag);
}
