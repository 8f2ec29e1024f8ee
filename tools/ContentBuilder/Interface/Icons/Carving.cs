/*
 * Renders stacked outlines as a shaded relief, computed pixel by pixel. Paint brings the outlines
 * to device pixels, lays down the shadows, then gives each layer a dark rim and the image made by
 * Relief. Relief takes heights from blurred masks of the outline and asks the layer's Substance
 * for a colour at the resulting brightness. Layer order matters: the first is the body at full
 * depth, later ones are flatter trim on top.
 */
using System.Runtime.InteropServices;
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// What a carving is made of: five colours from deepest shadow to highlight, its gloss and its cloudiness.
/// </summary>
internal sealed record Substance(SKColor[] Ramp, double Gloss, double Cloud)
{
    public static Substance From(Recipe recipe) => recipe.Words("ramp") is { Length: 5 } ramp
        ? new([.. ramp.Select(recipe.ParseColor)], recipe.Number("gloss", 0), recipe.Number("cloud", 0))
        : throw recipe.Error("a ramp has five colours");

    /// <summary>
    /// Shifts the ramp up one step and repeats the highlight, so that it keeps five colours.
    /// </summary>
    public Substance Lighter => this with { Ramp = [Ramp[1], Ramp[2], Ramp[3], Ramp[4], Ramp[4]], Cloud = 0 };

    public SKColor Shade(double brightness)
    {
        // Stopping short of 1 keeps the second index in range: 0.5 gives step 2, exactly Ramp[2],
        // and 1 gives 3.996, nearly Ramp[4].
        double step = Math.Clamp(brightness, 0, 0.999) * (Ramp.Length - 1);
        return Ramp[(int)step].Mix(Ramp[(int)step + 1], step % 1);
    }
}

/// <summary>Outlines laid over one another and lit like a small relief.</summary>
internal sealed class Carving(IReadOnlyList<(Shape Outline, Substance Substance)> layers)
{
    private const double TrimDepth = 0.6;

    /// <summary>
    /// Draws the carving in a square of <paramref name="size"/> at the origin, of which it spans a share.
    /// </summary>
    public void Paint(SKCanvas canvas, double size, double share, double degrees = 0)
    {
        // At size 60, scale 2 and share 0.84 this gives 120 pixels, a margin of 9.6 and outlines
        // enlarged 4.2 times.
        int pixels = (int)Math.Round(size * canvas.TotalMatrix.ScaleX);
        double margin = pixels * (1 - share) / 2;
        Shape[] shapes = [.. layers.Select(
            layer => layer.Outline.Turned(degrees, 12, 12).Placed(margin, margin, pixels * share / Outlines.Size))];

        using var inPixels = canvas.At(0, 0, size / pixels);
        // All shadows come before the first relief, so no layer casts one onto the layers below
        // it.
        foreach (Shape shape in shapes) canvas.Fill(shape, Ink900.Fade(0.8), blur: pixels * 0.022);
        foreach ((int index, Shape shape) in shapes.Index())
        {
            Substance substance = layers[index].Substance;
            bool isBody = index == 0;
            canvas.Stroke(shape, substance.Ramp[0].Fade(isBody ? 1 : 0.75), pixels * (isBody ? 0.035 : 0.016));
            using SKImage relief = Relief(shape, substance, pixels, isBody ? 1 : TrimDepth);
            canvas.DrawImage(relief, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
        }
    }

    /// <summary>The blurred outline is a height map; its slope towards the top left picks the colour.</summary>
    private static SKImage Relief(Shape shape, Substance substance, int size, double depth)
    {
        byte[] cover = Mask(shape, size, 0);
        byte[] bevel = Mask(shape, size, size * 0.012);
        byte[] dome = Mask(shape, size, size * 0.035);
        double Height(int at) => (bevel[at] * (0.65 - 0.3 * depth) + dome[at] * 0.65 * depth) / 255 * size * 0.055;

        var colors = new SKColor[size * size];
        // Leaves out the first and last row, because Height is read one pixel to each side and one
        // row up and down.
        for (int at = size + 1; at < colors.Length - size - 1; at++)
        {
            if (cover[at] == 0) continue;

            double x = (double)(at % size) / size;
            double y = (double)(at / size) / size;
            double slopeX = Height(at + 1) - Height(at - 1);
            double slopeY = Height(at + size) - Height(at - size);
            // A flat spot gets 0.6, which the next line turns into 0.5, the middle of the ramp,
            // plus up to 0.17 at the top or less at the bottom.
            double light = (slopeX * 0.5 + slopeY * 0.62 + 0.6) / Math.Sqrt(slopeX * slopeX + slopeY * slopeY + 1);
            double brightness = 0.5 + (light - 0.6) * 0.72 + (0.5 - y) * 0.34;
            if (substance.Cloud > 0) brightness += (Grain.Rough(x * 7, y * 9, 12, octaves: 3) - 0.5) * substance.Cloud;

            // The high power keeps gloss to slopes facing the light: a flat spot yields 0.6^14,
            // below 0.001. Max stops negative light from turning positive under the even power.
            double glint = Math.Pow(Math.Max(0, light), 14) * substance.Gloss * 0.55;
            colors[at] = substance.Shade(brightness).Mix(substance.Ramp[^1], glint).WithAlpha(cover[at]);
        }
        // An SKColor lies in little-endian memory as blue, green, red, alpha, and WithAlpha
        // doesn't premultiply.
        var format = new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul);
        return SKImage.FromPixelCopy(format, MemoryMarshal.AsBytes(colors.AsSpan()));
    }

    private static byte[] Mask(Shape shape, int size, double blur)
    {
        // Alpha8 takes one byte per pixel without row padding, so Relief can index the bytes as y
        // * size + x.
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Alpha8));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Fill(shape, White, blur);
        return bitmap.Bytes;
    }
}
