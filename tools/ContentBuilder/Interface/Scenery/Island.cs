/*
 * Paints a floating island as a sprite, from the rock underneath to the drifting clouds in front.
 * The recipe's colours, features and seed settle the look: features switch parts on, _random
 * places them, and Grain, fed with the same seed, shapes the outlines. Paint must keep its order,
 * since each step covers the last and the steps share one random sequence.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>A piece of land that floats in the air: a region or a scene of the world map.</summary>
internal sealed class Island
{
    private const int Width = 400, Height = 360;
    private const double Middle = 200, Level = 206, Reach = 168, Depth = 40;

    private static readonly SKColor Flame = Hex(0xFFB650);

    private readonly SKColor _grass;
    private readonly SKColor _rock;
    private readonly SKColor _accent;
    private readonly string[] _features;
    private readonly int _seed;
    private readonly Random _random;

    private Island(Recipe recipe)
    {
        _grass = recipe.Color("grass");
        _rock = recipe.Color("rock");
        _accent = recipe.Color("accent");
        _features = recipe.Words("features");
        _seed = (int)recipe.Number("seed", 1);
        _random = new Random(_seed);
    }

    /// <summary>
    /// A new Island is made each time the sprite is painted, which starts the random sequence
    /// afresh; a kept one would place things differently at the second painting. The recipe's
    /// colours and features are also read only then.
    /// </summary>
    public static SpriteDrawing Drawing(Recipe recipe) =>
        new(recipe.Name, Width, Height, 0, canvas => new Island(recipe).Paint(canvas));

    private static void House(SKCanvas canvas, double x, double y, double scale, SKColor roof)
    {
        using var here = canvas.At(x, y, scale);
        canvas.Glow(0, -6, 34, Flame.Fade(0.4));
        canvas.Fill(Box(-14, -13, 28, 13), Down(-13, 0, Paper300, Paper50));
        canvas.Fill("M-10-10H-4V-4H-10ZM2-10H9V0H2Z", Flame);
        canvas.Emblem("M-23-15Q-17-10-13-11H13Q17-10 23-15Q14-16 10-24H-10Q-14-16-23-15Z", roof, Ink900.Fade(0.6), 1);
    }

    private bool Has(string feature) => _features.Contains(feature);

    private void Paint(SKCanvas canvas)
    {
        PaintUnderside(canvas);
        Shape top = Top();
        // The same outline, 5 units lower and darker, shows below the turf as its thickness.
        canvas.Fill(top.Placed(0, 5, 1), _grass.Darker(0.5));
        canvas.Fill(top, Down(Level - Depth, Level + Depth, _grass.Darker(0.2), _grass, _grass.Lighter(0.22)));
        using (canvas.Inside(top)) PaintGround(canvas);

        int peaks = Has("peaks") ? 7 : 4;
        for (int i = 0; i < peaks; i++)
        {
            // Steps of 3 visit each slot once and mix left with right: four peaks take slots 0, 3,
            // 2, 1, at -0.75, 0.75, 0.25 and -0.25. A number of peaks divisible by 3 would reuse
            // slots.
            double across = (i * 3 % peaks + 0.5) / peaks * 2 - 1;
            double height = (Has("peaks") ? 170 : 78) * _random.Between(0.7, 1) * (1 - 0.5 * Math.Abs(across));
            // Later peaks stand lower in the picture and have less haze, so they read as nearer:
            // of four, the first has a haze of 0.3 and the last none.
            PaintPeak(
                canvas, Middle + across * 122, Level - 22 + 14 * Math.Abs(across) + i * 1.5, height, haze: 0.4 * (peaks - 1 - i) / peaks);
        }

        PaintBuildings(canvas);
        PaintTrees(canvas);
        for (int i = 0; i < (Has("fireflies") ? 34 : 0); i++)
            Figures.Spark(
                canvas, _random.Between(50, 350), _random.Between(130, 230), _random.Between(0.7, 1.5), Hex(0xD0FF70));
        // Clouds come last and lie across the underside, which makes the island seem to float.
        for (int i = 0; i < 7; i++)
        {
            canvas.Glow(_random.Between(90, 310), _random.Between(258, 316), _random.Between(50, 84), White.Fade(0.42), flatness: 0.2);
        }
    }

    private Shape Top()
    {
        var pen = new Pen();
        for (double turn = 0; turn < Math.Tau; turn += 0.04)
        {
            (double sine, double cosine) = Math.SinCos(turn);
            // Noise is read along a circle, so the outline ends where it began and closes without
            // a jump. A noise value of 0.5 leaves the ellipse of 168 by 40 as it is.
            double swell = 0.88 + 0.24 * Grain.Rough(3 + cosine * 2, 3 + sine * 2, _seed);
            pen.Line(Middle + cosine * Reach * swell, Level + sine * Depth * swell);
        }

        return pen.Close();
    }

    private void PaintUnderside(SKCanvas canvas)
    {
        // The lower edge of the rock at x, deepest in the middle: with noise at 0.5 it lies at 206
        // + 12 + 112 = 330. Min matters because the strokes below start 8 units outside the body;
        // there the base of the power would be negative and the result not a number.
        double Foot(double x) => Level
            + 12 + 132 * Math.Pow(1 - Math.Min(1, Math.Abs(x - Middle) / (Reach - 8)), 0.8) * (0.5 + 0.7 * Grain.Rough(x / 17, 1, _seed));

        Pen pen = new Pen().Move(Middle - Reach + 8, Level);
        for (double x = Middle - Reach + 8; x <= Middle + Reach - 8; x += 2) pen.Line(x, Foot(x));
        Shape body = pen.Line(Middle + Reach - 8, Level).Close();
        canvas.Fill(body, Down(Level, Height - 20, _rock.Darker(0.5), _rock, _rock.Lighter(0.25)));
        using var inside = canvas.Inside(body);
        for (double x = Middle - Reach; x < Middle + Reach; x += 3)
        {
            double load = Grain.Smooth(x / 6, 2, _seed);
            // Light and dark streaks meet at the same faint strength: at a load of 0.5 both
            // formulas give 0.1, so no hard step shows.
            SKColor ink = load > 0.5 ? Ink900.Fade(load - 0.4) : Gold200.Fade(0.45 - load * 0.7);
            canvas.Stroke(
                new Pen().Move(x, Level).Curve(x, Level + 70, x + (Middle - x) * 0.2, Foot(x) + 10),
                Down(Level, Foot(x) + 20, ink, ink.Fade(0)),
                2.4);
        }
    }

    private void PaintGround(SKCanvas canvas)
    {
        for (int i = 0; i < 26; i++)
        {
            SKColor patch = i % 2 == 0 ? _grass.Lighter(0.4) : _grass.Darker(0.4);
            canvas.Glow(
                _random.Between(40, 360), Level + _random.Between(-30, 40), _random.Between(24, 54), patch.Fade(0.5), flatness: 0.25);
        }

        // The path and the river run past the front rim; the caller's clip to the turf cuts them
        // off there.
        canvas.Stroke("M196 256Q168 232 198 220T204 190", Paper300.Fade(0.9), 7);
        if (Has("river"))
            canvas.Stroke("M40 196Q110 222 170 212T290 216T300 260", Down(190, 250, Hexes(0x6FB4CF, 0xBFE8EE)), 8);
    }

    private void PaintPeak(SKCanvas canvas, double x, double foot, double height, double haze)
    {
        double half = 26 + height * 0.16;
        var pen = new Pen();
        // The limit lies a little above 1 because adding 0.04 again and again gathers rounding
        // errors, and the last point on the right must not be lost.
        for (double across = -1; across <= 1.001; across += 0.04)
        {
            // A bell shape: full height in the middle, about 3 percent of it at the sides, with
            // noise at 0.5 leaving it unchanged.
            double rise = Math.Exp(-3.4 * Math.Pow(Math.Abs(across), 1.9)) * (0.82 + 0.36 * Grain.Rough(across * 4 + x, 7, _seed));
            pen.Line(x + across * half, foot - height * rise);
        }

        Shape body = pen.Line(x + half, foot + 6).Line(x - half, foot + 6).Close();
        SKColor tone = _grass.Mix(Hex(0x1F5F6A), 0.65).Lighter(haze);
        // The last colour is clear, so the foot of the peak melts into the grass instead of ending
        // in a line.
        canvas.Fill(
            body, Down(foot - height, foot + 6, tone.Darker(0.25), tone, tone.Mix(_grass, 0.6), _grass.Fade(0)));
        using var inside = canvas.Inside(body);
        for (double across = -1; across < 1; across += 0.07)
        {
            double load = Grain.Smooth(across * 9 + x, 4, _seed);
            // The left flank gets light streaks and the right one dark, as if lit from the left.
            SKColor ink = across < 0 ? Gold200.Fade(0.4 * load) : Ink900.Fade(0.4 * load);
            canvas.Stroke(
                Line(x + across * half * 0.2, foot - height * 1.1, x + across * half, foot),
                Down(foot - height, foot, ink, ink.Fade(0)),
                2);
        }
    }

    private void PaintBuildings(SKCanvas canvas)
    {
        if (Has("tower"))
        {
            using var here = canvas.At(Middle + 4, Level - 8, 1.35);
            Figures.Tower(canvas, 0, 0, Ink700);
        }

        if (Has("hall"))
        {
            canvas.Glow(Middle, Level - 60, 110, _accent.Fade(0.55));
            canvas.Fill("M142 212H258L250 202H150Z", Paper300);
            // The smaller upper storey goes first, so that the roof of the lower one overlaps its
            // foot.
            House(canvas, Middle, Level - 40, 1.9, _accent.Darker(0.25));
            House(canvas, Middle, Level - 2, 2.8, _accent.Darker(0.25));
        }

        (int X, int Y)[] plots = Has("houses") ? [(138, 196), (262, 198), (102, 210), (296, 212), (158, 218), (240, 222)]
            : Has("hut") ? [(246, 204)]
            : [];
        // The plots are listed from the back to the front, so nearer houses cover farther ones.
        // Where a recipe has both houses and hut, houses win.
        foreach ((int x, int y) in plots) House(canvas, x, y, 1, Hex(0x34505C));
    }

    private void PaintTrees(SKCanvas canvas)
    {
        // Angles cover the front half of the rim and a little beyond. Sorting by sine paints trees
        // roughly from far to near, and it draws all 26 angles before the loop body takes its
        // first random value.
        foreach (double turn in Enumerable.Range(0, 26).Select(_ => _random.Between(-0.5, Math.PI + 0.5)).OrderBy(Math.Sin))
        {
            double far = _random.Between(0.68, 0.88);
            (double x, double y) = (Middle + Math.Cos(turn) * Reach * far, Level + Math.Sin(turn) * Depth * far);
            // Keeps 62 units on either side of the middle clear for the path and buildings, so
            // fewer than 26 trees may appear.
            if (Math.Abs(x - Middle) < 62) continue;

            if (_random.Next(3) > 0)
            {
                Figures.Pine(canvas, x, y, _random.Between(6, 9), _grass.Darker(0.68));
                continue;
            }

            canvas.Stroke(Line(x, y, x + 1, y - 12), Ink700, 1.8);
            // Blossoms climb 0.9 units at a time and grow lighter, which puts the bright ones on
            // top.
            for (int i = 0; i < 12; i++)
                canvas.Fill(Circle(x + _random.Between(-9, 9), y - 9 - i * 0.9, _random.Between(2.5, 4.5)), _accent.Lighter(i * 0.035));
        }
    }
}
