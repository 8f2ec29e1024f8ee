/*
 * Draws the ornaments that Festival places in its painting steps. House, Cloud, Petal and Coin are
 * fixed shapes around (0, 0): canvas.At moves and scales the canvas until its using scope ends, so
 * nothing leaks into the next ornament. Burst works in the caller's coordinates instead and takes
 * its jitter from the caller's Random, which moves that sequence on. Within a method the order of
 * the fills decides what covers what.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>The small things that make a night festive.</summary>
internal static class Festoons
{
    private static readonly SKColor Flame = Hex(0xFFB650);

    /// <summary>A firework: two shells of sparks whose trails sink a little.</summary>
    public static void Burst(SKCanvas canvas, double x, double y, double radius, SKColor color, Random random)
    {
        canvas.Glow(x, y, radius * 1.4, color.Fade(0.32));
        foreach ((double shell, int sparks) in new[] { (1, 28), (0.58, 16) })
        {
            // The trail is clear at the centre and brightest at the shell's rim. One shader serves
            // the whole shell, since its sparks share a centre.
            SKShader trail = Radial(x, y, radius * shell, color.Fade(0), color.Fade(0.35), color.Lighter(0.35));
            for (int spark = 0; spark < sparks; spark++)
            {
                // The jitter stays within a quarter of a step to either side, so neighbouring
                // sparks can't change places. In the outer shell a step is 12.9 degrees and the
                // jitter at most 3.2.
                double angle = (spark + random.Between(-0.25, 0.25)) * Math.Tau / sparks;
                double reach = radius * shell * random.Between(0.82, 1);
                double across = reach * Math.Cos(angle);
                double down = reach * Math.Sin(angle);
                // The end point drops by 0.13 of the reach while the control point doesn't, which
                // bends the trail downward; the spark below must use the same drop to sit on its
                // tip.
                canvas.Stroke(
                    new Pen().Move(x, y).Curve(x + across * 0.7, y + down * 0.7, x + across, y + down + reach * 0.13), trail, 0.9);
                Figures.Spark(canvas, x + across, y + down + reach * 0.13, 0.4 + radius / 110, color);
            }
        }
    }

    /// <summary>A cord from the picture's upper edge, hung with red lanterns.</summary>
    public static void Garland(SKCanvas canvas, double from, double to, double sag, int lanterns)
    {
        // A quadratic curve passes halfway between its chord and its control point, so the control
        // point lies at twice the sag.
        canvas.Stroke(new Pen().Move(from, 0).Curve((from + to) / 2, sag * 2, to, 0), Gold500, 0.8);
        for (int i = 0; i < lanterns; i++)
        {
            double along = (i + 0.5) / lanterns;
            // The height is that of the cord's own curve, which makes the lanterns hang from it.
            // With a sag of 16 and five lanterns, the first, at 0.1, hangs at 4 * 16 * 0.1 * 0.9 =
            // 5.76 and the middle one at 16.
            using var here = canvas.At(from + (to - from) * along, 4 * sag * along * (1 - along), i % 2 == 0 ? 1 : 0.8);
            canvas.Glow(0, 15, 32, Flame.Fade(0.5));
            canvas.Stroke("M0 0V6M0 24V29", Gold500, 0.8);
            canvas.Fill(Oval(0, 15, 11.5, 9), Radial(0, 15, 12, Hexes(0xFFD98A, 0xF0603A, 0xB02A20)));
            canvas.Stroke("M0 6V24M-2 6Q-11 15-2 24M2 6Q11 15 2 24", Red700.Fade(0.5), 0.6);
            canvas.Stroke("M-4 6H4M-4 24H4", Gold300, 2);
            canvas.Fill("M-1 28H1L2.2 38H-2.2Z", Red500);
        }
    }

    public static void House(SKCanvas canvas, double x, double foot, double scale, int floors, SKColor ink)
    {
        using var here = canvas.At(x, foot, scale);
        for (int floor = 0; floor < floors; floor++)
        {
            canvas.Fill(Box(-20, -12, 40, 13), ink);
            canvas.Glow(0, -5, 22, Flame.Fade(0.3), flatness: 0.5);
            canvas.Fill("M-14-8h6v6h-6zM-3-8h6v6h-6zM8-8h6v6h-6z", Flame.Fade(0.75));
            canvas.Fill(
                "M-33-17Q-26-10-20-11H20Q26-10 33-17Q20-15 14-23L16-26L11-23H-11L-16-26L-14-23Q-20-15-33-17Z", ink);
            // The shifts add up from floor to floor: a second floor stands 21 units higher at
            // three quarters of the size.
            canvas.Translate(0, -21);
            canvas.Scale(0.75f);
        }
    }

    /// <summary>A lucky cloud, with curls and a tail.</summary>
    public static void Cloud(SKCanvas canvas, double x, double y, double scale, SKColor tint, bool mirrored = false)
    {
        const string Body =
            "M-62-2C-48-1-42-6-34-7C-38-20-22-27-14-19C-12-34 14-35 18-20C32-26 44-12 35-3C46 2 34 9 20 6C4 11-14 9-24 5C-38 7-52 4-62-2Z";
        using var here = canvas.At(x, y, scale, mirrored);
        canvas.Plate(Body, Down(-32, 10, tint.Lighter(0.85), tint.Lighter(0.25)), Gold500, 1);
        canvas.Stroke(
            "M-14-19C-15-8 2-4 6-12C8-19-2-22-3-15M35-3C26 2 15-4 19-11C22-15 28-12 25-8M-34-7C-30-1-20-2-20-9", Gold500.Fade(0.85), 1);
    }

    public static void Petal(SKCanvas canvas, double x, double y, double scale, double turn)
    {
        using var here = canvas.At(x, y, scale);
        canvas.RotateDegrees((float)turn);
        canvas.Fill("M0 5C-5 1-4-5-1-5L0-3.5L1-5C4-5 5 1 0 5Z", Down(-5, 5, Hex(0xFFE0E6, 0.9), Hex(0xF07898, 0.9)));
    }

    public static void Coin(SKCanvas canvas, double x, double y, double scale, double turn)
    {
        using var here = canvas.At(x, y, scale);
        canvas.RotateDegrees((float)turn);
        // Squashing after the turn happens in the turned frame, so a coin looks tilted along its
        // own axis and not always from above.
        canvas.Scale(1, 0.7f);
        // The square hole is cut out of the path, so the background shows through it.
        canvas.Plate(
            Circle(0, 0, 6).Path.Op(((Shape)Box(-1.8, -1.8, 3.6, 3.6)).Path, SKPathOp.Difference),
            Down(-6, 6, Gold100, Gold500),
            Bronze600,
            0.6);
    }
}
