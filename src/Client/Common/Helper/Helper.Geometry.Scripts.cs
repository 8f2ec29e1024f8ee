namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public const double DOUBLE_DELTA = 1e-06;

    private const float NoticeableDifference = 0.05f;

    public readonly Vector3 Dir0 = new(1, 0, 0);
    public readonly Vector3 Dir45 = new(1, 0, 1);
    public readonly Vector3 Dir90 = new(0, 0, 1);
    public readonly Vector3 Dir135 = new(-1, 0, 1);
    public readonly Vector3 Dir180 = new(-1, 0, 0);
    public readonly Vector3 Dir45f = new(1, 0, -1);
    public readonly Vector3 Dir90f = new(0, 0, -1);
    public readonly Vector3 Dir135f = new(-1, 0, -1);

    public static com.proto.Vector3 ConvertVector3(Vector3 vector) => ConvertVector3(vector.X, vector.Y, vector.Z);

    public static com.proto.Vector3 ConvertVector3(float x, float y, float z) => new() { x = x, y = y, z = z };

    public static void ReSetTransformInfo(SceneObject trans) => trans.ResetLocal();

    public static float GetRadianByEuler(float euler) => euler * MathF.PI / 180;

    /// <summary>From 0 up to 2π; the inverse of <see cref="GetDir"/>.</summary>
    public static float GetRadian(float x, float z)
    {
        float unsigned = MathF.Abs(MathF.Atan2(z, x));
        return GreaterThan(0, z) ? MathF.Tau - unsigned : unsigned;
    }

    public static Vector3 GetDir(float radian) => new(MathF.Cos(radian), 0, MathF.Sin(radian));

    /// <summary>The rotation that turns +x into <see cref="GetDir"/>.</summary>
    public static Quaternion GetQuaternion(float radian) =>
        Rotations.Yaw(-(radian > Math.PI ? radian - MathF.Tau : radian) * Maths.ToDegrees);

    /// <summary>The facing that the server sends as degrees in y.</summary>
    public Quaternion DealServerDir(Vector3 dir) => Rotations.Yaw(dir.Y);

    public Vector3 DealQuaternionToVec3(Vector3 dir) => new(0, Maths.Repeat(dir.Y, 360), 0);

    /// <summary>Whether b lies to the right of a.</summary>
    public static bool CheckAngleDir(Vector3 a, Vector3 b)
    {
        float side = Vector3.Cross(a.Flat(), b.Flat()).Y;
        Log.Error($"主角的方向夹角：{side}");
        return side > 0;
    }

    /// <summary>Snaps x and z to one of eight ways, each -1, 0 or 1.</summary>
    /// <param name="index">0 for +x, 2 for +z and so on round; -1 for a direction that is straight up,
    /// down or none.</param>
    public static Vector3 GetDirection(Vector3 Dir, out int index)
    {
        Vector3 unit = Dir.Normalized();
        index = -1;
        if (unit is { X: 0, Z: 0 }) return unit;

        float angle = Maths.Angle(unit with { X = MathF.Abs(unit.X) }, Vector3.UnitX);
        int x = angle <= 67.5f ? MathF.Sign(unit.X) : 0;
        int z = angle <= 22.5f ? 0 : unit.Z > 0 || (unit.Z == 0 && unit.X > 0) ? 1 : -1;
        index = (int)MathF.Round(GetRadian(x, z) / (MathF.PI / 4));
        return new Vector3(x, unit.Y, z);
    }

    /// <summary>The next of the eight directions, clockwise; <see cref="Dir0"/> after anything else.</summary>
    public Vector3 Turn45Vec(Vector3 vec)
    {
        ReadOnlySpan<Vector3> round = [Dir0, Dir45f, Dir90f, Dir135f, Dir180, Dir135, Dir90, Dir45];
        for (int i = 0; i < round.Length - 1; i++)
        {
            if (vec.IsNear(round[i])) return round[i + 1];
        }

        return Dir0;
    }

    /// <param name="angle">Degrees, clockwise.</param>
    public static Vector2 RotatePoint(Vector2 center, float angle, Vector2 point) =>
        Vector2.Transform(point - center, Matrix3x2.CreateRotation(-GetRadianByEuler(angle))) + center;

    public static Vector2 RotatePointDouble(Vector2 center, double angle, Vector2 point)
    {
        (double sin, double cos) = Math.SinCos(angle * Math.PI / 180);
        (double x, double y) = ((double)point.X - center.X, (double)point.Y - center.Y);
        return new Vector2((float)(center.X + x * cos + y * sin), (float)(center.Y + y * cos - x * sin));
    }

    public static bool EqualDouble(double value1, double value2) =>
        value1 == value2 || MathF.Abs((float)(value1 - value2)) < DOUBLE_DELTA;

    public static bool GreaterThan(double value1, double value2) => value1 > value2 && !EqualDouble(value1, value2);

    /// <summary>True when they DIFFER.</summary>
    public static bool EqualVector3(Vector3 v1, Vector3 v2) => Differs(new Vector4(v1 - v2, 0));

    /// <summary>True when they DIFFER.</summary>
    public static bool EqualQuaternion(Quaternion q1, Quaternion q2) => Differs((q1 - q2).AsVector4());

    /// <summary>Replaces a screen's size by the design size of its shape.</summary>
    public static bool GetNormalScreen(ref int w, ref int h)
    {
        if (3 * h == 2 * w) (w, h) = (CONST.SCREEN_W_3x2, CONST.SCREEN_H_3x2);
        else if (4 * h == 3 * w) (w, h) = (CONST.SCREEN_W_4x3, CONST.SCREEN_H_4x3);
        else if (16 * h == 9 * w) (w, h) = (CONST.SCREEN_W_16x9, CONST.SCREEN_H_16x9);
        else if (16 * h == 10 * w) (w, h) = (CONST.SCREEN_W_16x10, CONST.SCREEN_H_16x10);
        else (w, h) = (GameApp.NormalWidth, h * GameApp.NormalWidth / w);
        return true;
    }

    private static bool Differs(Vector4 difference) =>
        Vector4.GreaterThanAny(Vector4.Abs(difference), new Vector4(NoticeableDifference));
}
