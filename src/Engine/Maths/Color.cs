using System.Globalization;

namespace Kel.Engine;

/// <summary>A colour as an artist writes it (sRGB, alpha not multiplied in), each part from 0 to 1.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    private const float Gamma = 2.2f;

    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Grey = new(0.5f, 0.5f, 0.5f);
    public static readonly Color Red = new(1, 0, 0);
    public static readonly Color Green = new(0, 1, 0);
    public static readonly Color Blue = new(0, 0, 1);
    public static readonly Color Yellow = new(1, 1, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>From 0xRRGGBB.</summary>
    public static Color FromRgb(uint rgb, float alpha = 1) =>
        FromBytes((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb) with { A = alpha };

    /// <summary>Reads RRGGBB or RRGGBBAA, with or without a leading '#'.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        if (text is ['#', ..]) text = text[1..];

        color = default;
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, null, out uint value))
            return false;

        color = text.Length == 6 ? FromRgb(value) : FromRgb(value >> 8, (byte)value / 255f);
        return true;
    }

    public static Color Lerp(Color from, Color to, float share)
    {
        var mixed = Vector4.Lerp(from.ToVector(), to.ToVector(), Maths.Clamp01(share));
        return new Color(mixed.X, mixed.Y, mixed.Z, mixed.W);
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Itself, or a fuller and darker shade of it that gives off no more than that share of white's light.
    /// </summary>
    public readonly Color NoBrighterThan(float luminance)
    {
        if (Luminance <= luminance) return this;

        // Darkening alone would turn a pastel grey.
        Color full = this * this;
        float share = Math.Min(1, MathF.Pow(luminance / full.Luminance, 1 / Gamma));
        return new Color(full.R * share, full.G * share, full.B * share, A);
    }

    public readonly float Luminance =>
        0.2126f * MathF.Pow(R, Gamma) + 0.7152f * MathF.Pow(G, Gamma) + 0.0722f * MathF.Pow(B, Gamma);

    public readonly Vector4 ToVector() => new(R, G, B, A);

    /// <summary>Four bytes with red in the lowest, as vertices hold them.</summary>
    public readonly uint Packed => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    /// <summary>RRGGBB, as markup takes it.</summary>
    public readonly string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    public override readonly string ToString() => $"#{ToHex()}{Byte(A):X2}";

    private static uint Byte(float part) => (uint)(Maths.Clamp01(part) * 255 + 0.5f);
}
