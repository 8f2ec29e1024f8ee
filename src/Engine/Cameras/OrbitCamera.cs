namespace Kel.Engine;

/// <summary>A circle around the followed object, and the aim's damping on it.</summary>
public readonly record struct Orbit(float Height, float Radius, Vector2 AimDamping = default);

/// <summary>
/// Circles the followed object, a figure's head, on a curve through three orbits. From there the zoom leads down to the
/// height of its eyes, whence it looks up to the sky and down again.
/// </summary>
public sealed class OrbitCamera : VirtualCamera
{
    /// <summary>The <see cref="Zoom"/> that arrives at the followed eyes.</summary>
    public const float NearestZoom = 0.32f;

    /// <summary>From nearer than this somebody on foot is taller than the picture.</summary>
    public const float UsualEyeLevelDistance = 4.6f;

    /// <summary>Looking up, it sinks no lower than this many degrees under the eyes.</summary>
    private const float LowestElevation = -10;

    /// <summary>By how much it looks past the followed eyes, so that the whole figure is in the picture.</summary>
    private const float LookBelow = 1.5f;

    private float _secondsUntouched;

    public Orbit Top { get; set; } = new(12, 7);

    public Orbit Middle { get; set; } = new(7.5f, 12);

    public Orbit Bottom { get; set; } = new(3.5f, 4);

    /// <summary>The yaw in which it looks, in degrees of the world.</summary>
    public float Heading
    {
        get;
        set
        {
            field = Maths.Repeat(value, 360);
            _secondsUntouched = 0;
        }
    }

    /// <summary>0 is the bottom orbit, 1 the top one.</summary>
    public float Height { get; set => field = Maths.Clamp01(value); } = 0.67f;

    /// <summary>1 is on the orbits and more is beyond them; less leads down to <see cref="NearestZoom"/>.</summary>
    public float Zoom { get; set => field = Math.Max(value, NearestZoom); } = 1;

    /// <summary>How far away the nearest zoom stays.</summary>
    public float EyeLevelDistance { get; set; } = UsualEyeLevelDistance;

    /// <summary>From the followed object to the camera at heading 0, with no wall in the way.</summary>
    public Vector3 Offset
    {
        get
        {
            var onOrbit = new Vector2(Blend(Bottom.Radius, Middle.Radius, Top.Radius), Blend(Bottom.Height, Middle.Height, Top.Height));
            float distance = onOrbit.Length() * Math.Max(Zoom, 1);
            distance *= MathF.Pow(EyeLevelDistance / distance, ZoomedIn);
            float elevation = float.Lerp(
                MathF.Atan2(onOrbit.Y, onOrbit.X), EyeLevelElevation * Maths.ToRadians, Closeness);
            return new Vector3(0, MathF.Sin(elevation), -MathF.Cos(elevation)) * distance;
        }
    }

    /// <summary>
    /// Whether it swings behind the followed object once the heading was left alone. Setting it starts that wait anew.
    /// </summary>
    public bool Recentering
    {
        get;
        set
        {
            field = value;
            _secondsUntouched = 0;
        }
    }

    public float RecenterWait { get; set; } = 1;

    /// <summary>Seconds that the swing takes.</summary>
    public float RecenterTime { get; set; } = 3;

    protected override Vector2 CurrentAimDamping =>
        Vector2.Lerp(Middle.AimDamping, (Height < 0.5f ? Bottom : Top).AimDamping, MathF.Abs(2 * Height - 1));

    // Blended is the angle by which it looks past the followed eyes. Were it the height of the aim, the figure would
    // sink out of the picture half way in, while the camera is still high.
    protected override Vector3 CurrentLookOffset
    {
        get
        {
            Vector3 offset = Offset;
            float toEyes = MathF.Atan2(-offset.Y, -offset.Z);
            float usual = MathF.Atan2(LookOffset.Y - offset.Y, -offset.Z) - toEyes;
            float atEyeLevel = (EyeLevelTilt + EyeLevelElevation) * Maths.ToRadians;
            float tilt = toEyes + float.Lerp(usual, atEyeLevel, Closeness);
            return Vector3.UnitY * (offset.Y - offset.Z * MathF.Tan(tilt));
        }
    }

    /// <summary>How much of the way in the zoom has gone, from 0 to 1. Each notch of a wheel goes as far.</summary>
    private float ZoomedIn => Maths.Clamp01(MathF.Log(Zoom) / MathF.Log(NearestZoom));

    /// <summary>The same, begun and ended gently.</summary>
    private float Closeness => Maths.SmoothStep(0, 1, ZoomedIn);

    /// <summary>The degrees by which it looks up at eye level.</summary>
    private float EyeLevelTilt => Blend(32, 8, -36);

    private float EyeLevelElevation => Math.Max(-EyeLevelTilt - LookBelow, LowestElevation);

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
