/*
 * Fills the first tab from one hero record: level and experience only for an owned hero, then its
 * story, attributes and active skills.
 */
using com.proto;

namespace Kel;

/// <summary>The first tab: a hero's level, story, attributes and skills.</summary>
public sealed class HeroAllPanel : HeroPart
{
    public void UpdatePanel(Hero? hero)
    {
        // Nothing below runs for a missing hero, so its members can be read without further
        // checks.
        if (!IsThere(hero)) return;

        bool isOwned = hero.id > 0;
        Find<Label>("Grade").Text = isOwned ? LevelText(hero.level) : "";
        Find("Slider").SetActive(isOwned);
        if (isOwned) ShowExperience(hero);
        Find<Label>("Qualitychange").Text =
            HeroTexts.QualityChange.Format(HeroValueTemplateData.GetTemplate(hero.modelId, hero.star)?.q_qualitychange ?? 0);
        Find<Label>("desc").Text = LanguageTemplateData.GetString(HeroTemplateData.GetTemplate(hero.modelId)?.q_desc ?? 0);
        List<AddonInfo> attributes = HeroManager.Instance.GetHeroAddListByModelId(hero.modelId).FindAll(static addon => addon.max != 0);
        // An owned hero's attributes go in as current values, another's as next ones. The lambda
        // takes whichever exists and leaves the third column empty, so both look like plain
        // values.
        Find<GridLayout>("ScrollView_att/Grid").ShowUpgrade(
            isOwned ? attributes : [], isOwned ? [] : attributes, static (name, now, next) => (name, Signed((now ?? next)!), ""));
        Find<ScrollArea>("ScrollView_att").ResetToStart();
        Find<GridLayout>("Skill").ShowRows(hero.skillId, static (cell, skill) => cell.Get<HeroAllSkill>()!.SetData(skill));
        SetActive(true);
    }
}
