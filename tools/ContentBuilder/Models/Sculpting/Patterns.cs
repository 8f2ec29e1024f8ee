/*
 * Lays pale drawings out in a grid of five columns by two rows within one area of a texture.
 * RegionOf works out a pattern's rectangle from its enum value. Paint draws into these rectangles,
 * and the sculptor asks for the same ones to place a shape's texture coordinates. Both must use
 * the same area, or a shape shows the wrong part of the texture.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// The order fixes each pattern's cell, so the values must stay below Columns * Rows, here 10.
/// </summary>
internal enum Pattern { Plain, Feather, Plates, Eyespot, Straw, Brocade, Ribs, Wood, Stone, Scales }

/// <summary>
/// Pale drawings that a sculpted shape's colour is multiplied with. Each is 100 by 100, with the shape's
/// root at the top.
/// </summary>
internal static class Patterns
{
    private const int Columns = 5, Rows = 2;
    private const float Margin = .05f;

    /// <summary>
    /// Area and result are left, top, width and height. Wood has the value 7, so in an area of 0,
    /// 0, 1, 1 it gets column 2 of row 1, a cell of .2 by .5, and the result is .41, .525, .18,
    /// .45.
    /// </summary>
    public static Vector4 RegionOf(Pattern pattern, Vector4 area)
    {
        float width = area.Z / Columns;
        float height = area.W / Rows;
        // Plain keeps only the middle tenth of its cell each way, far from the neighbouring
        // drawings.
        float margin = pattern == Pattern.Plain ? .45f : Margin;
        float left = area.X + ((int)pattern % Columns + margin) * width;
        float top = area.Y + ((int)pattern / Columns + margin) * height;
        return new(left, top, width * (1 - 2 * margin), height * (1 - 2 * margin));
    }

    public static void Paint(Painter painter, Vector4 area)
    {
        foreach (var pattern in Enum.GetValues<Pattern>())
        {
            painter.In(RegionOf(pattern, area), (width, height) =>
            {
                // Lets Draw count from 0 to 100 whatever the size of the region.
                painter.Canvas.Scale(width / 100, height / 100);
                Draw(painter, pattern);
            });
        }
    }

    /// <summary>
    /// Plain has no case, so nothing is drawn for it. Many lines run from -5 to 105, which puts
    /// their ends outside the drawing.
    /// </summary>
    private static void Draw(Painter painter, Pattern pattern)
    {
        switch (pattern)
        {
            case Pattern.Feather:
                for (int y = 0; y < 100; y += 7)
                    painter.Draw($"M 0 {y + 12} L 50 {y} L 100 {y + 12}", painter.Stroke(0x8890a8, 1, .35f));
                painter.Draw("M 50 0 V 92", painter.Stroke(0x9890a0, 5, .7f));
                break;
            case Pattern.Plates:
                DrawPlates(painter);
                break;
            case Pattern.Eyespot:
                DrawEyespot(painter);
                break;
            case Pattern.Straw:
                for (int x = 0; x < 100; x += 2)
                    painter.Draw($"M {x} -5 V 105", painter.Stroke(0x70502c, 1, .55f * Noise.Hash(x)));
                foreach (int y in (int[])[30, 62, 94])
                    painter.Draw($"M -5 {y} H 105", painter.Stroke(0x70502c, 2.5f, .6f));
                break;
            case Pattern.Brocade:
                painter.Canvas.DrawPaint(painter.Fill(0xb4b4bc));
                painter.Draw("M 7 -5 V 105 M 93 -5 V 105 M 0 3 H 100 M 0 97 H 100", painter.Stroke(0xfff4d0, 7));
                for (int y = 19; y < 90; y += 21) painter.Curl(50, y, 15, painter.Stroke(0xfff4d0, 2.5f));
                break;
            case Pattern.Ribs:
                for (int x = 0; x <= 100; x += 10) painter.Draw($"M {x} -5 V 105", painter.Stroke(0x904020, 1.2f, .7f));
                painter.Draw("M -5 0 H 105 M -5 100 H 105", painter.Stroke(0xb04020, 34, .6f, blur: 8));
                break;
            case Pattern.Stone:
                var stain = painter.Fill(0x687878, .13f, blur: 1.5f);
                for (int i = 0; i < 40; i++)
                    painter.Canvas.DrawCircle(Noise.Hash(i, 1) * 100, Noise.Hash(i, 2) * 100, 4 + i % 9, stain);
                painter.Draw(
                    "M 62 0 L 56 16 L 66 27 L 62 40 M 0 70 L 14 66 L 22 76", painter.Stroke(0x485058, 1.2f, .5f));
                painter.Draw("M 0 102 H 100", painter.Stroke(0x587858, 14, .45f, blur: 5));
                break;
            case Pattern.Scales:
                painter.Canvas.DrawPaint(painter.Fill(0x707078));
                // Counts down from the bottom row, so that the rounded ends of a row cover the
                // tops of the row below. Number 13 is column 1 of row 1, an odd row shifted by
                // half a scale, and lands at x = 5, y = 1.
                for (int i = 9 * 12 - 1; i >= 0; i--)
                {
                    float x = (i % 12 + i / 12 % 2 * .5f) * 10 - 10;
                    float y = i / 12 * 13 - 12;
                    string scale = $"M {x} {y} v 10 q 5 11 10 0 v -10 Z";
                    painter.Draw(scale, painter.Gradient(new(0, y), new(0, y + 16), 0xa0a0a8, Rgb.White));
                    painter.Draw(scale, painter.Stroke(0x585060, .9f));
                }
                break;
            case Pattern.Wood:
                for (int x = 0; x < 100; x += 5)
                    painter.Draw(
                        $"M {x} -5 Q {x + 16 * Noise.Hash(x, 1) - 8} 50 {x} 105", painter.Stroke(0x504038, 2, .5f * Noise.Hash(x)));
                break;
        }
    }

    private static void DrawPlates(Painter painter)
    {
        painter.Canvas.DrawPaint(painter.Fill(0x586060));
        for (int row = -1; row < 6; row++)
        {
            for (int column = -1; column < 11; column++)
            {
                painter.Canvas.Save();
                // For row -1, row & 1 is 1 as for other odd rows, where row % 2 would give -1.
                // Plates are 25 tall but rows only 21 apart, so their points reach into the gaps
                // of the next row.
                painter.Canvas.Translate((column + (row & 1) * .5f) * 10, row * 21 + 12);
                foreach (uint shade in (uint[])[0xb0b8b0, 0xd8dcd0, 0xffffff])
                {
                    painter.Draw("M 0 -12.5 L 4.6 -6.5 V 6.5 L 0 12.5 L -4.6 6.5 V -6.5 Z", painter.Fill(shade));
                    // The scales multiply, giving nested plates of 1, .7 and .49 in size. Restore
                    // undoes them before the next plate.
                    painter.Canvas.Scale(.7f);
                }
                painter.Canvas.Restore();
            }
        }
    }

    private static void DrawEyespot(Painter painter)
    {
        for (int x = -20; x <= 120; x += 20)
            painter.Draw($"M 50 -10 Q {x} 40 {x} 105", painter.Stroke(0x60485a, 1.2f, .6f));
        painter.Draw("M -5 30 Q 25 40 50 32 T 105 36", painter.Stroke(0x60485a, 4, .6f));
        foreach (var (radius, color) in ((float, uint)[])[
            (21, 0x38283c),
            (17, 0xffc060),
            (12, 0xe86030),
            (7.5f, 0x281c30),
            (2.5f, 0xffffff),
        ])
        {
            // The ovals go from widest to smallest, so each leaves a ring of the one before.
            painter.Canvas.DrawOval(50, 64, radius, radius * .75f, painter.Fill(color));
        }

        // The rim is scorched.
        const string Rim = "M 0 20 L 5 45 L 1 60 L 8 78 L 4 92 L 25 90 L 40 96 L 55 89 L 75 95 L 95 90 L 92 72 L 99 58 L 95 40 L 100 20";
        // The wide, blurred stroke must come first: the narrower dark one covers its middle and
        // leaves a glow beside it.
        painter.Draw(Rim, painter.Stroke(0xff8830, 17, .9f, blur: 2));
        painter.Draw(Rim, painter.Stroke(0x30222c, 10, blur: .8f));
    }
}
