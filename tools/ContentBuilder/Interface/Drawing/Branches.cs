/*
 * Draws two kinds of branch straight onto a canvas. In both, a local Grow walks along a branch
 * joint by joint, strokes the wood, calls itself for side branches and notes where blossoms or
 * needles belong. Those are painted after the whole branch is done, so that they lie over the
 * wood. Growth and decoration draw from one seeded random sequence, so an added, removed or
 * reordered draw changes everything that follows it.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>Branches that reach into a picture.</summary>
internal static class Branches
{
    /// <summary>A flowering plum branch that hangs from the top right corner of a box of 260 by 190.</summary>
    public static void Plum(SKCanvas canvas, SKColor wood)
    {
        var random = new Random(21);
        List<(double X, double Y)> blossoms = [];
        // An angle of 2.62 is about 150 degrees; with y running down, the branch heads left and
        // slightly downwards.
        Grow(258, 8, angle: 2.62, length: 215, width: 6.5, forks: 2);
        // A petal reaches at most 6.4 * (0.72 + 0.58), about 8.3, from the middle of its blossom,
        // so a distance of 9 keeps blossoms from being cut at the left, top and bottom edges.
        foreach ((double x, double y) in blossoms.Where(blossom => blossom is { X: > 9, Y: > 9 and < 181 }))
        {
            double size = random.Between(3.4, 6.4);
            double turn = random.Between(0, 72);
            for (int petal = 0; petal < 5; petal++)
            {
                SKColor pink = Hex(0xD9637A).Mix(Hex(0xF6C3C4), random.NextDouble()).Fade(0.88);
                canvas.Fill(Circle(x + size * 0.72, y, size * 0.58).Turned(turn + petal * 72, x, y), pink);
            }
            canvas.Fill(Circle(x, y, size * 0.2), Hex(0xFFE9A0));
        }

        void Grow(double x, double y, double angle, double length, double width, int forks)
        {
            const int Joints = 6;
            for (int joint = 0; joint < Joints; joint++)
            {
                // The bend adds up from joint to joint, so the branch wanders in a curve.
                angle += random.Between(-0.25, 0.25);
                double fromX = x;
                double fromY = y;
                x += Math.Cos(angle) * length / Joints;
                y += Math.Sin(angle) * length / Joints;
                canvas.Stroke(Line(fromX, fromY, x, y), wood, width * (1 - 0.13 * joint));
                // Two levels of forks with three forks each make 1 + 3 + 9 = 13 branches. Joint 3
                // turns to the other side than joints 1 and 4.
                if (forks > 0 && joint is 1 or 3 or 4)
                {
                    Grow(x, y, angle + (joint == 3 ? 0.75 : -0.7), length * 0.42, width * 0.5, forks - 1);
                }

                // The main branch, the only one with 2 forks left, stays bare.
                if (forks < 2 && random.NextDouble() < 0.42)
                    blossoms.Add((x + random.Between(-2, 2), y + random.Between(-2, 2)));
            }
        }
    }

    /// <summary>A pine bough that grows from the origin to the right, with flat pads of needles.</summary>
    public static void Pine(SKCanvas canvas, SKColor ink, SKColor needles, int seed)
    {
        var random = new Random(seed);
        List<(double X, double Y)> pads = [];
        Grow(0, 0, angle: 0.2, length: 380, width: 15, forks: 1);
        foreach ((double padX, double padY) in pads)
        {
            for (int fan = 0; fan < 9; fan++)
            {
                double x = padX + random.Between(-34, 34);
                double y = padY + random.Between(-7, 5);
                var pen = new Pen();
                // Eighteen needles spread over the upper half circle, since the sine is subtracted
                // and y runs down.
                for (double angle = 0.1; angle < Math.PI; angle += 0.17)
                {
                    double reach = random.Between(14, 22);
                    pen.Move(x, y).Line(x + Math.Cos(angle) * reach, y - Math.Sin(angle) * reach * 0.75);
                }
                canvas.Stroke(pen, ink.Mix(needles, random.NextDouble()), 1);
            }
        }

        void Grow(double x, double y, double angle, double length, double width, int forks)
        {
            // The main bough gets 17 joints. Side boughs of 70 to 120 get 3 to 5, so the division
            // by joints below is never by zero.
            int joints = (int)(length / 22);
            for (int joint = 1; joint <= joints; joint++)
            {
                // Each heading strays from the fixed angle and not from the last heading, so the
                // bough keeps its direction.
                double heading = angle + random.Between(-0.5, 0.5);
                double girth = width * (1 - 0.8 * joint / joints);
                double fromX = x;
                double fromY = y;
                x += Math.Cos(heading) * 22;
                y += Math.Sin(heading) * 18;
                canvas.Stroke(Line(fromX, fromY, x, y), ink, girth);
                if (forks > 0 && joint % 3 == 0)
                    Grow(x, y, joint % 2 == 0 ? -0.7 : 0.95, random.Between(70, 120), girth * 0.6, forks - 1);
            }
            // Only the tip of each bough carries a pad.
            pads.Add((x, y));
        }
    }
}
