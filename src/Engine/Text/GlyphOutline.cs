using System.Runtime.CompilerServices;

namespace Kel.Engine;

/// <summary>
/// Grows a glyph's pixels into its outline. That fits the hinted glyph exactly, and costs a tenth of
/// stroking its curves.
/// </summary>
internal static class GlyphOutline
{
    /// <summary>The widest outline, in pixels.</summary>
    public const float Widest = 12;

    /// <summary>The glyph must have a clear rim at least as wide as the outline, rounded up.</summary>
    // PERF: optimised at once, because all glyphs of a window are drawn in its first frame.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Grow(ReadOnlySpan<byte> glyph, Span<byte> grown, int width, float outline)
    {
        grown.Clear();
        int reach = (int)MathF.Ceiling(outline);
        for (int down = -reach; down <= reach; down++)
        {
            for (int across = -reach; across <= reach; across++)
            {
                // How much a pixel is covered also tells how far into it the glyph's edge lies.
                int gain = (int)((outline - MathF.Sqrt(across * across + down * down)) * byte.MaxValue);
                int shift = down * width + across;
                for (int i = Math.Max(0, -shift); i < glyph.Length - Math.Max(0, shift); i++)
                {
                    if (glyph[i] != 0)
                        grown[i + shift] = (byte)Math.Clamp(glyph[i] + gain, grown[i + shift], byte.MaxValue);
                }
            }
        }
    }
}
