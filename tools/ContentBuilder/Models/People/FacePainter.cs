/*
 * Paints the flat picture of a face from the settings in a Look. Paint sets up a space 512 units
 * wide with its origin at the top middle, and the other methods draw in it on the painter's shared
 * canvas, so the order of calls decides what covers what. The eyes come first because they also
 * lay the skin over all that is there; nose, mouth and mark follow. Within an eye, the lid or
 * eyeball is drawn in a mirrored space that the brow shares.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Large eyes under a dark lid, fine brows, a small mouth: readable at 26 pixels and pretty at 400. The
/// face is 512 wide.
/// </summary>
internal sealed class FacePainter(Painter painter, Look look)
{
    /// <summary>
    /// Mixed from the skin, so that shadows, creases and nose follow any skin colour in the recipe.
    /// </summary>
    private readonly uint _shade = Rgb.Mix(look.Skin, 0xd8705c, .4f);
    private readonly uint _ink = Rgb.Mix(look.Hair, 0x28121a, .85f);

    /// <summary>
    /// The eyes are painted a second time, shut, this share of the face higher up, where the hair hides them.
    /// </summary>
    public const float ShutEyesAbove = 240 / 512f;

    /// <summary>
    /// The scale and the origin set here are still on the canvas at the return.
    /// </summary>
    public void Paint(float width)
    {
        var canvas = painter.Canvas;
        canvas.Scale(width / 512);
        canvas.Translate(256, 0);
        PaintEyes(shut: look.Eyes is Eyes.Smiling or Eyes.Old);

        canvas.Save();
        // The clip is set before the shift, so it is in face units. It confines the skin fill of
        // the second PaintEyes, which would otherwise wipe out the open eyes. The eye centre at
        // 303 lands at 303 - 240 = 63, inside the band.
        canvas.ClipRect(new(-220, -4, 220, 122));
        canvas.Translate(0, -ShutEyesAbove * 512);
        PaintEyes(shut: true);
        canvas.Restore();

        canvas.DrawOval(0, 366, 9, 4, painter.Fill(_shade, .9f, blur: 2.5f));
        if (!look.Female) painter.Draw("M 9 318 Q 9 345 13 360", painter.Stroke(_shade, 4, .5f, blur: 2.5f));
        canvas.DrawOval(0, 350, 4, 7, painter.Fill(Rgb.White, .5f, blur: 3));
        PaintMouth();
        // Last, because PaintMark moves and turns the canvas without restoring it.
        if (look.Mark != 0) PaintMark();
    }

    private void PaintEyes(bool shut)
    {
        var canvas = painter.Canvas;
        canvas.DrawPaint(painter.Fill(look.Skin));
        // The soft shadow of the fringe on the forehead; the Elder hairdo has no fringe.
        if (look.Hairdo != Hairdo.Elder) canvas.DrawOval(0, 110, 300, 110, painter.Fill(_shade, .55f, blur: 14));

        foreach (int side in (int[])[-1, 1])
        {
            canvas.DrawOval(side * 128, 358, 44, 20, painter.Fill(0xff7a80, look.Female ? .34f : .13f, blur: 14));
            canvas.Save();
            canvas.Translate(side * 101, 303);
            // The negative scale mirrors the right eye, so one set of paths serves both.
            canvas.Scale(side * 1.22f, 1.08f);
            if (shut) PaintShutEye();
            else PaintEye(side);
            PaintBrow();
            canvas.Restore();
        }
    }

    private void PaintShutEye()
    {
        // The curve passes its middle at 4 + arch / 2: a smiling lid bends up to -6, any other
        // sags to 19.
        int arch = look.Eyes is Eyes.Smiling or Eyes.Old ? -20 : 30;
        painter.Draw($"M -38 10 Q 0 {arch - 6} 44 6 Q 0 {arch + 7} -38 10 Z", painter.Fill(_ink));
        painter.Draw($"M -38 10 Q 0 {arch} 44 6", painter.Stroke(_ink, 4));
        if (look.Eyes == Eyes.Old)
            painter.Draw("M -22 24 Q 6 32 34 20 M 50 4 L 64 -2 M 50 14 L 64 18", painter.Stroke(_shade, 3));
    }

    /// <summary>In the eye's own space, +x is towards the temple.</summary>
    private void PaintEye(int side)
    {
        var canvas = painter.Canvas;
        float open = (look.Female ? 36 : 23) - (look.Eyes == Eyes.Keen ? 3 : 0);
        float corner = look.Eyes switch { Eyes.Keen => -11, Eyes.Gentle => 2, _ => -5 };
        // The same upper edge serves the white, the clip and the lid line, so they meet without
        // gaps.
        string upper = $"M -43 8 C -30 {-open * 1.05f} 24 {-open * 1.2f} 45 {corner}";
        string white = $"{upper} C 36 {open * .85f} -22 {open * 1.05f} -43 8 Z";
        canvas.DrawOval(12, -open * .7f, 44, 16, painter.Fill(look.Female ? 0xf07078 : _shade, .4f, blur: 8));
        painter.Draw(white, painter.Fill(0xfcf8fa));

        canvas.Save();
        // The iris is taller than the opening: a woman's runs from -34 to 30 while her lids pass
        // near -30 and 26, so the clip lets both lids cut it.
        canvas.ClipPath(painter.Path(white), antialias: true);
        float iris = look.Female ? 32 : 24;
        uint dark = Rgb.Mix(look.Iris, 0x140a1c, .75f);
        uint light = Rgb.Mix(look.Iris, Rgb.White, .5f);
        canvas.DrawOval(
            -2, -2, iris * .82f, iris, painter.Gradient(new(0, -iris), new(0, iris), dark, dark, look.Iris, light));
        canvas.DrawOval(-2, -2, iris * .82f, iris, painter.Stroke(dark, 3));
        canvas.DrawOval(-2, -4, 10, 14, painter.Fill(0x1a1020));
        canvas.DrawOval(-2, iris * .55f, 13, 6, painter.Fill(light, .8f, blur: 2));
        painter.Draw(upper, painter.Stroke(0x503060, 18, .3f, blur: 3));
        // Multiplying by the side undoes the mirroring, so the large light falls left of the pupil
        // in both eyes, and the small one right.
        canvas.DrawOval(-2 - side * 10, -12, 7, 8, painter.Fill(Rgb.White));
        canvas.DrawCircle(-2 + side * 11, 10, 3.2f, painter.Fill(Rgb.White, .9f));
        canvas.Restore();

        float wing = look.Female ? 15 : 8;
        painter.Draw($"{upper} l {wing} {-wing * .6f} l -9 0 C 28 {-open * 1.55f} -32 {-open * 1.35f} -43 8 Z", painter.Fill(_ink));
        painter.Draw(upper, painter.Stroke(_ink, 3.5f));
        painter.Draw($"M 4 {open * .74f} Q 34 {open * .55f} 45 {corner}", painter.Stroke(_ink, 2.4f, .6f));
        painter.Draw($"M -28 {-open * 1.02f} Q 4 {-open * 1.5f} 36 {-open * 1.02f}", painter.Stroke(Rgb.Scale(_shade, .8f), 2, .7f));
    }

    private void PaintBrow()
    {
        // Old is tested first and holds for both sexes; the last arm takes men with other eyes.
        string brow = (look.Female, look.Eyes) switch
        {
            (_, Eyes.Old) => "M -30 -84 Q 10 -92 50 -82 Q 10 -88 -30 -84 Z",
            (true, Eyes.Keen) => "M -38 -50 Q 16 -72 54 -62 Q 16 -64 -38 -45 Z",
            (true, _) => "M -36 -60 Q 12 -76 54 -54 Q 12 -68 -36 -55 Z",
            (false, Eyes.Keen) => "M -46 -38 L 26 -60 L 60 -55 L 26 -46 L -44 -25 Z",
            _ => "M -44 -46 Q 16 -62 58 -48 Q 16 -47 -44 -33 Z",
        };
        painter.Draw(brow, painter.Fill(Rgb.Mix(look.Hair, _ink, .45f), .92f));
    }

    private void PaintMouth()
    {
        painter.Canvas.Save();
        painter.Canvas.Translate(0, look.Female ? 404 : 410);
        if (look.Female)
            painter.Draw("M -21 -3 Q -8 -7 0 -3 Q 8 -7 21 -3 Q 0 17 -21 -3 Z", painter.Fill(0xee7880, .9f, blur: 1));
        else painter.Canvas.DrawOval(0, 8, 13, 3.5f, painter.Fill(_shade, .7f, blur: 2));

        // The middle of the line lies at (smile - 5) / 2 and the corners at -5: 2 for a calm
        // woman, only -2 for a keen man.
        float smile = (look.Eyes == Eyes.Keen ? 5 : 9) - (look.Female ? 0 : 4);
        float half = look.Female ? 25 : 30;
        painter.Draw($"M {-half} -5 Q 0 {smile} {half} -5", painter.Stroke(0x8a3840, 2.8f, .9f));
        painter.Canvas.Restore();
    }

    private void PaintMark()
    {
        painter.Canvas.Translate(0, 232);
        painter.Canvas.RotateDegrees(-80);
        for (int petal = 0; petal < 3; petal++)
        {
            // Turning 40 degrees before each petal from -80 gives -40, 0 and 40; the upright one
            // is longest.
            painter.Canvas.RotateDegrees(40);
            painter.Draw($"M 0 0 Q 9 -12 0 {(petal == 1 ? -32 : -24)} Q -9 -12 0 0 Z", painter.Fill(look.Mark));
        }
    }
}
