/*
 * Draws lights, trees, buildings, a boat, birds and a watchman for Landscape, Island and Festival.
 * Figures are set down with canvas.At, whose using scope restores the canvas, and are composed
 * around a local origin; Spark alone draws straight in the caller's coordinates. Cranes and
 * Watchman have fixed places in the scene, while the others take theirs from the caller. No
 * randomness is drawn here: Watchman's uneven edges come from Grain with constant arguments, so
 * they are the same in each picture.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>The small things that live in a landscape.</summary>
internal static class Figures
{
    private static readonly SKColor Flame = Hex(0xFFB650);

    public static void Spark(SKCanvas canvas, double x, double y, double size, SKColor color)
    {
        // The halo is eight times as wide as the dot, so enlarging a spark spreads its light much
        // further than its body.
        canvas.Glow(x, y, size * 8, color.Fade(0.55));
        canvas.Fill(Circle(x, y, size), color.Lighter(0.6));
    }

    public static void SkyLantern(SKCanvas canvas, double x, double y, double scale)
    {
        using var here = canvas.At(x, y, scale);
        canvas.Glow(0, 2, 42, Flame.Fade(0.5));
        canvas.Fill("M-6 11L-9-6C-9-14 9-14 9-6L6 11Q0 13-6 11Z", Down(-12, 12, Hexes(0xE8743A, 0xFFB650, 0xFFF2C0)));
        canvas.Fill(Oval(0, 11, 5, 1.6), Gold100);
    }

    public static void FloatingLamp(SKCanvas canvas, double x, double y, double scale)
    {
        using var here = canvas.At(x, y, scale);
        canvas.Glow(0, -4, 30, Flame.Fade(0.5));
        for (int ripple = 1; ripple < 7; ripple++)
        {
            // Reflections step down the water, one unit right and left in turn. The first has
            // radius 11 and strength 0.8, the sixth radius 6 and strength 0.3.
            canvas.Glow(ripple % 2 * 2 - 1, ripple * 3.5, 12 - ripple, Flame.Fade(0.9 - ripple * 0.1), 0.16);
        }

        canvas.Fill("M-4.5 0L-5-10H5L4.5 0Z", Down(-10, 0, Flame, Gold100));
        canvas.Fill("M-10-3Q0 1 10-3Q7 2.5 0 2.5T-10-3Z", Red700);
    }

    /// <summary>
    /// The drawing is only about 3 units high with its foot at the origin, so size is a scale and
    /// not a height: 6 to 9 gives trees of about 19 to 28 units.
    /// </summary>
    public static void Pine(SKCanvas canvas, double x, double y, double size, SKColor ink)
    {
        using var here = canvas.At(x, y, size);
        canvas.Stroke("M0 0Q.3-1.4-.2-2.8", ink, 0.24);
        canvas.Fill(Oval(0.5, -1.3, 1.05, 0.32), ink);
        canvas.Fill(Oval(-0.6, -2, 0.95, 0.3), ink);
        canvas.Fill(Oval(0.1, -2.8, 0.75, 0.32), ink);
    }

    /// <summary>A lamp tower whose base has its middle at (x, y).</summary>
    public static void Tower(SKCanvas canvas, double x, double y, SKColor ink)
    {
        using var here = canvas.At(x, y, 0.8);
        canvas.Glow(0, -34, 100, Flame.Fade(0.5));
        // The base slopes away below (x, y) and fades to nothing, so the tower blends into
        // whatever it stands on.
        canvas.Fill("M-21 0H21L17 10L4 20H-4L-17 10Z", Down(0, 20, ink, ink.Fade(0)));
        for (int floor = 0; floor < 5; floor++)
        {
            canvas.Fill(Box(-15, -13, 30, 13), Down(-13, 0, Gold100, Flame));
            canvas.Stroke("M-15 0V-13M-6 0V-13M6 0V-13M15 0V-13M-19-1H19M-19-4H19", ink, 1.8);
            canvas.Fill("M-31-16Q-23-10-17-11H17Q23-10 31-16Q17-15 9-22H-9Q-17-15-31-16Z", ink);
            // Each floor starts from the roof of the one before and is 0.86 of its size. Five
            // floors rise about 76 units, and with the spire and the outer scale of 0.8 the tower
            // reaches about 70 above its foot.
            canvas.Translate(0, -20);
            canvas.Scale(0.86f);
        }
        // Drawn in the frame the loop leaves behind, which puts the spire on the top roof at 0.47
        // of its written size.
        canvas.Fill("M-8 0L-1.5-6L0-24L1.5-6L8 0Z", ink);
    }

    public static void Boat(SKCanvas canvas, double x, double y, SKColor ink)
    {
        const string Hull = "M-62-12Q-30-3 20-5L58-13Q46 3 20 4H-28Q-50 2-62-12Z";
        const string Awning = "M-20-4C-20-26 18-26 20-4Z";
        const string Ferryman = "M33-6L35-26Q38-31 41-26L44-8ZM29-30L38-37L47-30Z";
        using var here = canvas.At(x, y);
        canvas.Glow(0, 8, 80, ink.Fade(0.6), flatness: 0.14);
        foreach (string part in new[] { Hull, Awning, Ferryman }) canvas.Fill(part, ink);
        canvas.Stroke("M34-24L66 8M-46-7L-52-38L-60-40V-35", ink, 1.3);
        // The place is in the boat's own frame, just under the cord that ends at (-60, -35), so
        // the lantern moves with the boat.
        SkyLantern(canvas, -60, -30, 0.48);
    }

    public static void Cranes(SKCanvas canvas)
    {
        const string Body = "M0 0C6-5 8-16 18-22C16-14 15-6 12 1C18 2 24 0 32-3L41-4.5L33-1.5C26 3 18 6 9 6"
            + "C4 12-4 20-16 22C-10 16-7 10-5 5C-9 5-15 6-22 9L-12 3C-8 1-4 1 0 0Z";
        const string Tips = "M18-22C16-17 15-12 13-8C13-14 14-18 18-22M-16 22C-11 17-8 13-7 10C-12 13-15 18-16 22M-22 9L-14 4L-12 6Z";
        foreach ((double x, double y, double scale) in new[] { (1010, 170, 0.8), (1072, 206, 0.55), (1112, 178, 0.4) })
        {
            using var here = canvas.At(x, y, scale, mirrored: true);
            canvas.Fill(Body, Hex(0xFFFEF8));
            canvas.Fill(Tips, Ink700);
            canvas.Fill(Circle(33, -3.4, 1.3), Red500);
        }
    }

    /// <summary>A cliff that reaches in from the left, and on it a night watchman who holds out his lamp.</summary>
    public static void Watchman(SKCanvas canvas, Scene scene)
    {
        const int Brink = 262, Level = 500;
        SKColor ink = scene.Near.Darker(0.45);
        // The height of the ground at x, about 40 units higher at the left edge than at the brink.
        // The outline, the grass and the man's feet all ask this one function, so they stay
        // together when it is changed.
        static double Top(double x) => Level - 40 * Math.Pow(1 - x / Brink, 2) - 8 * (Grain.Rough(x / 30, 5, 71) - 0.5);

        Pen cliff = new Pen().Move(0, Scene.Height);
        for (int x = 0; x <= Brink; x += 3) cliff.Line(x, Top(x));
        // The rock face recedes below the brink, by about 86 units halfway down, which makes the
        // cliff overhang. The loop runs past 1 so that rounding can't end the face above the
        // scene's foot.
        for (double down = 0; down < 1.02; down += 0.015)
        {
            cliff.Line(
                Brink - 130 * Math.Pow(down, 0.6) + 50 * (Grain.Rough(down * 7, 2, 91) - 0.5), Level + 4 + (Scene.Height - Level) * down);
        }

        Shape rock = cliff.Close();
        canvas.Fill(rock, Down(Level - 40, Scene.Height, scene.Near, ink));
        // The clip keeps the lamplight on the rock, where it would otherwise spill into the air
        // beyond the brink.
        using (canvas.Inside(rock)) canvas.Glow(Brink - 30, Level, 110, Flame.Fade(0.4), flatness: 0.3);
        for (double x = 2; x < Brink - 4; x += 3.1)
        {
            // Squaring keeps the grass mostly short: a noise value of 0.5 gives a blade of 3
            // units, a value of 1 gives 12.
            double blade = 12 * Math.Pow(Grain.Smooth(x / 4, 6, 3), 2);
            canvas.Stroke(new Pen().Move(x, Top(x) + 2).Curve(x, Top(x) - blade * 0.6, x + blade * 0.4, Top(x) - blade), ink, 1.1);
        }

        // The feet go 3 units into the ground, so that the uneven edge leaves no gap below them.
        using var here = canvas.At(186, Top(186) + 3, 1.05);
        const string Cloak =
            "M-5-76C-13-70-14-56-17-42C-21-28-30-16-40-9Q-28-8-22-11Q-24-4-28 0H14C11-16 11-32 11-46L17-41L26-57L22-60L15-57C12-66 10-73 5-76Z";
        // The lamp's glow comes before the cloak and hat, which then stand dark against it; the
        // lamp itself follows last, over the arm.
        canvas.Glow(62, -62, 120, Flame.Fade(0.45));
        foreach (string part in new[] { Cloak, "M-21-82Q-8-87 0-97Q9-88 22-85Q0-79-21-82Z" })
        {
            canvas.Emblem(part, ink, Flame.Fade(0.35), 1.2);
        }

        canvas.Fill(Circle(1, -79, 5.6), ink);
        canvas.Stroke("M4-48Q40-72 62-84V-74M-5-76Q-20-70-26-74T-42-70", ink, 1.5);
        canvas.Fill(Oval(62, -63, 8.5, 10), Radial(62, -62, 11, Hexes(0xFFF8D8, 0xFFC45E, 0xE8622E)));
        canvas.Stroke("M58.5-73H65.5M58.5-53H65.5M62-53V-45", Red700, 1.8);
    }
}
