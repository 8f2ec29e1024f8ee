using SkiaSharp;

namespace Kel.ContentBuilder.Maps;

/// <summary>Pictures that are computed pixel by pixel.</summary>
internal static class Pictures
{
    private const int QuickCompression = 3;
    private const int JpegQuality = 96;
    private const float WebpQuality = 95;

    /// <param name="pixel">Red, green, blue and alpha from 0 to 1; called from several threads.</param>
    public static byte[] Png(int width, int height, Func<int, int, Vector4> pixel) =>
        Encode(width, height, pixel, pixels => pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, QuickCompression)));

    /// <inheritdoc cref="Png"/>
    public static byte[] Jpeg(int width, int height, Func<int, int, Vector4> pixel) => Encode(width, height, pixel, pixels =>
        pixels.Encode(new SKJpegEncoderOptions(JpegQuality, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore)));

    /// <summary>
    /// For large paintings with an alpha, which stays exact. The colours of wholly clear pixels are lost.
    /// </summary>
    /// <inheritdoc cref="Png"/>
    public static byte[] Webp(int width, int height, Func<int, int, Vector4> pixel) =>
        Encode(width, height, pixel, Webp);

    /// <summary>A sixth of what the same painting takes as a .png.</summary>
    public static SKData? Webp(SKPixmap pixels) =>
        pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, WebpQuality));

    private static byte[] Encode(int width, int height, Func<int, int, Vector4> pixel, Func<SKPixmap, SKData?> encode)
    {
        byte[] bytes = new byte[width * height * 4];
        Parallel.For(0, height, y =>
        {
            for (int x = 0; x < width; x++)
            {
                var color = Vector4.Clamp(pixel(x, y), Vector4.Zero, Vector4.One) * 255;
                for (int channel = 0; channel < 4; channel++)
                    bytes[(y * width + x) * 4 + channel] = (byte)(color[channel] + 0.5f);
            }
        });

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        bytes.CopyTo(bitmap.GetPixelSpan());
        using var pixels = bitmap.PeekPixels();
        using var data = encode(pixels);
        return data?.ToArray() ?? throw new InvalidOperationException("The picture could not be encoded.");
    }
}
