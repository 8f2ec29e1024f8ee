using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>An outline to fill or stroke: SVG path data, a pen's trace or a rectangle.</summary>
internal readonly record struct Shape(SKPath Path)
{
    public static implicit operator Shape(SKPath path) => new(path);

    public static implicit operator Shape(Pen pen) => new(pen.ToPath());

    public static implicit operator Shape(string svg) => new(SKPath.ParseSvgPathData(svg));

    public static implicit operator Shape(SKRect box) =>
        new Pen().Move(box.Left, box.Top).Line(box.Right, box.Top).Line(box.Right, box.Bottom).Line(box.Left, box.Bottom).Close();

    public Shape Transformed(SKMatrix matrix)
    {
        var copy = new SKPath(Path);
        copy.Transform(matrix);
        return copy;
    }

    public Shape Placed(double x, double y, double scale) =>
        Transformed(SKMatrix.CreateScaleTranslation((float)scale, (float)scale, (float)x, (float)y));

    public Shape Turned(double degrees, double x, double y) =>
        Transformed(SKMatrix.CreateRotationDegrees((float)degrees, (float)x, (float)y));

    /// <summary>The mirror image about the upright line through <paramref name="x"/>.</summary>
    public Shape Mirrored(double x) => Transformed(SKMatrix.CreateScale(-1, 1, (float)x, 0));
}

/// <summary>What a shape is painted with: one colour or a gradient.</summary>
internal readonly record struct Wash(SKColor Color, SKShader? Shader)
{
    public static implicit operator Wash(SKColor color) => new(color, null);

    public static implicit operator Wash(SKShader shader) => new(SKColors.White, shader);
}
