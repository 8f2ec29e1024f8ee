using com.proto;

namespace Kel.LocalServer;

public enum BossText
{
    NoSuchBoss = 1260150,
    Elsewhere = 1260151,
    TooTired = 1260152,
    NoEntriesLeft = 1260153,
    TooAngry = 1260154,
    NeedsVip = 1260155,
}

// The visits are the character's, so that leaving and coming back makes none of them new.
public sealed partial class Character
{
    public DailyCount BossFatigue { get; init; } = new();

    public DailyCount BossEntries { get; init; } = new();

    /// <summary>In milliseconds of staying.</summary>
    public DailyCount BossAnger { get; init; } = new();
}

// The way to a boss, and the day's limits on its map.
public sealed partial class BossFeature
{
    private const long AngerPoint = 6 * Calendar.Second;

    // Near enough for an automatic fight to turn on the boss, and not yet within its sight, wherever it has strolled to.
    private const float ArrivalDistance = 15;

    /// <summary>By map. Each closes with its last visitor.</summary>
    private readonly Dictionary<int, MapLine> _shared = [];

    internal bool IsSpent(Character character, Boss boss) => boss.Limit switch
    {
        BossLimit.Fatigue => character.BossFatigue.Today(Calendar) >= boss.MostFatigue,
        BossLimit.Anger => AngerOf(character) >= boss.MostAnger,
        _ => false,
    };

    internal void Provoke(Player player, Boss boss, long milliseconds)
    {
        int before = AngerOf(player);
        player.Character.BossAnger.Add(Calendar, milliseconds);
        if (AngerOf(player) != before && before < boss.MostAnger) SendCounts(player, boss);
    }

    /// <param name="leavesAt">When the player will be sent off the map; 0 for no such time.</param>
    internal void SendCounts(Player player, Boss boss, long leavesAt = 0)
    {
        ResChangeGroupInfoMessage counts = CountsOf(player, boss);
        counts.countDown = leavesAt;
        player.Send(counts);
    }

    private int AngerOf(Character character) => (int)(character.BossAnger.Today(Calendar) / AngerPoint);

    private ResChangeGroupInfoMessage CountsOf(Character character, Boss boss) => new()
    {
        type = boss.Type,
        enterCount = boss.Limit == BossLimit.Entries ? (int)character.BossEntries.Today(Calendar) : 0,
        fatiguevalue = (int)Math.Min(character.BossFatigue.Today(Calendar), boss.MostFatigue),
        qangervalue = Math.Min(AngerOf(character), boss.MostAnger),
    };

    private void Charge(Player player, Boss boss, Monster slain)
    {
        if (boss.Limit == BossLimit.Anger) Provoke(player, boss, slain.Row.Int("q_anger_value") * AngerPoint);
        if (boss.Limit != BossLimit.Fatigue) return;

        player.Character.BossFatigue.Add(Calendar);
        SendCounts(player, boss);
    }

    [Handles(SessionState.InWorld)]
    private void OnGoto(Player player, ReqGotoMessage request)
    {
        if (Find(request.bossId) is not { } boss || World.FindMap(boss.MapId) is not { } map)
        {
            player.Tell(BossText.NoSuchBoss);
            return;
        }

        if (!MayGo(player, boss) || (boss.Limit == BossLimit.Entries && !TryUseEntry(player, boss))) return;

        player.Send(new ResGotoMessage { bossId = boss.Id });
        if (boss.Limit == BossLimit.None) Server.Get<TravelFeature>().Send(player, map, PlaceBefore(boss, map));
        else World.Enter(player, InstanceOf(boss));
    }

    private bool MayGo(Player player, Boss boss)
    {
        if (Server.Get<TravelFeature>().Hindrance(player) is { } reason) return player.Refuse(reason);
        if (player.Line!.Rules is not (null or BossRules)) return player.Refuse(BossText.Elsewhere);
        if (player.Level < boss.LeastLevel) return player.Refuse(TravelText.LevelTooLow, boss.LeastLevel);
        return !IsSpent(player, boss) || player.Refuse(boss.Limit == BossLimit.Fatigue ? BossText.TooTired : BossText.TooAngry);
    }

    private bool TryUseEntry(Player player, Boss boss)
    {
        int vip = player.Character.VipLevel;
        if (player.Character.BossEntries.Today(Calendar) >= boss.EntriesAt(vip))
            return player.Refuse(BossText.NoEntriesLeft);

        // A client asks before tickets are spent only from the first VIP level on.
        if (vip < boss.Vip && (vip == 0 || boss.Tickets.Length == 0)) return player.Refuse(BossText.NeedsVip, boss.Vip);
        if (vip < boss.Vip && !Bag.TryPay(player, boss.Tickets)) return false;

        player.Character.BossEntries.Add(Calendar);
        return true;
    }

    /// <summary>After a visit that the server has ended.</summary>
    internal void GiveBackEntry(Player player, Boss boss)
    {
        DailyCount used = player.Character.BossEntries;
        if (used.Today(Calendar) > 0) used.Add(Calendar, -1);
        if (player.Character.VipLevel < boss.Vip) Bag.Give(player, boss.Tickets, Reason.Dungeon);
    }

    private MapLine InstanceOf(Boss boss)
    {
        if (_shared.GetValueOrDefault(boss.MapId) is { IsClosed: false } open) return open;

        MapLine line = World.OpenInstance(boss.MapId, new BossRules(this, boss))!;
        return boss.Limit == BossLimit.Entries ? line : _shared[boss.MapId] = line;
    }

    /// <summary>On the way from the boss to the map's entrance.</summary>
    private Vector3 PlaceBefore(Boss boss, MapInfo map)
    {
        Vector3 home = _lairs.First(lair => lair.Boss == boss).Home;
        Vector3 place = home;
        float left = ArrivalDistance;
        foreach (Vector3 corner in map.FindWay(home, map.Spawn.Position) ?? [])
        {
            float stretch = place.FlatDistanceTo(corner);
            if (stretch >= left) return Vector3.Lerp(place, corner, left / stretch);

            place = corner;
            left -= stretch;
        }

        return map.Spawn.Position;
    }
}
