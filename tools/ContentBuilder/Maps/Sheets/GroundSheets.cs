/*
 * Computes the sheets of ground and rock pixel by pixel as PNG pictures, 512 a side. Detail packs
 * four patterns into the channels of one sheet. It shares SlabAt with Slabs and Strokes with Rock,
 * so a change to either helper shows in two sheets. To tile, the noise gets a period that fits its
 * scale, and the grass is drawn again across the edges.
 */
using Kel.ContentBuilder.Modelling;
using SkiaSharp;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Maps;

/// <summary>The textures of ground and rock.</summary>
internal static class GroundSheets
{
    private const int Size = 512;

    /// <summary>
    /// The sheet tiles, and each channel averages about a half: dabs of grass, flagstones, strokes of rock, ripples.
    /// </summary>
    public static byte[] Detail()
    {
        byte[] grass = GrassDabs();
        return Pictures.Png(Size, Size, (column, row) =>
        {
            float x = (float)column / Size;
            float y = (float)row / Size;
            var (stone, _, tone) = SlabAt(x, y);
            // The last argument equals the factor on x and y, so the noise repeats at the sheet's
            // edge. Stretching it by 1.3 round 0.5 adds contrast without moving the middle.
            float ripples = 0.5f + 1.3f * (Noise.Fbm(x * 8, y * 8, 9, 3, 8) - 0.5f);
            // The grass is painted in greys, so the first of a pixel's four bytes is enough.
            return new(grass[(row * Size + column) * 4] / 255f, float.Lerp(0.18f, tone, stone),
                0.5f + Strokes(x, y) * 1.5f, ripples);
        });
    }

    /// <summary>
    /// Flagstones that tile: how much of a pixel is no joint, the way to the middle of its stone, and the stone's tone.
    /// </summary>
    public static byte[] Slabs() => Pictures.Png(Size, Size, (column, row) =>
    {
        var (stone, toMiddle, tone) = SlabAt((float)column / Size, (float)row / Size);
        // Signed offsets are packed round 0.5: -1 becomes 0.1 and 1 becomes 0.9.
        return new(stone, 0.5f + toMiddle.X * 0.4f, 0.5f + toMiddle.Y * 0.4f, tone);
    });

    public static byte[] Rock() =>
        Pictures.Png(
            Size, Size, (column, row) => new(new Vector3(0.88f + Strokes((float)column / Size, (float)row / Size)), 1));

    private static (float Stone, Vector2 ToMiddle, float Tone) SlabAt(float x, float y)
    {
        const int Cells = 7;
        float warpX = 0.16f * (Noise.Fbm(x * 14, y * 14, 2, 2, 14) - 0.5f);
        float warpY = 0.16f * (Noise.Fbm(x * 14, y * 14, 5, 2, 14) - 0.5f);
        var (nearest, second, id) = Noise.Cells(x * Cells + warpX, y * Cells + warpY, Cells, 0, out var toMiddle);
        // This is 0 where two stones are equally near, the middle of a joint, and grows towards
        // the inside of a stone.
        float edge = second - nearest;
        float grain = Noise.Fbm(x * 40, y * 40, 1, 3, 40) - 0.5f;
        float wear = Noise.Fbm(x * 9, y * 9, 6, 4, 9) - 0.5f;
        // Only stones with an id above 0.6 crack, along the thin line where the noise passes 0.5.
        // The second factor fades the crack out near the joint.
        float crack = id > 0.6f
            ? Smooth(0.018f, 0.004f, Abs(Noise.Fbm(x * 5, y * 5, 8, 4, 5) - 0.5f)) * Smooth(0.05f, 0.2f, edge)
            : 0;
        float tone = 0.4f + 0.3f * id + 0.2f * grain + 0.3f * wear - 0.2f * crack - 0.1f * Smooth(0.2f, 0.06f, edge);
        return (Smooth(0.02f, 0.08f, edge), toMiddle, Math.Max(tone, 0.05f));
    }

    /// <summary>
    /// y is scaled twice as much as x, which flattens the pattern into level strokes; its 12 still
    /// holds two whole periods of 6. The second term cuts thin lines up to 0.14 darker.
    /// </summary>
    private static float Strokes(float x, float y) =>
        0.5f * (Noise.Fbm(x * 6, y * 12, 3, 5, 6) - 0.5f) - 0.14f * Smooth(0.05f, 0, Abs(Noise.Fbm(x * 5, y * 5, 7, 4, 5) - 0.5f));

    private static byte[] GrassDabs()
    {
        using var painter = new Painter(Size, Size);
        var dice = new Dice(3);
        painter.Canvas.Clear(new SKColor(120, 120, 120));
        for (int i = 0; i < 900; i++)
        {
            // A tuft: blades that spread from one root, dark below and light at their tips.
            Vector2 root = new Vector2(dice.Next(), dice.Next()) * Size;
            float lean = dice.Spread(40);
            float light = dice.Between(0.8f, 1.15f);
            for (int blade = 0; blade < 5; blade++)
            {
                Vector2 along = Plan.Heading(180 + lean + (blade - 2) * 17 + dice.Spread(6)) * dice.Between(22, 44);
                var low = painter.Stroke(0x383838, dice.Between(3.5f, 6), 0.45f);
                var high = painter.Stroke(Rgb.Scale(0xc0c0c0, light), dice.Between(2.5f, 4.5f), 0.6f);
                // Copies one sheet away on four sides bring a blade that crosses an edge back in
                // at the opposite one. Direction and brushes are rolled before this loop, so that
                // the copies match.
                foreach (var from in (Vector2[])[
                    root,
                    root - new Vector2(Size, 0),
                    root - new Vector2(0, Size),
                    root + new Vector2(Size, 0),
                    root + new Vector2(0, Size),
                ])
                {
                    painter.Canvas.DrawLine(from.X, from.Y, from.X + along.X * 0.5f, from.Y + along.Y * 0.5f, low);
                    painter.Canvas.DrawLine(
                        from.X + along.X * 0.4f, from.Y + along.Y * 0.4f, from.X + along.X, from.Y + along.Y, high);
                }
            }
        }
        return painter.Bitmap.Bytes;
    }
}
