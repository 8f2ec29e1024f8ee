namespace Kel.Engine;

/// <summary>
/// The heights, in centimetres, of the ground and of the water over it, at one corner of the terrain's grid.
/// </summary>
public readonly record struct LandSample(short Ground, short Water)
{
    /// <summary>In place of the water's height where none is near.</summary>
    public const short Dry = short.MinValue;
}

/// <summary>
/// A square of land with a sample for every metre, row by row from its corner at x = z = <paramref name="Origin"/>.
/// </summary>
/// <param name="Size">A multiple of <see cref="ChunkSize"/>.</param>
/// <param name="Detail">The name of the tiling texture that ground and water share.</param>
/// <param name="Slabs">The name of the tiling texture of its flagstones.</param>
/// <param name="Paving">The usual colour of a flagstone.</param>
/// <param name="Joints">What glows between them; black for nothing.</param>
public sealed record SceneTerrain(float Origin, int Size, string Detail, string Slabs, uint Paving, uint Joints)
{
    /// <summary>The side of the pieces in which it is culled and drawn.</summary>
    public const int ChunkSize = 64;
}
