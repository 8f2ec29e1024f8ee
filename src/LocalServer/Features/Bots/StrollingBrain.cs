namespace Kel.LocalServer;

/// <summary>
/// A bot with nothing to do: it strolls from one haunt to another, and now and then leaves by a door.
/// </summary>
/// <param name="spread">How far from a haunt it stops.</param>
/// <param name="exits">The doors that it may leave by.</param>
public sealed class StrollingBrain(Random dice, IReadOnlyList<Vector3> haunts, float spread, IReadOnlyList<Vector3> exits) : Brain
{
    private const int ShortestRest = 1500;
    private const int LongestRest = 9000;
    private const double LeavingChance = 0.12;

    private long _restsUntil;
    private bool _isUnderWay;
    private bool _isLeaving;

    public override void Think(Fighter self, GameServer server)
    {
        if (self.Path.Count > 0) return;

        if (_isUnderWay)
        {
            _isUnderWay = false;
            _restsUntil = server.Uptime + dice.Next(ShortestRest, LongestRest);
            if (_isLeaving) server.Get<BotFeature>().SendAway((Bot)self);
        }
        else if (server.Uptime >= _restsUntil)
        {
            _restsUntil = server.Uptime + ShortestRest;
            ChooseWay(self);
        }
    }

    private void ChooseWay(Fighter self)
    {
        MapInfo map = self.Line!.Map;
        _isLeaving = exits.Count > 0 && dice.NextDouble() < LeavingChance;
        Vector3 goal = _isLeaving ? dice.Pick(exits) : dice.PointAround(dice.Pick(haunts), spread);
        if (map.TryStand(goal, out goal) && map.FindWay(self.Position, goal) is { } way) self.Walk(way);
        _isUnderWay = self.Path.Count > 0;
    }
}
