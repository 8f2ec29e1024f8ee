/*
 * Registers the decorative sprites of the interface, each as a name, a size in interface pixels
 * and a function that paints it. AddTo only stores these functions; they run later, when
 * SpriteDrawing.Render calls them on a canvas that is already scaled, so coordinates here stay in
 * unscaled pixels. Short drawings are written as lambdas, longer ones as methods of their own.
 * Within a drawing, later calls paint over earlier ones, so the order of the calls is part of the
 * picture.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>Decoration: dividers, brush strokes, the woven header, moon, plum branch, hills and seal.</summary>
internal static class OrnamentSprites
{
    /// <summary>
    /// A name can be added once: the dictionary behind SpriteSet throws on a key it already holds.
    /// </summary>
    public static void AddTo(SpriteSet sprites)
    {
        sprites.Add("line", 128, 9, new(8, 0, 8, 0), canvas =>
        {
            // The rule covers y 4 to 5, so its middle is 4.5, the height on which the diamond is
            // centred.
            canvas.Fill(Box(0, 4, 128, 1), Across(0, 128, Bronze600.Fade(0), Bronze600.Fade(0.8), Bronze600.Fade(0)));
            canvas.Fill(Diamond(64, 4.5, 4, 3.5), Bronze600);
        });
        sprites.Add("line_plain", 64, 2, canvas => canvas.Fill(Box(0, 0, 64, 1), Bronze600.Fade(0.35)));
        sprites.Add("flourish", 72, 20, canvas => canvas.Stroke(Curl(70, 14, -56, 5), Across(0, 72, Gold500, Gold300.Fade(0.15)), 1.4));
        // Mirrors the sprite above: the start moves from 70 to 72 - 70 = 2, the width changes
        // sign, and the colours swap ends.
        sprites.Add("flourish_right", 72, 20, canvas => canvas.Stroke(Curl(2, 14, 56, 5), Across(0, 72, Gold300.Fade(0.15), Gold500), 1.4));
        // The seed fixes the bristles, so a brush looks the same in each build, while different
        // seeds keep the four colours from sharing one outline.
        sprites.Add("brush_ink", 256, 56, canvas => DryBrush(canvas, Ink700, seed: 5));
        sprites.Add("brush_jade", 256, 56, canvas => DryBrush(canvas, Jade600, seed: 9));
        sprites.Add("brush_red", 256, 56, canvas => DryBrush(canvas, Red500, seed: 3));
        sprites.Add("brush_white", 256, 56, canvas => DryBrush(canvas, White, seed: 7));
        sprites.Add("silk", 360, 44, WovenClouds);
        sprites.Add("moon", 256, 256, Moon);
        sprites.Add("dais", 200, 48, Dais);
        sprites.Add("tower_eaves", 300, 50, Eaves);
        sprites.Add("glow", 64, 64, canvas => canvas.Glow(32, 32, 32, White));
        sprites.Add("sky_lantern", 88, 88, canvas => Figures.SkyLantern(canvas, 44, 42, 1));
        sprites.Add("plum", 260, 190, canvas => Branches.Plum(canvas, Hex(0x4B3B30).Mix(Paper100, 0.3)));
        sprites.Add("wash_hills", 512, 128, Hills);
        sprites.Add("seal", 72, 72, Seal);
    }

    /// <summary>The red face of a seal in a box of 72; its characters are laid over it.</summary>
    public static void Seal(SKCanvas canvas)
    {
        const int PointsPerSide = 24;
        var edge = new Pen();
        for (int i = 0; i < PointsPerSide * 4; i++)
        {
            // Runs from 6 to 63.5 in steps of 2.5. A side stops one step short of 66 because the
            // next side's first point makes the corner.
            double along = 6 + i % PointsPerSide * 60.0 / PointsPerSide;
            double worn = 6 + Grain.Smooth(i * 0.7, 0, 77) * 2.6;
            (double x, double y) = (i / PointsPerSide) switch
            {
                0 => (along, worn),
                1 => (72 - worn, along),
                2 => (72 - along, 72 - worn),
                _ => (worn, 72 - along),
            };
            edge.Line(x, y);
        }
        canvas.Fill(edge.Close(), Red500);
        canvas.Stroke(Box(11.5, 11.5, 49, 49), Paper100.Fade(0.85), 1.6);
    }

    /// <summary>Many bristles that start, end and fade each in their own way.</summary>
    private static void DryBrush(SKCanvas canvas, SKColor color, int seed)
    {
        // Bristles lie 50 / 65 = 0.77 apart and are 1.46 wide, so neighbours overlap and the
        // middle of the stroke looks solid.
        const int Bristles = 65;
        // The numbers are drawn in a fixed order, so adding, removing or moving a call to random
        // changes each bristle after it.
        var random = new Random(seed);
        double wobble = random.Between(0, 6);
        for (int i = 0; i < Bristles; i++)
        {
            double down = (i + 0.5) / Bristles;
            // 0 on the middle bristle and about 0.95 on the outermost. The cube keeps it small
            // until near the rim, where bristles start later, end sooner and carry less ink: the
            // middle one starts at 4 to 13, the first at about 16 to 25.
            double rim = Math.Pow(Math.Abs(down - 0.5) * 2, 3);
            double start = 13 * rim + random.Between(4, 13);
            double end = 256 - 26 * rim - random.Between(5, 22);
            double y = 3 + 50 * down;
            double arch = 2.5 * Math.Sin(wobble + down);
            double load = (1 - 0.45 * rim) * random.Between(0.75, 1);
            SKShader ink =
                Across(start, end, color.Fade(load), color.Fade(load), color.Fade(load * 0.92), color.Fade(load * random.Between(0.5, 1)));
            canvas.Stroke(
                new Pen().Move(start, y + arch).Curve((start + end) / 2, y - arch * 2, end, y + arch * 1.5), ink, 1.46);
        }
    }

    private static void WovenClouds(SKCanvas canvas)
    {
        for (int row = 0; row < 3; row++)
        {
            // Odd rows begin 21 further right, half the step of 42, so the curls interlock.
            // Starting left of 0 lets the pattern run in from the edge.
            for (double x = row % 2 * 21 - 38; x < 360; x += 42)
            {
                // Fades towards the right. The clamp matters at the left, where a negative x would
                // give more than 1: x = -38 gives 1.11.
                SKColor thread = Gold300.Fade(Math.Clamp(1 - x / 345, 0, 1) * 0.13);
                canvas.Stroke(Curl(x, 16 + row * 15, 12, 4), thread, 1);
                canvas.Stroke(Curl(x, 16 + row * 15, -8, 3), thread, 1);
            }
        }
    }

    private static void Dais(SKCanvas canvas)
    {
        canvas.Glow(100, 26, 100, Jade400.Fade(0.5), flatness: 0.22);
        // The dark oval lies 5 lower than the lit one painted next, so only its lower rim shows,
        // as the thickness of the platform.
        canvas.Plate(Oval(100, 27, 84, 15), Ink900, Bronze600);
        canvas.Plate(Oval(100, 22, 84, 15), Down(7, 37, Jade700, Ink600), Gold500, 1.2);
        canvas.Stroke(Oval(100, 22, 64, 10), Gold300.Fade(0.35), 1);
    }

    /// <summary>A tiled roof whose corners sweep up.</summary>
    private static void Eaves(SKCanvas canvas)
    {
        using SKPath roof = SKPath.ParseSvgPathData("M62 4H238Q258 32 297 24Q284 46 248 46H52Q16 46 3 24Q42 32 62 4Z");
        canvas.Plate(roof, Down(4, 46, Jade500, Jade700), Gold500, 1.4);
        // Thirteen ribs from 66 to 234, symmetrical about the middle of the roof at 150. They span
        // y 7 to 43, inside the outline's 4 to 46.
        for (int x = 66; x <= 234; x += 14) canvas.Fill(Box(x - 0.7, 7, 1.4, 36), Ink900.Fade(0.3));
    }

    private static void Moon(SKCanvas canvas)
    {
        SKColor halo = Hex(0xFFF0C8);
        // The halo reaches zero at radius 126, just inside the sprite's 128, so no cut edge shows.
        // It goes first because the disc covers its middle.
        canvas.Fill(Circle(128, 128, 126), Radial(128, 128, 126, halo.Fade(0.5), halo.Fade(0.38), halo.Fade(0)));
        canvas.Plate(Circle(128, 128, 96), Down(32, 224, Hexes(0xF7F0D6, 0xC9DCC8, 0x7FAFA2)), Gold200, 1.4);
        canvas.Stroke(Circle(128, 128, 101), Gold200.Fade(0.45), 1);
    }

    /// <summary>White, to be tinted.</summary>
    private static void Hills(SKCanvas canvas)
    {
        // Later layers have lower base lines (118, 124, 130) and lower humps (58, 42, 26), so they
        // stand in front without hiding the ones behind.
        for (int layer = 0; layer < 3; layer++)
        {
            Pen ridge = new Pen().Move(0, 128);
            for (int x = 0; x <= 512; x += 4)
            {
                double roughness = Grain.Rough(x / 90.0 + layer * 7, layer, 40 + layer);
                // Negative half-waves are cut to 0 before squaring, which would otherwise turn
                // them into humps too. They become the gaps between hills.
                double hump = Math.Pow(Math.Max(0, Math.Sin((x / 512.0 * (2.1 + layer) + layer * 0.37) * Math.PI)), 2);
                // The last sine is 0 at both ends, which brings the ridge down to its base line
                // there. In layer 0 at x = 128 the hump is 0.99 and the sine 0.71, so it lifts the
                // ridge by about 41, from 118 to 77, before roughness is added.
                ridge.Line(
                    x, 118 + layer * 6 - (roughness * 34 + hump * (58 - layer * 16)) * Math.Sin(Math.PI * x / 512));
            }
            canvas.Fill(ridge.Line(512, 128).Close(), Down(20, 126, White.Fade(0.5), White.Fade(0)));
        }
    }
}
