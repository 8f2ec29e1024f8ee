/*
 * Registers the frames, plates, rings and stick parts that surround icons, most of them at fixed
 * sizes with the parts centred by hand. AddTo walks the list of qualities and stores a plate, a
 * frame and a portrait ring for each, then adds the sprites that have no quality. The Add helpers
 * register one look under several names and colours, while the other private methods paint on a
 * canvas when the sprite is rendered. The thresholds at the top decide which ornaments a quality
 * gets, and the plate and the frame share them.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>What icons sit in. Things one has are scooped squares; things one does are round.</summary>
internal static class SlotSprites
{
    private const int Size = 68;
    /// <summary>
    /// Compared with a quality's position in the list, counted from 0. The From values add up:
    /// quality 5 has the inner line, the corners and the rays, but no crest. Pearl is matched
    /// exactly and only changes the metal.
    /// </summary>
    private const int InnerLineFrom = 2, CornersFrom = 4, RaysFrom = 5, CrestFrom = 6, Pearl = 7;

    /// <summary>
    /// Set in by 1.5, half the widest line drawn on it, so that the line of 3 in QualityFrame just
    /// reaches the border of the 68 box.
    /// </summary>
    private static readonly SKRect Edge = Box(1.5, 1.5, 65, 65);

    public static void AddTo(SpriteSet sprites)
    {
        // The painting functions run after this loop has ended; each keeps its own quality and
        // rim, because foreach makes new variables on each turn.
        foreach ((int quality, SKColor rim) in Quality.Index())
        {
            sprites.Add($"plate_q{quality}", Size, Size, canvas => QualityPlate(canvas, quality, rim));
            sprites.Add($"frame_q{quality}", Size, Size, canvas => QualityFrame(canvas, quality, rim));
            AddPortraitRing(
                sprites, $"head_ring_q{quality}", rim.Lighter(0.55), rim, rim.Lighter(0.3), rim.Darker(0.5));
        }
        AddPortraitRing(sprites, "head_ring", Gold200, Bronze600, Gold300, Bronze800);
        // Quality 0 is below each threshold, which leaves only the dark line and the metal.
        sprites.Add("frame_plain", Size, Size, canvas => QualityFrame(canvas, 0, Gold500));
        AddEmptySlot(sprites, "slot", Paper300.Fade(0.55), Paper400);
        AddEmptySlot(sprites, "slot_ink", Ink900.Fade(0.6), Bronze600);
        // The border of 20 keeps the scooped corners unstretched. The box starts at 6 to leave
        // room for the blurred line, which reaches 2.5 outwards before its blur.
        sprites.Add("slot_select", 80, 80, 20, canvas =>
        {
            canvas.Stroke(Scooped(Box(6, 6, 68, 68), 7), Hex(0xFFDF80), 5, blur: 2);
            canvas.Stroke(Scooped(Box(6, 6, 68, 68), 7), Hex(0xFFF6DA), 2.4);
        });
        sprites.Add("skill_ring", 96, 96, SkillRing);
        sprites.Add("orbit", 256, 256, canvas =>
        {
            canvas.Stroke(Circle(128, 128, 124), Gold300, 2);
            canvas.Stroke(Circle(128, 128, 117), Gold300.Fade(0.5), 1);
        });
        sprites.Add(
            "skill_empty", 88, 88, canvas => canvas.Fill(Circle(44, 44, 42), Radial(44, 36, 48, Ink600.Fade(0.7), Ink900.Fade(0.7))));
        sprites.Add("slot_shade", Size, Size, canvas => canvas.Fill(Scooped(Edge, 6), Ink900.Fade(0.66)));
        // Radius 42 ends under the metal of skill_ring, which covers 41.5 to 44.5 in a sprite of
        // the same size, so no gap shows between them.
        sprites.Add("cooldown", 96, 96, canvas => canvas.Fill(Circle(48, 48, 42), Ink900.Fade(0.66)));
        sprites.Add("progress_ring", 96, 96, canvas => canvas.Stroke(Circle(48, 48, 44), White, 6));
        AddFunctionRing(sprites, "fn_ring", Ink500, Ink800);
        AddFunctionRing(sprites, "fn_ring_festive", Hex(0xA8382C), Hex(0x561418));
        sprites.Add("stick_base", 176, 176, StickBase);
        sprites.Add("stick_knob", 80, 80, canvas =>
        {
            canvas.Fill(Circle(40, 41, 35), Ink900.Fade(0.5), blur: 2);
            canvas.Plate(Circle(40, 40, 35), Radial(34, 28, 48, Hex(0xB9DCCB, 0.92), Jade600.Fade(0.9)), Gold200, 1.8);
            canvas.Stroke(Circle(40, 40, 27), Paper50.Fade(0.35), 1);
        });
    }

    private static void AddFunctionRing(SpriteSet sprites, string name, SKColor middle, SKColor rim) => sprites.Add(name, 56, 56, canvas =>
    {
        // The centre of the face's gradient lies 8 above that of the circle, so the ring seems lit
        // from above. The outline's gradient runs from 2 to 54, the circle's top and bottom.
        canvas.Plate(Circle(28, 28, 26), Radial(28, 20, 32, middle.Fade(0.88), rim.Fade(0.88)), Down(2, 54, Gold300, Bronze600), 1.6);
        canvas.Stroke(Circle(28, 28, 23), Gold500.Fade(0.25), 1);
    });

    private static void AddEmptySlot(SpriteSet sprites, string name, SKColor face, SKColor edge) =>
        sprites.Add(name, Size, Size, canvas =>
        {
            canvas.Plate(Scooped(Box(1, 1, 66, 66), 6), face, edge);
            canvas.Stroke(Scooped(Box(5, 5, 58, 58), 5), edge.Fade(0.4), 1);
        });

    /// <summary>
    /// The colours in metal are spread along the slant in the order given. The middle is left
    /// unpainted for the portrait.
    /// </summary>
    private static void AddPortraitRing(SpriteSet sprites, string name, params SKColor[] metal) =>
        sprites.Add(name, 104, 104, canvas =>
        {
            // The soft dark line covers 43.5 to 49.5 and the metal 43.75 to 48.25, so the dark
            // shows mainly outside, as a shadow. The last line darkens the inner rim, next to the
            // portrait.
            canvas.Stroke(Circle(52, 52, 46.5), Ink900.Fade(0.55), 6, blur: 1.4);
            canvas.Stroke(Circle(52, 52, 46), Slant(Box(4, 4, 96, 96), metal), 4.5);
            canvas.Stroke(Circle(52, 52, 42.6), Ink900.Fade(0.85), 1.6);
        });

    private static void QualityPlate(SKCanvas canvas, int quality, SKColor rim)
    {
        // Held until the method returns, so that the square fills and the long rays below all keep
        // to the scooped outline.
        using var inside = canvas.Inside(Scooped(Edge, 6));
        canvas.Fill(Edge, Down(0, Size, Ink800.Mix(rim, 0.10), Ink700.Mix(rim, 0.42)));
        canvas.Fill(Edge, Radial(34, 62, 46, rim.Fade(0.6), rim.Fade(0)));
        if (quality < RaysFrom) return;

        // A thin triangle with its tip in the middle. It is 50 long, more than the 46 from the
        // middle to a corner of Edge, so rays turned towards the corners still reach them.
        Shape ray = "M34 34L29-16H39Z";
        // Twelve rays, at 8, 38 and so on to 338 degrees; starting at 8 keeps them off the upright
        // and level axes.
        for (int angle = 8; angle < 360; angle += 30)
        {
            canvas.Fill(ray.Turned(angle, 34, 34), Radial(34, 34, 44, rim.Fade(0.22), rim.Fade(0)));
        }
    }

    /// <summary>Ornament rises with the colour, so that quality can be told without seeing colours.</summary>
    private static void QualityFrame(SKCanvas canvas, int quality, SKColor rim)
    {
        SKColor light = rim.Lighter(0.45);
        SKColor dark = rim.Darker(0.35);
        SKColor[] metal = quality == Pearl
            ? Hexes(0xFFF7D8, 0xF2B8C6, 0xBFE4F2, 0xFFE9A8, 0xC79A4B)
            : [light, rim, dark, rim];
        // One wider than the metal painted over it, which leaves half a pixel of dark on either
        // side to set it off from its background.
        canvas.Stroke(Scooped(Edge, 6), Ink900.Fade(0.8), 3);
        canvas.Stroke(Scooped(Edge, 6), Slant(Edge, metal), 2);
        if (quality >= InnerLineFrom) canvas.Stroke(Scooped(Inset(Edge, 3.5), 5), rim.Fade(0.4), 1);
        if (quality >= CrestFrom) canvas.Emblem(Diamond(34, 4.7, 8, 3.7), light.Lighter(0.3), dark, 1.6);
        // Only the corners may follow this return. The crest has its own threshold and therefore
        // comes before it.
        if (quality < CornersFrom) return;

        foreach (Shape corner in InCorners(Inset(Edge, 5), "M10 0H0V10")) canvas.Stroke(corner, light, 1.6);
    }

    private static void SkillRing(SKCanvas canvas)
    {
        canvas.Stroke(Circle(48, 48, 43.5), Ink900.Fade(0.6), 5, blur: 1.3);
        // The sweep begins and ends with Gold500, since a different last colour would leave a hard
        // seam where the circle closes.
        canvas.Stroke(
            Circle(48, 48, 43), SKShader.CreateSweepGradient(new(48, 48), [Gold500, Gold200, Bronze600, Gold300, Bronze800, Gold500]), 3);
        canvas.Stroke(Circle(48, 48, 40.4), Ink900.Fade(0.7), 2);
        // The diamond is centred 43.5 above the middle, on the metal ring, and is turned to the
        // four diagonals.
        for (int angle = 45; angle < 360; angle += 90)
            canvas.Fill(Diamond(48, 4.5, 3.5, 4).Turned(angle, 48, 48), Gold200);
    }

    private static void StickBase(SKCanvas canvas)
    {
        canvas.Plate(
            Circle(88, 88, 84), Radial(88, 88, 84, Ink900.Fade(0.12), Ink900.Fade(0.42)), Gold200.Fade(0.55), 1.6);
        canvas.Stroke(Circle(88, 88, 62), Gold200.Fade(0.22), 1);
        // An arrowhead between y 9 and 18, which is 70 to 79 from the middle and so fits between
        // the inner ring at 62 and the rim at 84.
        Shape pointer = "M88 9L95 18L88 15L81 18Z";
        for (int angle = 0; angle < 360; angle += 90) canvas.Fill(pointer.Turned(angle, 88, 88), Gold200.Fade(0.75));
    }
}
