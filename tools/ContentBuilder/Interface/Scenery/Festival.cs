/*
 * Paints one event picture from a recipe and returns it as an image. Render checks the size, and
 * the constructor picks the wide or the tall composition and scales the canvas, so later
 * coordinates are in composition units instead of pixels. Paint then lays the picture down from
 * back to front: sky, distant things, roofs, prizes, falling things, garlands, title and frame.
 * The steps draw from one seeded random sequence, so adding, dropping or moving a step that uses
 * it also shifts the things scattered after it.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// The picture of an event: a town's festive night, its prizes in a glory, and its name. A wide one has the
/// name on the left, with calm ground below it for the window's own lines, and the prizes on the right; a
/// tall one has the name above the prizes.
/// </summary>
internal sealed class Festival
{
    /// <summary>The units in which it is composed: the height of a wide picture, the width of a tall one.</summary>
    private const double StripHeight = 150, PosterWidth = 300;

    private static readonly SKColor[] Sparks = Hexes(0xFFD98A, 0xFF8FA8, 0x8FE0D0, 0xFFB060, 0xC8A8FF);

    private readonly Recipe _recipe;
    private readonly SKCanvas _canvas;
    private readonly Random _random;
    private readonly SKColor[] _sky;
    private readonly HashSet<Trimming> _trimmings;
    private readonly double _width, _height;
    private readonly bool _isWide;

    private Festival(Recipe recipe, SKCanvas canvas, int[] size)
    {
        _recipe = recipe;
        _canvas = canvas;
        _sky = recipe.Colors("sky");
        _random = new Random((int)recipe.Number("seed", 0));
        // An empty entry gives an empty set without going through ParseChoice. Because the result
        // is a set, a word given twice has the same effect as one.
        _trimmings = recipe["features"] == "" ? [] : [.. recipe.Words("features").Select(recipe.ParseChoice<Trimming>)];
        // Wide means more than twice as wide as high, so 600 by 300 still counts as tall. At 1200
        // by 300 the scale is 2 and the picture measures 600 by 150 units; at 600 by 900 it is
        // also 2 and gives 300 by 450.
        _isWide = size[0] > 2 * size[1];
        double scale = _isWide ? size[1] / StripHeight : size[0] / PosterWidth;
        (_width, _height) = (size[0] / scale, size[1] / scale);
        // The constructor changes the canvas it is given, so a second Festival on the same canvas
        // would be scaled twice.
        canvas.Scale((float)scale);
    }

    private enum Trimming { Fireworks, Garland, Lanterns, Moon, Petals, Coins }

    /// <summary>
    /// The middle and the size of the prize group, in units. A tall picture of 300 by 450 reaches
    /// the cap of 150, while one of 300 by 225 gets 225 * 0.42 = 94.5, so that the group still fits
    /// its height.
    /// </summary>
    private (double X, double Y, double Size) Stage =>
        _isWide ? (_width - 150, 84, 104) : (_width / 2, _height * 0.56, Math.Min(150, _height * 0.42));

    public static SKImage Render(Recipe recipe, SpriteSet icons)
    {
        int[] size = recipe.Pair("size");
        // Both bounds are allowed themselves, and the check comes before a surface of that size is
        // made.
        if (size.Any(side => side is < 16 or > 4096)) throw recipe.Error("each side must be between 16 and 4096");

        using SKSurface surface = Painting.NewSurface(size[0], size[1]);
        new Festival(recipe, surface.Canvas, size).Paint(icons);
        return surface.Snapshot();
    }

    private void Paint(SpriteSet icons)
    {
        _canvas.Fill(Box(0, 0, _width, _height), Down(0, _height, _sky));
        // Stars keep to the upper 70 percent of the picture, because their height is multiplied by
        // 0.7.
        Scatter(90, (x, y, size) => _canvas.Fill(Circle(x, y * 0.7, 0.3 + size * 0.7), Gold100.Fade(0.7)));
        if (_trimmings.Contains(Trimming.Moon)) PaintMoon();
        if (_trimmings.Contains(Trimming.Fireworks)) PaintFireworks();
        if (_trimmings.Contains(Trimming.Lanterns))
            Scatter(26, (x, y, size) => Figures.SkyLantern(_canvas, x, y * 0.75, 0.2 + size * 0.6));
        // The far row of roofs is smaller and takes a blend of the two ends of the sky; the near,
        // darker row must follow it so as to stand in front.
        PaintRoofs(_height - 20, 0.7, _sky[^1].Mix(_sky[0], 0.55));
        PaintRoofs(_height + 2, 1, _sky[0].Darker(0.55));
        if (_recipe["items"] != "") PaintPrizes(icons);
        if (_trimmings.Contains(Trimming.Petals))
        {
            Scatter(46, (x, y, size) => Festoons.Petal(_canvas, x, y, 0.5 + size, _random.Between(0, 360)));
        }

        if (_trimmings.Contains(Trimming.Coins))
        {
            Scatter(26, (x, y, size) => Festoons.Coin(_canvas, x, y, 0.5 + size, _random.Between(0, 360)));
        }

        // The veil comes after the petals and coins, so it dims those on the left too, and before
        // the garlands and the title, which keep their full strength.
        if (_isWide) PaintCalm();
        if (_trimmings.Contains(Trimming.Garland)) PaintGarlands();
        if (_recipe["title"] != "") PaintTitle(_recipe["title"]);
        _canvas.Stroke(Scooped(Box(4, 4, _width - 8, _height - 8), 6), Gold300.Fade(0.55), 1);
    }

    private void PaintCalm()
    {
        SKColor dusk = _sky[0].Darker(0.25);
        _canvas.Fill(
            Box(0, 0, _width, _height),
            Across(0, _width * 0.72, dusk.Fade(0.8), dusk.Fade(0.8), dusk.Fade(0.72), dusk.Fade(0.5), dusk.Fade(0)));
    }

    private void PaintMoon()
    {
        (double x, double y) = _isWide ? (_width * 0.6, 58) : (_width * 0.78, _height * 0.3);
        _canvas.Glow(x, y, 90, Gold100.Fade(0.45));
        _canvas.Fill(Circle(x, y, 28), Down(y - 28, y + 28, Hex(0xFFFBEA), Gold200));
        Festoons.Cloud(_canvas, x + 14, y + 26, 0.7, _sky[^1]);
    }

    private void PaintFireworks()
    {
        int count = _isWide ? 6 : 7;
        for (int i = 0; i < count; i++)
        {
            // Each burst has its own share of the range and lands in the middle three fifths of
            // it, so that bursts don't bunch. Of six, the first falls between 0.033 and 0.133. In
            // a tall picture they also change sides in turn, which leaves the middle fifth of the
            // width free.
            double along = (i + _random.Between(0.2, 0.8)) / count;
            (double x, double y) = _isWide
                ? (_width * (0.4 + 0.6 * along), _random.Between(24, 84))
                : (_width * (i % 2 == 0 ? _random.Between(0.08, 0.4) : _random.Between(0.6, 0.92)), _height * (0.12 + 0.55 * along));
            Festoons.Burst(_canvas, x, y, _random.Between(28, 58), Sparks[i % Sparks.Length], _random);
        }
    }

    private void PaintRoofs(double foot, double scale, SKColor ink)
    {
        for (double x = _random.Between(-20, 10); x < _width + 40; x += _random.Between(44, 70) * scale)
        {
            Festoons.House(_canvas, x, foot + _random.Between(0, 8), scale * _random.Between(0.8, 1.1), _random.Next(4) == 0 ? 2 : 1, ink);
        }

        // Houses stand up to 8 units below the foot line; this band of the same ink joins them
        // into solid ground.
        _canvas.Fill(Box(0, foot, _width, _height), ink);
    }

    /// <summary>
    /// The first stands in the middle; the others step back from it to the left and the right in turn.
    /// </summary>
    private void PaintPrizes(SpriteSet icons)
    {
        const int Rays = 20;
        (double x, double y, double size) = Stage;
        for (int ray = 0; ray < Rays; ray++)
        {
            // The rays start 18 degrees apart and each is 0.45 of that wide, 8.1 degrees, so the
            // gaps are a little broader than the rays.
            double from = ray * Math.Tau / Rays;
            double to = (ray + 0.45) * Math.Tau / Rays;
            double reach = size * 1.35;
            Pen wedge = new Pen().Move(x, y).Line(x + reach * Math.Cos(from), y + reach * Math.Sin(from)).Line(
                x + reach * Math.Cos(to), y + reach * Math.Sin(to));
            _canvas.Fill(wedge.Close(), Radial(x, y, reach, Gold100.Fade(0.5), Gold200.Fade(0)));
        }

        _canvas.Glow(x, y, size * 1.1, Hex(0xFFD98A, 0.75));
        Festoons.Cloud(_canvas, x - size * 0.55, y + size * 0.56, size / 100, _sky[^1]);
        Festoons.Cloud(_canvas, x + size * 0.55, y + size * 0.6, size / 100, _sky[^1], mirrored: true);
        // Painting runs from the last item to the first, so the first, which is the largest, ends
        // up on top.
        foreach ((int index, string name) in _recipe.Words("items").Index().Reverse())
        {
            SpriteDrawing icon = icons.All.FirstOrDefault(known => known.Name == name)
                ?? throw _recipe.Error($"'{name}' is no item icon");
            // Indexes 0, 1, 2, 3, 4 give steps 0, 1, 1, 2, 2. With a size of 104 the sides are
            // 104, 64.5 and 40, and the offsets from the middle 0, 58 and 95; odd indexes go left,
            // even ones right.
            int step = (index + 1) / 2;
            double side = size * Math.Pow(0.62, step);
            double aside = (index % 2 == 0 ? 1 : -1) * size * 0.56 * Math.Pow(step, 0.7);
            // The scale makes the icon as wide as its side, and 0.95 of that side lies above a
            // line shared by the whole group, so small and large prizes stand on the same ground.
            using (_canvas.At(x + aside - side / 2, y + size * 0.42 - side * 0.95, side / icon.Width))
                icon.Paint(_canvas);
        }
    }

    private void PaintGarlands()
    {
        if (_isWide)
        {
            Festoons.Garland(_canvas, _width * 0.42, _width * 0.72, sag: 16, lanterns: 5);
            Festoons.Garland(_canvas, _width - 70, _width + 20, sag: 10, lanterns: 2);
            return;
        }

        Festoons.Garland(_canvas, -10, _width / 2, sag: 8, lanterns: 3);
        Festoons.Garland(_canvas, _width / 2, _width + 10, sag: 8, lanterns: 3);
    }

    private void PaintTitle(string title)
    {
        // Long titles shrink to keep 20 units free on either side: in a tall picture ten
        // characters get 26 units each, five get the cap of 44. A wide title starts 26 units from
        // the left edge.
        double size = Math.Min(44, (_width - 40) / title.Length);
        (double x, double y) = _isWide ? (26 + size * title.Length / 2, 40) : (_width / 2, 76);
        _canvas.Glow(x, y, size * title.Length * 0.75, _sky[0].Darker(0.4).Fade(0.7), flatness: 0.4);
        WordSprites.Gild(_canvas, Lettering.Centred(title, x, y, size), Hex(0xF0BE62));
    }

    /// <summary>
    /// Places things at random, about so many on a strip of 900; most get a size near 0, a few near 1.
    /// </summary>
    private void Scatter(int count, Action<double, double, double> paint)
    {
        // The count follows the area, and a fraction still yields one more pass: a limit of 10.4
        // paints 11 things. A picture of 900 by 150 units gets exactly the count asked for.
        for (int i = 0; i < count * _width * _height / (900 * StripHeight); i++)
        {
            paint(_random.Between(0, _width), _random.Between(0, _height), Math.Pow(_random.NextDouble(), 3));
        }
    }
}
