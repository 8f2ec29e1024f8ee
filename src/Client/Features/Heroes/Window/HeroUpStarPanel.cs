/*
 * Compares a hero's values at its present star with those at the next one and shows the price of
 * the step. UpdatePanel gathers the rows in dataDic, whose insertion order is the order on screen
 * and whose keys are also the text ids of the row names. UIHero sends the star request itself and
 * takes the item for it from the hero's template, not from the price shown here.
 */
using com.proto;

namespace Kel;

/// <summary>The tab that shows what a hero's next star brings and costs.</summary>
public sealed partial class HeroUpStarPanel : HeroPart
{
    private const int UnlistedKey = 781174;

    /// <summary>The rows, by the text or the attribute that names them.</summary>
    private readonly OrderedDictionary<int, MyStruct> dataDic = [];

    public void UpdatePanel(Hero? hero)
    {
        if (!IsThere(hero)) return;

        // Stops at MostStars, where both columns then show the same row. A missing row for the
        // next star has the same effect through the fallback to now.
        int nextStar = Math.Min(hero.star + 1, HeroManager.MostStars);
        if (HeroValueTemplateData.GetTemplate(hero.modelId, hero.star) is not { } now) return;

        HeroValueTemplate next = HeroValueTemplateData.GetTemplate(hero.modelId, nextStar) ?? now;
        dataDic.Clear();
        Add(HeroTexts.QualityRow, static row => $"{row.q_qualitychange}%");
        // Stars count from zero in the data, so star 2 is shown as 3, and SignOf puts a plus
        // before it.
        Add(HeroTexts.StarRow, static row => $"{row.q_star + 1}");
        Add(HeroTexts.LevelBonusRow, static row => $"{row.q_levelatt}%");
        Add(HeroTexts.FormCooldown, static row => $"{row.q_soulcd / 1000}秒");
        Add(HeroTexts.FormLength, static row => $"{row.q_soultime / 1000}秒");
        // The row appears only if both stars have a special attribute whose first entry is not
        // zero. The first entry gives the row's name, the last one the value shown.
        if (Special(now) is [{ max: not 0 }, ..] before && Special(next) is [{ max: not 0 }, ..] after)
            dataDic[after[0].type] = new MyStruct(Share(before[^1]), Share(after[^1]));
        Find<GridLayout>("Panel/Grid").ShowRows(
            [.. dataDic.Where(static row => row.Key != UnlistedKey)],
            static (item, entry) =>
            {
                string sign = SignOf(entry.Key);
                (string name, string now, string next) =
                    (LanguageTemplateData.GetString(entry.Key), sign + entry.Value.nowValue, sign + entry.Value.nextValue);
                UpgradeRow row = item.Get<UpgradeRow>()!;
                row.Show(name, now, next);

                // Also where it stays the same.
                row.Write((name, now, next));
            });
        Rewind("Panel", hero);

        ShowTip(
            hero.star >= HeroManager.MostStars ? HeroTexts.HighestStar.Format(NameOf(hero)) : null, inPlaceOf: "Cost");
        Find<Label>("Cost/getwaylab").Text = LanguageTemplateData.GetString(HeroTemplateData.GetTemplate(hero.modelId)?.q_getway ?? 0);
        // The price comes from the row of the present star, not of the next one.
        Amount[] price = [.. now.AddStarList.Select(static cost => new Amount(cost.id, cost.num))];
        Find<CostRow>("Cost/Grid").Show(Prices.Shortened, price);
        Find("Cost/HeroUpStarBt").Offer(() => Readiness.Holding(price));
        SetActive(true);

        void Add(HeroTexts key, Func<HeroValueTemplate, string> value) =>
            dataDic[(int)key] = new MyStruct(value(now), value(next));
    }

    /// <summary>
    /// The two durations are shown bare, while the other rows are bonuses and get a plus.
    /// </summary>
    private static string SignOf(int key) =>
        (HeroTexts)key is HeroTexts.FormCooldown or HeroTexts.FormLength ? "" : "+";

    private static List<AddonInfo> Special(HeroValueTemplate row) =>
        DataManager.Instance.GetAddonInfoList(row.q_specialatt);

    /// <summary>
    /// The format multiplies by 100, so a quotient of 0.125 shows as 12.5%.
    /// </summary>
    private static string Share(AddonInfo addon) => $"{addon.max / CONST.specialNummax:0.0%}";

    private readonly record struct MyStruct(string nowValue, string nextValue);
}
