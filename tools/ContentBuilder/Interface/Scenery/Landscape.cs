/*
 * Renders a scene to an image of the size it asks for. Render fits the scene's fixed units to the
 * surface, and Paint then works from back to front: sky, either lakeland or highland, the figures
 * and boughs in front, and a dark foot. Motifs switch the parts on. All steps, and the mountain
 * ranges too, take from one seeded sequence, so a motif that uses it also changes what is painted
 * later.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>Mountains in mist, painted from the sky to the nearest bough.</summary>
internal sealed class Landscape(Scene scene, SKSurface surface)
{
    private readonly SKCanvas _canvas = surface.Canvas;
    /// <summary>
    /// Shared with each MountainRange, so the order in which ranges, mist and scattered things are
    /// made is part of the picture.
    /// </summary>
    private readonly Random _random = new(scene.Seed);

    public static SKImage Render(Scene scene)
    {
        using SKSurface surface = Painting.NewSurface(scene.Size.Width, scene.Size.Height);
        // The larger ratio makes the scene cover the whole surface, and what sticks out is cut
        // evenly on both sides. For a surface twice as wide and three times as high as the scene
        // the scale is 3, and half a scene width of pixels is lost left and right.
        float scale = Math.Max((float)scene.Size.Width / Scene.Width, (float)scene.Size.Height / Scene.Height);
        surface.Canvas.Translate(
            (scene.Size.Width - Scene.Width * scale) / 2, (scene.Size.Height - Scene.Height * scale) / 2);
        surface.Canvas.Scale(scale);
        new Landscape(scene, surface).Paint();
        return surface.Snapshot();
    }

    private void Paint()
    {
        PaintSky();
        // The two grounds exclude each other; without the lake motif the boat, the floating lamps
        // and the water don't appear, even if the scene names them.
        if (scene.Has(Motif.Lake)) PaintLakeland();
        else PaintHighland();

        if (scene.Has(Motif.Cranes)) Figures.Cranes(_canvas);
        if (scene.Has(Motif.Watchman)) Figures.Watchman(_canvas, scene);
        if (scene.Has(Motif.Pine))
        {
            using (_canvas.At(-20, 46))
                Branches.Pine(_canvas, scene.Near.Darker(0.3), scene.Near.Mix(Jade600, 0.5), 12);
        }

        if (scene.Has(Motif.Plum)) using (_canvas.At(800, -20, 1.9)) Branches.Plum(_canvas, Hex(0x3A2C2A));
        if (scene.Has(Motif.Snow))
            Scatter(420, 0, Scene.Height, (x, y, size) => _canvas.Glow(x, y, 1.5 + size * 4, White));
        if (scene.Has(Motif.Fireflies))
        {
            Scatter(
                130, 380, Scene.Height, (x, y, size) => Figures.Spark(_canvas, x, y, 0.7 + size * 1.8, Hex(0xD8F58A)));
        }

        // Captions and the loading bar stand at the foot of every picture.
        _canvas.Fill(Box(0, 590, Scene.Width, 130), Down(590, Scene.Height, scene.Near.Fade(0), scene.Near.Fade(0.8)));
    }

    private void PaintSky()
    {
        double lightX = scene.Light.X;
        double lightY = scene.Light.Y;
        _canvas.Fill(Box(0, 0, Scene.Width, Scene.Height), Down(0, Scene.Shore, scene.Sky));
        if (scene.Has(Motif.Stars))
        {
            // Stars fade towards the horizon: 0.9 at the top edge, 0.45 at a height of 140 and
            // nothing at 280.
            Scatter(260, 0, 280, (x, y, size) => _canvas.Fill(Circle(x, y, 0.45 + size), Gold100.Fade(0.9 * (1 - y / 280))));
        }

        _canvas.Glow(
            lightX, lightY, 520, Hex(scene.Has(Motif.Moon) ? 0xCFE4F0u : 0xFFEFC4u, scene.Has(Motif.Moon) ? 0.4 : 0.85), flatness: 0.62);
        if (scene.Has(Motif.Sun))
        {
            _canvas.Fill(Circle(lightX, lightY, 92), Down(lightY - 92, lightY + 92, Hex(0xFFFBE6), Hex(0xFFC47E, 0.8)));
        }

        if (scene.Has(Motif.Moon)) PaintMoon(lightX, lightY);
        if (scene.Has(Motif.Crescent))
        {
            _canvas.Glow(1070, 84, 80, Gold100.Fade(0.2));
            // Taking away a slightly smaller disc, moved up and to the right, leaves a sickle lit
            // from the lower left.
            _canvas.Fill(Circle(1070, 84, 24).Path.Op(Circle(1080, 77, 22).Path, SKPathOp.Difference), Gold100);
        }

        for (int cloud = 0; cloud < 26; cloud++)
        {
            double y = _random.Between(130, 400);
            _canvas.Glow(
                _random.Between(0, Scene.Width), y, _random.Between(140, 330), scene.Mist.Fade(y / 760), _random.Between(0.03, 0.08));
        }
    }

    private void PaintMoon(double x, double y)
    {
        _canvas.Glow(x, y, 170, Gold100.Fade(0.55));
        _canvas.Fill(Circle(x, y, 70), Down(y - 70, y + 70, Hex(0xFFFBEA), Hex(0xE8E2C8)));
        // The clip holds the dark patches on the disc, since their random places and sizes may
        // reach over its rim.
        using var inside = _canvas.Inside(Circle(x, y, 70));
        for (int sea = 0; sea < 12; sea++)
        {
            _canvas.Glow(x + _random.Between(-55, 45), y + _random.Between(-50, 45), _random.Between(14, 36), scene.Far.Fade(0.16));
        }
    }

    private void PaintHighland()
    {
        const int Ranges = 5;
        for (int index = 0; index < Ranges; index++)
        {
            // Depth runs 0, 0.25, 0.5, 0.75, 1 from the farthest range to the nearest, while the
            // foot sinks from 403 to 735 and the height grows from 194 to 482.
            var range = new MountainRange(scene, index / (Ranges - 1.0), foot: 403 + 83 * index, height: 194 + 72 * index, _random);
            PaintRange(range, withTower: index == 2);
            // Placed before the nearest range, which therefore hides the lanterns behind it.
            if (index == 3 && scene.Has(Motif.Lanterns)) PaintLanterns();
            if (index < Ranges - 1) PaintMist(range.Foot + 14, 0.55);
        }
    }

    private void PaintLakeland()
    {
        for (int index = 0; index < 3; index++)
        {
            var range = new MountainRange(scene, index * 0.27, foot: Scene.Shore + index * 9, height: 230 + 22 * index, _random);
            PaintRange(range, withTower: index == 2);
            PaintMist(Scene.Shore - 14, index == 2 ? 0.25 : 0.5);
        }

        // Sky lanterns must be there before the water, which mirrors what is already painted. The
        // boat and the floating lamps come after it, so they lie on the surface and aren't
        // reflected.
        if (scene.Has(Motif.Lanterns)) PaintLanterns();
        PaintWater();
        if (scene.Has(Motif.Boat)) Figures.Boat(_canvas, 930, 566, scene.Near);
        if (scene.Has(Motif.Lanterns))
        {
            // Lamps grow as they come nearer: the scale is 0.5 at a height of 535 and about 1.3 at
            // 690.
            Scatter(22, Scene.Shore + 14, 690, (x, y, _) => Figures.FloatingLamp(_canvas, x, y, (y - 440) / 190));
        }

        // The nearest range goes over the finished water as the foreground and so isn't mirrored.
        new MountainRange(scene, 1, foot: 790, height: 400, _random).Paint(_canvas);
    }

    private void PaintRange(MountainRange range, bool withTower)
    {
        range.Paint(_canvas);
        if (!withTower || !scene.Has(Motif.Tower)) return;

        SKPoint summit = range.Summit(900, 1160);
        // The foot is set 7 units below the summit, so the tower sits in the rock and not on a
        // single point.
        Figures.Tower(_canvas, summit.X, summit.Y + 7, range.Tone.Darker(0.35));
    }

    /// <summary>Mirrors what is painted so far in thin strips, each pushed aside by the swell.</summary>
    private void PaintWater()
    {
        const double Strip = 2 / 3.0;
        using SKImage above = surface.Snapshot();
        // The snapshot is in pixels but drawing is in scene units, so the shader needs the inverse
        // of the canvas's present scale and shift.
        SKMatrix toUnits = _canvas.TotalMatrix.Invert();
        using var paint = new SKPaint();
        for (double y = Scene.Shore; y < Scene.Height; y += Strip)
        {
            double swell = (Grain.Rough(0, y / 2.6, scene.Seed, octaves: 2) - 0.5) * (5 + (y - Scene.Shore) * 0.16);
            // Heights are turned over at the shore: a strip 10 units below it shows what lies 10
            // above. The sideways push grows with the distance, its factor rising from 5 at the
            // shore to 21 at 100 units below.
            SKMatrix mirror = toUnits.PostConcat(SKMatrix.CreateScaleTranslation(1, -1, (float)swell, 2 * Scene.Shore));
            using SKShader mirrored = above.ToShader(SKShaderTileMode.Mirror, SKShaderTileMode.Clamp, mirror);
            paint.Shader = mirrored;
            // Strips are twice as high as the step between them; the overlap covers the seams that
            // would show between edges at fractions of a pixel.
            _canvas.DrawRect(Box(0, y, Scene.Width, Strip * 2), paint);
        }

        SKColor depth = scene.Sky[0].Mix(scene.Near, 0.5);
        _canvas.Fill(Box(0, Scene.Shore, Scene.Width, Scene.Height), Down(Scene.Shore, Scene.Height, depth.Fade(0.14), depth.Fade(0.72)));
        if (scene.Has(Motif.Sun))
            _canvas.Glow(scene.Light.X, Scene.Shore + 90, 190, Hex(0xFFC47E, 0.55), flatness: 0.8);
        _canvas.Glow(scene.Light.X, Scene.Shore, 700, scene.Mist.Fade(0.75), flatness: 0.012);
        Scatter(110, Scene.Shore, 680, (x, y, size) =>
        {
            // Glints draw together under the light at the shore and spread towards the viewer. One
            // that falls 400 units from the middle lands 20 from the light at the shore, but 60
            // from it 110 units lower.
            double aside = (x - Scene.Width / 2.0) * (0.05 + (y - Scene.Shore) / 1100);
            _canvas.Glow(scene.Light.X + aside, y, 16 + size * 60, Gold100.Fade(0.55), flatness: 0.03);
        });
    }

    private void PaintMist(double y, double strength)
    {
        for (int bank = 0; bank < 12; bank++)
        {
            double x = _random.Between(0, Scene.Width);
            _canvas.Glow(x, y + _random.Between(-20, 20), _random.Between(190, 380), scene.Mist.Fade(strength), _random.Between(0.1, 0.18));
        }
    }

    /// <summary>Lanterns rise left and right of the middle, where titles stand.</summary>
    private void PaintLanterns() => Scatter(64, 70, 440, (x, y, size) =>
    {
        // Lanterns too near the middle are dropped, not moved, so 64 is an upper limit; their
        // random values are used up all the same.
        if (Math.Abs(x - Scene.Width / 2.0) > 250) Figures.SkyLantern(_canvas, x, y, 0.22 + size * 0.85);
    });

    /// <summary>Places things at random between two heights; most get a size near 0, a few near 1.</summary>
    private void Scatter(int count, double top, double bottom, Action<double, double, double> paint)
    {
        for (int i = 0; i < count; i++)
        {
            // Three values are drawn per thing before paint runs, and paint may draw more. The
            // cube turns 0.5 into 0.125 and 0.9 into 0.73, which keeps large things rare.
            paint(_random.Between(0, Scene.Width), _random.Between(top, bottom), Math.Pow(_random.NextDouble(), 3));
        }
    }
}
