namespace Kel.Data;

/// <summary>
/// An upright box that nobody can walk through, seen from above: x and z in metres, the yaw in degrees.
/// </summary>
public readonly record struct CutOut(Vector2 Center, Vector2 Size, float Yaw)
{
    internal bool Covers(Vector2 point, float margin)
    {
        (float sin, float cos) = float.SinCos(float.DegreesToRadians(Yaw));
        Vector2 offset = point - Center;
        return MathF.Abs(offset.X * cos - offset.Y * sin) <= Size.X / 2 + margin
            && MathF.Abs(offset.X * sin + offset.Y * cos) <= Size.Y / 2 + margin;
    }
}
