namespace Kel.LocalServer;

/// <summary>Geometry on the ground, where height does not count.</summary>
public static class Flat
{
    public static float FlatDistanceTo(this Vector3 from, Vector3 to) =>
        new Vector2(to.X - from.X, to.Z - from.Z).Length();

    public static float YawTo(this Vector3 from, Vector3 to) =>
        float.RadiansToDegrees(MathF.Atan2(to.X - from.X, to.Z - from.Z));

    /// <summary>One unit ahead of something that looks that way.</summary>
    public static Vector3 Heading(float yaw) =>
        new(MathF.Sin(float.DegreesToRadians(yaw)), 0, MathF.Cos(float.DegreesToRadians(yaw)));

    /// <summary>Evenly spread over the disc.</summary>
    public static Vector3 PointAround(this Random random, Vector3 centre, float radius)
    {
        (float sin, float cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return centre + new Vector3(sin, 0, cos) * (radius * MathF.Sqrt(random.NextSingle()));
    }
}
