namespace Kel.Engine;

/// <summary>How a particle is drawn.</summary>
public enum ParticleForm
{
    /// <summary>Faces the camera.</summary>
    Sprite,

    /// <summary>Faces the camera, drawn out along its way.</summary>
    Spark,

    /// <summary>Lies level, as a ring on the ground does.</summary>
    Flat,

    /// <summary>A standing ring.</summary>
    Wall,

    /// <summary>A level piece of a ring: a sword's slash.</summary>
    Arc,

    /// <summary>A straight band along <see cref="ParticleRecipe.Reach"/>.</summary>
    Beam,

    /// <summary>A jagged one.</summary>
    Bolt,

    /// <summary>Stands on its place and turns its face to the camera: a flame, a crag.</summary>
    Upright,

    /// <summary>A standing piece of a ring that fades at both ends: a wave.</summary>
    Front,
}

/// <summary>Where particles are born. All but the sphere and the box lie level.</summary>
public enum BirthShape { Sphere, Box, Disc, Circle, Square }

/// <summary>A value drawn for each particle.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public float At(float share) => Min + (Max - Min) * share;
}

/// <summary>
/// All that an emitter needs to know. Lengths are in the space of its object, angles in degrees, times in seconds.
/// </summary>
public sealed class ParticleRecipe
{
    public EffectPicture Picture { get; init; }
    public ParticleForm Form { get; init; }

    public float Delay { get; init; }

    /// <summary>Of one round of emitting.</summary>
    public float Duration { get; init; } = 0.1f;

    public bool Loop { get; init; }

    /// <summary>Born together at the start of each round.</summary>
    public int Count { get; init; }

    /// <summary>Born each second, one by one.</summary>
    public float Rate { get; init; }

    public Spread Life { get; init; } = new(1, 1);

    /// <summary>The particles stay where they were born when the emitter moves on.</summary>
    public bool InWorld { get; init; }

    public BirthShape Shape { get; init; }

    /// <summary>Half the size of the shape.</summary>
    public Vector3 Extent { get; init; }

    /// <summary>Particles born together stand at equal angles round the shape.</summary>
    public bool Evenly { get; init; }

    /// <summary>Away from the shape's centre.</summary>
    public Spread Speed { get; init; }

    /// <summary>Added to that.</summary>
    public Vector3 Velocity { get; init; }

    /// <summary>How quickly both die down; a particle gets as far as its speed over this.</summary>
    public float Drag { get; init; }

    public Vector3 Acceleration { get; init; }

    /// <summary>Degrees a second about the emitter's y axis.</summary>
    public Spread Orbit { get; init; }

    /// <summary>Half its width, or its radius.</summary>
    public Spread Size { get; init; } = new(1, 1);

    /// <summary>A particle's height, or an arc's breadth, over its size.</summary>
    public float Aspect { get; init; } = 1;

    /// <summary>Factors of an upright one's or a wall's height alone, evenly spaced over its life.</summary>
    public float[] Rise { get; init; } = [1];

    /// <summary>How far the top of an upright one leans outwards, over its height; for a wall, over its size.</summary>
    public float Lean { get; init; } = 0.1f;

    /// <summary>How often the picture goes round a wall: 1, 2, 3, 4, 6, 8 or 12.</summary>
    public int Tiles
    {
        get;
        init => field = value > 0 && ParticlePainter.RingPieces % value == 0
            ? value
            : throw new ArgumentException("These tiles don't fill a wall.");
    } = 1;

    public Spread Angle { get; init; }
    public Spread Spin { get; init; }

    /// <summary>The degrees that an arc spans behind its tip; negative for one that is swung the other way.</summary>
    public float Sweep { get; init; } = 150;

    /// <summary>From a beam's start to its end.</summary>
    public Vector3 Reach { get; init; } = Vector3.UnitY;

    /// <summary>Factors of its size, evenly spaced over its life.</summary>
    public float[] Grow { get; init; } = [1];

    /// <summary>A particle's opacity, evenly spaced over its life.</summary>
    public float[] Fade { get; init; } = [1, 1, 0];

    /// <summary>Evenly spaced over its life.</summary>
    public Color[] Colors { get; init; } = [Color.White];

    /// <summary>How much brighter than white it may shine.</summary>
    public float Glow { get; init; } = 0.25f;

    /// <summary>From only adding light (0), which turns white on pale ground, to hiding what is behind (1).</summary>
    public float Cover { get; init; } = 0.8f;

    /// <summary>No particle gets farther from its birthplace's centre.</summary>
    internal float Radius =>
        Extent.Length() + Reach.Length() + Size.Max * Math.Max(Aspect * Rise.Max(), 1) * Grow.Max() * 2
            + (Math.Max(Speed.Max, -Speed.Min) + Velocity.Length() + Acceleration.Length() * Life.Max / 2) * Life.Max;
}
