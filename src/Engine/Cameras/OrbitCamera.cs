namespace Kel.Engine;

/// <summary>A circle around the followed object, and the aim's damping on it.</summary>
public readonly record struct Orbit(float Height, float Radius, Vector2 AimDamping = default);

/// <summary>Circles the followed object on a curve through three orbits.</summary>
public sealed class OrbitCamera : VirtualCamera
{
    private float _secondsUntouched;

    public Orbit Top { get; set; } = new(12, 7);

    public Orbit Middle { get; set; } = new(7.5f, 12);

    public Orbit Bottom { get; set; } = new(3.5f, 4);

    /// <summary>The yaw in which it looks, in degrees of the world.</summary>
    public float Heading
    {
        get;
        set => (field, _secondsUntouched) = (Maths.Repeat(value, 360), 0);
    }

    /// <summary>0 is the bottom orbit, 1 the top one.</summary>
    public float Height { get; set => field = Maths.Clamp01(value); } = 0.67f;

    /// <summary>Scales all orbits.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>No zoom brings it nearer than this.</summary>
    public float LeastDistance { get; set; }

    /// <summary>From the followed object to the camera at heading 0, with no wall in the way.</summary>
    public Vector3 Offset
    {
        get
        {
            var offset = new Vector3(0, Blend(Bottom.Height, Middle.Height, Top.Height), -Blend(Bottom.Radius, Middle.Radius, Top.Radius));
            return offset.Normalized() * Math.Max(offset.Length() * Zoom, LeastDistance);
        }
    }

    /// <summary>Whether it swings behind the followed object once the heading was left alone. Setting it starts that wait anew.</summary>
    public bool Recentering
    {
        get;
        set => (field, _secondsUntouched) = (value, 0);
    }

    public float RecenterWait { get; set; } = 1;

    /// <summary>Seconds that the swing takes.</summary>
    public float RecenterTime { get; set; } = 3;

    protected override Vector2 CurrentAimDamping =>
        Vector2.Lerp(Middle.AimDamping, (Height < 0.5f ? Bottom : Top).AimDamping, MathF.Abs(2 * Height - 1));

    protected override Vector3 PlaceBody(SceneObject followed, float seconds)
    {
        if (Recentering) Recenter(Rotations.YawOf(followed.Forward), seconds);

        return followed.Position + Rotations.Yaw(Heading).Turn(Offset);
    }

    private void Recenter(float yaw, float seconds)
    {
        float untouched = _secondsUntouched + seconds;

        // The camera gathers speed over half a second, or the swing would begin with a jerk.
        float pace = Maths.SmoothStep(RecenterWait, RecenterWait + 0.5f, untouched);
        Heading += Maths.DeltaAngle(Heading, yaw) * Maths.Damp(RecenterTime, seconds) * pace;
        _secondsUntouched = untouched;
    }

    /// <summary>The parabola through the three values, at <see cref="Height"/>.</summary>
    private float Blend(float bottom, float middle, float top)
    {
        float side = 2 * Height - 1;
        return middle + side * (top - bottom) / 2 + side * side * ((top + bottom) / 2 - middle);
    }
}
