using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>Characters that are part of a sprite, as outlines in the serif face of the titles.</summary>
internal static class Lettering
{
    private const string Family = "Noto Serif CJK SC";
    private const double BaselineBelowMiddle = 0.375;
    private const uint HeadTable = 'h' << 24 | 'e' << 16 | 'a' << 8 | 'd';

    private static readonly Lazy<SKTypeface> Face = new(() =>
        SKFontManager.Default.MatchFamily(Family, SKFontStyle.Bold) is { } named && named.FamilyName == Family
            ? named
            : SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, ["zh-CN"], '灯')
                ?? throw new ContentException(new ContentProblem("content", 1, "the interface art needs a Chinese font (Debian: fonts-noto-cjk)")));

    /// <summary>Another for each edition of the font: this table holds its revision, date and checksum.</summary>
    public static string Edition => $"{Face.Value.FamilyName} {Convert.ToHexString(Face.Value.GetTableData(HeadTable))}";

    /// <summary>The outline of a line of text whose middle is at (x, y).</summary>
    public static Shape Centred(string text, double x, double y, double size)
    {
        using var font = new SKFont(Face.Value, (float)size) { Hinting = SKFontHinting.None, Subpixel = true };
        return font.GetTextPath(
            text, new SKPoint((float)x - font.MeasureText(text) / 2, (float)(y + size * BaselineBelowMiddle)));
    }
}
