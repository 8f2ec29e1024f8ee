/*
 * Turns a fight result's type code and value into display data: text, place, colours and font
 * size. Of picks these for a result and gives null for codes it doesn't list, while Recovery
 * builds one for a plain amount with a plus sign. ShowOn then hands the finished value to a
 * HUDText layer, which moves and fades it. Words come from the language table, and where a number
 * follows, the joined line comes from the Lines cache.
 */
namespace Kel;

/// <summary>How one of the server's fight results floats over a head.</summary>
internal readonly record struct FightText(
    string Text, ShowHUDType Place, FightText.Palette Colors, int FontSize = 32, bool HasGradient = true)
{
    private const string Gap = "  ";
    private const int MissedText = 751003;
    private const int CriticalText = 751004;
    private const int DrainedText = 751005;
    private const int ImmuneText = 751006;
    private const int DodgedText = 751007;
    private const int BlockedText = 751008;
    private const int ReflectedText = 751009;
    private const int ResistedText = 751010;
    private const int HealedText = 751012;
    /// <summary>
    /// The first of five texts in a row, one for each type from 30 to 34: type 32 takes 751017 + 32
    /// - 30 = 751019.
    /// </summary>
    private const int FirstElementText = 751017;
    private const int AbsorbedText = 751024;

    // PERF: a fight's numbers come again and again.
    private static readonly RecentTexts<(string Word, string Gap, long Value)> Lines =
        new(static line => $"{line.Word}{line.Gap}{line.Value}", capacity: 8192);

    private static readonly Palette Gold = Palette.Of(0xEFCD30, 0xFFFCC1, 0x785414);
    private static readonly Palette OwnLoss = Palette.Of(0xE71812, 0xE8A4A1, 0x7B3512);
    private static readonly Palette Orange = Palette.Of(0xFF6000, 0xFFDE4E, 0x503109);
    private static readonly Palette Green = Palette.Of(0x7BFC11, 0x00F95F, 0x4A7B15);
    private static readonly Palette Missed = new(Color.FromBytes(255, 235, 4), Color.Green, Color.Grey);

    /// <summary>
    /// Read from the table at each use, not held in a static field, so the table needn't be loaded
    /// when this type is initialised.
    /// </summary>
    private static Palette FromTable =>
        new(ColorTemplateData.GetColorById(201), ColorTemplateData.GetColorById(202), ColorTemplateData.GetColorById(203));

    /// <returns>None for the results that show nothing.</returns>
    public static FightText? Of(int type, long value, bool onMainRole)
    {
        // A default that some cases below override: 3 on others goes TOPRIGHT, 50 and 51 go RIGHT.
        // For the main role it is LEFT even with types 30 to 34.
        ShowHUDType place = onMainRole ? ShowHUDType.LEFT : type is >= 30 and <= 34 ? ShowHUDType.RIGHT : ShowHUDType.TOPLEFT;
        return type switch
        {
            0 or 1 => onMainRole ? new(Line("-", value), place, OwnLoss) : new FightText(Line("", value), place, Gold),
            3 when onMainRole => new(Line("-", value), place, OwnLoss, FontSize: 40),
            3 => new(Line(LanguageTemplateData.GetString(CriticalText), value), ShowHUDType.TOPRIGHT, Orange, FontSize: 42),
            20 or 21 => new(Line(LanguageTemplateData.GetString(HealedText), value, Gap), place, Green),
            >= 30 and <= 34 =>
                new(Line(LanguageTemplateData.GetString(FirstElementText + type - 30), value, Gap), place, FromTable, FontSize: 30),
            40 => new(LanguageTemplateData.GetString(DodgedText), ShowHUDType.LEFT, Green, HasGradient: false),
            41 => new(LanguageTemplateData.GetString(ImmuneText), place, Gold, HasGradient: false),
            42 => new(LanguageTemplateData.GetString(BlockedText), place, Green, HasGradient: false),
            43 => new(LanguageTemplateData.GetString(ResistedText), place, Green, HasGradient: false),
            50 => new(
                Line(LanguageTemplateData.GetString(DrainedText), value, Gap),
                ShowHUDType.RIGHT,
                FromTable with { Border = Color.Grey },
                FontSize: 30),
            51 => new(LanguageTemplateData.GetString(MissedText), ShowHUDType.RIGHT, Missed, FontSize: 40),
            60 or 61 => new(Line(LanguageTemplateData.GetString(ReflectedText), value), place, Gold),
            62 => new(Line(LanguageTemplateData.GetString(AbsorbedText), value, Gap), place, Green),
            _ => null,
        };
    }

    public static FightText Recovery(int amount) => new(Line("+", amount), ShowHUDType.TOPRIGHT, Green);

    /// <summary>
    /// The text goes in as a string, so the layer takes even bare digits for words: it neither
    /// skips a zero nor sums it with an earlier number. A stay of 0 lets the text move at once.
    /// </summary>
    public void ShowOn(HUDText layer) =>
        layer.Add(Text, Color.White, 0, Place, Colors.Top, Colors.Bottom, HasGradient, Colors.Border, LabelEffect.Outline8, FontSize);

    /// <summary>
    /// The word is part of the key, so a word in another language makes a new line instead of
    /// returning a cached one.
    /// </summary>
    private static string Line(string word, long value, string gap = "") => Lines[(word, gap, value)];

    public readonly record struct Palette(Color Top, Color Bottom, Color Border)
    {
        public static Palette Of(uint top, uint bottom, uint border) =>
            new(Color.FromRgb(top), Color.FromRgb(bottom), Color.FromRgb(border));
    }
}
