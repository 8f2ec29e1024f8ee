namespace Kel.Engine;

/// <summary>An upright rectangle, y up.</summary>
public readonly record struct Bounds2(Vector2 Min, Vector2 Max)
{
    /// <summary>Holds nothing: a union with it changes nothing.</summary>
    public static readonly Bounds2 Empty = new(new Vector2(float.MaxValue), new Vector2(float.MinValue));

    public bool IsEmpty => Min.X > Max.X || Min.Y > Max.Y;

    public Vector2 Size => IsEmpty ? default : Max - Min;

    public Vector2 Centre => IsEmpty ? default : (Min + Max) / 2;

    public static Bounds2 Around(Vector2 centre, Vector2 size) => new(centre - size / 2, centre + size / 2);

    /// <summary>The point at these shares of width and height, from the bottom left.</summary>
    public Vector2 At(Vector2 share) => Min + (Max - Min) * share;

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    public Bounds2 Union(Bounds2 other) => new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    public Bounds2 Intersect(Bounds2 other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    public Bounds2 Grown(Vector2 margin) => new(Min - margin, Max + margin);

    /// <summary>The upright rectangle around this one as the matrix places it, seen along z.</summary>
    public Bounds2 Transformed(in Matrix4x4 matrix)
    {
        if (IsEmpty) return this;

        Vector2 half = (Max - Min) / 2;
        Vector2 reach =
            Vector2.Abs(new Vector2(matrix.M11, matrix.M12) * half.X) + Vector2.Abs(new Vector2(matrix.M21, matrix.M22) * half.Y);
        Vector2 centre = Vector2.Transform(Min + half, matrix);
        return new Bounds2(centre - reach, centre + reach);
    }
}
