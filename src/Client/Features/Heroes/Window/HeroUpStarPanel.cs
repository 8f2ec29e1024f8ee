using System.Globalization;
using com.proto;

namespace Kel;

/// <summary>The tab that shows what a hero's next star brings and costs.</summary>
public sealed class HeroUpStarPanel : HeroPart
{
    private const int UnlistedKey = 781174;

    public void UpdatePanel(Hero? hero)
    {
        if (!IsThere(hero)) return;

        int nextStar = Math.Min(hero.star + 1, HeroManager.MostStars);
        if (HeroValueTemplateData.GetTemplate(hero.modelId, hero.star) is not { } now) return;

        HeroValueTemplate next = HeroValueTemplateData.GetTemplate(hero.modelId, nextStar) ?? now;
        List<(int Key, string Now, string Next)> rows =
        [
            Row(HeroTexts.QualityRow, static row => $"+{row.q_qualitychange}%"),
            Row(HeroTexts.StarRow, static row => $"+{row.q_star + 1}"),
            Row(HeroTexts.LevelBonusRow, static row => $"+{row.q_levelatt}%"),
            Row(HeroTexts.FormCooldown, static row => $"{row.q_soulcd / 1000}秒"),
            Row(HeroTexts.FormLength, static row => $"{row.q_soultime / 1000}秒"),
        ];
        if (Special(now) is [{ max: not 0 }, ..] before && Special(next) is [{ max: not 0, type: not UnlistedKey }, ..] after)
            rows.Add((after[0].type, Share(before[^1]), Share(after[^1])));
        ShowAttributes("Panel/Grid", rows);
        Rewind("Panel", hero);

        ShowTip(hero.star >= HeroManager.MostStars ? HeroTexts.HighestStar.Format(NameOf(hero)) : null, inPlaceOf: "Cost");
        Find<Label>("Cost/getwaylab").Text = Words(HeroTemplateData.GetTemplate(hero.modelId)?.q_getway ?? 0);
        ShowCosts("Cost/Grid", now.AddStarList.ConvertAll(cost => (cost.id, cost.num)));
        SetActive(true);

        (int, string, string) Row(HeroTexts key, Func<HeroValueTemplate, string> value) => ((int)key, value(now), value(next));
    }

    private static List<AddonInfo> Special(HeroValueTemplate row) => DataManager.Instance.GetAddonInfoList(row.q_specialatt);

    private static string Share(AddonInfo addon) => (addon.max / 10000.0).ToString("+0.0%", CultureInfo.InvariantCulture);
}
