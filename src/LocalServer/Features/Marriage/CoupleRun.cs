namespace Kel.LocalServer;

/// <summary>
/// The couple dungeon. It takes a man and a woman; a win brings friends closer, and pays a married pair double.
/// </summary>
[RunsDungeon(DungeonKind.Couple)]
public sealed class CoupleRun : DungeonRun
{
    private const int Intimacy = 20;

    /// <summary>Whoever was there when the last enemy fell: one who leaves before the result costs the other nothing.</summary>
    private Character[] Winners => field ??= [.. Party.Select(role => role.Character)];

    public override Enum? Objection(IEnumerable<Character> party) =>
        party.DistinctBy(member => member.Sex).Count() < 2 ? MarriageText.NeedsBothSexes : null;

    protected override long OnCleared()
    {
        _ = Winners;
        return base.OnCleared();
    }

    protected override IReadOnlyList<Amount> Prize(Player player) =>
        Winners.Contains(player.Character.Spouse)
            ? [.. base.Prize(player), .. Dungeon.Reward]
            : base.Prize(player);

    protected override void OnFinished(bool won)
    {
        if (!won) return;

        foreach (Character man in Winners.Where(member => member.Sex == RoleRules.Male))
        {
            foreach (Character woman in Winners.Where(member => member.Sex != RoleRules.Male))
            {
                Server.Get<FriendFeature>().AddIntimacy(man, woman, Intimacy);
            }
        }
    }
}
