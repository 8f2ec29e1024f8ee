namespace Kel;

public static partial class VectorEx
{
    public static bool IsZero(this Vector3 vector) => vector == Vector3.Zero;

    public static bool IsNotZero(this Vector3 vector) => !vector.IsZero();

    /// <summary>Whether an object of this scale counts as shown.</summary>
    public static bool IsView(this Vector3 scale) => scale.X != 0 || scale.Z != 0;
}
