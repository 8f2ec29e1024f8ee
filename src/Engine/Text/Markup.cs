using System.Text;

namespace Kel.Engine;

/// <summary>
/// The markup of labels: <c>[RRGGBB]</c> or <c>[RRGGBBAA]</c> up to <c>[-]</c>, <c>[u]</c> up to <c>[/u]</c>, and
/// <c>[sprite=name]</c>. A span left open runs to the end and a surplus closing tag does nothing, since texts are
/// put together from pieces; any other bracket, closed or not, is ordinary text.
/// </summary>
public static class Markup
{
    // Labels drop control characters, but only after they have looked for tags.
    private const char Breaker = '\u0001';

    /// <summary>Codes that labels show as pictures, and the sprite for each. The longest code that fits wins.</summary>
    public static Dictionary<string, string> Symbols { get; } = [];

    /// <summary>
    /// Makes what a player wrote safe inside a text with markup. It reads the same, but none of its brackets opens a
    /// tag or a reference, and none of its characters a symbol. For showing only: it no longer equals the original.
    /// </summary>
    public static string Escape(string text)
    {
        StringBuilder? escaped = null;
        for (int i = 0; i < text.Length; i++)
        {
            escaped?.Append(text[i]);
            if (Opens(text[i])) (escaped ??= new StringBuilder().Append(text, 0, i + 1)).Append(Breaker);
        }

        return escaped?.ToString() ?? text;
    }

    /// <summary>The text as a reader sees it: without tags and pictures.</summary>
    public static string Strip(string text)
    {
        var styled = new StyledText();
        styled.Parse(text, markup: true);
        return styled.Characters.ToString().Replace(StyledText.PictureMark.ToString(), "");
    }

    private static bool Opens(char character)
    {
        foreach (string code in Symbols.Keys)
        {
            if (code.StartsWith(character)) return true;
        }

        return character is '[' or '<' or '{';
    }
}
