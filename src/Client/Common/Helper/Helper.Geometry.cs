namespace Kel;

// Directions on the ground plane, where an angle starts at +x and grows towards +z.
public sealed partial class Helper
{
    public static Vector3 ConvertVector3(com.proto.Vector3? vector) =>
        vector is null ? Vector3.Zero : new Vector3(vector.x, vector.y, vector.z);

    /// <summary>Reads "x,y,z"; zero for anything else.</summary>
    public static Vector3 ConvertVector3(string? strVector3) => PackedText.IsNone(strVector3) ? Vector3.Zero
        : MalformedText.ReadOr(Vector3.Zero, "vector", strVector3,
            static text => text.Split(',') is { Length: >= 3 } axes ? PackedText.StrictVector(axes) : throw new FormatException());
}
