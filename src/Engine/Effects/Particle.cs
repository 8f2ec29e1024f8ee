namespace Kel.Engine;

/// <summary>
/// Nothing is stepped: all about a particle follows from its birth and its age, and is worked out only when it is seen.
/// </summary>
internal readonly struct Particle
{
    private readonly uint _seed;
    private readonly Vector3 _start;
    private readonly Vector3 _velocity;
    private readonly float _orbit;

    public Particle(ParticleRecipe recipe, double born, uint seed, Vector3 origin)
    {
        Born = born;
        Origin = origin;
        _seed = seed;
        Life = recipe.Life.At(Chance(Draw.Life));
        Size = recipe.Size.At(Chance(Draw.Size));
        Angle = recipe.Angle.At(Chance(Draw.Angle));
        Spin = recipe.Spin.At(Chance(Draw.Spin));
        _orbit = recipe.Orbit.At(Chance(Draw.Orbit));

        // Particles born together have seeds in a row.
        float around = recipe is { Evenly: true, Count: > 0 }
            ? seed % recipe.Count / (float)recipe.Count
            : Chance(Draw.Around);
        (float sin, float cos) = MathF.SinCos(around * MathF.Tau);
        float rise = Chance(Draw.Rise) * 2 - 1;
        float depth = Chance(Draw.Depth);
        var level = new Vector3(sin, 0, cos);
        Vector3 outwards = recipe.Shape == BirthShape.Sphere
            ? level * MathF.Sqrt(1 - rise * rise) + Vector3.UnitY * rise
            : level;
        Vector3 start = recipe.Shape switch
        {
            BirthShape.Sphere => outwards,
            BirthShape.Box => new Vector3(Chance(Draw.Around) * 2 - 1, rise, depth * 2 - 1),
            BirthShape.Disc => level * MathF.Sqrt(depth) + Vector3.UnitY * rise,
            BirthShape.Circle => level + Vector3.UnitY * rise,
            _ => level / Math.Max(MathF.Abs(sin), MathF.Abs(cos)),
        };
        _start = start * recipe.Extent;
        _velocity = outwards * recipe.Speed.At(Chance(Draw.Speed)) + recipe.Velocity;
    }

    private enum Draw { Life, Size, Angle, Spin, Speed, Orbit, Around, Rise, Depth, Bends }

    public double Born { get; }

    /// <summary>Where in the world its emitter was.</summary>
    public Vector3 Origin { get; }

    public float Life { get; }
    public float Size { get; }
    public float Angle { get; }
    public float Spin { get; }

    /// <summary>In its emitter's space.</summary>
    public Vector3 PlaceAt(float age, ParticleRecipe recipe)
    {
        float glided = recipe.Drag > 0 ? (1 - MathF.Exp(-recipe.Drag * age)) / recipe.Drag : age;
        Vector3 place = _start + _velocity * glided + recipe.Acceleration * (age * age / 2);
        return _orbit == 0 ? place : Rotations.Yaw(_orbit * age).Turn(place);
    }

    /// <summary>How far a jagged one bends aside at one of its corners, from -0.5 to 0.5.</summary>
    public float BendAt(int corner) => Chance(Draw.Bends + corner) - 0.5f;

    /// <summary>One of its own random numbers, from 0 to 1.</summary>
    private float Chance(Draw draw)
    {
        uint bits = _seed * 0x9E3779B1 + (uint)draw * 0x85EBCA77;
        bits = (bits ^ bits >> 16) * 0x7FEB352D;
        bits = (bits ^ bits >> 15) * 0x846CA68B;
        return (bits >> 8) / 16777216f;
    }
}
