/*
 * Finds the nearest point and the ray hit of a flat triangle by taking a point on its plane and
 * asking Surrounds whether that lies within the edges.
 */
namespace Kel.Engine;

internal readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C) : IConvex
{
    public Vector3 Center => (A + B + C) / 3;

    public Extent Extent => new(Vector3.Min(A, Vector3.Min(B, C)), Vector3.Max(A, Vector3.Max(B, C)));

    private Vector3 Normal => Vector3.Cross(B - A, C - A).Normalized();

    public Vector3 Closest(Vector3 point)
    {
        Vector3 normal = Normal;
        Vector3 onPlane = point - normal * Vector3.Dot(point - A, normal);
        // A zero normal spans no plane, so then, as for points beyond the edges, the nearest of
        // three edge points is the answer.
        if (normal != default && Surrounds(onPlane, normal)) return onPlane;

        return Nearer(Nearer(OnEdge(A, B), OnEdge(B, C)), OnEdge(C, A));

        Vector3 OnEdge(Vector3 from, Vector3 to) => new Capsule(from, to, 0).Closest(point);
        Vector3 Nearer(Vector3 one, Vector3 other) =>
            Vector3.DistanceSquared(one, point) <= Vector3.DistanceSquared(other, point) ? one : other;
    }

    /// <summary>From either side.</summary>
    public bool Raycast(Ray ray, out float distance, out Vector3 normal)
    {
        normal = Normal;
        float approach = Vector3.Dot(ray.Direction, normal);
        // Along the plane this divides by zero, which gives infinity or NaN but no exception; the
        // next line rejects it.
        distance = Vector3.Dot(A - ray.Origin, normal) / approach;
        if (approach == 0 || distance < 0 || !Surrounds(ray.At(distance), normal)) return false;

        if (approach > 0) normal = -normal;
        return true;
    }

    private bool Surrounds(Vector3 point, Vector3 normal)
    {
        // A little leeway, so that no ray slips through between two neighbours.
        const float Seam = -1e-4f;
        // The normal follows the same corner order, so inside all three products are positive for
        // either winding. Each is edge length times distance from the edge: on an edge 2 long the
        // leeway is 0.00005.
        return Vector3.Dot(Vector3.Cross(B - A, point - A), normal) >= Seam
            && Vector3.Dot(Vector3.Cross(C - B, point - B), normal) >= Seam
            && Vector3.Dot(Vector3.Cross(A - C, point - C), normal) >= Seam;
    }
}
