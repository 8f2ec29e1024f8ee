/*
 * Decodes an image once into linear colours and a chain of halved copies, then answers lookups at
 * any level. At blends the four texels around a position and repeats the sheet beyond its edges.
 * The levels do not change after the constructor, so many threads can read them together.
 */
using SkiaSharp;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>A texture in linear colours, with halved copies for what is small in the picture.</summary>
internal sealed class Sheet
{
    private readonly List<(int Width, int Height, Vector4[] Texels)> _levels = [];

    /// <summary>
    /// One entry for each byte value, which saves a power for each channel of each pixel. Alpha is
    /// not a colour and is only divided by 255.
    /// </summary>
    private static readonly float[] ToLinear = [.. Enumerable.Range(0, 256).Select(value => MathF.Pow(value / 255f, 2.2f))];

    public Sheet(byte[] file)
    {
        using var bitmap = SKBitmap.Decode(file);
        SKColor[] pixels = bitmap.Pixels;
        _levels.Add((bitmap.Width, bitmap.Height, Array.ConvertAll(pixels, pixel =>
            new Vector4(ToLinear[pixel.Red], ToLinear[pixel.Green], ToLinear[pixel.Blue], pixel.Alpha / 255f))));
        while (_levels[^1] is { Width: > 16, Height: > 16 } last) _levels.Add(Halved(last));
    }

    /// <summary>How many texels of the largest level there are.</summary>
    public float Area => _levels[0].Texels.Length;

    /// <param name="level">0 is the full size; each further one halves it.</param>
    public Vector4 At(Vector2 uv, int level)
    {
        var (width, height, texels) = _levels[Math.Clamp(level, 0, _levels.Count - 1)];
        // Texel centres lie at halves: with a width of 4, u = 0.5 gives 1.5, an even blend of
        // columns 1 and 2.
        float x = uv.X * width - 0.5f;
        float y = uv.Y * height - 0.5f;
        // Floor, since a cast would round -0.5 up to 0 and spoil the blend across the left edge.
        int column = (int)MathF.Floor(x);
        int row = (int)MathF.Floor(y);
        int left = Wrapped(column, width), right = Wrapped(column + 1, width);
        int top = Wrapped(row, height) * width, bottom = Wrapped(row + 1, height) * width;
        return Vector4.Lerp(
            Vector4.Lerp(texels[top + left], texels[top + right], x - column),
            Vector4.Lerp(texels[bottom + left], texels[bottom + right], x - column), y - row);
    }

    /// <summary>
    /// The second remainder brings negatives into range: -1 in a size of 4 becomes 3.
    /// </summary>
    private static int Wrapped(int value, int size) =>
        value >= 0 && value < size ? value : (value % size + size) % size;

    private static (int, int, Vector4[]) Halved((int Width, int Height, Vector4[] Texels) from)
    {
        int width = from.Width / 2;
        int height = from.Height / 2;
        var texels = new Vector4[width * height];
        for (int i = 0; i < texels.Length; i++)
        {
            // The upper left of four texels. From a width of 8, i = 5 is row 1, column 1, so it
            // starts at 2 * 8 + 2 = 18. An odd last row or column is dropped.
            int at = i / width * 2 * from.Width + i % width * 2;
            texels[i] = (from.Texels[at] + from.Texels[at + 1] + from.Texels[at + from.Width] + from.Texels[at + from.Width + 1]) / 4;
        }
        return (width, height, texels);
    }
}
