namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Item_Skill
{
    public bool IsSkillCDID(int skillId) =>
        SkillModel is { } skill && (skillId == skill.q_skillID || (skillId != 0 && skillId == skill.q_skillgroup));

    public void HideAllTimer() => CoolDownOver();
}
