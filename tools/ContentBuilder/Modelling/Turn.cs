namespace Kel.ContentBuilder.Modelling;

/// <summary>Ways to name a rotation.</summary>
public static class Turn
{
    private const float Radians = MathF.PI / 180;

    /// <summary>About X (lean forward), Y (turn) and Z (tilt), in degrees.</summary>
    public static Quaternion Degrees(float x, float y = 0, float z = 0) =>
        Quaternion.CreateFromYawPitchRoll(y * Radians, x * Radians, z * Radians);

    public static Quaternion Degrees(Vector3 angles) => Degrees(angles.X, angles.Y, angles.Z);

    /// <summary>Takes Y to <paramref name="up"/> and Z as near to <paramref name="forward"/> as that allows.</summary>
    public static Quaternion Frame(Vector3 forward, Vector3 up)
    {
        var y = Vector3.Normalize(up);
        var z = Vector3.Normalize(Across(forward, y));
        var x = Vector3.Cross(y, z);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>The shortest rotation from one direction to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        from = Vector3.Normalize(from);
        to = Vector3.Normalize(to);
        float cosine = Vector3.Dot(from, to);
        if (cosine > -0.9999f) return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + cosine));

        var axis = Vector3.Cross(from, MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY);
        return Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.PI);
    }

    /// <summary>The angle between two rotations, in degrees.</summary>
    public static float Angle(Quaternion a, Quaternion b) =>
        2 * MathF.Acos(MathF.Min(1, MathF.Abs(Quaternion.Dot(a, b)))) / Radians;

    /// <summary>
    /// What is left of <paramref name="vector"/> at right angles to the unit vector <paramref name="axis"/>.
    /// </summary>
    public static Vector3 Across(Vector3 vector, Vector3 axis) => vector - axis * Vector3.Dot(vector, axis);
}
