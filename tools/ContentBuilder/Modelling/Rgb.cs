namespace Kel.ContentBuilder.Modelling;

/// <summary>Arithmetic on colours written as 0xRRGGBB.</summary>
public static class Rgb
{
    public const uint White = 0xffffff;

    public static uint Mix(uint from, uint to, float share) =>
        Pack(Vector3.Lerp(Unpack(from), Unpack(to), Math.Clamp(share, 0, 1)));

    /// <summary>Darker below 1, brighter above.</summary>
    public static uint Scale(uint color, float factor) => Pack(Unpack(color) * factor);

    /// <summary>Red, green and blue from 0 to 1.</summary>
    public static Vector3 Unpack(uint color) => new Vector3(color >> 16 & 255, color >> 8 & 255, color & 255) / 255;

    public static uint Pack(Vector3 color)
    {
        var bytes = Vector3.Clamp(color, Vector3.Zero, Vector3.One) * 255 + new Vector3(0.5f);
        return (uint)bytes.X << 16 | (uint)bytes.Y << 8 | (uint)bytes.Z;
    }
}
