using SkiaSharp;

namespace Kel.ContentBuilder.Maps;

/// <summary>Pictures that are computed pixel by pixel.</summary>
internal static class Pictures
{
    private const int QuickCompression = 3;
    private const int JpegQuality = 96;

    /// <param name="pixel">Red, green, blue and alpha from 0 to 1; called from several threads.</param>
    public static byte[] Png(int width, int height, Func<int, int, Vector4> pixel) =>
        Encode(width, height, pixel, pixels => pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, QuickCompression)));

    /// <inheritdoc cref="Png"/>
    public static byte[] Jpeg(int width, int height, Func<int, int, Vector4> pixel) => Encode(width, height, pixel, pixels =>
        pixels.Encode(new SKJpegEncoderOptions(JpegQuality, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore)));

    private static byte[] Encode(int width, int height, Func<int, int, Vector4> pixel, Func<SKPixmap, SKData?> encode)
    {
        byte[] bytes = new byte[width * height * 4];
        Parallel.For(0, height, y =>
        {
            for (int x = 0; x < width; x++)
            {
                var color = Vector4.Clamp(pixel(x, y), Vector4.Zero, Vector4.One) * 255;
                for (int channel = 0; channel < 4; channel++) bytes[(y * width + x) * 4 + channel] = (byte)(color[channel] + 0.5f);
            }
        });

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        bytes.CopyTo(bitmap.GetPixelSpan());
        using var pixels = bitmap.PeekPixels();
        using var data = encode(pixels);
        return data?.ToArray() ?? throw new InvalidOperationException("The picture could not be encoded.");
    }
}
