using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Floor after floor, until the party falls, the time is up or the top is reached. One floor makes it a win.
/// </summary>
[RunsDungeon(DungeonKind.Tower)]
internal sealed class TowerRun : DungeonRun
{
    /// <summary>Below the points of a floor, so that speed only decides among those who got equally far.</summary>
    private const int MostForSpeed = TowerFeature.PointsPerFloor - 1;

    private long _score;

    public override int Floor => StagesCleared;

    protected override bool IsWon => StagesCleared > 0;

    public override void OnKilled(Killed killed)
    {
        int floors = StagesCleared;
        base.OnKilled(killed);
        if (StagesCleared == floors) return;

        // At once, so that it also counts for those who leave or are cut off on the next floor.
        _score = StagesCleared * TowerFeature.PointsPerFloor + MostForSpeed * Math.Max(0, EndsAt - Server.Now) / Dungeon.TimeLimit;
        Server.Get<TowerFeature>().Record(Party.Select(role => role.Character), StagesCleared, _score);
    }

    protected override void DescribeResult(Player player, ResInstanceFinishMessage result)
    {
        result.plies = StagesCleared;
        result.score = _score;
        result.star = 0;
        result.rankInfo.Clear();
        result.rankInfo.AddRange(Server.Get<TowerFeature>().BestOfToday());
    }
}
