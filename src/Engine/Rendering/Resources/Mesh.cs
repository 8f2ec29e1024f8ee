using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>A run of a mesh's indices that is drawn with one material.</summary>
/// <param name="ClosedCount">How many of them, from the first on, belong to closed surfaces: nobody sees
/// these from behind.</param>
public readonly record struct MeshPart(int FirstIndex, int IndexCount, int ClosedCount = 0);

/// <summary>Triangles that never change. The front of a triangle a, b, c is where cross(b - a, c - a) points.</summary>
public sealed class Mesh : EngineObject
{
    private readonly MeshVertex[] _vertices;
    private readonly int[] _indices;
    private readonly MeshPart[] _parts;
    private readonly Mesh? _lender;
    private GpuGeometry? _uploaded;

    /// <summary>Keeps the arrays. Without <paramref name="parts"/> the mesh is one part.</summary>
    public Mesh(string name, MeshVertex[] vertices, int[] indices, MeshPart[]? parts = null)
    {
        if (indices.AsSpan().ContainsAnyExceptInRange(0, vertices.Length - 1)
            || (vertices.Length == 0 && indices.Length > 0))
        {
            throw new ArgumentException($"Mesh '{name}' refers to a vertex that it does not have.");
        }

        Name = name;
        _vertices = vertices;
        _indices = indices;
        _parts = parts ?? [new MeshPart(0, indices.Length)];

        Vector3 min = vertices.Length > 0 ? vertices[0].Position : default;
        Vector3 max = min;
        bool readsOneTexel = true;
        foreach (ref readonly MeshVertex vertex in vertices.AsSpan())
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
            readsOneTexel &= vertex.Uv == vertices[0].Uv;
        }

        Centre = (min + max) / 2;
        Extents = (max - min) / 2;
        Radius = Extents.Length();
        ReadsOneTexel = readsOneTexel;
    }

    private Mesh(string name, Mesh lender, int[] indices, MeshPart[] parts) : this(name, lender._vertices, indices, parts) =>
        _lender = lender;

    public ReadOnlySpan<MeshVertex> Vertices => _vertices;
    public ReadOnlySpan<int> Indices => _indices;
    public ReadOnlySpan<MeshPart> Parts => _parts;

    /// <summary>The middle of the box around all vertices.</summary>
    public Vector3 Centre { get; }

    /// <summary>Half the size of that box.</summary>
    public Vector3 Extents { get; }

    /// <summary>The radius of the ball around that box.</summary>
    public float Radius { get; }

    /// <summary>The texture only gives it a colour, the same everywhere.</summary>
    internal bool ReadsOneTexel { get; }

    /// <summary>Other triangles over the same vertices, which are kept only once.</summary>
    public Mesh WithTriangles(string name, int[] indices, MeshPart[] parts) => new(name, this, indices, parts);

    internal GpuGeometry OnDevice(IGraphicsDevice device)
    {
        if (_uploaded?.Device == device) return _uploaded;

        _uploaded = device.CreateGeometry(VertexLayout.Mesh, _lender?.OnDevice(device));
        if (_lender is null) device.WriteVertices(_uploaded, MemoryMarshal.AsBytes(Vertices));
        device.WriteIndices(_uploaded, _indices);
        return _uploaded;
    }
}
