namespace com.proto;

/// <summary>Points are copied one to one between the wire and the world.</summary>
public partial class Vector3
{
    public static Vector3 From(System.Numerics.Vector3 point) => new() { x = point.X, y = point.Y, z = point.Z };

    public System.Numerics.Vector3 ToPoint() => new(x, y, z);
}
