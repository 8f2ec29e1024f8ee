/*
 * Draws the surfaces of buildings into one texture of four by four cells and encodes it as PNG.
 * Paint clears the sheet to white, then hands each painter the size of its cell, with the canvas
 * set up by Painter.In from RegionOf. Meshes find their surface through the same RegionOf, so the
 * two can't drift apart. A single Dice serves the painters in the order of the table, so a change
 * in the draws of one alters the random detail of those after it.
 */
using Kel.ContentBuilder.Modelling;
using SkiaSharp;
using static Kel.ContentBuilder.Maps.Palette;

namespace Kel.ContentBuilder.Maps;

/// <summary>The cells of the <see cref="WallSheet"/>, row by row; the last two are twice as wide.</summary>
internal enum Pattern { Plain, Plaster, Planks, Tiles, Lattice, Door, Plaque, Thatch, Banner, Carving, Grain, Writing, Beam, Bricks = 14 }

/// <summary>The one texture of all that is built. Most cells are grey and take their colour from the mesh.</summary>
internal static class WallSheet
{
    private const float Cell = 0.25f, Inset = 0.008f;

    /// <summary>
    /// Left, top, width and height as shares of the sheet. Plain has no size: whatever is mapped to
    /// it lands on one white point in the first cell, and the mesh colour shows unchanged. From
    /// Beam on, cells are two columns wide, which is why 13 is skipped in the enum. Bricks is 14,
    /// so column 2 and row 3: it starts at (0.508, 0.758) and measures 0.484 by 0.234.
    /// </summary>
    public static Vector4 RegionOf(Pattern pattern) => pattern == Pattern.Plain
        ? new(Cell / 2, Cell / 2, 0, 0)
        : new((int)pattern % 4 * Cell + Inset, (int)pattern / 4 * Cell + Inset, (pattern >= Pattern.Beam ? 2 : 1) * Cell - 2 * Inset,
            Cell - 2 * Inset);

    public static byte[] Paint()
    {
        using var painter = new Painter(1024, 1024);
        painter.Canvas.Clear(SKColors.White);
        // The table below names the pattern beside its painter, so its order needn't follow the
        // enum. Plain is absent because the cleared white is its picture.
        var dice = new Dice(3);
        (Pattern, Action<Painter, Dice, float, float>)[] cells =
        [
            (Pattern.Plaster, Plaster), (Pattern.Planks, Planks), (Pattern.Tiles, Tiles), (Pattern.Lattice, Lattice), (Pattern.Door, Door),
            (Pattern.Plaque, Plaque), (Pattern.Thatch, Thatch), (Pattern.Banner, Banner), (Pattern.Carving, Carving),
            (Pattern.Grain, Grain),
            (Pattern.Writing, Writing), (Pattern.Beam, Beam), (Pattern.Bricks, Bricks),
        ];
        foreach (var (pattern, paint) in cells)
            painter.In(RegionOf(pattern), (width, height) => paint(painter, dice, width, height));
        return painter.ToPng();
    }

    /// <summary>
    /// The same value, from 0 to 1, in all three channels.
    /// </summary>
    private static uint Grey(float value) => Rgb.Pack(new(value));

    private static void Plaster(Painter painter, Dice dice, float width, float height)
    {
        // Faint, blurred stains over the white sheet. Carving calls this too, as the ground
        // beneath its ornament.
        for (int i = 0; i < 36; i++)
            painter.Canvas.DrawOval(dice.Next() * width, dice.Next() * height, dice.Between(10, 40), dice.Between(8, 26),
                painter.Fill(0x988c78, 0.06f, 5));
    }

    private static void Grain(Painter painter, Dice dice, float width, float height)
    {
        // Long, nearly level strokes, 40 to 180 from end to end. They are faint enough that the
        // white, and so the mesh colour, still dominates.
        for (int i = 0; i < 70; i++)
        {
            float x = dice.Next() * width;
            float y = dice.Next() * height;
            float reach = dice.Between(20, 90);
            painter.Canvas.DrawLine(
                x - reach, y, x + reach, y + dice.Spread(3), painter.Stroke(0x604830, dice.Between(2, 7), 0.11f));
        }
    }

    private static void Planks(Painter painter, Dice dice, float width, float height)
    {
        // Six boards, drawn past the top and bottom so that no edge shows there. The seam lies on
        // the left side of a board, where both boards beside it are already painted; on the right
        // side the next board would cover half of it.
        for (float x = 0; x < width; x += width / 6)
        {
            painter.Canvas.DrawRect(x, -4, width / 6, height + 8, painter.Fill(Grey(dice.Between(0.86f, 1))));
            painter.Canvas.DrawLine(x, 0, x, height, painter.Stroke(Grey(0.55f), 3));
        }
    }

    private static void Tiles(Painter painter, Dice dice, float width, float height)
    {
        // Eight courses, each going from dark at the top to white at the bottom. The jump back to
        // dark makes each course look tucked under the one above.
        float course = height / 8;
        for (float y = 0; y < height; y += course)
            painter.Canvas.DrawRect(-4, y, width + 8, course,
                painter.Gradient(new(0, y), new(0, y + course), Grey(0.74f), Grey(0.96f), White));
    }

    private static void Thatch(Painter painter, Dice dice, float width, float height)
    {
        painter.Canvas.DrawPaint(painter.Gradient(new(0, 0), new(0, height), Grey(0.76f), Grey(0.95f)));
        // Stalks 80 long, white and brown by turns, over a gradient that darkens the top.
        for (int i = 0; i < 420; i++)
        {
            float x = dice.Next() * width;
            float y = dice.Next() * height;
            painter.Canvas.DrawLine(x, y - 40, x + dice.Spread(4), y + 40,
                painter.Stroke(i % 2 == 0 ? White : 0x806040, dice.Between(1, 3), 0.3f));
        }
    }

    private static void Lattice(Painter painter, Dice dice, float width, float height)
    {
        painter.Canvas.DrawColor(Painter.Color(0xfce0a8));
        var bar = painter.Stroke(0x70382c, 8);
        foreach (float share in (float[])[0.12f, 0.3f, 0.7f, 0.88f])
        {
            painter.Canvas.DrawLine(share * width, 0, share * width, height, bar);
            painter.Canvas.DrawLine(0, share * height, width, share * height, bar);
        }
        // The middle bar parts into a diamond, with corners at 0.3 and 0.7 of the cell that touch
        // the bars there. This path takes its right half, the next one the left.
        painter.Draw($"M {width / 2} 0 V {height * 0.3f} L {width * 0.7f} {height / 2} L {width / 2} {height * 0.7f} V {height}", bar);
        painter.Draw($"M {width / 2} {height * 0.3f} L {width * 0.3f} {height / 2} L {width / 2} {height * 0.7f}", bar);
    }

    private static void Door(Painter painter, Dice dice, float width, float height)
    {
        painter.Canvas.DrawColor(Painter.Color(0x9a3a2c));
        painter.Canvas.DrawLine(width / 2, 0, width / 2, height, painter.Stroke(0x40201c, 5));
        // Two leaves with a margin of 14 on either side. The heights below are fixed numbers that
        // suit a cell about 240 high, so another sheet size would need new ones.
        foreach (float left in (float[])[14, width / 2 + 14])
        {
            float leaf = width / 2 - 28;
            painter.Canvas.DrawRect(left, 14, leaf, 96, painter.Fill(0xf4d8a0));
            for (int i = 1; i < 4; i++)
            {
                painter.Canvas.DrawRect(left + leaf * i / 4 - 3, 14, 6, 96, painter.Fill(DarkRed));
                // The bars are 4 thick and centred on the quarters of the panel: 14 + 24 * i is
                // 38, 62 and 86.
                painter.Canvas.DrawRect(left, 12 + 24 * i, leaf, 4, painter.Fill(DarkRed));
            }
            painter.Canvas.DrawRect(left, 150, leaf, 72, painter.Stroke(DarkRed, 5));
            painter.Curl(left + leaf / 2, 186, 24, painter.Stroke(Gold, 4));
        }
        foreach (float side in PropModel.BothSides)
            painter.Canvas.DrawOval(width / 2 + side * 17, 130, 9, 7, painter.Stroke(Gold, 4));
    }

    private static void Plaque(Painter painter, Dice dice, float width, float height)
    {
        painter.Canvas.DrawColor(Painter.Color(0x1f3f5a));
        painter.Canvas.DrawRect(6, 12, width - 12, height - 24, painter.Stroke(Gold, 12));
        painter.Canvas.Translate(width / 2, height / 2);
        // Stretched upwards, so that the emblem looks right on a face 2.1 times as wide as it is
        // tall. The frame is drawn before this and keeps its shape.
        painter.Canvas.Scale(1, 2.1f);
        Emblem.Lamp(painter, 34, 0xf4cf78);
        foreach (float side in PropModel.BothSides) painter.Curl(side * 68, 2, 24, painter.Stroke(0xf4cf78, 5));
    }

    private static void Banner(Painter painter, Dice dice, float width, float height)
    {
        painter.Canvas.DrawColor(Painter.Color(Red));
        painter.Canvas.DrawRect(16, 8, width - 32, height - 16, painter.Stroke(Gold, 9));
        painter.Canvas.Translate(width / 2, height / 2);
        // The opposite of Plaque: squashed for a face about 2.4 times as tall as it is wide. The
        // curls at 175 thus land some 74 from the middle.
        painter.Canvas.Scale(1, 0.42f);
        Emblem.Lamp(painter, 80, Flame);
        foreach (float side in PropModel.BothSides) painter.Curl(0, side * 175, 54, painter.Stroke(Gold, 13));
    }

    private static void Carving(Painter painter, Dice dice, float width, float height)
    {
        Plaster(painter, dice, width, height);
        painter.Canvas.DrawRoundRect(22, 26, width - 44, height - 52, 14, 14, painter.Stroke(Grey(0.76f), 8));
        painter.Curl(width / 2, height / 2 + 4, 58, painter.Stroke(Grey(0.72f), 12));
    }

    private static void Writing(Painter painter, Dice dice, float width, float height)
    {
        var ink = painter.Stroke(Grey(0.42f), 4);
        for (float x = 42; x < width - 30; x += 52)
        {
            for (float y = 28; y < height - 24; y += 30)
            {
                // Four strokes make one sign, level and upright by turns, each shifted a little at
                // random. The signs stand in columns 52 apart.
                for (int stroke = 0; stroke < 4; stroke++)
                {
                    float across = x + dice.Spread(10);
                    float down = y + dice.Spread(8);
                    if (stroke % 2 == 0) painter.Canvas.DrawLine(x - 14, down, x + 14, down - 2, ink);
                    else painter.Canvas.DrawLine(across, y - 9, across + dice.Spread(6), y + 9, ink);
                }
            }
        }
    }

    private static void Beam(Painter painter, Dice dice, float width, float height)
    {
        painter.Canvas.DrawColor(Painter.Color(Gold));
        // From here on the cell counts as 512 by 112, whatever its pixels, and three panels of
        // 170.6 fill it.
        painter.Canvas.Scale(width / 512, height / 112);
        for (int i = 0; i < 3; i++)
        {
            painter.Canvas.DrawRoundRect(
                i * 170.6f + 5, 8, 160, 96, 18, 18, painter.Fill(i == 1 ? 0x2b5f90u : 0x2f7f6au));
            painter.Curl(i * 170.6f + 85, 58, 42, painter.Stroke(0xf0e0b4, 7));
        }
    }

    private static void Bricks(Painter painter, Dice dice, float width, float height)
    {
        const int Courses = 6;
        painter.Canvas.DrawColor(Painter.Color(Grey(0.7f)));
        for (int course = 0; course < Courses; course++)
        {
            // Odd courses start half a brick to the left, at -width / 12. Every brick is drawn 3
            // smaller than its place, which leaves the grey ground visible as mortar.
            for (float x = course % 2 * -width / 12; x < width; x += width / 6)
            {
                uint color = Rgb.Scale(Rgb.Mix(0xfff8ec, 0xf0f8ff, dice.Next()), dice.Between(0.85f, 1));
                painter.Canvas.DrawRoundRect(x + 1.5f, course * height / Courses + 1.5f, width / 6 - 3, height / Courses - 3, 5, 5,
                    painter.Fill(color));
            }
        }
    }
}
