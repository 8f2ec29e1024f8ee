namespace Kel.Engine;

/// <summary>Nothing is stepped: all about a particle follows from its seed and its age, and is worked out only when it is seen.</summary>
/// <param name="Origin">Where in the world its emitter was.</param>
internal readonly record struct Particle(double Born, uint Seed, Vector3 Origin)
{
    public enum Draw { Life, Size, Angle, Spin, Speed, Orbit, Around, Rise, Depth, Bends }

    /// <summary>One of its own random numbers, from 0 to 1.</summary>
    public float Chance(Draw draw)
    {
        uint bits = Seed * 0x9E3779B1 + (uint)draw * 0x85EBCA77;
        bits = (bits ^ bits >> 16) * 0x7FEB352D;
        bits = (bits ^ bits >> 15) * 0x846CA68B;
        return (bits >> 8) / 16777216f;
    }

    public float Life(ParticleRecipe recipe) => recipe.Life.At(Chance(Draw.Life));

    /// <summary>In its emitter's space.</summary>
    public Vector3 PlaceAt(float age, ParticleRecipe recipe)
    {
        (Vector3 start, Vector3 outwards) = Birth(recipe);
        float glided = recipe.Drag > 0 ? (1 - MathF.Exp(-recipe.Drag * age)) / recipe.Drag : age;
        Vector3 place =
            start + (outwards * recipe.Speed.At(Chance(Draw.Speed)) + recipe.Velocity) * glided + recipe.Acceleration * (age * age / 2);
        return recipe.Orbit == default ? place : Rotations.Yaw(recipe.Orbit.At(Chance(Draw.Orbit)) * age).Turn(place);
    }

    private (Vector3 Start, Vector3 Outwards) Birth(ParticleRecipe recipe)
    {
        // Particles born together have seeds in a row.
        float around = recipe is { Evenly: true, Count: > 0 } ? Seed % recipe.Count / (float)recipe.Count : Chance(Draw.Around);
        (float sin, float cos) = MathF.SinCos(around * MathF.Tau);
        float rise = Chance(Draw.Rise) * 2 - 1;
        float depth = Chance(Draw.Depth);
        var level = new Vector3(sin, 0, cos);
        Vector3 outwards = recipe.Shape == BirthShape.Sphere ? level * MathF.Sqrt(1 - rise * rise) + Vector3.UnitY * rise : level;
        Vector3 start = recipe.Shape switch
        {
            BirthShape.Sphere => outwards,
            BirthShape.Box => new Vector3(Chance(Draw.Around) * 2 - 1, rise, depth * 2 - 1),
            BirthShape.Disc => level * MathF.Sqrt(depth) + Vector3.UnitY * rise,
            BirthShape.Circle => level + Vector3.UnitY * rise,
            _ => level / Math.Max(MathF.Abs(sin), MathF.Abs(cos)),
        };
        return (start * recipe.Extent, outwards);
    }
}
