/*
 * Maps a quality to its markup colour, name, plate and table colours, and draws star rows,
 * breakthrough progress and level badges. The length of QualityTags decides which qualities are
 * valid, and IsQuality applies that to the tag, name and plate lookups. Both level methods rely on
 * PeakLevel, where a result above 0 means the level has passed the cap.
 */
namespace Kel;

// The looks of qualities, stars and levels.
public sealed partial class Helper
{
    /// <summary>
    /// Text ids and colour ids are this base plus the quality, so their rows must stay in the order
    /// of QualityTags.
    /// </summary>
    private const int FirstQualityText = 701033;
    private const int FirstNameColor = 81;
    private const int FirstOutlineColor = 91;
    private const int StarsPerRound = 10;
    private const int BreakthroughSteps = 30;
    private const int PeakText = 700229;
    private const int PeakLevelText = 700234;
    private const int LevelText = 700235;

    /// <summary>
    /// The index is the quality. Another entry widens what IsQuality accepts, so the name text and
    /// plate must exist for it too.
    /// </summary>
    private static readonly string[] QualityTags = ["[FFFFFFFF]", "[56FF56FF]", "[46B5FFFF]", "[DB4FFFFF]", "[FFB331FF]", "[FF0000FF]"];

    /// <summary>
    /// The quality indexes the array unchecked here, so callers must bring it into range first.
    /// </summary>
    private static readonly RecentTexts<(int Quality, string? Text)> QualityTexts =
        new(static shown => string.Concat(QualityTags[shown.Quality], shown.Text, "[-]"));

    /// <param name="text">May hold markup: pass what a player wrote through <see cref="Markup.Escape"/>.</param>
    public static string ColorTextByQuality(int quality, string? text) =>
        QualityTexts[(IsQuality(quality) ? quality : 0, text)];

    /// <summary>
    /// An unknown quality gets the name of quality 0.
    /// </summary>
    public static string GetQualityChinese(int quality) => Text(FirstQualityText + (IsQuality(quality) ? quality : 0));

    public static string GetIconBgNameByQuality(int quality) =>
        IsQuality(quality) ? GoodsManager.GetPlateIconName(quality) : "";

    /// <summary>
    /// No range check: quality 2 reads row 83, and 6 would read row 87.
    /// </summary>
    public Color GetNameColorByQuality(int Quality) => ColorTemplateData.GetColorById(FirstNameColor + Quality);

    public Color GetNameOutLineColorByQuality(int Quality) =>
        ColorTemplateData.GetColorById(FirstOutlineColor + Quality);

    /// <summary>Lights a row of ten: stars up to level 10, then moons, then suns.</summary>
    public void SetStarLv(int lv, IReadOnlyList<Sprite> Stars)
    {
        // At 10, 20 or 30 the remainder is 0 and would light nothing, so a full round is told
        // apart from level 0.
        bool isFullRound = lv > 0 && lv % StarsPerRound == 0;
        for (int i = 0; i < Stars.Count; i++)
        {
            // Level 10 still shows stars and 20 still moons; 13 lights three moons. Dark places
            // get the same sprite.
            Stars[i].SpriteName = lv <= StarsPerRound ? "xingxing" : lv <= 2 * StarsPerRound ? "yueliang" : "taiyang";
            Stars[i].Color = isFullRound || i < lv % StarsPerRound ? Color.White : Color.Black;
        }
    }

    /// <summary>
    /// Being a float, 15 fills the bar to 0.5 instead of dividing to 0.
    /// </summary>
    public void SetTuPoLv(float lv, Label lab, Slider progress)
    {
        lab.Text = $"{lv}/{BreakthroughSteps}";
        progress.Value = lv / BreakthroughSteps;
    }

    /// <summary>Fills a level badge; above the cap it shows the peak level. False when a widget is missing.</summary>
    public static bool SetLevelAndBg(int level, Label? lbLevel, Sprite? spBg, bool reSizeBg = true)
    {
        // Leaves both widgets untouched if either is missing.
        if (!lbLevel.Exists() || !spBg.Exists()) return false;

        int peak = PeakLevel(level);
        lbLevel.Text = NumberTexts.Plain(peak > 0 ? peak : level);
        spBg.SpriteName = peak > 0 ? "yuan01" : "Bg_grade";
        // Comes after the sprite name, so that the size follows the new picture.
        if (reSizeBg) spBg.FitToPicture();
        return true;
    }

    public static string SetLevelorPeakLevel(int level, bool suffix = true)
    {
        // Without the suffix a peak level still gets its peak word in front, while an ordinary
        // level is a bare number.
        int peak = PeakLevel(level);
        if (peak > 0) return suffix ? Text(PeakLevelText, peak) : $"{Text(PeakText)}{peak}";

        return suffix ? Text(LevelText, level) : NumberTexts.Plain(level);
    }

    private static bool IsQuality(int quality) => quality >= 0 && quality < QualityTags.Length;

    /// <summary>
    /// Zero at the cap itself, which therefore still counts as an ordinary level; negative below
    /// it.
    /// </summary>
    private static int PeakLevel(int level) => level - MapObject.MaxLevel;
}
