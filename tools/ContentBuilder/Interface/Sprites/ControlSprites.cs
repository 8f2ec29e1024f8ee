/*
 * Registers the sprites for controls, each as a name, a pixel size and a drawing lambda. AddTo is
 * the entry point and passes colours to small helpers, so that variants of one control share a
 * shape and differ only in paint or knob position. Sprites that must stretch also give a border,
 * in the order left, top, right, bottom, whose strips have to contain the corners and other
 * details that should keep their shape. All coordinates are pixels of the unscaled sprite.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>Everything the player operates: buttons, tabs, toggles, fields and bars.</summary>
internal static class ControlSprites
{
    public static void AddTo(SpriteSet sprites)
    {
        AddButton(sprites, "btn_jade", Jade500, Jade700, Jade200);
        AddButton(sprites, "btn_bronze", Hex(0xA9814A), Hex(0x6E4F29), Gold200);
        AddButton(sprites, "btn_red", Hex(0xD0553F), Red700, Hex(0xFFC9B0));
        AddButton(sprites, "btn_rose", Hex(0xCF6584), Hex(0x963050), Hex(0xFFD9E2));
        AddButton(sprites, "btn_grey", Hex(0x8E8C84), Hex(0x66645E), Hex(0xD8D5CB));
        AddButton(sprites, "btn_gold", Hex(0xF3DDA2), Hex(0xCFA45A), White);
        AddButton(sprites, "btn_pale", Hex(0xE3F0E2), Hex(0xA9CDB6), White);
        AddRoundButton(sprites, "btn_close", "M12.5 12.5L23.5 23.5M23.5 12.5L12.5 23.5", Ink600, Ink800);
        AddRoundButton(sprites, "btn_plus", "M18 11V25M11 18H25", Jade500, Jade700);
        AddRoundButton(sprites, "btn_minus", "M11 18H25", Jade500, Jade700);
        AddRoundButton(sprites, "btn_previous", "M20.5 11.5L14 18L20.5 24.5", Ink600, Ink800);
        AddRoundButton(sprites, "btn_next", "M15.5 11.5L22 18L15.5 24.5", Ink600, Ink800);
        AddTablet(sprites, "btn_line", Paper50, Bronze600);
        // This gradient is set in sprite coordinates, 0 to 40, so it must follow the tablet's
        // height if that changes.
        AddTablet(sprites, "tab_on", Down(0, 40, Jade600, Jade700), Gold500);
        AddTablet(sprites, "tab_off", Paper50.Fade(0.75), Bronze600.Fade(0.45));
        AddToggles(sprites);
        AddFields(sprites);
        AddBars(sprites);
    }

    /// <summary>
    /// Adds a raised button and its pressed twin under the same name with _down. Both share size
    /// and border, so swapping one for the other leaves the layout alone.
    /// </summary>
    private static void AddButton(SpriteSet sprites, string name, SKColor top, SKColor bottom, SKColor shine)
    {
        // On a 64 by 48 sprite this leaves a stretchable middle of 28 by 10. The bottom strip is
        // the deepest.
        var border = new SliceBorder(18, 18, 18, 20);
        sprites.Add(name, 64, 48, border, canvas =>
        {
            // The blurred shadow lies 2 pixels lower than the face and must be painted first, so
            // that only its lower rim shows.
            canvas.Fill(Scooped(Box(1, 3, 62, 44), 7), Ink900.Fade(0.45), blur: 1.1);
            ButtonFace(canvas, Box(1, 1, 62, 44), top, bottom, shine.Fade(0.5));
        });
        // Pressed, the face sinks by 1.5 pixels, loses its shadow and most of its shine, and
        // darkens more at the top than at the bottom.
        sprites.Add($"{name}_down", 64, 48, border, canvas =>
            ButtonFace(canvas, Box(1, 2.5, 62, 44), top.Darker(0.32), bottom.Darker(0.2), shine.Fade(0.18)));
    }

    /// <summary>
    /// Only the outlines follow the box. The gradients are fixed to the sprite, so the pressed face
    /// slides slightly against its own shading.
    /// </summary>
    private static void ButtonFace(SKCanvas canvas, SKRect box, SKColor top, SKColor bottom, SKColor shine)
    {
        canvas.Plate(Scooped(box, 7), Down(2, 45, top, bottom), Down(0, 46, Gold200, Bronze600), 1.4);
        canvas.Stroke(Scooped(Inset(box, 3), 6), Down(4, 42, shine, shine.Fade(0.1)), 1);
    }

    /// <summary>
    /// The sign is path data in the 36 by 36 space, centred on 18, 18; the plus, for example,
    /// crosses exactly there. It is stroked last to lie over the plate and the faint inner ring. No
    /// border is given, as the disc would distort if sliced.
    /// </summary>
    private static void AddRoundButton(SpriteSet sprites, string name, string sign, SKColor top, SKColor bottom) =>
        sprites.Add(name, 36, 36, canvas =>
        {
            canvas.Plate(Circle(18, 18, 16), Down(2, 34, top, bottom), Down(2, 34, Gold200, Bronze600), 1.8);
            canvas.Stroke(Circle(18, 18, 13.2), Gold100.Fade(0.25), 1);
            canvas.Stroke(sign, Gold100, 2.6);
        });

    /// <summary>
    /// Face is a Wash, so it takes either a plain colour or a gradient. The outline box is inset by
    /// 0.75 to keep the 1.2 wide edge within the sprite. The border of 16 leaves a middle of 32 by
    /// 8.
    /// </summary>
    private static void AddTablet(SpriteSet sprites, string name, Wash face, SKColor edge) =>
        sprites.Add(name, 64, 40, 16, canvas => canvas.Plate(Scooped(Box(0.75, 0.75, 62.5, 38.5), 6), face, edge, 1.2));

    /// <summary>
    /// Each off and on pair has the same size and outer shape, so changing state does not shift
    /// anything around it.
    /// </summary>
    private static void AddToggles(SpriteSet sprites)
    {
        sprites.Add("check", 26, 26, canvas => canvas.Plate(Rounded(Box(2, 2, 22, 22), 3), Paper50, Bronze600, 1.4));
        sprites.Add("check_on", 26, 26, canvas =>
        {
            canvas.Plate(Rounded(Box(2, 2, 22, 22), 3), Jade600, Jade800, 1.4);
            canvas.Stroke("M7 13L11.5 17.5L19.5 8", Gold100, 2.8);
        });
        sprites.Add("radio", 26, 26, canvas => canvas.Plate(Circle(13, 13, 10.5), Paper50, Bronze600, 1.6));
        sprites.Add("radio_on", 26, 26, canvas =>
        {
            canvas.Plate(Circle(13, 13, 10.5), Paper50, Jade600, 1.6);
            canvas.Fill(Circle(13, 13, 6), Jade600);
        });
        AddSwitch(sprites, "switch", Hex(0x9C9282), knobX: 13);
        AddSwitch(sprites, "switch_on", Jade600, knobX: 39);
    }

    /// <summary>
    /// The two knob positions, 13 and 39, mirror each other about the centre at 26. With a radius
    /// of 9 the knob spans 4 to 22 or 30 to 48, leaving 3 pixels to the track's end either way.
    /// </summary>
    private static void AddSwitch(SpriteSet sprites, string name, SKColor track, double knobX) =>
        sprites.Add(name, 52, 26, canvas =>
        {
            canvas.Plate(Rounded(Box(1, 2, 50, 22), 11), track, track.Darker(0.4));
            canvas.Plate(Circle(knobX, 13, 9), Down(4, 22, Paper50, Paper300), Bronze600);
        });

    private static void AddFields(SpriteSet sprites)
    {
        sprites.Add("input", 48, 40, 12, canvas =>
        {
            canvas.Plate(Rounded(Box(0.5, 0.5, 47, 39), 4), Paper50, Paper400);
            // A shade fading out over 3 pixels makes the field look sunken. It starts at x 3 and
            // ends at 45 to stay off the rounded corners.
            canvas.Fill(Box(3, 1, 42, 3), Down(1, 4, Bronze600.Fade(0.3), Bronze600.Fade(0)));
        });
        sprites.Add("arrow", 16, 12, canvas => canvas.Fill("M2 2H14L8 10Z", White));
        sprites.Add("slider_knob", 30, 30, canvas =>
        {
            canvas.Fill(Circle(15, 16, 12), Ink900.Fade(0.4), blur: 1.2);
            canvas.Plate(Circle(15, 15, 12), Down(3, 27, Hex(0x63B296), Jade700), Gold300, 1.8);
            canvas.Fill(Oval(15, 9.5, 6, 3), White.Fade(0.35));
        });
        // Only the top and bottom have fixed strips, which protect the rounded ends when the rail
        // grows in height; the knob below needs 8 pixels because its ends are rounder.
        sprites.Add("scroll", 8, 32, new(0, 6, 0, 6), canvas => canvas.Fill(Rounded(Box(2, 0, 4, 32), 2), Bronze600.Fade(0.25)));
        sprites.Add(
            "scroll_knob", 8, 32, new(0, 8, 0, 8), canvas => canvas.Fill(Rounded(Box(0, 0, 8, 32), 4), Across(0, 8, Jade500, Jade700)));
    }

    private static void AddBars(SpriteSet sprites)
    {
        AddTrack(sprites, "bar", Ink900.Fade(0.8), Gold500);
        AddTrack(sprites, "bar_paper", Down(0, 14, Hex(0xBFAE8C), Hex(0xD8CAAC)), Bronze600);
        AddFilling(sprites, "bar_jade", Hex(0x7FD1AE), Jade600);
        AddFilling(sprites, "bar_red", Hex(0xF2856A), Hex(0xB03524));
        AddFilling(sprites, "bar_blue", Hex(0x86C6E8), Blue500);
        AddFilling(sprites, "bar_gold", Gold200, Hex(0xB98A3E));
        AddFilling(sprites, "bar_violet", Hex(0xD3A5EE), Hex(0x7E48A8));
        AddNode(sprites, "node", Paper100, Paper300, Bronze600);
        AddNode(sprites, "node_next", Gold100, Gold500, Bronze800);
        AddNode(sprites, "node_on", Jade400, Jade700, Gold200);
    }

    /// <summary>
    /// The radius of 6.5 is half the plate's height, giving fully round ends. They reach 7 pixels
    /// in, so the side borders of 9 hold them whole.
    /// </summary>
    private static void AddTrack(SpriteSet sprites, string name, Wash face, SKColor edge) =>
        sprites.Add(name, 32, 14, new(9, 6, 9, 6), canvas => canvas.Plate(Rounded(Box(0.5, 0.5, 31, 13), 6.5), face, edge.Fade(0.55)));

    /// <summary>
    /// At 10 pixels a filling is 4 lower than its track. The side borders of 6 cover the end radius
    /// of 5, and the pale streak is painted second to lie on top.
    /// </summary>
    private static void AddFilling(SpriteSet sprites, string name, SKColor top, SKColor bottom) =>
        sprites.Add(name, 24, 10, new(6, 4, 6, 4), canvas =>
        {
            canvas.Fill(Rounded(Box(0, 0, 24, 10), 5), Down(0, 10, top, bottom));
            canvas.Fill(Rounded(Box(2, 1.2, 20, 2.4), 1.2), White.Fade(0.42));
        });

    /// <summary>
    /// The diamond reaches from 1.5 to 20.5, which leaves room for the edge around its points
    /// within 22 pixels.
    /// </summary>
    private static void AddNode(SpriteSet sprites, string name, SKColor top, SKColor bottom, SKColor edge) =>
        sprites.Add(
            name, 22, 22, canvas => canvas.Plate(Diamond(11, 11, 9.5, 9.5), Down(1, 21, top, bottom), edge, 1.6));
}
