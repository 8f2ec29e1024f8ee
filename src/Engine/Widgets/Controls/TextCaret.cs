/*
 * Both directions scan the laid-out glyphs in order and rely on each glyph's Source, its index in
 * the text, rising along the way.
 */
namespace Kel.Engine;

/// <summary>Between indices into a label's text and points in the label's own space, at the middle of a line.</summary>
internal static class TextCaret
{
    public static Vector2 PlaceOf(Label label, int index)
    {
        TextLayout layout = label.Layout;
        foreach (ref readonly TextGlyph glyph in layout.Glyphs)
        {
            // An index without a glyph of its own lands on the next glyph.
            if (glyph.Style.Source >= index) return label.StartOfLine(glyph.Line) + new Vector2(glyph.X, 0);
        }

        return label.StartOfLine(layout.LineCount - 1) + new Vector2(layout.WidthOfLine(layout.LineCount - 1), 0);
    }

    public static int IndexAt(Label label, Vector2 point)
    {
        TextLayout layout = label.Layout;
        int line = Math.Clamp(
            (int)MathF.Round((label.StartOfLine(0).Y - point.Y) / layout.LinePitch), 0, layout.LineCount - 1);
        float x = point.X - label.StartOfLine(line).X;
        foreach (ref readonly TextGlyph glyph in layout.Glyphs)
        {
            // Left of a glyph's middle means before it; a line break always stops the search,
            // keeping the caret on its line.
            bool isPast = glyph.Character == '\n' || x < glyph.X + glyph.Advance * layout.Rules.FontSize / 2;
            if (glyph.Line > line || (glyph.Line == line && isPast)) return glyph.Style.Source;
        }

        return label.Text.Length;
    }
}
