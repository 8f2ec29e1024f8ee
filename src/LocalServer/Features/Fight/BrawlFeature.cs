namespace Kel.LocalServer;

/// <summary>A fight that never ends, to look at and to measure.</summary>
public sealed class BrawlFeature : Feature
{
    private const float Sight = 60;

    [ConsoleCommand("brawl", "has so many of the bots and monsters round a player fight each other, without dying")]
    private static void Brawl(Player player, int count)
    {
        IEnumerable<Fighter> nearest = player.Line!.Entities.OfType<Fighter>()
            .Where(fighter => fighter is Bot or Monster { CanFight: true })
            .OrderBy(fighter => fighter.Position.FlatDistanceTo(player.Position))
            .Take(count);
        foreach ((int index, Fighter fighter) in nearest.Index())
            (fighter.Side, fighter.IsUndying, fighter.Brain) = (1 + index % 2, true, new BattleBrain(Sight));
    }
}
