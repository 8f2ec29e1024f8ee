namespace Kel;

/// <summary>How floating texts move. A curve is a row of (seconds, value) keys joined by straight lines.</summary>
internal sealed record FloatingPath(Vector2[] X, Vector2[] Y, Vector2[] Scale, Vector2[] Alpha)
{
    // No text flies further aside than this: among several monsters one couldn't tell any more whose it is.
    private const float Aside = 3000;

    private static readonly FloatingPath Arc = new(
        X: [new(0, 0), new(0.8f, Aside), new(1.5f, Aside)],
        Y: [new(0, 0), new(0.3f, 2500), new(1, -5000)],
        Scale: [new(0, 0), new(0.1f, 4), new(0.3f, 2)],
        Alpha: [new(0, 1), new(0.3f, 1), new(1, 0)]);

    private static readonly FloatingPath Low = new(
        X: [new(0, 0), new(0.5f, Aside * 2 / 3), new(1, Aside)],
        Y: [new(0, -1000), new(1, -1000)],
        Scale: [new(0, 0), new(0.2f, 4), new(0.4f, 2), new(1, 2)],
        Alpha: [new(0, 1), new(0.4f, 1), new(1, 0)]);

    private static readonly FloatingPath Level = new(
        X: [new(0, 0), new(1, Aside)],
        Y: [new(0, 0), new(1, 0)],
        Scale: [new(0, 2.5f), new(1, 2.5f)],
        Alpha: [new(0, 1), new(0.4f, 1), new(1, 0)]);

    public static FloatingPath Of(ShowHUDType type) => type switch
    {
        ShowHUDType.TOPLEFT or ShowHUDType.TOPRIGHT => Arc,
        ShowHUDType.BOTTOMLEFT or ShowHUDType.BOTTOMRIGHT => Low,
        _ => Level,
    };

    /// <summary>Chosen by chance, so that texts of one moment don't cover each other.</summary>
    public static Vector2 StartOf(ShowHUDType type) => type switch
    {
        ShowHUDType.TOPLEFT => new(Chance.Range(-3000, -1000), Chance.Range(-1000, -100)),
        ShowHUDType.TOPRIGHT => new(Chance.Range(1000, 3000), Chance.Range(-1000, -100)),
        ShowHUDType.BOTTOMLEFT => new(Chance.Range(-3000, -1000), Chance.Range(-9000, -8000)),
        ShowHUDType.BOTTOMRIGHT => new(Chance.Range(1000, 3000), Chance.Range(-9000, -8000)),
        ShowHUDType.LEFT => new(Chance.Range(-3000, -2500), Chance.Range(-5000, -4000)),
        ShowHUDType.RIGHT => new(Chance.Range(3000, 3500), Chance.Range(-5000, -4000)),
        _ => Vector2.Zero,
    };

    public static bool HasFaded(Vector2[] alpha, float seconds) => alpha[^1].Y == 0 && seconds >= alpha[^1].X;

    /// <summary>Before its first key and after its last a curve is level.</summary>
    public static float ValueAt(Vector2[] curve, float seconds)
    {
        for (int i = 1; i < curve.Length; i++)
        {
            Vector2 from = curve[i - 1];
            Vector2 to = curve[i];
            if (seconds < to.X) return float.Lerp(from.Y, to.Y, Maths.InverseLerp(from.X, to.X, seconds));
        }

        return curve[^1].Y;
    }
}
