namespace Kel.Engine;

/// <summary>
/// How many pixels one world unit covers where a widget is drawn, and whether that is on the flat screen.
/// </summary>
/// <param name="FlatScale">In a panel that is drawn flat, what counts in place of the object's scale in
/// the world.</param>
internal readonly record struct DrawScale(float Pixels, bool OnScreen, float? FlatScale = null);

/// <summary>
/// Chooses the size at which a label's glyphs are drawn into the atlas, without a new size for every frame of a zoom.
/// </summary>
internal struct RasterScale
{
    private const float StepsPerDoubling = 3;
    private const float Smallest = 0.25f;
    private const float Largest = 8;

    private float _lastSeen;

    /// <summary>Pixels to a unit of the label's own space.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <returns>Whether the size has changed.</returns>
    public bool Follow(in DrawScale scale, float objectScale)
    {
        float seen = Math.Clamp(scale.Pixels * objectScale, Smallest, Largest);
        float before = PixelsPerUnit;
        if (scale.OnScreen)
        {
            // Exact while it stands still, and where a large text first comes up; while it grows or shrinks, the glyphs that it has are
            // stretched.
            bool isStill = seen == _lastSeen || (before == 0 && objectScale >= 1) || scale.FlatScale == 1;
            PixelsPerUnit = isStill ? seen : Math.Max(before, Math.Min(scale.Pixels, Largest));
        }
        else if (seen > before * 1.05f || seen < before * 0.7f)
        {
            PixelsPerUnit = MathF.Pow(2, MathF.Ceiling(MathF.Log2(seen) * StepsPerDoubling) / StepsPerDoubling);
        }

        _lastSeen = seen;
        return PixelsPerUnit != before;
    }
}
