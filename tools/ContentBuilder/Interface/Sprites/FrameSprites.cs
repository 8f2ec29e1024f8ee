/*
 * Registers the sprites that serve as backgrounds: windows, panes, rows, heads-up plates and
 * speech bubbles. AddTo calls one helper for each group, and the larger windows are layered from
 * Mount, the dark gilded frame, and Paper, the light sheet on it. Most are stretched by a border
 * given as left, top, right, bottom, or as one number for all sides. Details such as corners,
 * tails and brackets have to stay within those strips, so a change of shape usually needs its
 * border checked too.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>Windows, panes, rows and plates: everything that holds something else.</summary>
internal static class FrameSprites
{
    public static void AddTo(SpriteSet sprites)
    {
        AddWindows(sprites);
        AddPanes(sprites);
        AddHudGrounds(sprites);
        AddBubble(sprites, "bubble", Paper50, Paper400);
        AddBubble(sprites, "bubble_gold", Hex(0xFBE9B9), Gold500);
        AddTalkBubble(sprites);
    }

    private static void AddWindows(SpriteSet sprites)
    {
        sprites.Add("white", 8, 8, 2, canvas => canvas.Clear(White));
        sprites.Add("blank", 8, 8, canvas => canvas.Clear());
        // The plate fills only 26 to 70, leaving a margin of 26 for the blur to fade in. The
        // border of 40 keeps the soft corners from stretching.
        sprites.Add(
            "shadow", 96, 96, 40, canvas => canvas.Fill(Rounded(Box(26, 26, 44, 44), 8), Ink900.Fade(0.62), blur: 9));
        // The top strip of 84 holds the whole title band and the upper part of the paper. Layers
        // overlap on purpose: the band runs to 55, the paper covers it from 52, and the gold line
        // is painted last, ending at that seam.
        sprites.Add("win_main", 160, 144, new(40, 84, 40, 40), canvas =>
        {
            Mount(canvas, Box(0, 0, 160, 144));
            canvas.Fill(Scooped(Box(5, 5, 150, 50), 8), Down(6, 52, Ink600, Ink700));
            Paper(canvas, Box(9, 52, 142, 83));
            canvas.Fill(Box(9, 50.5, 142, 1.5), Gold500);
        });
        sprites.Add("win_small", 120, 120, 40, canvas =>
        {
            Mount(canvas, Box(0, 0, 120, 120));
            Paper(canvas, Box(8, 8, 104, 104));
            // Brackets run from 14.5 to 30.5 in each corner, well within the border of 40. The
            // half pixel lets a stroke of width 1 fill whole pixels.
            foreach (Shape bracket in InCorners(Box(14.5, 14.5, 91, 91), "M0 0H16V6H6V16H0Z"))
            {
                canvas.Stroke(bracket, Bronze600.Fade(0.55), 1);
            }
        });
        sprites.Add("win_tips", 96, 96, 24, canvas =>
        {
            SKRect edge = Box(0.75, 0.75, 94.5, 94.5);
            canvas.Plate(Scooped(edge, 7), Ink800.Fade(0.97), Down(0, 96, Gold500, Bronze800), 1.5);
            canvas.Stroke(Scooped(Inset(edge, 4), 6), Gold500.Fade(0.22), 1);
        });
        // The number in the name is the position in Quality, counted from 0, so reordering that
        // list changes which colour a name shows.
        foreach ((int quality, SKColor color) in Quality.Index())
        {
            sprites.Add($"tips_q{quality}", 32, 88, canvas =>
            {
                canvas.Fill(Box(0, 0, 32, 88), Down(0, 88, color.Fade(0.44), color.Fade(0.05)));
                canvas.Fill(Box(0, 86.5, 32, 1.5), Across(0, 32, color.Fade(0.8), color.Fade(0)));
            });
        }
    }

    private static void AddPanes(SpriteSet sprites)
    {
        sprites.Add("pane", 48, 48, 14, canvas => canvas.Plate(Scooped(Box(0.5, 0.5, 47, 47), 5), Paper50.Fade(0.85), Paper400.Fade(0.65)));
        sprites.Add(
            "tab_edge", 48, 48, 14, canvas => canvas.Plate(Scooped(Box(0.5, 0.5, 47, 47), 5), Paper100, Bronze600));
        // The thicker edge of 1.8 needs a box inset by 1 instead of 0.5 to stay within the sprite.
        sprites.Add(
            "pane_on", 48, 48, 14, canvas => canvas.Plate(Scooped(Box(1, 1, 46, 46), 5), Hex(0xDCEBDD), Jade500, 1.8));
        sprites.Add(
            "pane_ink", 64, 64, 20, canvas => canvas.Plate(Scooped(Box(0.5, 0.5, 63, 63), 7), Ink700, Bronze600));
        sprites.Add("pane_shade", 48, 48, 12, canvas =>
        {
            canvas.Fill(Rounded(Box(0, 0, 48, 48), 3), Paper300.Fade(0.42));
            canvas.Fill(Box(3, 0, 42, 1), Bronze600.Fade(0.35));
        });
        sprites.Add("row_alt", 64, 48, 8, canvas => canvas.Fill(Rounded(Box(0, 0, 64, 48), 3), Paper300.Fade(0.35)));
        sprites.Add("row", 64, 48, 8, canvas =>
        {
            canvas.Fill(Rounded(Box(0, 0, 64, 48), 3), Paper50.Fade(0.8));
            canvas.Fill(Box(2, 47, 60, 1), Paper400.Fade(0.5));
        });
        // The left strip of 8 contains the solid bar of 4, which therefore keeps its width while
        // the fading wash stretches with the heading.
        sprites.Add("heading", 128, 28, new(8, 0, 8, 0), canvas =>
        {
            canvas.Fill(Box(0, 0, 128, 28), Across(0, 128, Jade500.Fade(0.26), Jade500.Fade(0)));
            canvas.Fill(Box(0, 0, 4, 28), Jade600);
        });
    }

    private static void AddHudGrounds(SpriteSet sprites)
    {
        sprites.Add("hud_plate", 48, 32, 10, canvas =>
            canvas.Plate(Rounded(Box(0.5, 0.5, 47, 31), 4.5), Ink900.Fade(0.66), Gold300.Fade(0.16)));
        sprites.Add("notice", 48, 28, 12, canvas =>
            canvas.Plate(Scooped(Box(0.5, 0.5, 47, 27), 5), Ink800.Fade(0.94), Gold300.Fade(0.6)));
        AddThinningInk(sprites, "hud_wash", 0.64, 0.48, 0);
        // Five strengths make a band that is clear at both ends and strongest in the middle.
        AddThinningInk(sprites, "hud_band", 0, 0.56, 0.6, 0.56, 0);
    }

    /// <summary>Ink that thins out from left to right as the strengths say, held by two gold hairlines.</summary>
    private static void AddThinningInk(SpriteSet sprites, string name, params double[] strengths) =>
        sprites.Add(name, 256, 24, new(0, 2, 0, 2), canvas =>
        {
            // The gold follows the ink at 0.8 of its strength, so 0.6 becomes 0.48 and a clear end
            // has no visible line. The top and bottom borders of 2 keep both lines one pixel high.
            SKShader hairline = Across(0, 256, [.. strengths.Select(strength => Gold300.Fade(strength * 0.8))]);
            canvas.Fill(Box(0, 0, 256, 24), Across(0, 256, [.. strengths.Select(strength => Ink900.Fade(strength))]));
            canvas.Fill(Box(0, 0, 256, 1), hairline);
            canvas.Fill(Box(0, 23, 256, 1), hairline);
        });

    /// <summary>
    /// The tail points left, with its tip at 1, 13 and its root between 12 and 21. The left border
    /// of 18 and top border of 24 enclose it, so it keeps its shape and its distance from the top.
    /// </summary>
    private static void AddBubble(SpriteSet sprites, string name, SKColor face, SKColor edge) =>
        sprites.Add(name, 56, 40, new(18, 24, 12, 10), canvas =>
            canvas.Plate("M14 1H49Q55 1 55 7V33Q55 39 49 39H14Q8 39 8 33V21L1 13L8 12V7Q8 1 14 1Z", face, edge));

    // In two pieces, since a tail in the middle would be stretched with the plate.
    private static void AddTalkBubble(SpriteSet sprites)
    {
        sprites.Add("talk_plate", 40, 36, 14, canvas =>
            canvas.Plate("M8 4.5H32Q39.5 4.5 39.5 12V24Q39.5 31.5 32 31.5H8Q0.5 31.5 0.5 24V12Q0.5 4.5 8 4.5Z", Paper50, Bronze600));
        sprites.Add("talk_tail", 14, 9, canvas =>
        {
            canvas.Plate("M1 1.5L7 8L13 1.5Z", Paper50, Bronze600);
            // Painted after the outlined tail, this strip wipes out the line along its top, so
            // that the tail can join the plate without a seam.
            canvas.Fill(Box(1.8, 0, 10.4, 2.2), Paper50);
        });
    }

    private static void Mount(SKCanvas canvas, SKRect box)
    {
        // Insetting by 0.75, half the edge's width of 1.5, keeps the gilding inside the box.
        SKRect edge = Inset(box, 0.75);
        canvas.Plate(Scooped(edge, 10), Ink700, Slant(box, Gold300, Bronze600, Gold500), 1.5);
        canvas.Stroke(Scooped(Inset(edge, 3.5), 9), Gold500.Fade(0.35), 1);
    }

    private static void Paper(SKCanvas canvas, SKRect box)
    {
        // The gradient is confined to the part that stretches. In win_main the sheet runs from 52
        // to 135, so the shading runs from 84 to 104, exactly between the borders; the corners
        // stay flat in colour and the shading spreads over the window's full height.
        canvas.Fill(box, Down(box.Top + 32, box.Bottom - 31, Hex(0xF4EDDD), Hex(0xEBE1CB)));
        // The stroke is centred one pixel outside the sheet and clipped to it, leaving a soft
        // shade along the inner rim and none on the mount.
        using (canvas.Inside(box)) canvas.Stroke(Inset(box, -1), Bronze600.Fade(0.45), 5, blur: 3);
    }
}
