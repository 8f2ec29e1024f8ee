/*
 * Lists a hero's active skills in cells and describes the chosen one, with its next level and the
 * price of raising it. UpdatePanel fills the cells, settles which one stays chosen and passes it
 * to ClickSkill, which also handles the clicks that UIHero forwards. UIHero builds the upgrade
 * request from NowSkill, so the choice kept here decides what is raised. Init has to run first,
 * since it sets the first choice.
 */
using com.proto;

namespace Kel;

/// <summary>The tab on which a hero's active skills are raised.</summary>
public sealed class HeroSkillPanel : HeroPart
{
    internal const string CellPrefix = "AHeroSkill";

    private List<HeroAllSkill> skillList => field ??= Find("Skill").GetAllBelow<HeroAllSkill>(includeInactive: true);
    private HeroAllSkill nowSkillItem = null!; // the first from Init on
    private string clickSkillName = "";
    private int heroId;
    private int heroLv;

    public SkillTemplate NowSkill => nowSkillItem.cfgOne;

    public override bool Init()
    {
        skillList.ForEach(static cell => cell.SetbClick(false));
        nowSkillItem = skillList[0];
        return base.Init();
    }

    /// <summary>
    /// With the hero forgotten, the next update counts as a new hero: it starts at the first cell
    /// and plays no effect.
    /// </summary>
    public override void OnDisable() => heroId = 0;

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        heroId = 0;
        base.Hide(showLastWindow, hideBySelf);
    }

    public void UpdatePanel(Hero? hero)
    {
        SetActive(true);
        if (!IsThere(hero)) return;

        // Sorts the hero's own list in place, by the number before the first underscore, so 3_5
        // comes before 20_1, which plain text order would reverse.
        hero.skillId.Sort(
            static (one, other) => PackedText.IntOrZero(one.Split('_')[0]).CompareTo(PackedText.IntOrZero(other.Split('_')[0])));
        foreach ((int i, HeroAllSkill cell) in skillList.Index())
        {
            if (i < hero.skillId.Count) cell.SetData(hero.skillId[i]);
            else cell.Hide();
        }

        // For the same hero, clickSkillName still holds the skill chosen before this update. If
        // the list no longer has it, the skill counts as raised and the effects play.
        if (hero.modelId != heroId) nowSkillItem = skillList[0];
        else if (!hero.skillId.Contains(clickSkillName))
        {
            nowSkillItem.Find<Sprite>("Icon").PlayerUIEffect("L_UI_shenjiangjineng");
            Find<Label>("SkillInfo").PlayerUIEffect("L_UI_shengjichenggong");
        }

        heroId = hero.modelId;
        heroLv = hero.level;
        ClickSkill(nowSkillItem);
    }

    public void ClickSkill(int index)
    {
        if (skillList.ElementAtOrDefault(index) is { } cell) ClickSkill(cell);
    }

    public void ClickSkill(HeroAllSkill cell)
    {
        nowSkillItem = cell;
        clickSkillName = cell.skillID;
        Find("ClickSkill").Position = cell.Object.Position;
        SkillTemplate skill = cell.cfgOne;
        Find<Label>("SkillName").Text = LanguageTemplateData.GetString(skill.SkillName__);
        Find<Label>("SkillCd").Text = skill.q_cd > 0 ? HeroTexts.SkillCooldown.Format(skill.q_cd / 1000f) : "";
        Find<Label>("SkillInfo").Text = UIWeaponSkillTips.Describe(skill);
        SkillTemplate? next =
            skill.q_skill_level < skill.q_max_level ? SkillTemplateData.GetTemplate(skill.q_skillID, skill.q_skill_level + 1) : null;
        Find("NextInfo").SetActive(next is not null);
        if (next is not null) Find<Label>("NextInfo").Text = UIWeaponSkillTips.Describe(next);

        // The first match wins, so a skill at its top level says so whatever the hero's level.
        // With an obstacle the cost is hidden, and its price and button are left unfilled.
        string? obstacle = skill.q_skill_level >= skill.q_max_level ? HeroTexts.SkillAtTop.Format()
            : heroLv < skill.q_needgrade ? HeroTexts.SkillNeedsLevel.Format(skill.q_needgrade) : null;
        ShowTip(obstacle, inPlaceOf: "Cost");
        if (obstacle is not null) return;

        Amount[] price = Amount.Of(skill.q_goodxiaohao);
        Find<CostRow>("Cost/Grid").Show(Prices.Shortened, price);
        Find("Cost/HeroUpSkillBt").Offer(() => Readiness.Holding(price));
    }
}
