namespace Kel.Engine;

/// <summary>A box along the axes, by which queries pass over what they can't reach.</summary>
internal readonly record struct Extent(Vector3 Min, Vector3 Max)
{
    public bool Meets(Extent other) =>
        Vector3.LessThanOrEqualAll(Min, other.Max) && Vector3.LessThanOrEqualAll(other.Min, Max);

    /// <summary>
    /// The stretch of the ray's whole line that lies inside; the entry is negative when the ray starts inside.
    /// </summary>
    public bool Clip(Ray ray, out float entry, out float exit)
    {
        entry = float.NegativeInfinity;
        exit = float.PositiveInfinity;
        for (int axis = 0; axis < 3; axis++)
        {
            float low = Min[axis] - ray.Origin[axis];
            float high = Max[axis] - ray.Origin[axis];
            float pace = ray.Direction[axis];
            if (pace == 0)
            {
                if (low > 0 || high < 0) return false;
                continue;
            }

            entry = Math.Max(entry, (pace > 0 ? low : high) / pace);
            exit = Math.Min(exit, (pace > 0 ? high : low) / pace);
        }

        return entry <= exit && exit >= 0;
    }
}
