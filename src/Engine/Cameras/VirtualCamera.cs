namespace Kel.Engine;

/// <summary>
/// A point of view that draws nothing: a <see cref="CameraDirector"/> gives the real camera the one of
/// highest priority.
/// </summary>
public class VirtualCamera : Component
{
    internal static readonly List<VirtualCamera> Running = [];

    private Vector3 _aim;
    private int _placedInFrame = -1;

    /// <summary>Of two with the same priority, the one enabled last wins.</summary>
    public int Priority { get; set; } = 10;

    public float FieldOfView { get; set; } = 40;

    public float NearClip { get; set; } = 0.1f;

    public float FarClip { get; set; } = 500;

    /// <summary>Degrees of roll about the line of sight.</summary>
    public float Dutch { get; set; }

    /// <summary>What it moves with; without one it stays where its own object is.</summary>
    public SceneObject? Follow { get; set; }

    /// <summary>From the followed object, along the world's axes.</summary>
    public Vector3 FollowOffset { get; set; }

    /// <summary>What it aims at; without one it looks where its own object does.</summary>
    public SceneObject? LookAt { get; set; }

    public Vector3 LookOffset { get; set; }

    /// <summary>Seconds in which the aim catches up with its target, across and up the screen.</summary>
    public Vector2 AimDamping { get; set; }

    /// <summary>
    /// The share of the screen's height within which the target may stray from the centre; 0 holds it there.
    /// </summary>
    public Vector2 SoftZone { get; set; }

    public CameraShake? Shake { get; set; }

    protected virtual Vector2 CurrentAimDamping => AimDamping;

    protected virtual Vector3 CurrentLookOffset => LookOffset;

    public override void OnEnable() => Running.Add(this);

    public override void OnDisable() => Running.Remove(this);

    /// <summary>Has its next frame begin at rest, as after a teleport.</summary>
    public void Cut() => _placedInFrame = -1;

    internal (Vector3 Position, Quaternion Rotation) Place(float seconds)
    {
        // Damping takes up from the last frame; where there was none, all of the way is gone at once.
        float settling = _placedInFrame == Time.FrameCount - 1 ? seconds : float.PositiveInfinity;
        _placedInFrame = Time.FrameCount;

        Vector3 position = Follow.Exists() ? PlaceBody(Follow, seconds) : Object.Position;
        Quaternion rotation = Object.Rotation;
        if (LookAt.Exists())
        {
            Vector3 subject = LookAt.Position;
            Vector3 wanted = position;
            if (Get<CameraCollider>() is { IsRunning: true } collider)
                position = collider.KeepInSight(wanted, subject, settling);

            // The nearer a wall has brought it, the less it may look past its subject.
            float share = Math.Min(
                Vector3.Distance(position, subject) / Math.Max(Vector3.Distance(wanted, subject), 0.01f), 1);
            rotation = Aim(position, subject + CurrentLookOffset * share, settling);
        }

        rotation *= Rotations.Euler(0, 0, Dutch);
        return Shake?.Apply(position, rotation, Time.Now) ?? (position, rotation);
    }

    protected virtual Vector3 PlaceBody(SceneObject followed, float seconds) => followed.Position + FollowOffset;

    private Quaternion Aim(Vector3 position, Vector3 target, float seconds)
    {
        Quaternion straight = Rotations.Looking(target - position);
        Vector3 lag = Quaternion.Conjugate(straight).Turn(_aim - target);
        Vector2 kept = new(1 - Maths.Damp(CurrentAimDamping.X, seconds), 1 - Maths.Damp(CurrentAimDamping.Y, seconds));
        Vector2 limit = SoftZone * Vector3.Distance(position, target) * MathF.Tan(FieldOfView / 2 * Maths.ToRadians);
        _aim = target + straight.Turn(new Vector3(Vector2.Clamp(new Vector2(lag.X, lag.Y) * kept, -limit, limit), 0));
        return Rotations.Looking(_aim - position);
    }
}
