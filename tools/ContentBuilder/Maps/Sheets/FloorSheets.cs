/*
 * Paints round floors as WebP pictures, 2048 pixels a side. A design hands Paint a callback, which
 * draws with the origin at the centre on a canvas filled with the joint colour; Paint then adds
 * wear and encodes the result. Ring lays slabs, and Round repeats a motif that is drawn at the
 * top, where y is negative. Later shapes cover earlier ones, so the order of calls is part of a
 * design.
 */
using Kel.ContentBuilder.Modelling;
using SkiaSharp;
using static System.MathF;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// The round floors of carved slabs. Each design belongs to few places, so that people know where they are by it.
/// </summary>
internal static class FloorSheets
{
    private const int Size = 2048;
    private const uint Joint =
        0x8f8a7c, Inlay = 0x6f8884, Pale = 0xdcd4c0, Sand = 0xd0c8b4, Jade = 0x9cb0a8, Brass = 0xc8a868, Groove = 0x9c9684;

    /// <summary>The hours of a day round the keepers' lamp in a sun's rays.</summary>
    public static byte[] Hours() => Paint(painter =>
    {
        var canvas = painter.Canvas;
        Ring(painter, 250, 340, 12, Jade);
        Ring(painter, 340, 560, 12, Sand);
        Ring(painter, 560, 790, 24, Sand);
        Ring(painter, 790, 930, 24, Jade);
        Ring(painter, 930, 1020, 24, Sand);
        canvas.DrawCircle(0, 0, 246, painter.Fill(Pale));
        // The slabs below are 15 degrees wide with a joint at the very top, so a start of 7.5
        // centres each motif on a slab.
        Round(painter, 24, hour =>
        {
            painter.Curl(0, -858, 44, painter.Stroke(Pale, 9));
            painter.Draw("M -18 -182 L 0 -236 L 18 -182 Z", painter.Fill(Brass));
            if (hour % 2 == 0) painter.Curl(0, -672, 56, painter.Stroke(Groove, 11));
            else Moon(painter, hour / 24f, Inlay);
        }, first: 7.5f);
        Round(painter, 12, _ => painter.Curl(0, -448, 62, painter.Stroke(Inlay, 11, 0.85f)), first: 15);
        canvas.DrawCircle(0, 0, 168, painter.Fill(Inlay));
        // The flip turns over whatever follows it, so the emblem comes last; Paint restores the
        // canvas before it adds the wear.
        canvas.Scale(1, -1);
        Emblem.Lamp(painter, 124, Pale);
    });

    /// <summary>An open lotus on a pond whose waves run outwards.</summary>
    public static byte[] Lotus() => Paint(painter =>
    {
        Ring(painter, 470, 900, 8, 0xb4c0b8);

        // From the outermost row inwards, so that each wave stands before the one behind it.
        for (int row = 0; row < 8; row++)
        {
            float radius = 836 - row * 50;
            // About one circle for every 150 units of the row: the outermost, at 836, gets 35 and
            // the innermost, at 486, gets 20. The circles are 156 across, so neighbours overlap
            // and leave no gap.
            int count = (int)(radius * Tau / 150);
            Round(painter, count, _ =>
            {
                painter.Canvas.DrawCircle(0, -radius, 78, painter.Fill(row % 2 == 0 ? 0xb4c0b8u : 0xbcc8c0u));
                foreach (float size in (float[])[74, 50, 26])
                    painter.Canvas.DrawCircle(0, -radius, size, painter.Stroke(0x8ca49e, 7));
            }, first: row % 2 * 180f / count);
        }

        // The outermost waves reach 836 + 78 = 914, so this ring must come after them to trim them
        // at 900.
        Ring(painter, 900, 1020, 32, Sand);
        // Covers the inner waves, which reach in to 408, and gives the joints of the next ring
        // their colour.
        painter.Canvas.DrawCircle(0, 0, 474, painter.Fill(Joint));
        Ring(painter, 400, 470, 16, Sand);
        painter.Canvas.DrawCircle(0, 0, 396, painter.Fill(0x84a098));
        // These petals are turned by 15 degrees, half their step of 30, so they show between those
        // of the next row.
        Petals(painter, 12, 380, 92, 0xc8b4a4, first: 15);
        Petals(painter, 12, 330, 84, 0xdcc4b4, first: 0);
        Petals(painter, 8, 220, 74, 0xecdccc, first: 0);
        painter.Canvas.DrawCircle(0, 0, 78, painter.Fill(Brass));
        Round(painter, 7, _ => painter.Canvas.DrawCircle(0, -46, 11, painter.Fill(0x8c7444)));
    });

    /// <summary>A wind rose, for squares where roads meet.</summary>
    public static byte[] Winds() => Paint(painter =>
    {
        Ring(painter, 0, 620, 8, Sand);
        Ring(painter, 620, 700, 16, Jade);
        Ring(painter, 700, 940, 16, Pale);
        Ring(painter, 940, 1020, 32, Sand);
        Round(painter, 16, wind => painter.Curl(0, -820, wind % 4 == 0 ? 78 : 52, painter.Stroke(wind % 4 == 0 ? Brass : Groove, 12)));
        // The three sets make sixteen points, and the longer ones come later to lie on top.
        Round(painter, 8, _ => Point(painter, 520, 74, 0xa4a898, 0xbcbcaa), first: 22.5f);
        Round(painter, 4, _ => Point(painter, 590, 96, Inlay, 0x9cb0a8), first: 45);
        Round(painter, 4, _ => Point(painter, 690, 112, 0x56706e, 0xe4dcc8));
        painter.Canvas.DrawCircle(0, 0, 74, painter.Fill(Brass));
        painter.Canvas.DrawCircle(0, 0, 50, painter.Fill(Pale));
    });

    /// <summary>The night sky as the keepers drew it: stars on their courses round one flame.</summary>
    public static byte[] Stars() => Paint(painter =>
    {
        var dice = new Dice(11);
        Ring(painter, 0, 300, 6, Jade);
        Ring(painter, 300, 900, 18, 0xa8b0b0);
        Ring(painter, 900, 1020, 36, Sand);
        foreach (float course in (float[])[390, 520, 660, 800])
            painter.Canvas.DrawCircle(0, 0, course, painter.Stroke(0x8a9494, 8));
        foreach (float course in (float[])[390, 520, 660, 800])
        {
            Vector2? last = null;
            for (float yaw = dice.Between(0, 40); yaw < 350; yaw += dice.Between(16, 52))
            {
                var place = Plan.Heading(yaw) * (course + dice.Spread(46));
                // Only near stars are joined. Leaving out the scatter, a step of up to about 45
                // degrees passes at course 390 but only about 21 at 800, so the outer courses
                // break into shorter chains.
                if (last is { } from && Vector2.Distance(from, place) < 300)
                    painter.Canvas.DrawLine(from.X, from.Y, place.X, place.Y, painter.Stroke(Pale, 6, 0.8f));
                Star(painter, place, dice.Between(16, 34));
                last = place;
            }
        }

        Round(
            painter, 36, i => painter.Draw("M -10 -930 Q -24 -970 0 -1004 Q 24 -970 10 -930 Z", painter.Fill(i % 3 == 0 ? Brass : Inlay)));
        painter.Canvas.DrawCircle(0, 0, 236, painter.Fill(0x5c7478));
        Round(painter, 16, _ => painter.Draw("M -14 -246 L 0 -292 L 14 -246 Z", painter.Fill(Brass)));
        painter.Draw(
            "M 0 -190 C 20 -110 110 -70 92 30 C 80 100 40 130 0 130 C -46 130 -92 96 -86 26 C -80 -60 -20 -90 0 -190 Z",
            painter.Fill(Pale));
        painter.Draw("M 0 -60 C 10 -20 46 0 40 46 C 34 80 18 92 0 92 C -20 92 -40 76 -36 40 C -32 0 -8 -20 0 -60 Z", painter.Fill(Brass));
    });

    private static byte[] Paint(Action<Painter> design)
    {
        using var painter = new Painter(Size, Size);
        var (canvas, dice) = (painter.Canvas, new Dice(6));
        canvas.Clear(Painter.Color(Joint));
        canvas.Translate(Size / 2f, Size / 2f);
        // Saved after the move to the centre, so that restoring undoes what the design did to the
        // canvas but keeps the origin the worn spots rely on.
        canvas.Save();
        design(painter);
        canvas.Restore();

        // Lichen and worn spots.
        for (int i = 0; i < 160; i++)
        {
            var place = dice.InDisc(1000);
            canvas.DrawOval(place.X, place.Y, dice.Between(20, 70), dice.Between(20, 70),
                painter.Fill(i % 2 == 0 ? 0x6a7458u : 0xffffffu, 0.07f, 12));
        }
        // The pixels are a view into the painter's bitmap, so the painter must outlive them.
        // ToArray copies the file out before the using declarations dispose of all three.
        using var pixels = painter.Bitmap.PeekPixels();
        using var file = Pictures.Webp(pixels);
        return file!.ToArray();
    }

    /// <summary>Slabs side by side, with open joints.</summary>
    private static void Ring(Painter painter, float inner, float outer, int count, uint color)
    {
        // With the inner radius as its seed, a ring's tones don't depend on what was drawn before
        // it.
        var dice = new Dice($"{inner}");
        float sweep = 360f / count;
        float middle = (inner + outer) / 2;
        // The angle that spans 5 units at the middle radius: for the ring from 250 to 340 that is
        // 5 / 295, or about 0.97 degrees.
        float gap = float.RadiansToDegrees(5 / middle);
        // Ending at 359 instead of 360 keeps rounding from adding one more slab over the first.
        for (float start = 0; start < 359; start += sweep)
        {
            // The stroke is 7 narrower than the ring, which leaves 3.5 open on either side and so
            // 7 between neighbouring rings.
            var slab = painter.Stroke(Rgb.Scale(color, dice.Between(0.95f, 1.05f)), outer - inner - 7);
            // Any other cap would run past the ends of the arc and into the joints.
            slab.StrokeCap = SKStrokeCap.Butt;
            painter.Canvas.DrawArc(new(-middle, -middle, middle, middle), start + gap / 2, sweep - gap, false, slab);
        }
    }

    private static void Round(Painter painter, int count, Action<int> draw, float first = 0)
    {
        for (int i = 0; i < count; i++)
        {
            painter.Canvas.Save();
            painter.Canvas.RotateDegrees(first + i * 360f / count);
            draw(i);
            painter.Canvas.Restore();
        }
    }

    private static void Petals(Painter painter, int count, float length, float halfWidth, uint color, float first) =>
        Round(painter, count, _ =>
        {
            // The lower control points stand out by 1.5 times halfWidth, because the curve stays
            // inside them: it comes to about 0.95 of halfWidth at its widest.
            string petal = $"M 0 0 C {-halfWidth * 1.5f} {-length * 0.45f} {-halfWidth} {-length * 0.85f} 0 {-length} "
                + $"C {halfWidth} {-length * 0.85f} {halfWidth * 1.5f} {-length * 0.45f} 0 0 Z";
            painter.Draw(petal, painter.Fill(color));
            painter.Draw(petal, painter.Stroke(0x9c8478, 6));
        }, first);

    /// <summary>One point of a rose, half of it in shade.</summary>
    private static void Point(Painter painter, float length, float halfWidth, uint shade, uint light)
    {
        painter.Draw($"M 0 0 L {-halfWidth} {-halfWidth * 1.3f} L 0 {-length} Z", painter.Fill(shade));
        painter.Draw($"M 0 0 L {halfWidth} {-halfWidth * 1.3f} L 0 {-length} Z", painter.Fill(light));
    }

    private static void Star(Painter painter, Vector2 place, float radius)
    {
        painter.Canvas.Save();
        painter.Canvas.Translate(place.X, place.Y);
        painter.Canvas.Scale(radius / 10);
        painter.Draw("M 0 -10 L 2.4 -2.4 L 10 0 L 2.4 2.4 L 0 10 L -2.4 2.4 L -10 0 L -2.4 -2.4 Z", painter.Fill(Pale));
        painter.Canvas.Restore();
    }

    private static void Moon(Painter painter, float phase, uint color)
    {
        painter.Canvas.DrawCircle(0, -675, 42, painter.Stroke(color, 6));
        // The first arc is the right half of the disc, and the second, elliptic one closes it.
        // Below half phase it bulges right and leaves a crescent; above, it bulges left and fills
        // more than half. At hour 1 it is 41.6 wide out of 42, which leaves a sliver; at hour 23
        // the same width to the left makes the moon nearly full.
        painter.Draw($"M 0 -717 A 42 42 0 0 1 0 -633 A {Abs(Cos(phase * PI)) * 42:F1} 42 0 0 {(phase < 0.5f ? 0 : 1)} 0 -717",
            painter.Fill(color));
    }
}
