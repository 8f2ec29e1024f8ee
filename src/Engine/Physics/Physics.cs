namespace Kel.Engine;

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);

/// <summary>Questions to the running colliders, triggers included. Masks come from <see cref="Layers.Mask"/>.</summary>
public static class Physics
{
    internal static readonly List<Collider> Colliders = [];

    static Physics()
    {
        FrameLoop.Add(FramePhase.Physics, Triggers.Step);
        FrameLoop.Resetting += Triggers.Clear;
    }

    /// <summary>
    /// The nearest hit. A collider in which the ray starts isn't hit, nor is one whose object has the ignored tag.
    /// </summary>
    public static bool Raycast(
        Ray ray, out RayHit hit, float maxDistance = float.MaxValue, int mask = Layers.All, string? ignoredTag = null)
    {
        hit = default;
        foreach (Collider collider in Colliders)
        {
            if (!Layers.Contains(mask, collider.Object.Layer) || collider.Object.Tag == ignoredTag) continue;
            if (!collider.Extent.Clip(ray, out float entry, out _) || entry > maxDistance) continue;
            if (!collider.Raycast(ray, maxDistance, out float distance, out Vector3 normal) || distance > maxDistance)
                continue;

            hit = new RayHit(collider, ray.At(distance), normal, distance);
            maxDistance = distance;
        }

        return hit.Collider is not null;
    }

    /// <summary>The first hit on the way from one point to another.</summary>
    public static bool Linecast(Vector3 from, Vector3 to, out RayHit hit, int mask = Layers.All, string? ignoredTag = null)
    {
        hit = default;
        return !from.IsNear(to) && Raycast(new Ray(from, (to - from).Normalized()), out hit, Vector3.Distance(from, to), mask, ignoredTag);
    }

    /// <summary>Fills the list with the colliders that touch the sphere.</summary>
    public static void OverlapSphere(Vector3 center, float radius, List<Collider> found, int mask = Layers.All)
    {
        var sphere = new Capsule(center, center, radius);
        Overlap(sphere, sphere.Extent, found, mask);
    }

    /// <summary>Fills the list with the colliders that touch the box.</summary>
    public static void OverlapBox(Vector3 center, Vector3 halfSize, Quaternion rotation, List<Collider> found, int mask = Layers.All)
    {
        var box = new TurnedBox(center, Vector3.Abs(halfSize), rotation);
        Overlap(box, box.Extent, found, mask);
    }

    internal static bool Reaches(Collider collider, int mask, Extent extent) =>
        Layers.Contains(mask, collider.Object.Layer) && collider.Extent.Meets(extent);

    private static void Overlap<TShape>(TShape shape, Extent extent, List<Collider> found, int mask) where TShape : struct, IConvex
    {
        found.Clear();
        foreach (Collider collider in Colliders)
        {
            if (Reaches(collider, mask, extent) && collider.Touches(shape, extent)) found.Add(collider);
        }
    }
}
