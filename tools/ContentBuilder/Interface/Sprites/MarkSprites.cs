/*
 * Registers small symbols: notification dots, locks, stars, badges, ribbons, medals for the first
 * three places, and currency icons. AddTo lists them, sending simple symbols through AddMark,
 * which pairs one outlined shape with a vertical gradient, and composing the others layer by
 * layer. Within a drawing the order of calls matters, as later layers hide the ends of earlier
 * ones. Shapes are given in the pixels of their own sprite, so changing a size does not rescale
 * the path.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>Small marks on other things, and the currencies.</summary>
internal static class MarkSprites
{
    public static void AddTo(SpriteSet sprites)
    {
        sprites.Add("dot", 18, 18, canvas =>
        {
            canvas.Emblem(Circle(9, 9, 6.2), Down(3, 15, Hex(0xF2604A), Hex(0xB82A1C)), Gold100, 2.8);
            canvas.Fill(Oval(9, 6, 2.8, 1.5), White.Fade(0.55));
        });
        sprites.Add("lock", 18, 20, canvas => Lock(canvas, "M5 10V7C5 .8 13 .8 13 7V10"));
        sprites.Add("slot_lock", 60, 60, canvas =>
        {
            // At 1.2 times its size the lock measures 21.6 by 24, so an offset of 19, 18 centres
            // it in the 60 pixel slot.
            using (canvas.At(19, 18, 1.2)) Lock(canvas, "M5 10V7C5 .8 13 .8 13 7V10");
        });
        // The right leg ends at 5 rather than 10, short of the body's top at 9, which makes the
        // shackle hang open.
        sprites.Add("lock_open", 18, 20, canvas => Lock(canvas, "M5 10V6C5 0 13 0 13 5"));
        AddMark(sprites, "up", 18, "M9 1.5L16.5 9H12V16.5H6V9H1.5Z", Hex(0xC9F59B), Hex(0x4FA83A), Ink900);
        // The same path as the up arrow mirrored in height, each y becoming 18 - y; change both
        // together.
        AddMark(sprites, "down", 18, "M9 16.5L16.5 9H12V1.5H6V9H1.5Z", Hex(0xFFB09A), Red500, Ink900);
        AddMark(sprites, "map_arrow", 20, "M10 1.5L17 18.5L10 14.5L3 18.5Z", White, Gold200, Ink900);
        AddMark(sprites, "star", 20, Star(10, 10.5, 9, 4.2, 5), Hex(0xFFE9A8), Hex(0xE09A2C), Bronze800);
        // Shares its shape with the lit star, so the two can replace each other in a row without
        // moving.
        AddMark(sprites, "star_off", 20, Star(10, 10.5, 9, 4.2, 5), Hex(0x6B7470), Hex(0x4B5552), Ink900);
        AddMark(sprites, "hero_star", 18, Star(9, 9.5, 8, 3.8, 5), Hex(0xFFE9A8), Hex(0xE09A2C), Bronze800);
        AddMark(sprites, "star_moon", 20, "M13 2C5 2 2 8 4 13C6 18 13 20 18 15C11 16 7 9 13 2Z", Hex(0xF3FBFF), Hex(0x7FB6D8), Bronze800);
        // The eight rays are filled first and the disc is laid over their centre, leaving only the
        // points visible.
        sprites.Add("star_sun", 20, 20, canvas =>
        {
            canvas.Fill(Star(10, 10, 9.6, 5, 8), Hex(0xF2873A));
            canvas.Plate(Circle(10, 10, 5.4), Down(4, 16, Hex(0xFFE79A), Hex(0xF08A2E)), Hex(0x8A3B10));
        });
        AddMark(sprites, "badge", 30, Diamond(15, 15, 13.2, 13.2), Jade600, Jade800, Gold300, contourWidth: 2.6);
        AddMark(sprites, "badge_peak", 30, Diamond(15, 15, 13.2, 13.2), Red500, Red700, Gold200, contourWidth: 3);
        AddRibbon(sprites, "ribbon", Red500);
        AddRibbon(sprites, "ribbon_jade", Jade500);
        AddRibbon(sprites, "ribbon_blue", Blue500);
        AddRibbon(sprites, "ribbon_amber", Hex(0xB86E1C));
        AddPlace(sprites, 1, "一", Hex(0xFFE9A0), Hex(0xCF8B25));
        AddPlace(sprites, 2, "二", Hex(0xF4F8FA), Hex(0x8FA3AE));
        AddPlace(sprites, 3, "三", Hex(0xF0C79A), Hex(0x9A5F2E));
        AddCurrencies(sprites);
    }

    /// <summary>
    /// The gradient leaves 2 pixels at the top and bottom: a mark of 18 shades from 2 to 16. The
    /// shape must leave room for its contour within the size.
    /// </summary>
    private static void AddMark(
        SpriteSet sprites, string name, int size, Shape shape, SKColor top, SKColor bottom, SKColor contour, double contourWidth = 1.7) =>
        sprites.Add(
            name, size, size, canvas => canvas.Emblem(shape, Down(2, size - 2, top, bottom), contour, contourWidth));

    private static void Lock(SKCanvas canvas, Shape shackle)
    {
        // Stroking dark at 3.4 and then gold at 2 leaves a rim of 0.7 on each side. The body
        // follows, covering the shackle's ends that reach below 9.
        canvas.Stroke(shackle, Bronze800, 3.4);
        canvas.Stroke(shackle, Gold300, 2);
        canvas.Emblem(Rounded(Box(2, 9, 14, 10), 2), Down(9, 19, Gold300, Bronze600), Bronze800, 1.4);
        canvas.Fill(Circle(9, 13.5, 1.6), Ink900);
    }

    /// <summary>
    /// The notch at the right end is 6 pixels deep and lies within the right border of 12, so a
    /// longer ribbon keeps the same cut.
    /// </summary>
    private static void AddRibbon(SpriteSet sprites, string name, SKColor color) =>
        sprites.Add(
            name, 56, 24, new(8, 0, 12, 0), canvas => canvas.Fill("M0 0H56L50 12L56 24H0Z", Across(0, 56, color, color.Darker(0.3))));

    /// <summary>
    /// The medal of one of the first three places, a plate for its number, and the sheen behind its row.
    /// </summary>
    private static void AddPlace(SpriteSet sprites, int place, string numeral, SKColor light, SKColor dark)
    {
        sprites.Add($"medal_{place}", 40, 40, DrawMedal);

        // The worship places its medal beside the figure's elbow; so large a picture carries it up to the heading.
        sprites.Add($"worship_medal_{place}", 64, 320, DrawMedal);
        // The plate uses only the place's colours; the numeral is drawn on the medals alone.
        AddMark(sprites, $"rank_plate_{place}", 40, Diamond(20, 20, 18, 18), light, dark, Bronze800, contourWidth: 2.4);
        sprites.Add($"sheen_{place}", 128, 24, canvas => canvas.Fill(Box(0, 0, 128, 24), Across(0, 128, dark.Fade(0.5), light.Fade(0))));

        // Draws at fixed coordinates within 40 by 40, whatever the sprite's size, so the tall
        // version has the medal at its top left and nothing painted below.
        void DrawMedal(SKCanvas canvas)
        {
            canvas.Fill("M11 22L7 38L14 35L20 26L26 35L33 38L29 22Z", Down(22, 38, Red500, Red700));
            // The disc reaches down to 30 and hides the upper part of the ribbon tails, which
            // begin at 22.
            canvas.Plate(Circle(20, 16, 14), Down(2, 30, light, dark), Bronze800, 1.4);
            canvas.Stroke(Circle(20, 16, 11), White.Fade(0.5), 1);
            // Fill and contour have the same colour, so the contour of 0.5 merely thickens the
            // numeral.
            canvas.Emblem(Lettering.Centred(numeral, 20, 16, 15), Bronze800, Bronze800, 0.5);
        }
    }

    private static void AddCurrencies(SpriteSet sprites)
    {
        sprites.Add("cur_ingot", 32, 32, canvas => Ingot(canvas, Hex(0xFFEBA8), Hex(0xD58C1E), Hex(0x8A5A14)));
        sprites.Add("cur_bound", 32, 32, canvas => Ingot(canvas, Hex(0xF3FAFC), Hex(0x8FA6B3), Hex(0x4C6270)));
        sprites.Add("cur_copper", 32, 32, canvas =>
        {
            canvas.Plate(Circle(16, 16, 12.5), Down(4, 28, Hex(0xE9BE7C), Hex(0x9A6127)), Hex(0x5E3A14), 1.2);
            canvas.Stroke(Circle(16, 16, 10), Hex(0xFFE6B4, 0.7), 1.2);
            // The square hole is painted dark rather than cut out, so whatever lies behind the
            // coin does not show through.
            canvas.Plate(Box(12, 12, 8, 8), Ink800, Hex(0x6A4116), 1.4);
        });
        sprites.Add("cur_spirit", 32, 32, canvas =>
        {
            // The slanted gradient is laid over a box that closely fits the gem, 7 to 25 across,
            // so all three colours fall on it.
            canvas.Plate(
                "M16 2.5L25 11L22 24L16 29.5L10 24L7 11Z",
                Slant(Box(7, 2, 18, 28), Hexes(0xD6FFF0, 0x56BFA4, 0x1D6B62)),
                Hex(0x124A45),
                1.2);
            // Both lines pass through 14, 13, where the facets of the gem meet.
            canvas.Stroke("M8 11.3L14 13L15.8 4M15.8 28L14 13L24 11.2", White.Fade(0.55), 0.9);
        });
        sprites.Add("cur_merit", 32, 32, canvas =>
        {
            canvas.Fill("M10 3H22L19 15H13Z", Down(3, 15, Blue500, Blue700));
            // The star's upper part covers the ribbon's lower end at 15, so it has to come second.
            canvas.Emblem(Star(16, 20, 11, 5.2, 5), Down(9, 29, Hex(0xFFF0B8), Hex(0xDB9530)), Hex(0x8A5A14), 1.8);
        });
    }

    private static void Ingot(SKCanvas canvas, SKColor light, SKColor dark, SKColor edge)
    {
        const string Boat = "M2 13C7 15 8 17 9 19C13 22 19 22 23 19C24 17 25 15 30 13C29 22 25 27 16 27C7 27 3 22 2 13Z";
        // The dome is a full oval from 8 to 22. The hull painted next covers its lower part, so
        // swapping the two calls would lay the oval over the hull's rim.
        canvas.Plate(Oval(16, 15, 7.5, 7), Down(8, 22, light.Lighter(0.5), dark.Lighter(0.2)), edge, 1.2);
        canvas.Plate(Boat, Down(13, 27, light, dark), edge, 1.2);
    }
}
