using System.Globalization;

namespace Kel.LocalServer;

// Items that cast a skill, whoever uses them.
public sealed partial class CastFeature
{
    /// <summary>The client asks for such a skill, and then uses the item. Only that casts it, and costs the item.</summary>
    private HashSet<int> LentSkills => field ??= [.. Tables["GoodsTemplate"].Select(SkillIn).OfType<Skill>().Select(skill => skill.Id)];

    [UsesItem(213)]
    private bool OnSkillItem(ItemUse use)
    {
        if (Bag.RowOf(use.Item.ModelId) is not { } row || SkillIn(row) is not { } skill) return use.Player.Refuse(ItemText.NotUsable);

        Fighter? target = use.Player.Line?.Find(use.Targets.FirstOrDefault()) as Fighter;
        if (TryCast(use.Player, skill, target) is not { } refusal) return true;

        use.Player.Send(Refusal(skill.Id, refusal));
        return false;
    }

    private Skill? SkillIn(TableRow row) => row.Text("q_skill_id").Split('_') is [var id, var level]
        ? Server.Get<SkillFeature>().Find(int.Parse(id, CultureInfo.InvariantCulture), int.Parse(level, CultureInfo.InvariantCulture))
        : null;
}
