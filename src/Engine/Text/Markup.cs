namespace Kel.Engine;

/// <summary>
/// The markup of labels: <c>[RRGGBB]</c> or <c>[RRGGBBAA]</c> up to <c>[-]</c>, <c>[u]</c> up to <c>[/u]</c>, and
/// <c>[sprite=name]</c>. A span left open runs to the end and a surplus closing tag does nothing, since texts are
/// put together from pieces; any other bracket, closed or not, is ordinary text.
/// </summary>
public static class Markup
{
    /// <summary>Codes that labels show as pictures, and the sprite for each. The longest code that fits wins.</summary>
    public static Dictionary<string, string> Symbols { get; } = [];

    /// <summary>The text as a reader sees it: without tags and pictures.</summary>
    public static string Strip(string text)
    {
        var styled = new StyledText();
        styled.Parse(text, markup: true);
        return styled.Characters.ToString().Replace(StyledText.PictureMark.ToString(), "");
    }
}
