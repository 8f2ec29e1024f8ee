/*
 * Paints all effect pictures into one PNG and returns its bytes. Paint takes the cell of each
 * EffectPicture from EffectSheet and calls a function for each pixel in it: Opacity for those
 * before Sword, which are plain white with that opacity, and Thing for the others, which gives the
 * colour as well. Both build on the small helpers at the end, such as Step, Bell and Spokes, and
 * depend only on the picture and the position.
 */
using Kel.ContentBuilder.Modelling;
using Kel.Engine;
using SkiaSharp;
using static System.MathF;

namespace Kel.ContentBuilder.Effects;

/// <summary>Paints the effect sheet: each picture is a function of x and y from -1 to 1, y up.</summary>
internal static partial class SheetPainter
{
    /// <summary>
    /// Pixels along one side of a grid cell; a picture can span several cells.
    /// </summary>
    private const int Cell = 256;

    public static byte[] Paint()
    {
        // Unpremul, because the colour bytes are written without being multiplied by the opacity.
        var size = new SKImageInfo(EffectSheet.Columns * Cell, EffectSheet.Rows * Cell, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new byte[size.BytesSize];
        foreach (EffectPicture picture in Enum.GetValues<EffectPicture>())
        {
            (int left, int top, int width, int height) = EffectSheet.CellOf(picture);
            for (int row = 0; row < height * Cell; row++)
            {
                // Samples pixel centres: at a width of 256, x goes from -0.996 to 0.996. Rows
                // count downwards, so y is turned over.
                for (int column = 0; column < width * Cell; column++)
                {
                    (float x, float y) = ((column + 0.5f) * 2 / (width * Cell) - 1, 1 - (row + 0.5f) * 2 / (height * Cell));
                    // The order of the enum decides here who paints: a picture moved across Sword
                    // goes to the other function and needs its arm there.
                    Vector4 color = picture < EffectPicture.Sword
                        ? Grey(1, Opacity(picture, x, y))
                        : Thing(picture, x, y);
                    int at = ((top * Cell + row) * size.Width + left * Cell + column) * 4;
                    // The functions add up lights and may pass 1, so the clamp must come before
                    // the cast to a byte.
                    for (int channel = 0; channel < 4; channel++)
                        pixels[at + channel] = (byte)(Maths.Clamp01(color[channel]) * 255);
                }
            }
        }

        using var image = SKImage.FromPixelCopy(size, pixels);
        using SKData file = image.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    private static float Opacity(EffectPicture picture, float x, float y)
    {
        float radius = float.Hypot(x, y);
        float turn = Atan2(x, y) / Tau + 0.5f;
        // A Bell never quite reaches 0, so glows are multiplied by this to end before the edge of
        // the cell.
        float rim = Step(0.95f, 0.8f, radius);
        float along = (x + 1) / 2;
        float up = (y + 1) / 2;
        return picture switch
        {
            EffectPicture.Glow => (Bell(radius, 0.2f) * 0.5f + Bell(radius, 0.5f) * 0.55f) * rim,
            EffectPicture.Star => Bell(radius, 0.2f) * 0.8f + Step(0.98f, 0.82f, Sqrt(Abs(x)) + Sqrt(Abs(y))),
            EffectPicture.Petal => Blade(x, y, 0.55f, 0.5f) * (0.75f + 0.25f * y) * Step(0, 0.03f, Abs(x) * 1.6f + 0.68f - y),
            EffectPicture.Smoke => Step(0.9f, 0.1f, radius + (Noise.At(x * 2.5f, y * 2.5f, 3) - 0.5f) * 0.6f)
                * rim * (0.5f + 0.5f * Noise.At(x * 5, y * 5, 4)),
            EffectPicture.Flame => Blade(x + 0.16f * Sin(y * 4) * up, y, 0.52f, -0.8f, edge: 0.3f) * (1.1f - 0.5f * up),
            EffectPicture.Shard => Step(0.92f, 0.88f, Abs(x) * 2.4f + Abs(y)) * (x * y > 0 ? 1 : 0.62f),
            EffectPicture.Leaf => Blade(x - 0.2f * y * y, y, 0.34f, -0.3f) * (1 - 0.5f * Bell(x - 0.2f * y * y, 0.03f)),
            EffectPicture.Feather => Blade(x, y, 0.28f, 0.4f) * (0.72f + 0.28f * Sin((y - Abs(x) * 1.3f) * 30)) + Bell(x, 0.025f) * rim,
            EffectPicture.Beam => (Bell(y, 0.2f) * 0.7f + Bell(y, 0.55f) * 0.45f) * Step(0.95f, 0.7f, Abs(y)) * Step(0.98f, 0.8f, Abs(x)),
            EffectPicture.Veil => Pow(1 - up, 1.6f) * Step(0.02f, 0.06f, up) * (0.35f + 1.1f * Spokes(along, 5)),
            EffectPicture.Streak => Streak(along, up),
            EffectPicture.Frame => Bell(Square(x, y) - 0.72f, 0.03f) * 0.8f + Bell(Square(x, y) - 0.72f, 0.11f) * 0.55f,
            EffectPicture.Rune => Rune(radius, turn) * Step(0.98f, 0.96f, radius),
            EffectPicture.Ring =>
                Bell(radius - 0.88f, 0.025f) * 0.7f + Pow(Step(0.4f, 0.9f, radius), 3) * Step(0.95f, 0.88f, radius) * 0.5f,
            EffectPicture.Rays => Pow(Step(0.96f, 0, radius), 1.5f) * (Pow(Spokes(turn, 6), 3) * 2.6f + Bell(radius, 0.3f)),
            _ => Marker(radius, turn),
        };
    }

    /// <summary>Sharp and bright along its top edge and at its tip, torn behind.</summary>
    private static float Streak(float along, float up)
    {
        // The noise changes far faster with up than with along, which draws it out into long
        // threads.
        float torn = 0.4f + 0.5f * Noise.At(along * 3, up * 24, 1) + 0.4f * Noise.At(along * 6, up * 60, 2);
        float body = Step(0.02f, 1, up) * Step(0.97f, 0.92f, up) * torn + Bell(up - 0.89f, 0.04f);
        return body * Step(0, 0.8f, along) * Step(0.99f, 0.9f + 0.08f * up, along);
    }

    /// <summary>Three circles, the eight trigrams between them, and two squares inside.</summary>
    private static float Rune(float radius, float turn)
    {
        // The remainder takes a turn of exactly 1 back to eighth 0.
        int eighth = (int)(turn * 8) % 8;
        // The nearest of the three bars, at radius 0.68, 0.745 and 0.81; places further in or out
        // count to the first or the last.
        int bar = Math.Clamp((int)Round((radius - 0.68f) / 0.065f), 0, 2);
        // Measured from the middle of the eighth, so that across and outwards are straight
        // coordinates there and the bars come out straight.
        float angle = (turn * 8 % 1 - 0.5f) * Tau / 8;
        float across = Abs(radius * Sin(angle));
        float outwards = radius * Cos(angle);
        // The three bits of eighth tell which bars are broken: eighth 5 is 101, so bars 0 and 2
        // have a gap and bar 1 is whole.
        float gap = (eighth >> bar & 1) * Step(0.03f, 0.02f, across);
        float trigram = Line(outwards - 0.68f - bar * 0.065f, 0.017f) * Step(0.13f, 0.12f, across) * (1 - gap);
        // A square's side reaches 45 degrees to each side of its middle, beyond its own eighth.
        // The second Line draws the side of the neighbouring eighth that reaches into this one.
        float squares = Max(Line(outwards - 0.42f, 0.007f), Line(radius * Cos(Abs(angle) - Tau / 8) - 0.42f, 0.007f));
        float circles =
            Line(radius - 0.93f, 0.014f) + Line(radius - 0.88f, 0.006f) + Line(radius - 0.6f, 0.009f) + Line(radius - 0.22f, 0.007f);
        return circles + trigram + squares * 0.8f + 0.14f * Step(0.3f, 0.95f, radius);
    }

    /// <summary>A circle broken in four, with a point in each gap.</summary>
    private static float Marker(float radius, float turn)
    {
        // The length of the arc to the middle of the nearest gap, so that gap and point keep their
        // size at any radius.
        float fromGap = Abs(turn * 4 % 1 - 0.5f) * radius * Tau / 4;
        // A wedge with its tip at radius 0.72 that widens outwards, cut off at about 0.93.
        float point = Step(0.01f, -0.01f, fromGap * 1.5f - (radius - 0.72f)) * Step(0.94f, 0.92f, radius);
        return Line(radius - 0.83f, 0.03f) * Step(0.19f, 0.21f, fromGap) + point + Line(radius - 0.68f, 0.012f)
            + 0.3f * Step(0.3f, 0.68f, radius) * Step(0.69f, 0.67f, radius);
    }

    /// <summary>Pointed at both ends, and broadest towards the top when it leans above 0.</summary>
    private static float Blade(float x, float y, float breadth, float lean, float edge = 0.03f) =>
        Step(0, edge, breadth * (1 - y * y / 0.81f) * (1 + lean * y) - Abs(x));

    /// <summary>Noise that closes on itself after one turn.</summary>
    private static float Spokes(float turn, float fineness) =>
        Noise.At(Sin(turn * Tau) * fineness + 20, Cos(turn * Tau) * fineness + 20, 7);

    /// <summary>
    /// Close to the larger of the two distances, but with rounded corners: a value of 0.72 lies at
    /// 0.72 on the axes and at x = y = 0.68 on the diagonal.
    /// </summary>
    private static float Square(float x, float y) => Pow(Pow(Abs(x), 12) + Pow(Abs(y), 12), 1 / 12f);

    /// <summary>
    /// A solid line with edges 0.008 wide and a faint glow around it; the sum is 1.25 in the
    /// middle.
    /// </summary>
    private static float Line(float distance, float halfWidth) =>
        Step(halfWidth + 0.004f, halfWidth - 0.004f, Abs(distance)) + 0.25f * Bell(distance, halfWidth + 0.02f);

    /// <summary>
    /// 1 at distance 0, 0.37 at width and 0.02 at twice the width, the same on both sides.
    /// </summary>
    private static float Bell(float distance, float width) => Exp(-distance * distance / (width * width));

    /// <summary>
    /// With from above to it falls instead of rising: Step(0.95, 0.8, radius) is 1 up to 0.8 and 0
    /// from 0.95 on.
    /// </summary>
    private static float Step(float from, float to, float value) => Maths.SmoothStep(from, to, value);
}
