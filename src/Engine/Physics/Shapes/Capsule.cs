namespace Kel.Engine;

/// <summary>
/// All points within a radius of a segment: a sphere where both ends meet, the bare segment with radius 0.
/// </summary>
internal readonly record struct Capsule(Vector3 Bottom, Vector3 Top, float Radius) : IConvex
{
    public Vector3 Center => (Bottom + Top) / 2;

    public Extent Extent =>
        new(Vector3.Min(Bottom, Top) - new Vector3(Radius), Vector3.Max(Bottom, Top) + new Vector3(Radius));

    public Vector3 Closest(Vector3 point) => Maths.MoveTowards(OnAxis(point), point, Radius);

    public bool Raycast(Ray ray, out float distance, out Vector3 normal)
    {
        distance = float.PositiveInfinity;
        normal = default;
        if (Vector3.Distance(OnAxis(ray.Origin), ray.Origin) < Radius) return false;

        distance = Math.Min(Enter(ray.Origin - Bottom, ray.Direction), Enter(ray.Origin - Top, ray.Direction));

        // Seen along the axis, the side is a circle.
        Vector3 axis = (Top - Bottom).Normalized();
        float side = Enter(Across(ray.Origin - Bottom, axis), Across(ray.Direction, axis));
        if (side < distance && Vector3.Dot(ray.At(side) - Bottom, axis) > 0
            && Vector3.Dot(ray.At(side) - Top, axis) < 0) distance = side;
        if (float.IsInfinity(distance)) return false;

        normal = (ray.At(distance) - OnAxis(ray.At(distance))).Normalized();
        return true;
    }

    private Vector3 OnAxis(Vector3 point)
    {
        Vector3 axis = Top - Bottom;
        return axis == default
            ? Bottom
            : Bottom + axis * Maths.Clamp01(Vector3.Dot(point - Bottom, axis) / axis.LengthSquared());
    }

    private static Vector3 Across(Vector3 vector, Vector3 axis) => vector - axis * Vector3.Dot(vector, axis);

    /// <summary>When a moving point first comes within the radius of the origin; infinity for never.</summary>
    private float Enter(Vector3 start, Vector3 motion)
    {
        float speed = motion.LengthSquared();
        float towards = -Vector3.Dot(start, motion);
        float root = towards * towards - speed * (start.LengthSquared() - Radius * Radius);
        return speed > 0 && root >= 0 && towards >= MathF.Sqrt(root)
            ? (towards - MathF.Sqrt(root)) / speed
            : float.PositiveInfinity;
    }
}
