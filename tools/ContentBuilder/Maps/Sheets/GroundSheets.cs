using Kel.ContentBuilder.Modelling;
using SkiaSharp;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Maps;

/// <summary>The textures of ground, rock and carved floors.</summary>
internal static class GroundSheets
{
    private const int Size = 512;

    /// <summary>The sheet tiles, and each channel averages about a half: dabs of grass, flagstones, strokes of rock, ripples.</summary>
    public static byte[] Detail()
    {
        byte[] grass = GrassDabs();
        return Pictures.Png(Size, Size, (column, row) =>
        {
            float x = (float)column / Size, y = (float)row / Size;
            var (stone, _, tone) = SlabAt(x, y);
            float ripples = 0.5f + 1.3f * (Noise.Fbm(x * 8, y * 8, 9, 3, 8) - 0.5f);
            return new(grass[(row * Size + column) * 4] / 255f, float.Lerp(0.18f, tone, stone),
                0.5f + Strokes(x, y) * 1.5f, ripples);
        });
    }

    /// <summary>Flagstones that tile: how much of a pixel is no joint, the way to the middle of its stone, and the stone's tone.</summary>
    public static byte[] Slabs() => Pictures.Png(Size, Size, (column, row) =>
    {
        var (stone, toMiddle, tone) = SlabAt((float)column / Size, (float)row / Size);
        return new(stone, 0.5f + toMiddle.X * 0.4f, 0.5f + toMiddle.Y * 0.4f, tone);
    });

    public static byte[] Rock() =>
        Pictures.Png(Size, Size, (column, row) => new(new Vector3(0.88f + Strokes((float)column / Size, (float)row / Size)), 1));

    /// <summary>Rings of slabs with curled clouds, round the keepers' lamp in a sun's rays.</summary>
    public static byte[] Floor()
    {
        const uint Joint = 0x8f8a7c, Inlay = 0x6f8884, Pale = 0xdcd4c0;
        using var painter = new Painter(2048, 2048);
        var (canvas, dice) = (painter.Canvas, new Dice(6));
        canvas.Clear(Painter.Color(Joint));
        canvas.Translate(1024, 1024);
        float[] rings = [250, 340, 560, 790, 930, 1020];
        foreach ((int ring, (float inner, float outer)) in rings.Zip(rings.Skip(1)).Index())
        {
            float sweep = ring < 2 ? 30 : 15, middle = (inner + outer) / 2, gap = float.RadiansToDegrees(5 / middle);
            for (float start = 0; start < 360; start += sweep)
            {
                var slab = painter.Stroke(Rgb.Scale(ring is 0 or 3 ? 0x9cb0a8u : 0xd0c8b4u, dice.Between(0.95f, 1.05f)), outer - inner - 7);
                slab.StrokeCap = SKStrokeCap.Butt;
                canvas.DrawArc(new(-middle, -middle, middle, middle), start + gap / 2, sweep - gap, false, slab);
            }
        }

        canvas.DrawCircle(0, 0, 246, painter.Fill(Pale));
        for (int hour = 0; hour < 24; hour++)
        {
            canvas.Save();
            canvas.RotateDegrees(hour * 15 + 7.5f);
            painter.Curl(0, -858, 44, painter.Stroke(Pale, 9));
            painter.Draw("M -18 -182 L 0 -236 L 18 -182 Z", painter.Fill(0xc8a868));
            if (hour % 2 == 0) painter.Curl(0, -672, 56, painter.Stroke(0x9c9684, 11));
            else Moon(painter, hour / 24f, Inlay);
            canvas.RotateDegrees(7.5f);
            if (hour % 2 == 0) painter.Curl(0, -448, 62, painter.Stroke(Inlay, 11, 0.85f));
            canvas.Restore();
        }

        canvas.DrawCircle(0, 0, 168, painter.Fill(Inlay));
        canvas.Scale(1, -1);
        Emblem.Lamp(painter, 124, Pale);
        for (int i = 0; i < 160; i++)
        {
            var place = dice.InDisc(1000);
            canvas.DrawOval(place.X, place.Y, dice.Between(20, 70), dice.Between(20, 70),
                painter.Fill(i % 2 == 0 ? 0x6a7458u : 0xffffffu, 0.07f, 12));
        }
        return painter.ToPng();
    }

    private static (float Stone, Vector2 ToMiddle, float Tone) SlabAt(float x, float y)
    {
        const int Cells = 7;
        float warpX = 0.16f * (Noise.Fbm(x * 14, y * 14, 2, 2, 14) - 0.5f), warpY = 0.16f * (Noise.Fbm(x * 14, y * 14, 5, 2, 14) - 0.5f);
        var (nearest, second, id) = Noise.Cells(x * Cells + warpX, y * Cells + warpY, Cells, 0, out var toMiddle);
        float edge = second - nearest, grain = Noise.Fbm(x * 40, y * 40, 1, 3, 40) - 0.5f, wear = Noise.Fbm(x * 9, y * 9, 6, 4, 9) - 0.5f;
        float crack = id > 0.6f ? Smooth(0.018f, 0.004f, Abs(Noise.Fbm(x * 5, y * 5, 8, 4, 5) - 0.5f)) * Smooth(0.05f, 0.2f, edge) : 0;
        float tone = 0.4f + 0.3f * id + 0.2f * grain + 0.3f * wear - 0.2f * crack - 0.1f * Smooth(0.2f, 0.06f, edge);
        return (Smooth(0.02f, 0.08f, edge), toMiddle, Math.Max(tone, 0.05f));
    }

    private static void Moon(Painter painter, float phase, uint color)
    {
        painter.Canvas.DrawCircle(0, -675, 42, painter.Stroke(color, 6));
        painter.Draw($"M 0 -717 A 42 42 0 0 1 0 -633 A {Abs(Cos(phase * PI)) * 42:F1} 42 0 0 {(phase < 0.5f ? 0 : 1)} 0 -717",
            painter.Fill(color));
    }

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
            float lean = dice.Spread(40), light = dice.Between(0.8f, 1.15f);
            for (int blade = 0; blade < 5; blade++)
            {
                Vector2 along = Plan.Heading(180 + lean + (blade - 2) * 17 + dice.Spread(6)) * dice.Between(22, 44);
                var low = painter.Stroke(0x383838, dice.Between(3.5f, 6), 0.45f);
                var high = painter.Stroke(Rgb.Scale(0xc0c0c0, light), dice.Between(2.5f, 4.5f), 0.6f);
                foreach (var from in (Vector2[])[root, root - new Vector2(Size, 0), root - new Vector2(0, Size), root + new Vector2(Size, 0), root + new Vector2(0, Size)])
                {
                    painter.Canvas.DrawLine(from.X, from.Y, from.X + along.X * 0.5f, from.Y + along.Y * 0.5f, low);
                    painter.Canvas.DrawLine(from.X + along.X * 0.4f, from.Y + along.Y * 0.4f, from.X + along.X, from.Y + along.Y, high);
                }
            }
        }
        return painter.Bitmap.Bytes;
    }
}
