using SkiaSharp;

namespace Kel.Engine;

/// <summary>The faces that a label can ask for.</summary>
public enum FontFace
{
    Sans,
    SansBold,
    Serif,
}

/// <summary>Finds the system's fonts: by family name first, then by the character that must be shown.</summary>
internal static class Fonts
{
    private const int CommonChinese = '中';

    private static readonly string[] SansFamilies = ["Noto Sans CJK SC", "Noto Sans SC", "Microsoft YaHei", "PingFang SC"];
    private static readonly string[] SerifFamilies = ["Noto Serif CJK SC", "Noto Serif SC", "Songti SC", .. SansFamilies];
    private static readonly string[] Languages = ["zh-Hans", "zh-CN"];
    private static readonly Lazy<Typeface>[] Faces = [.. Enum.GetValues<FontFace>().Select(face => new Lazy<Typeface>(() => Find(face)))];
    private static readonly List<Typeface> Fallbacks = [];
    private static readonly HashSet<int> Unshowable = [];

    /// <summary>Opens the main fonts; safe on any thread.</summary>
    public static void Preload()
    {
        foreach (Lazy<Typeface> face in Faces) _ = face.Value;
    }

    /// <summary>The font that shows this character; the face itself (with its "missing" box) when none does.</summary>
    public static Typeface For(FontFace face, int character)
    {
        Typeface main = Faces[(int)face].Value;
        if (main.Has(character) || character == '\n' || Unshowable.Contains(character)) return main;

        foreach (Typeface fallback in Fallbacks)
            if (fallback.Has(character)) return fallback;

        SKTypeface? match = SKFontManager.Default.MatchCharacter(null, SKFontStyle.Normal, Languages, character);
        if (match is not null && new Typeface(match) is var found && found.Has(character))
        {
            Fallbacks.Add(found);
            return found;
        }

        Unshowable.Add(character);
        return main;
    }

    private static Typeface Find(FontFace face)
    {
        SKFontStyle style = face == FontFace.Sans ? SKFontStyle.Normal : SKFontStyle.Bold;
        foreach (string family in face == FontFace.Serif ? SerifFamilies : SansFamilies)
        {
            // Some systems answer every name with their default font.
            if (SKFontManager.Default.MatchFamily(family, style) is { } match && match.FamilyName == family)
                return new Typeface(match);
        }

        SKTypeface? chinese = SKFontManager.Default.MatchCharacter(null, style, Languages, CommonChinese);
        if (chinese is null) Log.Fault("No font with Chinese characters is installed; texts will show boxes.");
        return new Typeface(chinese ?? SKTypeface.Default);
    }
}
