using System.Runtime.InteropServices;

namespace Kel.ContentBuilder.Modelling;

/// <summary>
/// Collects the triangles of one mesh. Its properties are the pen: they apply to whatever is added next.
/// Shapes return the index of their first vertex, for the methods that rework "everything from there on".
/// </summary>
public sealed partial class MeshBuilder
{
    public List<Vertex> Vertices { get; } = [];

    public List<int> Indices { get; } = [];

    public int Triangles => Indices.Count / 3;

    /// <summary>The part of the texture to use: left, top, width, height as shares of the sheet.</summary>
    public Vector4 Region { get; set; } = new(0, 0, 1, 1);

    public Finish Finish { get; set; } = new(Rgb.White);

    /// <summary>Chooses a vertex's bones from its position and its (u, v) on the shape.</summary>
    public Func<Vector3, float, float, BoneWeights> Bind { get; set; } = static (_, _, _) => 0;

    /// <summary>
    /// Scales the number of columns and rows of every curved shape: 0.55 leaves a third of the triangles.
    /// </summary>
    public float Detail { get; set; } = 1;

    public MeshBuilder Use(uint color, float gloss = 0, float glow = 0, float skin = 0, float sway = 0)
    {
        Finish = new(color, gloss, glow, skin, sway);
        return this;
    }

    /// <summary>Binds what follows to the same bones throughout.</summary>
    public MeshBuilder On(BoneWeights bones)
    {
        Bind = (_, _, _) => bones;
        return this;
    }

    /// <summary>Adds a vertex; <paramref name="uv"/> runs from 0 to 1 across the <see cref="Region"/>.</summary>
    public int Add(Vector3 position, Vector3 normal, Vector2 uv)
    {
        Vertices.Add(new(position, normal, InRegion(uv), Finish, Bind(position, uv.X, uv.Y)));
        return Vertices.Count - 1;
    }

    public Vector2 InRegion(Vector2 uv) => new(Region.X + uv.X * Region.Z, Region.Y + uv.Y * Region.W);

    public void Edit(int from, Func<Vertex, Vertex> change)
    {
        foreach (ref var vertex in CollectionsMarshal.AsSpan(Vertices)[from..]) vertex = change(vertex);
    }

    /// <summary>Gives each vertex the colour that <paramref name="color"/> picks for it.</summary>
    public void Tint(int from, Func<Vertex, uint> color) => Edit(from, vertex => vertex.WithColor(color(vertex)));

    public void Move(int from, Matrix4x4 matrix) => Edit(from, vertex => vertex with
    {
        Position = Vector3.Transform(vertex.Position, matrix),
        Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, matrix)),
    });

    /// <summary>Bends normals towards those of a ball: soft, clean light on faces, hair and foliage.</summary>
    public void RoundNormals(int from, Vector3 centre, float amount, Vector3? scale = null) => Edit(from, vertex =>
    {
        var round = Vector3.Normalize((vertex.Position - centre) * (scale ?? Vector3.One));
        return vertex with { Normal = Vector3.Normalize(Vector3.Lerp(vertex.Normal, round, amount)) };
    });

    /// <summary>Adds a copy of another mesh, bound to <paramref name="bone"/> if one is given.</summary>
    public int Append(MeshBuilder other, Matrix4x4 matrix, int? bone = null)
    {
        int first = Vertices.Count;
        Vertices.AddRange(other.Vertices);
        foreach (int index in other.Indices) Indices.Add(first + index);
        Move(first, matrix);
        if (bone is { } only) Edit(first, vertex => vertex with { Bones = only });
        return first;
    }

    public (Vector3 Min, Vector3 Max) Bounds()
    {
        Vector3 min = new(float.MaxValue);
        Vector3 max = new(float.MinValue);
        foreach (ref var vertex in CollectionsMarshal.AsSpan(Vertices))
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
        }
        return (min, max);
    }
}
