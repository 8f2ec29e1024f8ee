/*
 * Formats numbers, clocks and fractions through one RecentTexts cache for each form, so that
 * labels set again and again reuse their strings. Each public method only packs its arguments into
 * a key, and the cache calls its formatter when that key is missing. A full cache is emptied,
 * after which texts are made anew.
 */
namespace Kel;

/// <summary>Numbers and clock faces as texts. Each is made once and then remembered.</summary>
public static class NumberTexts
{
    private static readonly RecentTexts<long> Plains = new(static number => $"{number}");

    /// <summary>
    /// The unit is part of the key, since equal counts with different units are different texts.
    /// </summary>
    private static readonly RecentTexts<(long Count, string Unit)> Counts = new(static shown => $"{shown.Count:N0}{shown.Unit}");

    private static readonly RecentTexts<(long Left, long Right)> ShortClocks = new(static shown => $"{shown.Left:00}:{shown.Right:00}");

    /// <summary>
    /// 3725 seconds give 1 hour, 2 minutes and 5 seconds; 360000 give "100:00:00".
    /// </summary>
    private static readonly RecentTexts<long> Clocks =
        new(static seconds => $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}");

    private static readonly RecentTexts<(long Tenths, string Pattern)> Scaleds =
        new(static shown => FillTenths(shown.Pattern, shown.Tenths));

    private static readonly RecentTexts<(string Left, string Right)> Fractions = new(static shown => $"{shown.Left}/{shown.Right}");

    public static string Plain(long number) => Plains[number];

    /// <summary>"12,345亿".</summary>
    public static string Count(long count, string unit) => Counts[(count, unit)];

    /// <summary>"02:05".</summary>
    public static string Clock(long left, long right) => ShortClocks[(left, right)];

    /// <summary>"01:02:05"; the hours don't wrap.</summary>
    public static string Clock(long seconds) => Clocks[seconds];

    /// <summary>The pattern with its "%s" replaced by a tenth of the number: "1.2", or "1" rather than "1.0".</summary>
    public static string Tenths(string pattern, long tenths) => Scaleds[(tenths, pattern)];

    public static string Fraction(string left, string right) => Fractions[(left, right)];

    /// <summary>
    /// Puts the number at the first "%s" only. With "x%s", 12 gives "x1.2" and 10 gives "x1".
    /// </summary>
    private static string FillTenths(string pattern, long tenths)
    {
        int marker = pattern.IndexOf("%s", StringComparison.Ordinal);
        // A pattern without a marker is shown unchanged, and the number is dropped.
        if (marker < 0) return pattern;

        ReadOnlySpan<char> before = pattern.AsSpan(0, marker);
        ReadOnlySpan<char> after = pattern.AsSpan(marker + 2);
        return tenths % 10 == 0 ? $"{before}{tenths / 10}{after}" : $"{before}{tenths / 10}.{tenths % 10}{after}";
    }
}
