using System.Globalization;

namespace Kel.LocalServer;

// Items that cast a skill, whoever uses them.
public sealed partial class CastFeature
{
    [UsesItem(213)]
    private bool OnSkillItem(ItemUse use)
    {
        if (SkillIn(use.Item) is not { } skill) return use.Player.Refuse(ItemText.NotUsable);

        Fighter? target = use.Player.Line?.Find(use.Targets.FirstOrDefault()) as Fighter;
        if (TryCast(use.Player, skill, target) is not { } refusal) return true;

        use.Player.Send(Refusal(skill.Id, refusal));
        return false;
    }

    /// <summary>The client asks for the skill, and then uses the item. Only that casts it, and costs the item.</summary>
    private bool IsLent(Player player, int skillId) => player.Character.Bag.Items.Exists(item => SkillIn(item)?.Id == skillId);

    private Skill? SkillIn(Item item) => Bag.RowOf(item.ModelId)?.Text("q_skill_id").Split('_') is [var id, var level]
        ? Server.Get<SkillFeature>().Find(int.Parse(id, CultureInfo.InvariantCulture), int.Parse(level, CultureInfo.InvariantCulture))
        : null;
}
