namespace Kel.Engine;

/// <summary>
/// Breaks the rigid mesh on or below its object into shards of its surface, which an explosion throws about.
/// </summary>
public sealed class FracturedObject : Component
{
    private const float SpeedPerForce = 0.005f;
    private const float Gravity = 9.8f;
    private const float ShrinkSeconds = 0.4f;

    private readonly List<Chunk> _chunks = [];
    private bool _hasExploded;

    /// <summary>At most so many; a mesh of few triangles gives fewer.</summary>
    public int ChunkCount { get; set; } = 12;

    /// <summary>The least and the most seconds that a chunk lasts after the explosion.</summary>
    public (float Min, float Max) Lifetime { get; set; } = (2, 3);

    /// <summary>Puts chunks where the mesh is, and hides that. False when there is no mesh.</summary>
    public bool ComputeChunks(List<SceneObject> chunks)
    {
        if (_chunks.Count > 0 || Object.GetBelow<MeshRenderer>() is not { Mesh: { Indices.Length: >= 3 } mesh } source)
            return false;

        // Each triangle goes to the nearest of some seeds, which are triangles themselves.
        int[][] triangles = [.. mesh.Indices.ToArray().Chunk(3)];
        Vector3[] seeds = [.. Enumerable.Range(0, ChunkCount).Select(seed =>
            CentreOf(triangles[seed * triangles.Length / ChunkCount])).Distinct()];
        foreach (IGrouping<Vector3, int[]> shard in triangles.GroupBy(
            corners => seeds.MinBy(seed => Vector3.DistanceSquared(seed, CentreOf(corners)))))
        {
            MeshVertex[] vertices = [.. shard
                .SelectMany(corners => corners)
                .Select(at => mesh.Vertices[at] with { Position = mesh.Vertices[at].Position - shard.Key })];
            var piece = new SceneObject("Chunk", source.Object) { Layer = source.Object.Layer, LocalPosition = shard.Key };
            MeshRenderer renderer = piece.Add<MeshRenderer>();
            renderer.Mesh = new Mesh("Chunk", vertices, [.. Enumerable.Range(0, vertices.Length)]);
            renderer.SharedMaterial = source.SharedMaterial;
            _chunks.Add(new Chunk(piece));
            chunks.Add(piece);
        }

        source.Enabled = false;
        return true;

        Vector3 CentreOf(int[] corners) =>
            (mesh.Vertices[corners[0]].Position + mesh.Vertices[corners[1]].Position + mesh.Vertices[corners[2]].Position) / 3;
    }

    /// <summary>
    /// Throws the chunks away from a place in the world. They come to rest at the height of this object.
    /// </summary>
    public void Explode(Vector3 position, float force)
    {
        if (_hasExploded) return;

        _hasExploded = _chunks.Count > 0;
        foreach (Chunk chunk in _chunks)
        {
            chunk.Velocity =
                ((chunk.Object.Position - position).Normalized() + Vector3.UnitY * 0.6f) * force * SpeedPerForce * Chance.Range(0.6f, 1f);
            chunk.Spin = new Vector3(Chance.Range(-360f, 360f), Chance.Range(-360f, 360f), 0);
            chunk.SecondsLeft = Chance.Range(Lifetime.Min, Lifetime.Max);
        }
    }

    public override void Update()
    {
        if (!_hasExploded) return;

        foreach (Chunk chunk in _chunks)
        {
            if (chunk.Object.Exists()) chunk.Step(Time.DeltaTime, Object.Position.Y);
        }
    }

    private sealed record Chunk(SceneObject Object)
    {
        public Vector3 Velocity { get; set; }

        public Vector3 Spin { get; set; }

        public float SecondsLeft { get; set; }

        public void Step(float seconds, float floor)
        {
            Velocity -= Vector3.UnitY * Gravity * seconds;
            Vector3 place = Object.Position + Velocity * seconds;
            if (place.Y < floor && Velocity.Y < 0)
            {
                place.Y = floor;
                Velocity *= new Vector3(0.5f, -0.3f, 0.5f);
                Spin /= 2;
            }

            SecondsLeft -= seconds;
            Object.Position = place;
            Object.LocalScale = new Vector3(Maths.Clamp01(SecondsLeft / ShrinkSeconds));
            Object.Rotation = Quaternion.Normalize(Object.Rotation * Rotations.Euler(Spin * seconds));
            if (SecondsLeft <= 0) Object.Destroy();
        }
    }
}
