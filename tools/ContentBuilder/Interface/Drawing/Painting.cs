using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>The few strokes that every drawing uses.</summary>
internal static class Painting
{
    public static SKSurface NewSurface(int width, int height) =>
        SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

    public static byte[] ToPng(this SKImage image)
    {
        using SKPixmap pixels = image.PeekPixels();
        using SKData file = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 4))!;
        return file.ToArray();
    }

    public static void Fill(this SKCanvas canvas, Shape shape, Wash wash, double blur = 0)
    {
        using SKPaint paint = NewPaint(wash, blur);
        canvas.DrawPath(shape.Path, paint);
    }

    public static void Stroke(this SKCanvas canvas, Shape shape, Wash wash, double width, double blur = 0)
    {
        using SKPaint paint = NewPaint(wash, blur);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = (float)width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(shape.Path, paint);
    }

    /// <summary>Fills a shape and draws a line along its edge.</summary>
    public static void Plate(this SKCanvas canvas, Shape shape, Wash face, Wash edge, double edgeWidth = 1)
    {
        canvas.Fill(shape, face);
        canvas.Stroke(shape, edge, edgeWidth);
    }

    /// <summary>Fills a shape over a contour, which keeps thin shapes whole.</summary>
    public static void Emblem(this SKCanvas canvas, Shape shape, Wash face, Wash contour, double contourWidth)
    {
        canvas.Stroke(shape, contour, contourWidth);
        canvas.Fill(shape, face);
    }

    /// <summary>
    /// Light that fades to nothing at the radius; <paramref name="flatness"/> below 1 squeezes it into a band.
    /// </summary>
    public static void Glow(this SKCanvas canvas, double x, double y, double radius, SKColor color, double flatness = 1)
    {
        double strength = color.Alpha / 255.0;
        SKColor[] falloff = [color, color.Fade(strength * 0.62), color.Fade(strength * 0.27), color.Fade(strength * 0.07), color.Fade(0)];
        using (canvas.At(x, y))
        {
            canvas.Scale(1, (float)flatness);
            canvas.Fill(Shapes.Circle(0, 0, radius), Shapes.Radial(0, 0, radius, falloff));
        }
    }

    /// <summary>Keeps what is drawn inside a shape until the result is disposed.</summary>
    public static SKAutoCanvasRestore Inside(this SKCanvas canvas, Shape shape)
    {
        var restore = new SKAutoCanvasRestore(canvas);
        canvas.ClipPath(shape.Path, antialias: true);
        return restore;
    }

    /// <summary>Moves the origin and scales until the result is disposed.</summary>
    public static SKAutoCanvasRestore At(this SKCanvas canvas, double x, double y, double scale = 1, bool mirrored = false)
    {
        var restore = new SKAutoCanvasRestore(canvas);
        canvas.Translate((float)x, (float)y);
        canvas.Scale((float)(mirrored ? -scale : scale), (float)scale);
        return restore;
    }

    private static SKPaint NewPaint(Wash wash, double blur) => new()
    {
        IsAntialias = true,
        Color = wash.Color,
        Shader = wash.Shader,
        MaskFilter = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, (float)blur) : null,
    };
}
