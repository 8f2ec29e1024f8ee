/*
 * Turns a label's laid-out text into quads, added to the QuadList from back to front. Paint makes
 * one pass over the glyphs for a shadow or outline, if there is one, then a second for the text
 * itself, and adds the caret last. In the second pass a glyph's selection box, picture and
 * underline go in just before the glyph. Places are worked out in the label's units, rounded in
 * pixels by way of pixelsPerUnit, and divided by it again, so it must not be 0.
 */
namespace Kel.Engine;

/// <summary>Places in a label's text, as indices into it. The caret is -1 while it blinks off.</summary>
internal readonly record struct EditMarks(int Caret, int From, int To, bool IsComposing);

/// <summary>
/// Makes a label's quads. Glyphs lie on whole pixels from the label's origin, so that they stay crisp.
/// </summary>
internal readonly struct LabelPainter(Label label, QuadList quads, float pixelsPerUnit)
{
    private const float SelectionAlpha = 0.25f;
    private const float UnderlineDrop = 0.56f;
    private const float GradientReach = 0.45f;

    /// <summary>A text as dark as this stands on paper.</summary>
    private const float Dark = 0.16f;

    private readonly TextLayout _layout = label.Layout;

    private float FontSize => _layout.Rules.FontSize;

    /// <summary>
    /// At least one whole pixel, turned back into units: a font of 20 units at 2 pixels to the unit
    /// gives 40 / 18, rounded to 2 pixels, which is 1 unit.
    /// </summary>
    private float Hairline => Math.Max(1, MathF.Round(FontSize * pixelsPerUnit / 18)) / pixelsPerUnit;

    public void Paint()
    {
        Vector2 distance = label.EffectDistance;
        LabelEffect effect = label.OnPaper ? LabelEffect.None : label.Effect;
        // Up is positive here, so Y is negated to let a positive distance drop the shadow. An
        // outline has a single width and takes the larger distance.
        if (effect == LabelEffect.Shadow) PaintGlyphs(true, new Vector2(distance.X, -distance.Y), 0);
        else if (effect != LabelEffect.None) PaintGlyphs(true, default, Math.Max(distance.X, distance.Y));

        PaintGlyphs(false, default, 0);
        if (label.Marks is { Caret: >= 0 } marks)
        {
            // Starting 0.55 of the font size below the caret's place and rising 1.1 centres the
            // bar on it.
            Vector2 foot = TextCaret.PlaceOf(label, marks.Caret) - new Vector2(0, FontSize * 0.55f);
            quads.AddPlain(new Bounds2(foot, foot + new Vector2(Hairline, FontSize * 1.1f)), label.Color);
        }
    }

    private void PaintGlyphs(bool isEffect, Vector2 shift, float outline)
    {
        int line = -1;
        Vector2 start = default;
        foreach (ref readonly TextGlyph glyph in _layout.Glyphs)
        {
            if (glyph.Line != line)
            {
                line = glyph.Line;
                start = label.StartOfLine(glyph.Line);
            }

            Vector2 middle = start + new Vector2(glyph.X, 0);
            Color color = ColorOf(glyph.Style);
            if (isEffect) color = label.EffectColor with { A = label.EffectColor.A * color.A };
            else PaintDecoration(glyph, middle, color);

            // A space still got its selection box and underline above. A picture was drawn there
            // too, so it has no shadow or outline.
            if (glyph.Style.Picture is null && glyph.Character is not (' ' or '\n'))
            {
                PaintGlyph(
                    glyph, middle, shift, outline, color, !isEffect && label.HasGradient && glyph.Style.Color is null);
            }
        }
    }

    // Markup replaces the label's colour, but fades with it.
    private Color ColorOf(in CharacterStyle style)
    {
        Color color = style.Color is { } own ? own with { A = own.A * label.Color.A } : label.Color;
        // Markup in a label whose own colour is dark is toned as on paper, even if the label isn't
        // marked so. A plain colour off paper is left as it is.
        bool isOnPaper = label.OnPaper || (style.Color is not null && label.Color.Luminance < Dark);
        return (isOnPaper || style.Color is not null) && WidgetHost.Current is { } host
            ? host.ToneOf(color, isOnPaper)
            : color;
    }

    private void PaintGlyph(in TextGlyph glyph, Vector2 middle, Vector2 shift, float outline, Color color, bool graded)
    {
        Vector2 pen = (middle + new Vector2(glyph.Offset.X, -glyph.Offset.Y - TextLayout.BaselineDrop) * FontSize) * pixelsPerUnit;

        // Narrow letters keep even gaps only when they can start between pixels; ideographs are sharper on whole ones.
        int phases = glyph.Advance < 0.9f ? GlyphAtlas.Phases : 1;
        // If Phases were 4, a narrow letter at 10.3 would go to 10.25: origin 10 and phase 1. With
        // one phase x is whole and the phase is 0.
        float x = MathF.Round(pen.X * phases) / phases;
        // The shift is rounded by itself, so a shadow uses the same phase as its letter and lies
        // whole pixels away from it.
        Vector2 origin = new Vector2(MathF.Floor(x), MathF.Round(pen.Y)) + Vector2.Round(shift * pixelsPerUnit);
        int phase = (int)MathF.Round((x - MathF.Floor(x)) * GlyphAtlas.Phases);
        GlyphImage image = GlyphAtlas.Find(
            glyph.Face, glyph.Id, FontSize * pixelsPerUnit, outline * pixelsPerUnit, phase);
        if (image.Page is null) return;

        var place = new Bounds2((origin + image.Place.Min) / pixelsPerUnit, (origin + image.Place.Max) / pixelsPerUnit);
        // Measured from the middle of the line, not of the glyph, so that one gradient runs
        // through tall and low letters alike.
        Color top = graded ? color * GradientAt(place.Max.Y - middle.Y) : color;
        Color bottom = graded ? color * GradientAt(place.Min.Y - middle.Y) : color;
        quads.Add(
            place, image.Uv, new Paint(image.Page, PaintMode.Coverage | (label.Grey ? PaintMode.Grey : 0), top.Packed, bottom.Packed));
    }

    /// <summary>
    /// With a font size of 20, 9 units above the middle gives 0.5 + 9 / 18 = 1, the top colour, and
    /// 9 below gives 0, the bottom one.
    /// </summary>
    private Color GradientAt(float aboveMiddle) =>
        Color.Lerp(label.GradientBottom, label.GradientTop, 0.5f + aboveMiddle / (FontSize * GradientReach * 2));

    private void PaintDecoration(in TextGlyph glyph, Vector2 middle, Color color)
    {
        // From is included and To is not, so equal ends mark nothing.
        bool isMarked = label.Marks is { } marks && glyph.Style.Source >= marks.From && glyph.Style.Source < marks.To;
        if (!isMarked && !glyph.Style.Underline && glyph.Style.Picture is null) return;

        var size = new Vector2(glyph.Advance * FontSize, FontSize * TextLayout.LineHeight);
        var box = Bounds2.Around(middle + new Vector2(size.X / 2, 0), size);
        bool isComposed = isMarked && label.Marks!.Value.IsComposing;
        // Text that is still being composed gets an underline below instead of this box.
        if (isMarked && !isComposed) quads.AddPlain(box, color with { A = SelectionAlpha });
        if (glyph.Style.Picture is { } picture)
        {
            // White leaves the picture its own colours; only the text's alpha is passed on.
            uint white = (Color.White with { A = color.A }).Packed;
            quads.Add(box, picture.Uv, new Paint(picture.Texture, PaintMode.Premultiplied, white, white));
        }

        if (glyph.Style.Underline || isComposed)
        {
            Vector2 from = middle - new Vector2(0, FontSize * UnderlineDrop);
            // The spacing is added so that the lines under neighbouring glyphs meet.
            quads.AddPlain(new Bounds2(from, from + new Vector2(size.X + label.Spacing, Hairline)), color);
        }
    }
}
