using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>Makes a mesh with few triangles that still has the shape and the colours, seen from afar.</summary>
internal sealed class Simplifier : EdgeCollapse
{
    private const float BorderWeight = .25f, LengthWeight = .001f, ColorWeight = .1f;

    /// <summary>
    /// For each point, what measures the summed squared distance of a place to the planes that the point stands for.
    /// </summary>
    private readonly Matrix4x4[] _planes;

    private Simplifier(MeshBuilder mesh) : base(mesh)
    {
        _planes = new Matrix4x4[Points.Count];
        Faces.ForEach(Weigh);
    }

    public static MeshBuilder Reduce(MeshBuilder mesh, int triangles)
    {
        var simplifier = new Simplifier(mesh);

        // The second round, if it is needed at all, no longer minds triangles that turn over.
        simplifier.Run(triangles, static (from, to) => Turns(from, to, cosine: 0));
        simplifier.Run(triangles, static (_, _) => false);

        var result = new MeshBuilder();
        Dictionary<(int, Point), int> made = [];
        foreach (var (vertex, point) in simplifier.Corners)
        {
            if (made.TryAdd((vertex, point), made.Count))
                result.Vertices.Add(mesh.Vertices[vertex] with { Position = point.Position });
            result.Indices.Add(made[(vertex, point)]);
        }
        return result;
    }

    protected override float LossOf(Point from, Point to)
    {
        var place = new Vector4(to.Position, 1);
        float error = Vector4.Dot(Vector4.Transform(place, _planes[from.Index] + _planes[to.Index]), place);
        float stretch = Curves.Square(Vector3.DistanceSquared(from.Position, to.Position));
        float smear = Vector3.DistanceSquared(from.Color, to.Color);
        return error + stretch * (LengthWeight + ColorWeight * smear);
    }

    protected override void Inherit(Point from, Point to) => _planes[to.Index] += _planes[from.Index];

    private void Weigh(Face face)
    {
        var normal = face.Normal();
        for (int corner = 0; corner < 3; corner++)
        {
            Point point = face.Points[corner];
            Point next = face.Points[(corner + 1) % 3];
            Hold(point, normal, normal.Length());
            if (point.Faces.Count(other => other.Has(next)) > 1) continue;

            // Hems and the rims of leaves keep their outline.
            var edge = next.Position - point.Position;
            Hold(point, Vector3.Cross(edge, normal), edge.LengthSquared() * BorderWeight);
            Hold(next, Vector3.Cross(edge, normal), edge.LengthSquared() * BorderWeight);
        }
    }

    private void Hold(Point point, Vector3 normal, float weight)
    {
        if (normal.LengthSquared() < 1e-24f) return;

        normal = Vector3.Normalize(normal);
        var plane = new Vector4(normal, -Vector3.Dot(normal, point.Position));
        _planes[point.Index] += Matrix4x4.Create(plane * plane.X, plane * plane.Y, plane * plane.Z, plane * plane.W) * weight;
    }
}
