/*
 * Turns a square grid of height samples into triangle meshes inside the constructor, so the three
 * lists are complete once it returns. It checks the samples, then walks the terrain chunk by chunk
 * and calls AddChunk for fine ground, for coarse ground with a hem, and for water. One delegate
 * tells AddChunk which cells exist, another what a corner looks like. Each call empties and
 * refills the same buffers, so calls must not overlap.
 */
using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>Cuts a terrain's samples into meshes of ground and of water, on any thread.</summary>
internal sealed class TerrainMeshes
{
    private const int Chunk = SceneTerrain.ChunkSize;
    private const float Centimetre = 0.01f;

    /// <summary>Metres between the corners of distant ground.</summary>
    private const int FarStep = 2;

    /// <summary>How deep the hem of distant ground hangs, to close the gaps towards finer neighbours.</summary>
    private const float Hem = 1;

    /// <summary>The depth that the water's shader reads from an alpha of 1.</summary>
    private const float DeepestWater = 2;

    private readonly SceneTerrain _terrain;
    private readonly LandSample[] _samples;

    // PERF: a map has hundreds of chunks, so all are made in the same lists.
    private readonly List<MeshVertex> _vertices = [];
    private readonly List<int> _indices = [];
    private readonly int?[] _known = new int?[(Chunk + 1) * (Chunk + 1)];

    public TerrainMeshes(SceneTerrain terrain, byte[] samples)
    {
        _terrain = terrain;
        _samples = MemoryMarshal.Cast<byte, LandSample>(samples).ToArray();
        // Each side has one corner more than cells: 64 m need 65 * 65 = 4225 samples. The 1L makes
        // the product a long, so a huge size can't overflow into a match.
        if (terrain.Size <= 0 || terrain.Size % Chunk != 0
            || _samples.Length != (terrain.Size + 1L) * (terrain.Size + 1))
        {
            throw new InvalidDataException($"{_samples.Length} samples make no terrain of {terrain.Size} m");
        }

        for (int z = 0; z < terrain.Size; z += Chunk)
        {
            for (int x = 0; x < terrain.Size; x += Chunk)
            {
                AddChunk(Ground, x, z, 1, static (_, _) => true, GroundVertex);
                AddChunk(DistantGround, x, z, FarStep, static (_, _) => true, GroundVertex, Hem);
                AddChunk(Water, x, z, 1, IsUnderWater, WaterVertex);
            }
        }
    }

    public List<Mesh> Ground { get; } = [];

    /// <summary>A coarser mesh for each of <see cref="Ground"/>.</summary>
    public List<Mesh> DistantGround { get; } = [];

    /// <summary>
    /// A chunk without a wet cell adds no mesh here, so an index into Ground doesn't fit this list.
    /// </summary>
    public List<Mesh> Water { get; } = [];

    /// <summary>
    /// Clamped, because normals at the border ask for neighbours at -1 and Size + 1.
    /// </summary>
    private LandSample At(int x, int z) =>
        _samples[Math.Clamp(z, 0, _terrain.Size) * (_terrain.Size + 1) + Math.Clamp(x, 0, _terrain.Size)];

    private bool IsUnderWater(int x, int z)
    {
        // One dry corner rules the cell out, since Dry is no height to draw at. Otherwise a single
        // corner under water is enough, so the surface runs on into the bank instead of stopping
        // short of it.
        bool isWet = false;
        foreach (LandSample corner in (ReadOnlySpan<LandSample>)[At(x, z), At(x + 1, z), At(x, z + 1), At(x + 1, z + 1)])
        {
            if (corner.Water == LandSample.Dry) return false;

            isWet |= corner.Water > corner.Ground;
        }

        return isWet;
    }

    /// <summary>
    /// The normal comes from the neighbours on both sides, 2 m or 200 cm apart. Ground that rises
    /// 100 cm per metre along x gives (-200, 200, 0), a lean of 45 degrees.
    /// </summary>
    private MeshVertex GroundVertex(int x, int z) => new()
    {
        Position = new Vector3(x + _terrain.Origin, At(x, z).Ground * Centimetre, z + _terrain.Origin),
        Normal = Vector3.Normalize(
            new(At(x - 1, z).Ground - At(x + 1, z).Ground, 2 / Centimetre, At(x, z - 1).Ground - At(x, z + 1).Ground)),
        Uv = new Vector2(x, z) / _terrain.Size,
        Color = Color.White.Packed,
    };

    /// <summary>
    /// Alpha carries the depth: water at 150 over ground at 50 is 1 m deep and gives 0.5.
    /// </summary>
    private MeshVertex WaterVertex(int x, int z) => new()
    {
        Position = new Vector3(x + _terrain.Origin, At(x, z).Water * Centimetre, z + _terrain.Origin),
        Normal = Vector3.UnitY,
        Color = new Color(1, 1, 1, (At(x, z).Water - At(x, z).Ground) * Centimetre / DeepestWater).Packed,
    };

    private void AddChunk(
        List<Mesh> meshes, int left, int near, int step, Func<int, int, bool> hasCell, Func<int, int, MeshVertex> vertexAt, float hem = 0)
    {
        _vertices.Clear();
        _indices.Clear();
        Array.Clear(_known);
        for (int z = 0; z < Chunk; z += step)
        {
            for (int x = 0; x < Chunk; x += step)
            {
                if (!hasCell(left + x, near + z)) continue;

                int first = Corner(x, z);
                int opposite = Corner(x + step, z + step);
                _indices.AddRange([first, Corner(x, z + step), opposite, first, opposite, Corner(x + step, z)]);
            }
        }

        for (int along = 0; hem > 0 && along < Chunk; along += step)
        {
            // Opposite edges are walked in opposite directions, so that each strip of the hem
            // faces outwards.
            HangHem(Corner(along, 0), Corner(along + step, 0));
            HangHem(Corner(along + step, Chunk), Corner(along, Chunk));
            HangHem(Corner(0, along + step), Corner(0, along));
            HangHem(Corner(Chunk, along), Corner(Chunk, along + step));
        }

        if (_indices.Count > 0) meshes.Add(new Mesh($"Chunk {left},{near}", [.. _vertices], [.. _indices]));

        int Corner(int x, int z)
        {
            ref int? index = ref _known[z * (Chunk + 1) + x];
            // The vertex goes in first, so its index is the count less one; neighbouring cells
            // then find that index and share the vertex.
            if (index is null) _vertices.Add(vertexAt(left + x, near + z));
            return index ??= _vertices.Count - 1;
        }

        void HangHem(int from, int to)
        {
            int below = _vertices.Count;
            _vertices.Add(_vertices[from] with { Position = _vertices[from].Position - Vector3.UnitY * hem });
            _vertices.Add(_vertices[to] with { Position = _vertices[to].Position - Vector3.UnitY * hem });
            _indices.AddRange([from, to, below + 1, from, below + 1, below]);
        }
    }
}
