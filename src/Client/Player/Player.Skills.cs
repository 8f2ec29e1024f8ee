using com.proto;

namespace Kel;

// The learned skills and their cooldowns, which only the server's messages change.
public sealed partial class Player
{
    /// <summary>The buttons 1 to 4 unlock with the functions from this one on.</summary>
    public const int FirstSkillFunction = 100;

    private readonly Dictionary<int, SkillTemplate> learnedSkills = [];

    public static bool IsButtonUnlocked(HotKetType button) =>
        button == HotKetType.SkillNorml || DataManager.Instance.FunctionCanUse(FunctionOf(button));

    public static int FunctionOf(HotKetType button) => FirstSkillFunction + button - HotKetType.Skill_1;

    public SkillTemplate? GetLearnedSkill(int skillId) =>
        learnedSkills.GetValueOrDefault(skillId) ?? HeroSkill(skillId, static (skill, id) => skill.q_skillID == id);

    /// <summary>A known skill only goes up. Returns the row of that level, whether it was taken or not.</summary>
    public SkillTemplate? AddSkillInfo(int skillId, int level)
    {
        if (SkillTemplateData.GetTemplate(skillId, level) is not { } row) return null;

        SkillTemplate? known = GetLearnedSkill(skillId);
        if (known?.q_skill_level >= row.q_skill_level) return row;

        // The cooldown lives on the row, and must not end with the step to the next level.
        if (known is not null) row.CDEndTime = known.CDEndTime;
        return learnedSkills[skillId] = row;
    }

    public void UpdateSkillInfo(SkillInfo info)
    {
        if (AddSkillInfo(info.skillID, info.skillLv) is not null)
            DelegateManager.OnUserActiveUpgrade?.Invoke(info.skillID);
    }

    public void ClearLearnedSkills() => learnedSkills.Clear();

    /// <summary>All learned steps of the skill's chain cool together.</summary>
    public void SetCDEndTime(int skillId, long endTime)
    {
        Cool(static step => step.upSkillID);
        Cool(static step => step.q_nextskillID);

        void Cool(Func<SkillTemplate, int> link)
        {
            // No chain is longer than the book, unless it bites its tail.
            SkillTemplate? step = GetLearnedSkill(skillId);
            for (int left = learnedSkills.Count; step is not null && left > 0; left--)
            {
                step.CDEndTime = endTime;
                step = GetLearnedSkill(link(step));
            }
        }
    }

    /// <summary>What the attack and the unlocked buttons can cast now, in their order.</summary>
    public List<SkillTemplate> GetUnCoolDownSkillModel()
    {
        List<SkillTemplate> ready = [];
        for (HotKetType button = HotKetType.SkillNorml; button <= HotKetType.Skill_4; button++)
        {
            if (SkillOn(button) is not { } skill || !IsButtonOpen(button)) continue;

            if (!IsCooling(skill))
            {
                ready.Add(skill);
                continue;
            }

            while (GetLearnedSkill(skill.q_nextskillID) is { } next && !ready.Contains(next) && !IsCooling(next))
                ready.Add(skill = next);
        }

        return ready;
    }

    private static bool IsCooling(SkillTemplate skill) => skill.CDEndTime > GameApp.ServerTime;
}
