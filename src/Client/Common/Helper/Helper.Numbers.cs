namespace Kel;

// Numbers as players read them.
public sealed partial class Helper
{
    internal const long TenThousand = 10_000;
    private const long HundredMillion = 100_000_000;
    internal const int TenThousandsText = 740927;
    private const int HundredMillionsText = 740928;
    private const int ZeroText = 831426; // One to ten follow.
    private const int MinusText = 831437;
    private const int CountingTwoText = 831438;

    /// <summary>An amount of money in whole 万 or 亿.</summary>
    /// <param name="showType">2 also uses 百万 and 千万; 3 shortens only from 亿 on.</param>
    public string SetNummberFormat(long upGold, int showType = 0)
    {
        if (upGold < (showType == 3 ? HundredMillion : TenThousand)) return NumberTexts.Plain(upGold);

        (float size, string unit) = upGold switch
        {
            >= HundredMillion => (HundredMillion, "亿"),
            >= 10_000_000 when showType == 2 => (10_000_000, "千万"),
            >= 1_000_000 when showType == 2 => (1_000_000, "百万"),
            _ => (TenThousand, "万"),
        };
        return NumberTexts.Count((long)(upGold / size), unit);
    }

    /// <summary>An item count, cut to one decimal of 万 or 亿; "held/needed" when some are needed.</summary>
    public string GetStringByModelAndNum(int modelId, long num, long needNum = 0) =>
        needNum > 0 ? NumberTexts.Fraction(ShortCount(num), ShortCount(needNum)) : ShortCount(num);

    /// <summary>-99 to 99 in Chinese numerals; empty beyond.</summary>
    /// <param name="showDual">2 is the form that counts things.</param>
    public static string GetChineseNum(int num, bool showDual = false) => num switch
    {
        2 when showDual => Text(CountingTwoText),
        < -99 or > 99 => "",
        < 0 => Text(MinusText) + GetChineseNum(-num),
        <= 10 => Text(ZeroText + num),
        _ => (num >= 20 ? GetChineseNum(num / 10) : "") + GetChineseNum(10) + (num % 10 > 0 ? GetChineseNum(num % 10) : ""),
    };

    public static string IntToString(int source, int length) => source.ToString($"D{Math.Max(length, 1)}");

    /// <summary>Rounds halves up; a negative number only loses its fraction.</summary>
    public int GetSiSheWuRu(float fl) => (int)fl + (fl - (int)fl >= 0.5f ? 1 : 0);

    private static string ShortCount(long count) => count switch
    {
        >= HundredMillion => NumberTexts.Tenths(Text(HundredMillionsText), count / (HundredMillion / 10)),
        >= TenThousand => NumberTexts.Tenths(Text(TenThousandsText), count / (TenThousand / 10)),
        _ => NumberTexts.Plain(count),
    };
}
