namespace Kel;

// In a hero's form its skills take the first buttons. The role's own stay on the others, which the hero's stars open.
public sealed partial class Player
{
    private const int FirstHeroSkillFunction = 114;

    /// <summary>
    /// The button's row, whose <c>UseLevel</c> is the number of stars that open the button in a hero's form.
    /// </summary>
    public static FunctionLimitTemplate? HeroLimitOf(HotKetType button) =>
        FunctionLimitTemplateData.FindTemplate(FirstHeroSkillFunction + (int)button);

    /// <summary>What a skill button casts now.</summary>
    public SkillTemplate? SkillOn(HotKetType button) =>
        HeroSkill(button, static (skill, key) => skill.q_hotkey == (int)key) ?? GetLearnedSkill(GetHotkey(button));

    private bool IsButtonOpen(HotKetType button) =>
        FightHeroID == 0
            ? IsButtonUnlocked(button)
            : HeroTemplateData.GetHero(FightHeroID).star >= HeroLimitOf(button)?.UseLevel;

    private SkillTemplate? HeroSkill<T>(T wanted, Func<SkillTemplate, T, bool> matches)
    {
        if (FightHeroID == 0) return null;

        foreach (string text in HeroTemplateData.GetHero(FightHeroID).skillId)
        {
            if (HeroManager.GetSkillModelBySkillID(text) is { } skill && matches(skill, wanted)) return skill;
        }

        return null;
    }
}
