/*
 * Alternates random rests with walks to random points about the monster's home, cut short where
 * the map lets it go no further.
 */
namespace Kel.LocalServer;

/// <summary>A monster at peace: it rests, and goes a few steps near its home.</summary>
public sealed class GrazingBrain(Random dice) : Brain
{
    private const int ShortestRest = 3000;
    private const int LongestRest = 11_000;

    private long? _restsUntil;
    private bool _hasWalked;

    public override void Think(Fighter self, GameServer server)
    {
        if (self is not Monster { Path.Count: 0 } monster) return;

        // Drawn once for each rest. The first may be as short as 0, later ones last at least 3000.
        _restsUntil ??= server.Uptime + dice.Next(_hasWalked ? ShortestRest : 0, LongestRest);
        if (server.Uptime < _restsUntil) return;

        _restsUntil = null;
        _hasWalked = true;
        monster.Walk([monster.Line!.Map.Reach(monster.Position, dice.PointAround(monster.Home, monster.Range))]);
    }
}
