/*
 * Shows a hero's level, experience and attributes beside those of the next level, and a row of
 * items to feed. UpdatePanel fills the panel, and Fill binds each row's button to one hero and one
 * item. UIHero refreshes the open tab after feedings and bag changes, so a held button has to
 * survive a refresh, and dir remembers what each button fed to make that possible.
 */
using com.proto;

namespace Kel;

/// <summary>The tab on which a hero is fed. A held button feeds on, until the item or the levels run out.</summary>
public sealed class HeroUpGradePanel : HeroPart
{
    private const int FedEffect = 3002;
    private const float GainSeconds = 1.8f;

    /// <summary>What each button feeds, and to whom.</summary>
    private readonly Dictionary<HoldButton, (int Hero, int Item)> dir = [];

    public void UpdatePanel(Hero? hero)
    {
        if (!IsThere(hero) || HeroLevelTemplateData.GetTemplate(hero.level) is not { } level) return;

        // Null at the highest level. The current level then also stands in the next column, so
        // both sides show the same values.
        HeroLevelTemplate? next = HeroLevelTemplateData.FindTemplate(hero.level + 1);
        Find<Label>("Grade").Text = Find<Label>("GradeNow").Text = LevelText(hero.level);
        Find<Label>("GradeNext").Text = LevelText((next ?? level).q_level);
        ShowExperience(hero);
        HeroValueTemplate growth = HeroValueTemplateData.GetTemplate(hero.modelId, hero.star)
            ?? new HeroValueTemplate();
        Find<GridLayout>("Panel/Grid").ShowUpgrade(
            HeroManager.Grown(growth, hero.level),
            HeroManager.Grown(growth, (next ?? level).q_level),
            static (name, now, next) => (name, Signed(now!), Signed(next!)));
        Rewind("Panel", hero);

        // The missing next level must be tested first, because the realm limit is read from next.
        string? obstacle = next is null ? HeroTexts.HighestLevel.Format(NameOf(hero))
            : HolyManager.Instance.IsLevelIUp(next.q_jingjielimit) ? null
            : HeroTexts.NeedsRealm.Format(HolyManager.GetRealmName(next.q_jingjielimit, true, false, false));
        ShowTip(obstacle, inPlaceOf: "ExperienceDan");
        if (obstacle is null)
        {
            Find<GridLayout>("ExperienceDan/Table").ShowRows(level.q_gold.Split(';'), (cell, entry) => Fill(cell, entry.Split(','), hero));
        }

        SetActive(true);
    }

    public void ShowAddExp(List<int> gains)
    {
        // Each gain gets its own copy of the label, which is destroyed after GainSeconds, so quick
        // feedings can overlap.
        SceneObject gain = Find("Slider/FloatLabel").Clone(Find("Slider"));
        gain.Get<Label>()!.Text = $"EXP + {gains.Sum()}";
        gain.SetActive(true);
        gain.Destroy(GainSeconds);
    }

    public void PlayUpEffect() =>
        UIManager.Instance.PlayUIEffect(FedEffect, Find("Slider"), Find<Label>("Slider/Label"));

    private void Fill(UICommonItem cell, string[] fields, Hero hero)
    {
        cell.Object.Name = $"item{cell.Index}";
        // The first field is the item and the third its experience: 5001,1,200 shows Exp+200 for
        // item 5001. An entry with fewer than three fields or an unknown item leaves the cell's
        // contents and button as they were.
        if (fields is not [var id, _, var exp, ..]
            || GoodsTemplateData.GetTemplate(PackedText.IntOrZero(id)) is not { } goods) return;

        cell.Find<UIGoodsItem>("Goods").SetData(goods, 1);
        Label title = cell.Find<Label>("title");
        title.Text = goods.DisplayName;
        title.Color = Helper.Instance.GetNameColorByQuality(goods.s_quality);
        title.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(goods.s_quality);
        cell.Find<Label>("Exp").Text = $"Exp+{exp}";
        long stock = Player.MainPlayer.GetGoodsNum(goods.q_id);
        cell.Find<Label>("num").Text = $"{stock}";

        HoldButton button = cell.Find<HoldButton>("HeroUpGradeBtn");
        // A held button keeps going only if it still feeds the same item to the same hero and some
        // stock is left. The check must come before dir is overwritten. A button not yet in dir
        // yields (0, 0) and is stopped too.
        if (stock == 0 || dir.GetValueOrDefault(button) != (hero.modelId, goods.q_id)) button.Stop();
        dir[button] = (hero.modelId, goods.q_id);
        button.Offer(() => Readiness.Holding(goods.q_id, 1));
        button.Act = () => HeroManager.Instance.OnReqHeroLevelUpMessage(hero.modelId, goods.q_id);
    }
}
