namespace Kel;

/// <summary>
/// The green and the red that say yes and no, on the windows' paper and on a dark ground, as in its styles.
/// </summary>
internal static class SignColors
{
    public static readonly Color Good = Color.FromRgb(0x35701F);
    public static readonly Color Bad = Color.FromRgb(0xB02A1C);

    public static readonly Color InkGood = Color.FromRgb(0x8FE39A);
    public static readonly Color InkBad = Color.FromRgb(0xFF7A66);

    private const float GreenShare = 1.5f;
    private const float RedShare = 2.2f;
    private const float LeastRed = 0.65f;

    // A contrast of 4.5 to 1.
    private const float BrightestOnPaper = 0.135f;

    /// <summary>Texts come in many greens and reds, most of them made for a dark ground.</summary>
    public static Color OnPaper(Color color)
    {
        if (color.G > GreenShare * Math.Max(color.R, color.B)) return Good with { A = color.A };
        if (color.R > LeastRed && color.R > RedShare * Math.Max(color.G, color.B)) return Bad with { A = color.A };
        return color.NoBrighterThan(BrightestOnPaper);
    }

    /// <summary>Only what glares is toned down: the colours of the qualities stay apart.</summary>
    public static Color OnInk(Color color) => color switch
    {
        { R: < 0.25f, G: > 0.9f, B: < 0.5f } => InkGood with { A = color.A },
        { R: > 0.9f, G: < 0.1f, B: < 0.1f } => InkBad with { A = color.A },
        _ => color,
    };
}
