/*
 * Computes the colour of the sky for any heading and elevation, and paints the whole panorama from
 * it. The constructor works out the height of each range for each column once, since Pixel needs
 * them again in every row. Pixel and Towards both end in the private Paint, which lays gradient,
 * glow, clouds and then the ranges over one another, so the panorama and its enlarged parts agree.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// A panorama: a gradient, lit clouds, and four ranges of peaks that fade into mist. North is its middle.
/// </summary>
internal sealed class SkyPainting
{
    private const int Width = 4096, Height = 1024, Ranges = 4;
    /// <summary>
    /// The share of the height above elevation 0. The top row is near 90 degrees, and the bottom
    /// one near -16.
    /// </summary>
    private const float Horizon = 0.85f;

    /// <summary>In degrees. No camera looks much higher.</summary>
    private const float CloudTop = 50;

    private readonly SkyColors _colors;
    private readonly Vector2 _towardsGlow;
    private readonly float[][] _ridges;

    public SkyPainting(Hour hour)
    {
        _colors = hour.Sky;
        _towardsGlow = Plan.Heading(hour.GlowYaw);
        _ridges = [.. Enumerable.Range(0, Width).Select(x =>
            Enumerable.Range(0, Ranges).Select(range => Ridge(HeadingOf(x), range)).ToArray())];
    }

    public static byte[] Paint(Hour hour) => Pictures.Jpeg(Width, Height, new SkyPainting(hour).Pixel);

    /// <summary>
    /// Through the centre of the column: column 0 is just inside -180 degrees, and north falls
    /// between columns 2047 and 2048.
    /// </summary>
    private static Vector2 HeadingOf(int column) => Plan.Heading(((column + 0.5f) / Width - 0.5f) * 360);

    /// <summary>Sharpened noise on a circle; nearer ranges are lower and finer.</summary>
    private static float Ridge(Vector2 heading, int range)
    {
        // Sampling along a closed circle makes the ridge meet itself where the panorama's ends
        // join.
        var at = heading * (3.2f + range * 1.7f);
        float massif = Pow(Smooth(0.32f, 0.78f, Noise.Fbm(at.X + 9, at.Y + 5, range * 3.3f)), 1.3f);
        float needles = Smooth(0.5f, 0.8f, Noise.At(at.X * 2.6f + 3, at.Y * 2.6f, range * 5 + 2));
        return 1.2f + (9 - range * 1.8f) * massif + (3.6f - range * 0.5f) * needles + 0.5f * Noise.Fbm(at.X * 13, at.Y * 13, range, 3);
    }

    private static float Cloud(Vector2 at)
    {
        float warp = Noise.Fbm(at.X * 1.6f, at.Y * 1.6f, 3, 2) * 0.45f;
        return Noise.Fbm(at.X + warp, at.Y - warp, 1, 5);
    }

    private static Vector3 Mix(Vector3 from, uint to, float share) => Vector3.Lerp(from, Rgb.Unpack(to), share);

    private Vector4 Pixel(int column, int row) =>
        new(Paint(HeadingOf(column), (Horizon - (row + 0.5f) / Height) / Horizon * 90, _ridges[column]), 1);

    /// <summary>
    /// The colour in a direction, in degrees: finer than the panorama, for pictures that enlarge a part of it.
    /// </summary>
    public Vector3 Towards(float yaw, float elevation)
    {
        // The inverse of HeadingOf. Yaw -180 gives column -0.5, so left is -1 and wraps to 4095,
        // half blended with column 0.
        float column = (yaw / 360 + 0.5f) * Width - 0.5f;
        int left = (int)Floor(column);
        Span<float> ridges = stackalloc float[Ranges];
        for (int range = 0; range < Ranges; range++)
        {
            ridges[range] = float.Lerp(_ridges[Wrapped(left)][range], _ridges[Wrapped(left + 1)][range], column - left);
        }
        return Paint(Plan.Heading(yaw), elevation, ridges);

        static int Wrapped(int column) => (column % Width + Width) % Width;
    }

    private Vector3 Paint(Vector2 heading, float elevation, ReadOnlySpan<float> ridges)
    {
        // Narrow: 60 degrees off the glow, 0.5 to the fifth power leaves 0.03. The half of the sky
        // behind gets none.
        float glow = Pow(Max(0, Vector2.Dot(heading, _towardsGlow)), 5);
        var color = Mix(Mix(Rgb.Unpack(_colors.Horizon), _colors.Middle, Smooth(0, 22, elevation)), _colors.Zenith,
            Smooth(20, 70, elevation));
        color = Mix(color, _colors.Glow, glow * Smooth(17, 3, elevation) * 0.85f);
        if (elevation is > 2 and < CloudTop) color = WithClouds(color, heading, elevation);

        // From far to near, so that nearer ranges cover those behind.
        for (int range = 0; range < Ranges; range++)
        {
            float ridge = ridges[range];
            if (elevation >= ridge) continue;

            var rock = Mix(Mix(Rgb.Unpack(_colors.FarRange), _colors.NearRange, range / (Ranges - 1f)), _colors.Glow, glow * 0.25f);
            var misty = Mix(rock, _colors.Mist, 1 - Pow(Smooth(-1, ridge + 0.5f, elevation), 0.75f));
            // The edge is softened over 0.14 degrees, a little more than one row of the panorama.
            color = Vector3.Lerp(color, misty, Smooth(ridge, ridge - 0.14f, elevation));
        }
        return color;
    }

    private Vector3 WithClouds(Vector3 sky, Vector2 heading, float elevation)
    {
        (float sin, float cos) = SinCos(float.DegreesToRadians(elevation));
        // Projects the view onto a flat layer of cloud, so clouds shrink towards the horizon. The
        // 0.16 keeps the distance finite there.
        var at = heading * (cos / (sin + 0.16f) * 1.25f);
        float density = Cloud(at);
        // Fades to nothing at 2 degrees and at CloudTop, the limits that Paint checks, so no seam
        // shows.
        float cover = Smooth(0.5f, 0.62f, density) * Smooth(2, 10, elevation) * Smooth(CloudTop, CloudTop - 12, elevation);
        if (cover <= 0) return sky;

        // Cloud that thins out towards the glow counts as lit, and cloud that thickens that way as
        // shaded.
        float lit = Smooth(-0.05f, 0.07f, density - Cloud(at + _towardsGlow * 0.13f) + 0.02f);
        return Vector3.Lerp(
            sky, Mix(Rgb.Unpack(_colors.CloudShade), _colors.CloudLit, 0.15f + 0.85f * lit), cover * 0.88f);
    }
}
