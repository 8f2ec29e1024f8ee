namespace Kel.Engine;

/// <summary>
/// A height field with all that lies below it. It starts at its object's position, and is neither turned nor scaled.
/// </summary>
public sealed class GroundCollider : Collider
{
    // A body that would have to be lifted by more than this has run into a cliff.
    private const float HighestStep = 0.5f;

    private Vector3 _origin;

    public HeightField? Heights { get; set => Reshape(ref field, value); }

    internal override bool Raycast(Ray ray, float maxDistance, out float distance, out Vector3 normal)
    {
        normal = default;
        if (!Extent.Clip(ray, out distance, out float exit) || Heights is null) return false;

        distance = Math.Max(distance, 0);
        if (Clearance(ray.At(distance)) < 0) return false;

        // PERF: nearly all rays go straight down, to put something on the ground.
        if (ray.Direction.X == 0 && ray.Direction.Z == 0)
        {
            if (ray.Direction.Y > 0) return false;
            distance = Clearance(ray.Origin);
        }
        else if (!March(ray, ref distance, Math.Min(exit, maxDistance)))
        {
            return false;
        }

        normal = Heights.NormalAt(ray.At(distance) - _origin);
        return true;
    }

    internal override bool Touches<TShape>(in TShape shape, Extent extent) =>
        Heights is not null && Clearance(shape.Closest(shape.Center with { Y = extent.Min.Y })) <= 0;

    internal override Vector3 Repel(Capsule body)
    {
        Vector3 foot = body.Bottom - Vector3.UnitY * body.Radius;
        if (Heights is null || Clearance(foot) >= 0) return default;

        float depth = -Clearance(foot);
        return depth <= HighestStep ? Vector3.UnitY * depth : Heights.NormalAt(foot - _origin) * body.Radius;
    }

    private protected override Extent Fit()
    {
        _origin = Object.Position;
        if (Heights is null) return default;

        float low = float.MaxValue;
        float high = float.MinValue;
        foreach (float height in Heights.Corners)
        {
            low = Math.Min(low, height);
            high = Math.Max(high, height);
        }

        return new Extent(_origin + new Vector3(0, low - 1, 0), _origin + new Vector3(Heights.Size.X, high + 1, Heights.Size.Y));
    }

    private bool March(Ray ray, ref float distance, float end)
    {
        float above = distance;
        while (Clearance(ray.At(distance)) > 0)
        {
            if (distance >= end) return false;
            above = distance;
            distance = Math.Min(distance + Heights!.CellSize / 2, end);
        }

        for (int i = 0; i < 10; i++)
        {
            float middle = (above + distance) / 2;
            if (Clearance(ray.At(middle)) > 0) above = middle;
            else distance = middle;
        }

        return true;
    }

    private float Clearance(Vector3 point) => point.Y - _origin.Y - Heights!.At(point - _origin);
}
