/*
 * Collides with single triangles, which Fit puts into world space when Extent is read after a
 * change. The queries walk only that list, so Extent has to be read before them. Raycast keeps the
 * nearest hit, Touches stops at the first, and Repel adds up pushes.
 */
namespace Kel.Engine;

/// <summary>
/// Triangles to collide with, three indices each. Every query that comes near walks them all: keep them few.
/// </summary>
public sealed record CollisionMesh(Vector3[] Positions, int[] Indices);

/// <summary>A shell of triangles, solid from both sides.</summary>
public sealed class MeshCollider : Collider
{
    private readonly List<Triangle> _triangles = [];

    public CollisionMesh? Mesh { get; set => Reshape(ref field, value); }

    internal override bool Raycast(Ray ray, float maxDistance, out float distance, out Vector3 normal)
    {
        distance = float.PositiveInfinity;
        normal = default;
        foreach (Triangle triangle in _triangles)
        {
            if (triangle.Raycast(ray, out float found, out Vector3 facing) && found < distance)
            {
                distance = found;
                normal = facing;
            }
        }

        return float.IsFinite(distance);
    }

    internal override bool Touches<TShape>(in TShape shape, Extent extent)
    {
        foreach (Triangle triangle in _triangles)
        {
            if (triangle.Extent.Meets(extent) && Convex.Touch(triangle, shape)) return true;
        }

        return false;
    }

    internal override Vector3 Repel(Capsule body)
    {
        Vector3 moved = default;
        foreach (Triangle triangle in _triangles)
        {
            // Each triangle sees the body where earlier pushes have left it. With radius 0.3 and
            // the axis 0.2 above two triangles of one floor, the first pushes by 0.1 and the
            // second by 0, not by 0.1 again.
            Capsule now = body with { Bottom = body.Bottom + moved, Top = body.Top + moved };
            if (triangle.Extent.Meets(now.Extent)) moved += Repel(triangle, now);
        }

        return moved;
    }

    private protected override Extent Fit()
    {
        _triangles.Clear();
        var extent = new Extent(new Vector3(float.MaxValue), new Vector3(float.MinValue));
        // Without a mesh the comparison with null is false, and one or two indices left over at
        // the end are dropped.
        for (int i = 0; i + 2 < Mesh?.Indices.Length; i += 3)
        {
            var triangle = new Triangle(Corner(i), Corner(i + 1), Corner(i + 2));
            _triangles.Add(triangle);
            extent = new Extent(Vector3.Min(extent.Min, triangle.Extent.Min), Vector3.Max(extent.Max, triangle.Extent.Max));
        }

        // With no triangles Min stays above Max, so neither Meets nor Clip lets a query through.
        return extent;
    }

    private Vector3 Corner(int index) => Object.ToWorld(Mesh!.Positions[Mesh.Indices[index]]);
}
