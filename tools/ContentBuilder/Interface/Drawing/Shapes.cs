/*
 * Makes the basic outlines and gradients for the Fill and Stroke calls of Painting. Straight-edged
 * and cornered outlines are traced with a Pen, ovals come from Skia's builder and the curl from
 * path data. The outlines are plain geometry without colour; the gradient methods return shaders
 * that convert to a Wash.
 */
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// The outlines and gradients that all drawings are made of. Units are interface pixels, y runs down.
/// </summary>
internal static class Shapes
{
    public static SKRect Box(double x, double y, double width, double height) =>
        new((float)x, (float)y, (float)(x + width), (float)(y + height));

    /// <summary>
    /// A negative amount grows the box, which AtlasPacker uses to cover its margins.
    /// </summary>
    public static SKRect Inset(SKRect box, double by) => SKRect.Inflate(box, (float)-by, (float)-by);

    /// <summary>
    /// The path stays open and encloses no area, so it is for stroking.
    /// </summary>
    public static Shape Line(double x0, double y0, double x1, double y1) => new Pen().Move(x0, y0).Line(x1, y1);

    public static Shape Circle(double x, double y, double radius) => Oval(x, y, radius, radius);

    public static Shape Oval(double x, double y, double radiusX, double radiusY)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(Box(x - radiusX, y - radiusY, radiusX * 2, radiusY * 2));
        // Detach hands the finished path over before the builder is disposed.
        return builder.Detach();
    }

    public static Shape Rounded(SKRect box, double radius) => Cornered(box, radius, bulging: true);

    /// <summary>The house shape: a rectangle whose corners are scooped out, as on old lacquer panels.</summary>
    public static Shape Scooped(SKRect box, double radius) => Cornered(box, radius, bulging: false);

    public static Shape Diamond(double x, double y, double radiusX, double radiusY) =>
        new Pen().Move(x, y - radiusY).Line(x + radiusX, y).Line(x, y + radiusY).Line(x - radiusX, y).Close();

    public static Shape Star(double x, double y, double outer, double inner, int points)
    {
        var pen = new Pen();
        // Corners alternate between the outer and inner radius, clockwise from the top: 5 points
        // make 10 corners, 36 degrees apart. The first Line on the fresh pen sets the starting
        // point.
        for (int i = 0; i < points * 2; i++)
        {
            double radius = i % 2 == 0 ? outer : inner;
            double angle = i * Math.PI / points;
            pen.Line(x + radius * Math.Sin(angle), y - radius * Math.Cos(angle));
        }
        return pen.Close();
    }

    /// <summary>A line that ends in a cloud curl; a negative length runs to the left.</summary>
    public static Shape Curl(double x, double y, double length, double radius)
    {
        // The curl is drawn for a radius of 1 and scaled up afterwards, so the tail is divided by
        // the radius first: length 60 and radius 10 give a tail of 6, which becomes 60 again. The
        // radius must not be zero.
        Shape curl = $"M{-Math.Abs(length) / radius} 0L0 0C1.5 0 1.5-1.9 0-1.9C-1.1-1.9-1-.55-.1-.6C.5-.65.35-1.25-.05-1.15";
        // The curl sits at the origin of the drawing, so moving it to x + length puts the free end
        // of the tail at x, for both directions.
        return (length < 0 ? curl.Mirrored(0) : curl).Placed(x + length, y, radius);
    }

    /// <summary>A shape drawn for the top left corner, repeated in all four corners of a box.</summary>
    public static IEnumerable<Shape> InCorners(SKRect box, Shape corner) =>
    [
        corner.Transformed(SKMatrix.CreateScaleTranslation(1, 1, box.Left, box.Top)),
        corner.Transformed(SKMatrix.CreateScaleTranslation(-1, 1, box.Right, box.Top)),
        corner.Transformed(SKMatrix.CreateScaleTranslation(1, -1, box.Left, box.Bottom)),
        corner.Transformed(SKMatrix.CreateScaleTranslation(-1, -1, box.Right, box.Bottom)),
    ];

    /// <summary>
    /// A box without width makes the gradient line upright, so colour changes with y alone.
    /// </summary>
    public static SKShader Down(double top, double bottom, params SKColor[] colors) =>
        Slant(Box(0, top, 0, bottom - top), colors);

    public static SKShader Across(double left, double right, params SKColor[] colors) =>
        Slant(Box(left, 0, right - left, 0), colors);

    /// <summary>
    /// Colours are spread evenly from the top left to the bottom right corner, and beyond those
    /// ends the outer colours continue.
    /// </summary>
    public static SKShader Slant(SKRect box, params SKColor[] colors) =>
        SKShader.CreateLinearGradient(
            new(box.Left, box.Top), new(box.Right, box.Bottom), colors, SKShaderTileMode.Clamp);

    /// <summary>
    /// The first colour is at the centre, and the last one fills everything beyond the radius.
    /// </summary>
    public static SKShader Radial(double x, double y, double radius, params SKColor[] colors) =>
        SKShader.CreateRadialGradient(new((float)x, (float)y), (float)radius, colors, SKShaderTileMode.Clamp);

    /// <summary>
    /// Runs clockwise from just right of the top left corner. Arcs that also turn clockwise bulge
    /// outwards; the other way round they are centred on the box's own corners and bite into it. In
    /// a box from 0 to 100 with radius 10, the top edge runs from 10 to 90 and its arc ends at
    /// (100, 10). The radius should not exceed half the shorter side, or the straight edges run
    /// backwards.
    /// </summary>
    private static Shape Cornered(SKRect box, double radius, bool bulging) => new Pen()
        .Move(box.Left + radius, box.Top)
        .Line(box.Right - radius, box.Top).Arc(radius, bulging, box.Right, box.Top + radius)
        .Line(box.Right, box.Bottom - radius).Arc(radius, bulging, box.Right - radius, box.Bottom)
        .Line(box.Left + radius, box.Bottom).Arc(radius, bulging, box.Left, box.Bottom - radius)
        .Line(box.Left, box.Top + radius).Arc(radius, bulging, box.Left + radius, box.Top)
        .Close();
}
