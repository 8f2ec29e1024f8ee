/*
 * Paints hair in two passes, so that a head can be drawn between them: PaintBehind lays down the
 * mass at the back, PaintInFront the fringe, side strands and headgear. Both choose SVG paths by
 * style and fill them through Lock, which runs a gradient from Sheen down to Color. The paths are
 * absolute coordinates centred on x = 50, so a change to one often has to be matched in the paths
 * that meet it.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// A new style takes the fallback outlines of both hair switches, but gets no headgear until
/// PaintHeadgear has a case for it.
/// </summary>
internal enum HairStyle { Topknot, Long, Buns, Hood, Elder, Wild, Ponytail, Hat, Cap }

/// <summary>Hair and headgear of a portrait, in the portrait's 100 by 100 units.</summary>
internal sealed record Hairdo(HairStyle Style, SKColor Color, SKColor Cloth)
{
    /// <summary>
    /// Derived from the hair colour, 36 percent of the way to a blue grey, so that dark and light
    /// hair both shine in their own tone.
    /// </summary>
    private SKColor Sheen => Color.Mix(Hex(0x8FA5BE), 0.36);

    public void PaintBehind(SKCanvas canvas)
    {
        // The tail goes first, so that the hair painted next covers its root.
        if (Style == HairStyle.Ponytail) Lock(canvas, "M48 16C52 0 80 2 81 30C82 50 78 62 88 82C70 74 72 50 68 30Z", 4, 60);
        // The fallback serves Long, Buns and Hood. Like Elder's, its outline runs down to y = 104,
        // past the edge at 100, so the hair has no visible lower end.
        string hair = Style switch
        {
            HairStyle.Topknot or HairStyle.Hat => "M29 42C27 18 73 18 71 42C73 58 72 70 69 78H31C28 70 27 58 29 42Z",
            HairStyle.Ponytail or HairStyle.Cap => "M30 42C27 18 73 18 70 42Q70 56 62 64H38Q30 56 30 42Z",
            HairStyle.Wild => "M25 44C18 14 82 14 75 44L84 58L76 60L82 76L71 74L68 86H32L29 74L18 76L24 60L16 58Z",
            HairStyle.Elder => "M30 42C28 18 72 18 70 42C75 62 76 84 80 104H20C24 84 25 62 30 42Z",
            _ => "M27 44C24 14 76 14 73 44C79 64 78 84 86 104H14C22 84 21 64 27 44Z",
        };
        Lock(canvas, hair, 18, 70);
        if (Style != HairStyle.Buns) return;

        // The two buns mirror each other about x = 50, but the highlight sits 3 units left of each
        // centre, so the light comes from the same side on both.
        foreach (double x in new[] { 28, 72 })
        {
            canvas.Fill(Circle(x, 23, 10), Radial(x - 3, 19, 13, Sheen, Color));
            canvas.Fill(Circle(x, 30, 3.6), Hex(0xD8433A));
        }
    }

    public void PaintInFront(SKCanvas canvas)
    {
        // The fallback serves Topknot, Hat and Cap, whose headgear then covers the top of this
        // fringe.
        string fringe = Style switch
        {
            HairStyle.Wild => "M30 52C22 20 42 15 50 15C60 15 78 20 70 52L66 38L62 44L57 34L51 42L46 34L40 43L37 36Z",
            HairStyle.Elder => "M32 46C28 22 44 18 50 18C56 18 72 22 68 46C66 36 60 30 50 29C40 30 34 36 32 46Z",
            HairStyle.Hood or HairStyle.Ponytail => "M30 54C25 20 42 16 50 16C58 16 75 20 70 54Q68 41 61 32C55 40 44 42 36 39Q32 45 30 54Z",
            HairStyle.Long or HairStyle.Buns => "M30 60C24 22 42 16 50 16C58 16 76 22 70 60C70 48 66 38 50 29C34 38 30 48 30 60Z",
            _ => "M31 50C27 22 42 17 50 17C58 17 73 22 69 50C68 42 65 36 58 31C52 33 44 33 40 33C35 37 32 43 31 50Z",
        };
        Lock(canvas, fringe, 14, 46);
        if (Style is HairStyle.Long or HairStyle.Buns or HairStyle.Hood)
        {
            // Drawn for the right side; mirroring about x = 50 takes 67 to 33 and so gives the
            // left one.
            Shape strand = "M69.5 44C72 58 67 72 70 92C64 84 64 58 67 42Z";
            Lock(canvas, strand, 30, 70);
            Lock(canvas, strand.Mirrored(50), 30, 70);
        }
        // Fine strands in the sheen colour lie over fringe and locks but under the headgear, which
        // must come last.
        canvas.Stroke("M38 24Q32 32 31.5 44M44 20Q36 26 34 34M62 24Q67 31 68 42", Sheen.Fade(0.55), 0.8);
        PaintHeadgear(canvas);
    }

    private void PaintHeadgear(SKCanvas canvas)
    {
        switch (Style)
        {
            case HairStyle.Topknot or HairStyle.Elder:
                Lock(canvas, "M42 19C40 4 60 4 58 19Z", 4, 18);
                canvas.Stroke("M34 15.5L66 14", Gold300, 1.5);
                canvas.Fill("M43 12Q50 7 57 12L57.5 19.5H42.5Z", Down(8, 20, Gold200, Hex(0xB07F35)));
                canvas.Fill(Circle(50, 14.8, 1.8), Jade500);
                break;
            case HairStyle.Long:
                Lock(canvas, "M38 19C36 6 64 6 62 19Z", 5, 20);
                canvas.Stroke("M60 15L76 12V22M60 17L79 17V27", Gold300, 1);
                foreach ((double x, double y) in new[] { (63, 16), (67, 20), (61, 21) })
                {
                    canvas.Emblem(Circle(x, y, 1), Gold100, Hex(0xF4A9B8), 4);
                }
                break;
            case HairStyle.Buns:
                canvas.Stroke("M34 32Q50 23 66 32", Gold300, 1.8);
                canvas.Fill(Circle(50, 28, 2.4), Red500);
                break;
            case HairStyle.Wild:
                canvas.Stroke("M31 37Q50 29 69 37", Hex(0x7E2A22), 4);
                canvas.Fill(Circle(50, 33, 2.6), Gold300);
                break;
            case HairStyle.Ponytail:
                canvas.Stroke("M49 15L57 17Q66 10 72 15M57 17Q70 20 76 34", Red500, 2.2);
                break;
            case HairStyle.Hat:
                canvas.Plate("M8 38Q34 24 50 8Q66 24 92 38Q50 44 8 38Z", Across(8, 92, Hexes(0xE6CB90, 0xC29E5E, 0x7E6034)), Bronze800, 0.8);
                canvas.Stroke("M50 8L24 39M50 8L41 41M50 8L59 41M50 8L76 39", Bronze800.Fade(0.4), 0.6);
                break;
            case HairStyle.Cap:
                canvas.Fill("M31 36L34 15Q50 6 66 15L69 36Q50 28 31 36Z", Down(8, 36, Cloth.Darker(0.2), Cloth.Darker(0.65)));
                canvas.Stroke("M31.5 34Q50 26 68.5 34", Gold500, 1.2);
                canvas.Emblem(Diamond(50, 23, 3, 4), Jade400, Gold300, 1.2);
                break;
            case HairStyle.Hood:
                // Opening ends at 29 56 without closing, and Hood carries on from there with a
                // curve instead of a move. Joined, they make one ring that leaves the face free;
                // alone, Opening is the gold hem. Its end point and Hood's start must therefore
                // stay in step.
                const string Opening = "M71 56C72 28 60 19 50 19C40 19 28 28 29 56";
                const string Hood = "C28 74 28 90 26 104H8C16 90 20 76 22 60C14 18 36 6 50 6C64 6 86 18 78 60C80 76 84 90 92 104H74Z";
                canvas.Fill(Opening + Hood, Down(6, 90, Cloth.Lighter(0.2), Cloth.Darker(0.3)));
                canvas.Stroke(Opening, Gold500, 1.2);
                break;
        }
    }

    /// <summary>
    /// The bounds of the gradient are given apart from the shape: above top the fill is plain
    /// Sheen, below bottom plain Color.
    /// </summary>
    private void Lock(SKCanvas canvas, Shape shape, double top, double bottom) => canvas.Fill(shape, Down(top, bottom, Sheen, Color));
}
