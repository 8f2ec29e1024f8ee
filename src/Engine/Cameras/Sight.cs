namespace Kel.Engine;

/// <summary>Whether walls are in the way of a look from above or from eye level.</summary>
internal static class Sight
{
    private const float RoofHeight = 1.5f;

    /// <summary>
    /// An eye that is so many metres higher than its target looks down through all walls: scenery has an opening there.
    /// </summary>
    private const float FromAbove = 3;

    private const float Step = 0.01f;
    private const int MostWalls = 8;

    /// <summary>Only what is higher than the eye hides anything: over lower walls it looks, roof and all.</summary>
    public static bool IsBlocked(Vector3 target, Vector3 eye, int mask, string? ignoredTag = null)
    {
        float length = Vector3.Distance(target, eye);
        if (length < Step || eye.Y - target.Y > FromAbove) return false;

        // Lower walls are passed by going on from inside them: a collider in which a ray starts isn't hit.
        var ray = new Ray(target, (eye - target) / length);
        for (int i = 0; i < MostWalls && Physics.Raycast(ray, out RayHit hit, length, mask, ignoredTag); i++)
        {
            if (hit.Collider.Extent.Max.Y + RoofHeight > eye.Y) return true;

            length -= hit.Distance + Step;
            ray = ray with { Origin = hit.Point + ray.Direction * Step };
        }

        return false;
    }
}
