using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>What decides where lines break. <paramref name="MaxLines"/> 0 is no limit.</summary>
internal readonly record struct LineRules(float FontSize, float Spacing, float LineSpacing, float MaxWidth, int MaxLines);

/// <summary>A shaped text broken into lines. Positions are in units from the left end of each line.</summary>
internal sealed class TextLayout
{
    /// <summary>A line's height in font sizes; the character box is in its middle.</summary>
    public const float LineHeight = 1.25f;

    /// <summary>From the middle of a line down to its baseline, in font sizes.</summary>
    public const float BaselineDrop = 0.375f;

    private const float Tolerance = 0.01f;
    private const string NeverFirst = "，。、；：？！）》」』】〉”’…·％,.;:?!)]}%";
    private const string NeverLast = "（《「『【〈“‘([{";
    private const char FirstIdeographic = '\u2E80';

    private static readonly TextLayout Spare = new();
    private static readonly List<TextGlyph> Ellipsis = [];

    private readonly List<TextGlyph> _glyphs = [];
    private readonly List<float> _lineWidths = [];
    private int _shown;

    public ReadOnlySpan<TextGlyph> Glyphs => CollectionsMarshal.AsSpan(_glyphs)[.._shown];

    public LineRules Rules { get; private set; }

    public int LineCount => _lineWidths.Count;

    /// <summary>Whether the line limit left some of the text out.</summary>
    public bool IsCut { get; private set; }

    public Vector2 Size { get; private set; }

    public float LinePitch => Rules.FontSize * LineHeight + Rules.LineSpacing;

    public void Reserve(int characters) => _glyphs.EnsureCapacity(characters);

    public static Vector2 Measure(string text, FontFace face, bool markup, LineRules rules)
    {
        Spare.Shape(text, face, markup);
        Spare.Break(rules);
        return Spare.Size;
    }

    public float WidthOfLine(int line) => _lineWidths[line];

    public void Shape(string text, FontFace face, bool markup) => TextShaper.Shape(text, face, markup, _glyphs);

    public void Break(LineRules rules)
    {
        Rules = rules;
        _lineWidths.Clear();
        Span<TextGlyph> glyphs = CollectionsMarshal.AsSpan(_glyphs);
        int maxLines = rules.MaxLines > 0 ? rules.MaxLines : int.MaxValue;
        float widest = 0;
        _shown = 0;
        do
        {
            int end = EndOfLine(glyphs, _shown);
            widest = Math.Max(widest, Place(glyphs[_shown..end], wrapped: end < glyphs.Length));
            _shown = end;
        }
        while (_shown < glyphs.Length && LineCount < maxLines);

        IsCut = _shown < glyphs.Length;
        if (_shown > 0 && glyphs[_shown - 1].Character == '\n' && LineCount < maxLines) _lineWidths.Add(0);
        Size = new Vector2(widest, LineCount * LinePitch - rules.LineSpacing);
    }

    /// <summary>
    /// Breaks at the largest size, down to the smallest, at which the lines fit a height; one line always does.
    /// </summary>
    public void Fit(LineRules rules, float height, float smallestSize)
    {
        for (float size = rules.FontSize; ; size--)
        {
            // Lines may stick out by the room above and below their characters.
            float pitch = size * LineHeight + rules.LineSpacing;
            int lines = Math.Max(1, (int)((height + pitch - size + Tolerance) / pitch));
            Break(rules with { FontSize = size, MaxLines = rules.MaxLines > 0 ? Math.Min(lines, rules.MaxLines) : lines });
            bool hasAllLines = rules.MaxLines > 0 && lines >= rules.MaxLines;
            if (!IsCut || hasAllLines || size - 1 < smallestSize) return;
        }
    }

    /// <summary>
    /// Shows that a text was cut. It overwrites glyphs, so the text must be shaped again before it is broken again.
    /// </summary>
    public void EndInEllipsis(FontFace face)
    {
        if (!IsCut) return;

        TextShaper.Shape("…", face, markup: false, Ellipsis);
        float width = Ellipsis[0].Advance * Rules.FontSize;
        int last = _shown - 1;
        while (last > 0 && _glyphs[last].X + width > Rules.MaxWidth && _glyphs[last - 1].Line == _glyphs[last].Line)
            last--;

        TextGlyph replaced = _glyphs[last];
        _glyphs[last] = Ellipsis[0] with { Line = replaced.Line, X = replaced.X, Style = replaced.Style with { Picture = null } };
        _shown = last + 1;
        _lineWidths[^1] = replaced.X + width;
        Size = Size with { X = Math.Max(Size.X, _lineWidths[^1]) };
    }

    public static bool MayBeginLine(char character) => !NeverFirst.Contains(character);

    private int EndOfLine(ReadOnlySpan<TextGlyph> glyphs, int start)
    {
        float x = 0;
        for (int i = start; i < glyphs.Length; i++)
        {
            if (glyphs[i].Character == '\n') return i + 1;

            x += glyphs[i].Advance * Rules.FontSize;
            if (x > Rules.MaxWidth + Tolerance && i > start && glyphs[i].Character != ' ')
                return LastBreak(glyphs, start, i);
            x += Rules.Spacing;
        }

        return glyphs.Length;
    }

    private static int LastBreak(ReadOnlySpan<TextGlyph> glyphs, int start, int overflowing)
    {
        for (int i = overflowing; i > start; i--)
            if (CanBreakBetween(glyphs[i - 1].Character, glyphs[i].Character)) return i;

        return overflowing;
    }

    private static bool CanBreakBetween(char before, char after)
    {
        if (after == ' ' || !MayBeginLine(after) || NeverLast.Contains(before)) return false;
        return before is ' ' or '-' or >= FirstIdeographic || after >= FirstIdeographic;
    }

    private float Place(Span<TextGlyph> line, bool wrapped)
    {
        float x = 0;
        float width = 0;
        foreach (ref TextGlyph glyph in line)
        {
            glyph.Line = LineCount;
            glyph.X = x;
            x += glyph.Advance * Rules.FontSize;
            // The space at which a line was wrapped hangs over its end.
            if (glyph.Character != '\n' && !(wrapped && glyph.Character == ' ')) width = x;
            x += Rules.Spacing;
        }

        _lineWidths.Add(width);
        return width;
    }
}
