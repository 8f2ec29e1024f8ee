using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>A mesh that stands in its place, in metres: x to the right, y up, z towards the viewer.</summary>
/// <param name="IsInked">It has an ink line, as all figures have.</param>
/// <param name="IsCutOut">Clear parts of its sheet are holes.</param>
internal sealed record Solid(IReadOnlyList<Vertex> Vertices, IReadOnlyList<int> Indices, Sheet Sheet, bool IsInked, bool IsCutOut)
{
    public static Solid Of(MeshBuilder mesh, Matrix4x4 place, Sheet sheet, bool isInked = false, bool isCutOut = false) =>
        new([.. mesh.Vertices.Select(vertex => Moved(vertex, place))], mesh.Indices, sheet, isInked, isCutOut);

    /// <summary>Bent by its bones first.</summary>
    public static Solid Of(MeshBuilder mesh, Matrix4x4[] bones, Matrix4x4 place, Sheet sheet) =>
        new([.. mesh.Vertices.Select(vertex => Moved(vertex, Blend(vertex.Bones, bones) * place))], mesh.Indices, sheet, true, false);

    /// <summary>Upside down, as still water shows it: what stands below the surface isn't seen in it.</summary>
    public Solid Mirrored() => this with
    {
        Vertices = [.. Vertices.Select(vertex => vertex with { Position = vertex.Position with { Y = -MathF.Max(vertex.Position.Y, 0) } })],
    };

    private static Matrix4x4 Blend(BoneWeights weights, Matrix4x4[] bones)
    {
        var sum = default(Matrix4x4);
        foreach (var (bone, weight) in weights)
        {
            if (weight > 0) sum += bones[bone] * weight;
        }
        return sum;
    }

    private static Vertex Moved(Vertex vertex, Matrix4x4 place) => vertex with
    {
        Position = Vector3.Transform(vertex.Position, place),
        Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, place)),
    };
}
