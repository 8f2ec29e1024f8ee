using SkiaSharp;

namespace Kel.ContentBuilder.Modelling;

/// <summary>A texture sheet and the brushes to paint it with. It owns every brush and path that it hands out.</summary>
public sealed class Painter : IDisposable
{
    private const float Bleed = 4;

    private readonly List<IDisposable> _owned = [];

    public Painter(int width, int height)
    {
        Bitmap = new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        Canvas = new(Bitmap);
        Canvas.Clear(SKColors.Transparent);
    }

    public SKBitmap Bitmap { get; }

    public SKCanvas Canvas { get; }

    public static SKColor Color(uint rgb, float alpha = 1) => new SKColor(rgb).WithAlpha((byte)(alpha * 255));

    public SKPaint Fill(uint rgb, float alpha = 1, float blur = 0) => Own(new SKPaint
    {
        Color = Color(rgb, alpha),
        IsAntialias = true,
        MaskFilter = blur > 0 ? Own(SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)) : null,
    });

    public SKPaint Stroke(uint rgb, float width, float alpha = 1, float blur = 0)
    {
        var paint = Fill(rgb, alpha, blur);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        paint.StrokeCap = SKStrokeCap.Round;
        paint.StrokeJoin = SKStrokeJoin.Round;
        return paint;
    }

    /// <summary>Evenly spaced colours from one point to another.</summary>
    public SKPaint Gradient(SKPoint from, SKPoint to, params uint[] colors) => Own(new SKPaint
    {
        IsAntialias = true,
        Shader = Own(SKShader.CreateLinearGradient(from, to, [.. colors.Select(rgb => Color(rgb))], SKShaderTileMode.Clamp)),
    });

    /// <summary>A path from SVG path data: "M 0 0 Q 5 8 10 0 Z".</summary>
    public SKPath Path(string data) =>
        Own(SKPath.ParseSvgPathData(data) ?? throw new ArgumentException($"Not a path: {data}"));

    public void Draw(string path, SKPaint paint) => Canvas.DrawPath(Path(path), paint);

    /// <summary>
    /// Paints one region (see <see cref="MeshBuilder.Region"/>) with the origin at its corner;
    /// <paramref name="draw"/> is told its size. The paint may run a little over the edge, so that
    /// filtering picks up nothing of the neighbours.
    /// </summary>
    /// <param name="sheet">The size that the drawing takes the sheet to have, whatever the bitmap's real one.</param>
    public void In(Vector4 region, Action<float, float> draw, float sheet = 1024)
    {
        var box = region * sheet;
        Canvas.Save();
        Canvas.Scale(Bitmap.Width / sheet, Bitmap.Height / sheet);
        Canvas.Translate(box.X, box.Y);
        Canvas.ClipRect(new(-Bleed, -Bleed, box.Z + Bleed, box.W + Bleed));
        draw(box.Z, box.W);
        Canvas.Restore();
    }

    /// <summary>The curled cloud, the one ornament of all cloth and stone.</summary>
    public void Curl(float x, float y, float radius, SKPaint stroke)
    {
        const int Steps = 26;
        var path = new System.Text.StringBuilder();
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (int i = 0; i <= Steps; i++)
            {
                float t = (float)i / Steps;
                float angle = t * 4.4f;
                float reach = radius * 0.52f * (1 - t * 0.72f);
                float pointX = x + side * (radius * 0.52f - MathF.Cos(angle) * reach);
                float pointY = y - MathF.Sin(angle) * reach;
                path.Append($"{(i == 0 ? 'M' : 'L')} {pointX:F2} {pointY:F2} ");
            }
        }
        float foot = y + radius * 0.55f;
        Draw($"{path} M {x - radius * 1.25f:F2} {foot:F2} Q {x:F2} {y + radius * 0.15f:F2} {x + radius * 1.25f:F2} {foot:F2}", stroke);
    }

    public byte[] ToPng()
    {
        using var data = Bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose()
    {
        _owned.ForEach(item => item.Dispose());
        Canvas.Dispose();
        Bitmap.Dispose();
    }

    private T Own<T>(T item) where T : IDisposable
    {
        _owned.Add(item);
        return item;
    }
}
