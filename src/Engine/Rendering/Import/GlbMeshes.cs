using System.Runtime.InteropServices;
using SharpGLTF.Schema2;

namespace Kel.Engine;

/// <summary>The meshes of a .glb file, each read once, with one part for each primitive.</summary>
internal sealed class GlbMeshes(GlbFile file)
{
    private readonly Dictionary<int, Mesh> _read = [];

    public Mesh Get(int index) => _read.TryGetValue(index, out Mesh? mesh) ? mesh : _read[index] = Read(file.Root.LogicalMeshes[index]);

    private static uint PackColor(Vector4 linear)
    {
        const float ToSrgb = 1 / 2.2f;
        return MeshVertex.Pack(
            new Vector4(MathF.Pow(linear.X, ToSrgb), MathF.Pow(linear.Y, ToSrgb), MathF.Pow(linear.Z, ToSrgb), linear.W));
    }

    private Mesh Read(SharpGLTF.Schema2.Mesh source)
    {
        // PERF: large lists that grow would leave several times their size behind.
        var vertices = new List<MeshVertex>(source.Primitives.Sum(static part => part.GetVertexAccessor("POSITION")?.Count ?? 0));
        var indices = new List<int>(source.Primitives.Sum(static part => part.IndexAccessor?.Count ?? 0));
        List<MeshPart> parts = [];
        foreach (MeshPrimitive primitive in source.Primitives)
        {
            int firstVertex = vertices.Count;
            int firstIndex = indices.Count;
            ReadVertices(primitive, vertices);
            foreach ((int a, int b, int c) in primitive.GetTriangleIndices())
            {
                indices.Add(firstVertex + a);
                indices.Add(firstVertex + (file.IsMirrored ? c : b));
                indices.Add(firstVertex + (file.IsMirrored ? b : c));
            }

            Span<int> triangles = CollectionsMarshal.AsSpan(indices)[firstIndex..];
            bool isFigure = primitive.GetVertexAccessor("JOINTS_0") is not null;
            int closed = !isFigure ? 0 : ClosedSurfaces.PutFirst(triangles, CollectionsMarshal.AsSpan(vertices));
            parts.Add(new MeshPart(firstIndex, triangles.Length, closed));
        }

        return new Mesh(source.Name ?? file.Name, [.. vertices], [.. indices], [.. parts]);
    }

    private void ReadVertices(MeshPrimitive primitive, List<MeshVertex> vertices)
    {
        IReadOnlyList<Vector3> positions = primitive.GetVertexAccessor("POSITION")?.AsVector3Array()
            ?? throw new InvalidDataException("A mesh has no positions.");
        IReadOnlyList<Vector3>? normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
        IReadOnlyList<Vector2>? uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        IReadOnlyList<Vector4>? colors = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
        IReadOnlyList<Vector4>? surfaces = primitive.GetVertexAccessor("_MATERIAL")?.AsVector4Array();
        IReadOnlyList<Vector4>? joints = primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        IReadOnlyList<Vector4>? weights = primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        for (int i = 0; i < positions.Count; i++)
        {
            vertices.Add(new MeshVertex
            {
                Position = file.Convert(positions[i]),
                Normal = file.Convert(normals?[i] ?? Vector3.UnitY),
                Uv = uvs?[i] ?? default,
                Color = colors is null ? uint.MaxValue : PackColor(colors[i]),
                Surface = MeshVertex.Pack(surfaces?[i] ?? default),
                Joints = MeshVertex.Pack((joints?[i] ?? default) / 255),
                Weights = MeshVertex.Pack(weights?[i] ?? Vector4.UnitX),
            });
        }
    }
}
