namespace Kel.LocalServer;

/// <summary>What limits a day's visits, by the type of a boss's map.</summary>
internal enum BossLimit { None = 0, Fatigue = 10, Entries = 11, Anger = 12 }

/// <summary>A row of the boss table.</summary>
internal sealed class Boss(TableRow row, TableRow map)
{
    public int Id { get; } = row.Int("q_id");

    public int MonsterId { get; } = row.Int("q_monsterId");

    public int Type { get; } = row.Int("q_type");

    public int MapId { get; } = row.Int("q_sceneid");

    public BossLimit Limit { get; } = Enum.IsDefined((BossLimit)map.Int("s_type")) ? (BossLimit)map.Int("s_type") : BossLimit.None;

    public int LeastLevel => map.Int("s_min_level");

    public int Vip => row.Int("q_vip");

    /// <summary>What a lower VIP level pays to come in.</summary>
    public Amount[] Tickets => Amount.Parse(row.Text("q_viplack_consume"));

    public int MostFatigue { get; } = row.Int("q_max_fatigue");

    public int MostAnger { get; } = row.Int("q_max_anger");

    public int MostDropLevel => row.Int("q_maxdroplevel");

    public Amount[] SureDrops => Amount.Parse(row.Text("q_must_drops"));

    public Amount[] RareDrops => Amount.Parse(row.Text("q_rare_drops"));

    public int EntriesAt(int vipLevel) => row.Text("q_daily_entry").Split(',').Select(pair => pair.Split(':'))
        .Where(pair => pair[0] == $"{Math.Max(Vip, vipLevel)}").Select(pair => int.Parse(pair[1])).FirstOrDefault();
}

/// <summary>The last death of a boss on one line of its map.</summary>
public sealed class BossFall
{
    public int Boss { get; init; }

    public int Line { get; init; }

    /// <summary>0 once it is back.</summary>
    public long BackAt { get; set; }

    public long KillerId { get; set; }

    public string KillerName { get; set; } = "";

    /// <summary>The boss's followers have been told that it is about to be back.</summary>
    public bool IsHeralded { get; set; }
}

/// <summary>Where a boss lives on one line that is open.</summary>
internal sealed class Lair(Boss boss, MapLine line, Monster first)
{
    public Boss Boss { get; } = boss;

    public MapLine Line { get; } = line;

    public Vector3 Home { get; } = first.Home;

    public float Yaw { get; } = first.Yaw;

    public long ComesBackAfter { get; } = first.ComesBackAfter;

    /// <summary>Null while it is dead.</summary>
    public Monster? Dweller { get; set; }

    public Monster? Grave { get; set; }

    /// <summary>The ids of those whose main quest asks for the boss, and who had no part in its last fall.</summary>
    public HashSet<long> Bystanders { get; set; } = [];

    /// <summary>The helpers that the boss has called in this fight.</summary>
    public List<Monster> Helpers { get; } = [];
}
