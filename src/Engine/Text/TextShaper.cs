using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Kel.Engine;

/// <summary>
/// One glyph or inline picture. Measures are in font sizes; the place is filled in by the layout, in units, y down.
/// </summary>
internal struct TextGlyph
{
    public Typeface Face;
    public ushort Id;
    public char Character;
    public float Advance;
    public Vector2 Offset;
    public CharacterStyle Style;
    public int Line;
    public float X;
}

/// <summary>Turns a text into glyphs, run by run, each run in the font that has its characters.</summary>
internal static class TextShaper
{
    /// <summary>The height of an inline picture, in font sizes.</summary>
    public const float PictureHeight = 1.25f;

    private static readonly StyledText Styled = new();
    private static readonly Buffer Run = new();
    private static readonly Language Chinese = new("zh-Hans");

    // Each letter keeps a glyph of its own, so that a caret can stand between any two.
    private static readonly Feature[] NoLigatures = [new(Tag.Parse("liga"), 0)];

    public static void Shape(string source, FontFace face, bool markup, List<TextGlyph> glyphs)
    {
        glyphs.Clear();
        Styled.Parse(source, markup);
        ReadOnlySpan<char> text = Styled.Characters;
        Typeface? runFace = null;
        int runStart = 0;
        for (int at = 0; at < text.Length;)
        {
            Rune.DecodeFromUtf16(text[at..], out Rune rune, out int length);
            Typeface next = Fonts.For(face, rune.Value == StyledText.PictureMark ? ' ' : rune.Value);
            if (runFace is not null && next != runFace)
            {
                ShapeRun(runFace, runStart, at, glyphs);
                runStart = at;
            }

            runFace = next;
            at += length;
        }

        if (runFace is not null) ShapeRun(runFace, runStart, text.Length, glyphs);
    }

    private static void ShapeRun(Typeface face, int start, int end, List<TextGlyph> glyphs)
    {
        Run.ClearContents();
        Run.AddUtf16(Styled.Characters[start..end]);
        Run.Direction = Direction.LeftToRight;
        Run.Language = Chinese;
        Run.GuessSegmentProperties();
        face.Shaper.Shape(Run, NoLigatures);

        ReadOnlySpan<GlyphInfo> infos = Run.GetGlyphInfoSpan();
        ReadOnlySpan<GlyphPosition> positions = Run.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int index = start + (int)infos[i].Cluster;
            CharacterStyle style = Styled.Styles[index];
            char character = Styled.Characters[index];
            float advance = character == '\n' ? 0 : (float)positions[i].XAdvance / Typeface.ShapingSize;
            glyphs.Add(new TextGlyph
            {
                Face = face,
                Id = (ushort)infos[i].Codepoint,
                Character = character,
                Advance = style.Picture is { } picture ? PictureHeight * picture.Size.X / picture.Size.Y : advance,
                Offset = new Vector2(positions[i].XOffset, -positions[i].YOffset) / Typeface.ShapingSize,
                Style = style,
            });
        }
    }
}
