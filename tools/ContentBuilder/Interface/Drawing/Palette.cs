using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>The colours of the interface. Ink carries, paper is read on, jade acts, bronze frames, cinnabar warns.</summary>
internal static class Palette
{
    public static readonly SKColor White = SKColors.White;

    public static readonly SKColor Ink900 = Hex(0x0E1718), Ink800 = Hex(0x152224), Ink700 = Hex(0x1D2F31),
        Ink600 = Hex(0x2A4143), Ink500 = Hex(0x44605F);

    public static readonly SKColor Paper50 = Hex(0xF8F3E7), Paper100 = Hex(0xF0E8D6), Paper300 = Hex(0xD3C4A4), Paper400 = Hex(0xB5A07A);

    public static readonly SKColor Jade200 = Hex(0xBFE3D2), Jade400 = Hex(0x6DB59B), Jade500 = Hex(0x3F8F78),
        Jade600 = Hex(0x2B7263), Jade700 = Hex(0x1D564C), Jade800 = Hex(0x123B35);

    public static readonly SKColor Gold100 = Hex(0xFFF4D6), Gold200 = Hex(0xF5E0AE), Gold300 = Hex(0xE6C888),
        Gold500 = Hex(0xC39C5A), Bronze600 = Hex(0x94703F), Bronze800 = Hex(0x574125);

    public static readonly SKColor Red500 = Hex(0xCB4633), Red700 = Hex(0x8F2B20), Blue500 = Hex(0x3C82AE), Blue700 = Hex(0x1F4F75);

    /// <summary>Rim and glow of item quality 0 to 7.</summary>
    public static readonly SKColor[] Quality = Hexes(0xA9A79C, 0x6FB15A, 0x4A9BD1, 0xA868D0, 0xE39A3B, 0xDC4E3E, 0xE0447A, 0xEBD9A0);

    public static SKColor Hex(uint rgb, double alpha = 1) => new SKColor(rgb).Fade(alpha);

    public static SKColor[] Hexes(params uint[] colors) => [.. colors.Select(rgb => Hex(rgb))];

    public static SKColor Fade(this SKColor color, double alpha) => color.WithAlpha(ToByte(alpha * 255));

    public static SKColor Lighter(this SKColor color, double amount) => color.Mix(White, amount);

    public static SKColor Darker(this SKColor color, double amount) => color.Mix(Ink900, amount);

    public static SKColor Mix(this SKColor from, SKColor to, double amount)
    {
        byte Blend(byte a, byte b) => ToByte(a + (b - a) * amount);
        return new SKColor(Blend(from.Red, to.Red), Blend(from.Green, to.Green), Blend(from.Blue, to.Blue), Blend(from.Alpha, to.Alpha));
    }

    private static byte ToByte(double value) => (byte)Math.Clamp(value + 0.5, 0, 255);
}
