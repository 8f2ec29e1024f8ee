using com.proto;

namespace Kel;

/// <summary>The guild's passive skills: what each gives, and raising it.</summary>
public sealed class UIClansmanSkill : Window
{
    /// <param name="args">The server's list of what the player has learnt.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        GuildWidgets.ShowCurrencies(this);
        List<SkillInfo> learnt = args is [ResMyUnionSkillMessage message, ..] ? message.skillList : [];
        Find<PassiveSkills>("Box/Skills").Show(
            SkillTemplate.UsedByGuilds, id => learnt.Find(skill => skill.skillID == id)?.skillLv ?? 0, neededColor: "[863E08FF]");
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
    }
}
