/*
 * Holds the shared colours and the arithmetic that derives others from them. Within a family, a
 * higher number is a darker tone. Hex builds a colour from six digits, Mix blends two, and Lighter
 * and Darker are mixes towards fixed ends. Channels computed by Fade and Mix are rounded and
 * limited by ToByte.
 */
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// The colours of the interface. Ink carries, paper is read on, jade acts, bronze frames, cinnabar warns.
/// </summary>
internal static class Palette
{
    public static readonly SKColor White = SKColors.White;

    public static readonly SKColor Ink900 = Hex(0x0E1718);
    public static readonly SKColor Ink800 = Hex(0x152224);
    public static readonly SKColor Ink700 = Hex(0x1D2F31);
    public static readonly SKColor Ink600 = Hex(0x2A4143);
    public static readonly SKColor Ink500 = Hex(0x44605F);

    public static readonly SKColor Paper50 = Hex(0xF8F3E7);
    public static readonly SKColor Paper100 = Hex(0xF0E8D6);
    public static readonly SKColor Paper300 = Hex(0xD3C4A4);
    public static readonly SKColor Paper400 = Hex(0xB5A07A);

    public static readonly SKColor Jade200 = Hex(0xBFE3D2);
    public static readonly SKColor Jade400 = Hex(0x6DB59B);
    public static readonly SKColor Jade500 = Hex(0x3F8F78);
    public static readonly SKColor Jade600 = Hex(0x2B7263);
    public static readonly SKColor Jade700 = Hex(0x1D564C);
    public static readonly SKColor Jade800 = Hex(0x123B35);

    public static readonly SKColor Gold100 = Hex(0xFFF4D6);
    public static readonly SKColor Gold200 = Hex(0xF5E0AE);
    public static readonly SKColor Gold300 = Hex(0xE6C888);
    public static readonly SKColor Gold500 = Hex(0xC39C5A);
    public static readonly SKColor Bronze600 = Hex(0x94703F);
    public static readonly SKColor Bronze800 = Hex(0x574125);

    public static readonly SKColor Red500 = Hex(0xCB4633);
    public static readonly SKColor Red700 = Hex(0x8F2B20);
    public static readonly SKColor Blue500 = Hex(0x3C82AE);
    public static readonly SKColor Blue700 = Hex(0x1F4F75);

    /// <summary>Rim and glow of item quality 0 to 7.</summary>
    public static readonly SKColor[] Quality = Hexes(
        0xA9A79C, 0x6FB15A, 0x4A9BD1, 0xA868D0, 0xE39A3B, 0xDC4E3E, 0xE0447A, 0xEBD9A0);

    /// <summary>
    /// Six digits alone leave the alpha byte at zero, which is fully transparent, so Fade must set
    /// it even for an opaque colour.
    /// </summary>
    public static SKColor Hex(uint rgb, double alpha = 1) => new SKColor(rgb).Fade(alpha);

    /// <summary>
    /// The lambda is needed because a method with an optional parameter does not fit Select
    /// directly.
    /// </summary>
    public static SKColor[] Hexes(params uint[] colors) => [.. colors.Select(rgb => Hex(rgb))];

    /// <summary>
    /// Replaces the alpha and does not multiply it: Fade(0.88) gives 224 whatever the colour had
    /// before. To weaken a translucent colour, scale its own alpha first, as Glow does.
    /// </summary>
    public static SKColor Fade(this SKColor color, double alpha) => color.WithAlpha(ToByte(alpha * 255));

    public static SKColor Lighter(this SKColor color, double amount) => color.Mix(White, amount);

    /// <summary>
    /// The dark end is Ink900, not black, so shadows keep the tint of the ink.
    /// </summary>
    public static SKColor Darker(this SKColor color, double amount) => color.Mix(Ink900, amount);

    /// <summary>
    /// Alpha is blended like the other channels, so mixing with an opaque colour also makes a
    /// translucent one denser: alpha 100 mixed half way to 255 becomes 178. An amount outside 0 to
    /// 1 runs past the ends until ToByte stops it.
    /// </summary>
    public static SKColor Mix(this SKColor from, SKColor to, double amount)
    {
        byte Blend(byte a, byte b) => ToByte(a + (b - a) * amount);
        return new SKColor(Blend(from.Red, to.Red), Blend(from.Green, to.Green), Blend(from.Blue, to.Blue), Blend(from.Alpha, to.Alpha));
    }

    /// <summary>
    /// Adding a half before the cast rounds to the nearest value, so 127.5 becomes 128. The clamp
    /// comes first because a cast alone would not limit the range.
    /// </summary>
    private static byte ToByte(double value) => (byte)Math.Clamp(value + 0.5, 0, 255);
}
