namespace Kel;

internal enum SkillBookText
{
    Level = 740012,
    NoNextLevel = 740242,
    FirstTab = 740901,
    Cooldown = 740917,
    NotLearnt = 740918,
    Learn = 740919,
    Raise = 740920,
    NeedsLevel = 740921,
    SlotOpensAt = 740937,
    LevelReached = 740939,
    LevelNotReached = 740940,
    LearnItFirst = 740951,
    RaiseAll = 740967,
    NeedsPeakLevel = 1171202,
    NothingToRaise = 1171213,
    CooldownCaption = 1171214,
    LevelCaption = 1171215,
    OnceLearnt = 1171216,
}

internal static class SkillBookTexts
{
    /// <summary>What the skill does at that level, and at the next.</summary>
    public static string Describe(SkillTemplate skill)
    {
        SkillTemplate? next = SkillTemplateData.GetTemplate(skill.q_skillID, skill.q_skill_level + 1);
        return string.Format(LanguageTemplateData.GetString(skill.LevelDesc__), skill.LevelDescVar1, skill.LevelDescVar2,
            next is null ? SkillBookText.NoNextLevel.Format() : $"{next.LevelDescVar2}%");
    }

    /// <summary>Before it is learnt, an effect is a promise, and the level after it doesn't matter yet.</summary>
    public static string EffectOf(string effect, bool isLearnt) =>
        isLearnt ? effect : SkillBookText.OnceLearnt.Format() + effect.Split('\n')[0];

    public static string LevelOf(int level, int highest) =>
        level == 0 ? SkillBookText.NotLearnt.Format() : SkillBookText.Level.With($"{level}/{highest}");
}
