namespace Kel.ContentBuilder.Maps;

/// <summary>
/// Geometry on the ground plan, where a <see cref="Vector2"/> is (x, z) and a yaw turns from +z towards +x.
/// </summary>
internal static class Plan
{
    public static Vector2 Heading(float yaw) =>
        new(MathF.Sin(float.DegreesToRadians(yaw)), MathF.Cos(float.DegreesToRadians(yaw)));

    public static float Yaw(Vector2 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Y));

    public static Vector3 At(this Vector2 place, float height) => new(place.X, height, place.Y);

    public static Vector2 OnPlan(this Vector3 point) => new(point.X, point.Z);

    public static float ToSegment(Vector2 place, Vector2 from, Vector2 to)
    {
        var edge = to - from;
        float along = Math.Clamp(Vector2.Dot(place - from, edge) / MathF.Max(edge.LengthSquared(), 1e-6f), 0, 1);
        return Vector2.Distance(place, from + edge * along);
    }

    /// <summary>The distance to a polygon's outline, negative inside.</summary>
    public static float ToPolygon(Vector2 place, Vector2[] corners)
    {
        float nearest = float.MaxValue;
        bool inside = false;
        var from = corners[^1];
        foreach (var to in corners)
        {
            nearest = MathF.Min(nearest, ToSegment(place, from, to));
            bool crosses = from.Y > place.Y != to.Y > place.Y;
            if (crosses && place.X < from.X + (place.Y - from.Y) / (to.Y - from.Y) * (to.X - from.X)) inside = !inside;
            from = to;
        }
        return inside ? -nearest : nearest;
    }

    /// <summary>The distance to a turned rectangle's outline, negative inside.</summary>
    public static float ToRectangle(Vector2 place, Vector2 centre, Vector2 halfSize, Vector2 forward)
    {
        var offset = place - centre;
        var beyond = Vector2.Abs(new(offset.X * forward.Y - offset.Y * forward.X, Vector2.Dot(offset, forward))) - halfSize;
        return Vector2.Max(beyond, Vector2.Zero).Length() + MathF.Min(MathF.Max(beyond.X, beyond.Y), 0);
    }

    /// <summary>A smooth line through the points, as a finer list of points.</summary>
    public static Vector2[] Smooth(Vector2[] points, bool closed)
    {
        const int Steps = 5;
        var line = new List<Vector2>();
        for (int i = 0; i < (closed ? points.Length : points.Length - 1); i++)
        {
            // Handles in proportion to the span keep a short span between long ones from looping.
            Vector2 from = Point(i);
            Vector2 to = Point(i + 1);
            float handle = Vector2.Distance(from, to) / 3;
            var leave = from + Vector2.Normalize(to - Point(i - 1)) * handle;
            var enter = to - Vector2.Normalize(Point(i + 2) - from) * handle;
            for (int step = 0; step < Steps; step++)
            {
                float t = (float)step / Steps;
                float s = 1 - t;
                line.Add(from * (s * s * s) + leave * (3 * s * s * t) + enter * (3 * s * t * t) + to * (t * t * t));
            }
        }
        if (!closed) line.Add(points[^1]);
        return [.. line];

        Vector2 Point(int i) =>
            points[closed ? (i + points.Length) % points.Length : Math.Clamp(i, 0, points.Length - 1)];
    }

    /// <summary>Evenly spaced places on a line, each with the line's direction there.</summary>
    public static IEnumerable<(Vector2 Place, Vector2 Direction)> Walk(Vector2[] line, float step)
    {
        float next = step / 2;
        foreach (var (from, to) in line.Zip(line.Skip(1)))
        {
            float length = Vector2.Distance(from, to);
            for (; next < length; next += step)
                yield return (Vector2.Lerp(from, to, next / length), (to - from) / length);
            next -= length;
        }
    }
}
