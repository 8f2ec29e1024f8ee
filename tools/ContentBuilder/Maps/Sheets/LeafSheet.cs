/*
 * Draws the leaf sprays and the bark into one square texture of three by three cells and encodes
 * it as PNG. Paint walks through the Leaf values, lets RegionOf place each cell, and calls the
 * painter at the same index. Most painters build their spray from Blade strokes. One Dice runs
 * through them in turn, so drawing more or fewer numbers in one cell changes the random shapes of
 * the cells after it.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;

namespace Kel.ContentBuilder.Maps;

/// <summary>The cells of the <see cref="LeafSheet"/>, row by row.</summary>
internal enum Leaf { Blossom, Needles, Round, Bamboo, Willow, Maple, Bark }

/// <summary>The one texture of all trees: grey sprays of leaves to be cut out, and bark.</summary>
internal static class LeafSheet
{
    /// <summary>
    /// Shares of the whole sheet. The inset is about 8 of 1024 pixels, left free on every side so
    /// that neighbouring cells don't bleed into each other when the texture is filtered.
    /// </summary>
    private const float Cell = 1 / 3f, Inset = 0.008f;

    /// <summary>
    /// Left, top, width and height. Maple is 5, so column 2 and row 1: it starts at about (0.675,
    /// 0.341) and is 0.317 wide.
    /// </summary>
    public static Vector4 RegionOf(Leaf leaf) =>
        new((int)leaf % 3 * Cell + Inset, (int)leaf / 3 * Cell + Inset, Cell - 2 * Inset, Cell - 2 * Inset);

    public static byte[] Paint()
    {
        using var painter = new Painter(1024, 1024);
        var dice = new Dice(11);
        // Must stay in the order of Leaf, because the enum value is the index.
        Action<Painter, Dice>[] cells = [Blossom, Needles, Round, Bamboo, Willow, Maple, Bark];
        foreach (var leaf in Enum.GetValues<Leaf>())
        {
            // Each cell is drawn from -256 to 256.
            painter.In(RegionOf(leaf), (width, _) =>
            {
                painter.Canvas.Translate(width / 2, width / 2);
                painter.Canvas.Scale(width / 512);
                cells[(int)leaf](painter, dice);
            });
        }

        // Clear pixels are pale too, or filtering would give every leaf a dark fringe.
        var pixels = painter.Bitmap.GetPixelSpan();
        // Four bytes a pixel, with alpha last. This has to run after the last cell is drawn and
        // before the PNG is encoded.
        for (int i = 0; i < pixels.Length; i += 4)
        {
            if (pixels[i + 3] == 0) pixels.Slice(i, 3).Fill(222);
        }
        return painter.ToPng();
    }

    /// <summary>
    /// Two curves from foot to tip, whose control points lie 45% along and to either side. A
    /// quadratic curve goes only half way out to its control point, so a width of 28 gives a blade
    /// 28 across, not 56.
    /// </summary>
    private static void Blade(Painter painter, Vector2 foot, float yaw, float length, float width, float grey)
    {
        Vector2 along = Plan.Heading(yaw) * length;
        Vector2 left = foot + along * 0.45f + Plan.Heading(yaw + 90) * width;
        Vector2 right = 2 * (foot + along * 0.45f) - left;
        var tip = foot + along;
        painter.Draw($"M {foot.X} {foot.Y} Q {left.X} {left.Y} {tip.X} {tip.Y} Q {right.X} {right.Y} {foot.X} {foot.Y}",
            painter.Fill(Rgb.Pack(new(grey))));
    }

    private static void Blossom(Painter painter, Dice dice)
    {
        // The outermost petal ends at about 205 + 36 * (0.62 + 0.52) = 246, within the 256 of the
        // cell. Later flowers are lighter and cover earlier ones.
        const int Flowers = 64;
        for (int i = 0; i < Flowers; i++)
        {
            var centre = dice.InDisc(205);
            float size = dice.Between(21, 36);
            float grey = 0.84f + 0.16f * i / Flowers;
            float turn = dice.Next() * 72;
            for (int petal = 0; petal < 5; petal++)
            {
                var place = centre + Plan.Heading(turn + petal * 72) * (size * 0.62f);
                painter.Canvas.DrawCircle(
                    place.X, place.Y, size * 0.52f, painter.Fill(Rgb.Pack(new(grey - 0.04f * (petal & 1)))));
            }
            painter.Canvas.DrawCircle(centre.X, centre.Y, size * 0.24f, painter.Fill(Rgb.Scale(0xf2c4cc, grey)));
        }
    }

    private static void Needles(Painter painter, Dice dice)
    {
        // The fan opens around yaw 180, opposite to that of Bamboo and Willow. Sideways it reaches
        // at most 34 + 220 = 254.
        for (int i = 0; i < 240; i++)
            Blade(painter, dice.InDisc(34) + new Vector2(0, 40), 180 + dice.Spread(118), dice.Between(120, 220), 11, dice.Between(0.7f, 1));
    }

    private static void Round(Painter painter, Dice dice)
    {
        for (int i = 0; i < 100; i++)
        {
            var foot = dice.InDisc(170);
            // The yaw of the foot itself points away from the middle, so the leaves spread
            // outwards.
            Blade(painter, foot, Plan.Yaw(foot) + dice.Spread(40), dice.Between(50, 82), 28, 0.74f + 0.0026f * i);
        }
    }

    private static void Bamboo(Painter painter, Dice dice)
    {
        for (int i = 0; i < 40; i++)
            Blade(painter, dice.InDisc(90) - new Vector2(0, 60), dice.Spread(80), dice.Between(100, 170), 20, dice.Between(0.72f, 1));
    }

    private static void Willow(Painter painter, Dice dice)
    {
        foreach (float x in PropModel.Across(195, 5))
        {
            // The end is rolled once per strand. Adding x to the phase makes the strands sway out
            // of step.
            for (float y = -256, end = dice.Between(110, 225); y < end; y += 6)
                Blade(painter, new(x + 10 * Sin(y / 50 + x), y), dice.Spread(62), dice.Between(28, 44), 11, dice.Between(0.76f, 1));
        }
    }

    private static void Maple(Painter painter, Dice dice)
    {
        for (int i = 0; i < 62; i++)
        {
            var foot = dice.InDisc(190);
            float yaw = dice.Next() * 360;
            float size = dice.Between(44, 62);
            // Outer lobes are shorter: one turned by 100 degrees has 1 - 100 / 280, or 0.64, of
            // the full size.
            foreach (float lobe in PropModel.Across(100, 5))
                Blade(painter, foot, yaw + lobe, size * (1 - Abs(lobe) / 280), 15, 0.76f + 0.0038f * i);
        }
    }

    private static void Bark(Painter painter, Dice dice)
    {
        painter.Canvas.DrawColor(Painter.Color(0xdcd8d4));
        for (int i = 0; i < 260; i++)
        {
            float x = dice.Spread(256);
            float y = dice.Spread(256);
            painter.Canvas.DrawLine(x, y - 30, x + dice.Spread(10), y + 30,
                painter.Stroke(i % 2 == 0 ? 0x909090u : 0xffffffu, dice.Between(4, 14), 0.35f));
        }
    }
}
