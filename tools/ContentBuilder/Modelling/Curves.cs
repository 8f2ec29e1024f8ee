namespace Kel.ContentBuilder.Modelling;

/// <summary>The small functions that shapes and motions are written with.</summary>
public static class Curves
{
    /// <summary>
    /// 0 at <paramref name="from"/>, 1 at <paramref name="to"/>, eased in between. Either end may be the greater.
    /// </summary>
    public static float Smooth(float from, float to, float x)
    {
        float t = Math.Clamp((x - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>A bell of height 1 around <paramref name="centre"/>.</summary>
    public static float Bell(float x, float centre, float width) => MathF.Exp(-Square((x - centre) / width));

    public static float Square(float x) => x * x;

    /// <summary>The smooth curve through all points, at <paramref name="t"/> from 0 to 1.</summary>
    public static Vector3 Spline(ReadOnlySpan<Vector3> points, float t)
    {
        float x = Math.Clamp(t, 0, 1) * (points.Length - 1);
        int i = Math.Min((int)x, points.Length - 2);
        x -= i;
        Vector3 a = points[Math.Max(i - 1, 0)];
        Vector3 b = points[i];
        Vector3 c = points[i + 1];
        Vector3 d = points[Math.Min(i + 2, points.Length - 1)];
        return 0.5f * (2 * b + (c - a) * x + (2 * a - 5 * b + 4 * c - d) * x * x + (3 * b - a - 3 * c + d) * x * x * x);
    }

    public static float Spline(ReadOnlySpan<float> values, float t)
    {
        Span<Vector3> points = stackalloc Vector3[values.Length];
        for (int i = 0; i < values.Length; i++) points[i] = new(values[i], 0, 0);
        return Spline(points, t).X;
    }
}
