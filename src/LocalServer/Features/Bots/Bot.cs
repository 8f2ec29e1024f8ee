using com.proto;

namespace Kel.LocalServer;

/// <summary>A role that the server plays. It strolls from one haunt to another, and now and then leaves by a door.</summary>
/// <param name="haunts">The places that it goes to.</param>
/// <param name="spread">How far from a haunt it stops.</param>
public sealed class Bot(Character character, RoleStrength strength, IReadOnlyList<Vector3> haunts, float spread) : Role(character, strength)
{
    private const int ShortestRest = 1500;
    private const int LongestRest = 9000;
    private const double LeavingChance = 0.12;
    private const int WeaponSlot = 301;

    private long _restsUntil;
    private bool _isLeaving;

    /// <summary>The doors that it may leave by.</summary>
    public IReadOnlyList<Vector3> Exits { get; init; } = [];

    /// <summary>The item in its hand.</summary>
    public required int Weapon { get; init; }

    public override PlayerAttribute Describe()
    {
        PlayerAttribute record = base.Describe();
        record.equipment.Add(new Equipment { EuipPOS = WeaponSlot, CharEuipID = Weapon });
        return record;
    }

    public override void Tick(GameServer server)
    {
        if (Path.Count > 0)
        {
            Stride();
            if (Path.Count > 0) return;

            _restsUntil = server.Now + server.Random.Next(ShortestRest, LongestRest);
            if (_isLeaving) server.Get<BotFeature>().SendAway(this);
        }
        else if (server.Now >= _restsUntil)
        {
            _restsUntil = server.Now + ShortestRest;
            ChooseWay(server.Random);
        }
    }

    private void ChooseWay(Random random)
    {
        MapInfo map = Line!.Map;
        _isLeaving = Exits.Count > 0 && random.NextDouble() < LeavingChance;
        Vector3 goal = _isLeaving ? random.Pick(Exits) : random.PointAround(random.Pick(haunts), spread);
        if (map.TryStand(goal, out goal) && map.FindWay(Position, goal) is { } way) Walk(way);
    }
}
