namespace Kel;

public static class Vector3Extension
{
    /// <summary>Reads "x,y,z"; the zero vector when the text does not begin with three numbers.</summary>
    public static Vector3 ParseVector3(this string? text)
    {
        if (text?.Split(',') is not [var first, var second, var third, ..]) return Vector3.Zero;

        return PackedText.TryFloat(first, out float x)
            && PackedText.TryFloat(second, out float y)
            && PackedText.TryFloat(third, out float z)
            ? new Vector3(x, y, z)
            : Vector3.Zero;
    }
}
