namespace Kel.LocalServer;

/// <summary>
/// The couple dungeon. It takes a man and a woman; a win brings friends closer, and pays a married pair double.
/// </summary>
[RunsDungeon(DungeonKind.Couple)]
public sealed class CoupleRun : DungeonRun
{
    private const int Intimacy = 20;

    public override Enum? Objection(IEnumerable<Character> party) =>
        party.DistinctBy(member => member.Sex).Count() < 2 ? MarriageText.NeedsBothSexes : null;

    protected override IReadOnlyList<Amount> Prize(Player player) =>
        Party.Any(role => role.Character == player.Character.Spouse)
            ? [.. base.Prize(player), .. Dungeon.Reward]
            : base.Prize(player);

    protected override void OnFinished(bool won)
    {
        if (!won) return;

        Character[] party = [.. Party.Select(role => role.Character)];
        foreach (Character man in party.Where(member => member.Sex == RoleRules.Male))
        {
            foreach (Character woman in party.Where(member => member.Sex != RoleRules.Male))
            {
                Server.Get<FriendFeature>().AddIntimacy(man, woman, Intimacy);
            }
        }
    }
}
