/*
 * Turns the meshes of a file into the engine's own and keeps each by its index. Read joins the
 * vertices of all primitives into one list, and ReadTriangles makes one index list with a part for
 * each primitive. A mesh built on the same positions as one read before borrows that one's
 * vertices and brings only its own triangles. Both paths rely on the primitives being walked in
 * the same order.
 */
using System.Runtime.InteropServices;
using SharpGLTF.Schema2;

namespace Kel.Engine;

/// <summary>The meshes of a .glb file, each read once, with one part for each primitive.</summary>
internal sealed class GlbMeshes(GlbFile file)
{
    private readonly Dictionary<int, Mesh> _read = [];

    public Mesh Get(int index) =>
        _read.TryGetValue(index, out Mesh? mesh) ? mesh : _read[index] = Read(file.Root.LogicalMeshes[index]);

    /// <summary>
    /// Brightens the linear colour for storage, 0.5 becoming about 0.73. Alpha is no colour and
    /// stays as it is.
    /// </summary>
    private static uint PackColor(Vector4 linear)
    {
        const float ToSrgb = 1 / 2.2f;
        return MeshVertex.Pack(
            new Vector4(MathF.Pow(linear.X, ToSrgb), MathF.Pow(linear.Y, ToSrgb), MathF.Pow(linear.Z, ToSrgb), linear.W));
    }

    /// <summary>
    /// Compares which accessors are used, in order, and not the numbers in them. Normals, colours
    /// and the rest are not compared; a borrower takes them over from the lender.
    /// </summary>
    private static bool HaveSameVertices(SharpGLTF.Schema2.Mesh mesh, SharpGLTF.Schema2.Mesh other) =>
        mesh.Primitives.Select(PositionsOf).SequenceEqual(other.Primitives.Select(PositionsOf));

    private static Accessor PositionsOf(MeshPrimitive primitive) =>
        primitive.GetVertexAccessor("POSITION") ?? throw new InvalidDataException("A mesh has no positions.");

    private Mesh Read(SharpGLTF.Schema2.Mesh source)
    {
        string name = source.Name ?? file.Name;
        // If nothing matches, the default pair has a null Value, and the mesh is read in full.
        Mesh? lender = _read.FirstOrDefault(read => HaveSameVertices(file.Root.LogicalMeshes[read.Key], source)).Value;
        if (lender is not null)
        {
            int[] others = ReadTriangles(source, lender.Vertices, out MeshPart[] otherParts);
            return lender.WithTriangles(name, others, otherParts);
        }

        // PERF: a large list that grows would leave several times its size behind.
        var vertices = new List<MeshVertex>(source.Primitives.Sum(static part => PositionsOf(part).Count));
        // Vertices come first, because sorting the triangles needs their positions. The list does
        // not grow afterwards, so the span over it stays valid.
        foreach (MeshPrimitive primitive in source.Primitives) ReadVertices(primitive, vertices);
        int[] indices = ReadTriangles(source, CollectionsMarshal.AsSpan(vertices), out MeshPart[] parts);
        return new Mesh(name, [.. vertices], indices, parts);
    }

    private int[] ReadTriangles(SharpGLTF.Schema2.Mesh source, ReadOnlySpan<MeshVertex> vertices, out MeshPart[] parts)
    {
        var indices = new List<int>(source.Primitives.Sum(static part => part.IndexAccessor?.Count ?? 0));
        parts = new MeshPart[source.Primitives.Count];
        int firstVertex = 0;
        foreach ((int part, MeshPrimitive primitive) in source.Primitives.Index())
        {
            int firstIndex = indices.Count;
            foreach ((int a, int b, int c) in primitive.GetTriangleIndices())
            {
                // The file counts from 0 in each primitive. After a first one with 100 vertices,
                // index 5 of the second becomes 105.
                indices.Add(firstVertex + a);
                // Mirroring x turns each triangle's front to the back. Swapping two corners, (0,
                // 1, 2) to (0, 2, 1), turns it round again.
                indices.Add(firstVertex + (file.IsMirrored ? c : b));
                indices.Add(firstVertex + (file.IsMirrored ? b : c));
            }

            firstVertex += PositionsOf(primitive).Count;
            // Taken only once all triangles of this primitive are in, since a growing list may
            // move to another array. The span is the list's own memory, so PutFirst reorders the
            // list itself, and only within this part.
            Span<int> triangles = CollectionsMarshal.AsSpan(indices)[firstIndex..];
            // Only primitives with joints are searched for closed surfaces; others report none and
            // keep their order.
            bool isFigure = primitive.GetVertexAccessor("JOINTS_0") is not null;
            int closed = !isFigure ? 0 : ClosedSurfaces.PutFirst(triangles, vertices);
            parts[part] = new MeshPart(firstIndex, triangles.Length, closed);
        }

        return [.. indices];
    }

    private void ReadVertices(MeshPrimitive primitive, List<MeshVertex> vertices)
    {
        IReadOnlyList<Vector3> positions = PositionsOf(primitive).AsVector3Array();
        IReadOnlyList<Vector3>? normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
        IReadOnlyList<Vector2>? uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        IReadOnlyList<Vector4>? colors = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
        IReadOnlyList<Vector4>? surfaces = primitive.GetVertexAccessor("_MATERIAL")?.AsVector4Array();
        IReadOnlyList<Vector4>? joints = primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        IReadOnlyList<Vector4>? weights = primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        for (int i = 0; i < positions.Count; i++)
        {
            // What the file leaves out gets a neutral value: a normal that points up, white, and
            // the full weight on the first joint. Joint numbers are divided by 255 to lie between
            // 0 and 1 like the other packed values, so joint 51 goes in as 0.2.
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
