namespace Kel.LocalServer;

/// <summary>A fight that never ends, to look at and to measure.</summary>
public sealed class BrawlFeature : Feature
{
    private const float Sight = 60;

    [ConsoleCommand("brawl", "has so many of the bots and monsters round a player fight each other, without dying")]
    private static void Brawl(Player player, int count)
    {
        IEnumerable<Fighter> crowd = player.Line!.Entities.OfType<Fighter>()
            .Where(fighter => fighter is Bot or Monster { CanFight: true })
            .OrderBy(fighter => fighter.Position.FlatDistanceTo(player.Position));
        foreach ((int index, Fighter fighter) in crowd.Index())
        {
            // Stray blows hit the bystanders too.
            fighter.IsUndying = true;
            if (index < count)
            {
                fighter.Side = 1 + index % 2;
                fighter.Brain = new BattleBrain(Sight);
            }
        }
    }
}
