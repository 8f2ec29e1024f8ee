namespace Kel.Engine;

/// <summary>
/// Has the panel of its object, which hangs in the world, drawn flat and on whole pixels at the place where that object is seen.
/// Its units are then those of a window, however the object is turned and scaled; widgets in it can't be turned.
/// </summary>
public sealed class FlatOnScreen : Component
{
    // Each size needs glyphs of its own.
    private const float SizeSteps = 16;

    /// <summary>The distances from the camera between which it shrinks from its full size to <see cref="FarScale"/>.</summary>
    public Vector2 ShrinksBetween { get; set; } = new(18, 40);

    public float FarScale { get; set; } = 0.75f;

    /// <summary>The distances between which it fades away.</summary>
    public Vector2 FadesBetween { get; set; } = new(42, 50);

    internal float ScaleAt(float distance) =>
        MathF.Round(float.Lerp(1, FarScale, Maths.InverseLerp(ShrinksBetween.X, ShrinksBetween.Y, distance)) * SizeSteps) / SizeSteps;

    internal float AlphaAt(float distance) => 1 - Maths.InverseLerp(FadesBetween.X, FadesBetween.Y, distance);
}
