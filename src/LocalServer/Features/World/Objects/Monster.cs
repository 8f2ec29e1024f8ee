using com.proto;

namespace Kel.LocalServer;

/// <summary>The values of the monster table's <c>q_type</c>.</summary>
public enum MonsterKind
{
    Monster = 1,
    Boss = 2,
    Npc = 3,
    Hide = 4,
    Gather = 5,
    Trap = 6,
    Tower = 7,
    Door = 8,
    Block = 9,
    ShopNpc = 10,
    Weak = 11,
    Effect = 12,
    Gravestone = 13,
    Kylin = 14,
    Treasure = 15,
    UnionBoss = 16,
    Flag = 17,
    Box = 18,
}

/// <summary>Anything made from a row of the monster table: monsters, but also NPCs, doors and things to gather.</summary>
public sealed class Monster : Entity
{
    private const int ShortestRest = 3000;
    private const int LongestRest = 11_000;

    private readonly TableRow _row;
    private readonly int _level;
    private long _restsUntil;

    /// <param name="strength">Its row of <c>srv_Monster</c>; what does not fight has none.</param>
    public Monster(TableRow row, TableRow? strength, Vector3 home)
    {
        _row = row;
        _level = (strength?.Int("level")) ?? row.Int("q_level");
        ModelId = row.Int("q_id");
        MonsterKind = (MonsterKind)row.Int("q_type");
        Position = Home = home;
        Hp = MaxHp = strength?.Long("hp") ?? 1;
        Speed = strength?.Int("speed") ?? 0;
    }

    public override ObjectKind Kind => ObjectKind.Monster;

    public int ModelId { get; }

    public MonsterKind MonsterKind { get; init; }

    public Vector3 Home { get; }

    /// <summary>How far from home it strolls.</summary>
    public float Range { get; set; } = 5;

    /// <summary>When it leaves the map, in Unix milliseconds, which a gravestone counts down to; 0 for never.</summary>
    public long GoneAt { get; set; }

    /// <summary>For a gravestone, the language id of the name of whoever lies there.</summary>
    public int BuriedName { get; set; }

    /// <summary>Quests and paths lead to it, so every player on the line has it in view.</summary>
    public bool IsLandmark => MonsterKind is not (MonsterKind.Monster or MonsterKind.Boss or MonsterKind.UnionBoss or MonsterKind.Weak);

    /// <summary>It carries no name: the client shows the one of its row, in the player's language.</summary>
    public override PlayerAttribute Describe() => new()
    {
        id = Id,
        modelId = ModelId,
        sceneID = IsLandmark ? ModelId : 0,
        showName = BuriedName,
        faction = _row.Int("q_faction"),
        level = _level,
        hp = Hp,
        maxHp = MaxHp,
        speed = Speed,
        scale = 1,
        disappearTime = GoneAt,
    };

    public override MapObject Snapshot(Visibility visibility = Visibility.Shown)
    {
        MapObject snapshot = base.Snapshot(visibility);
        snapshot.monsterType = (int)MonsterKind;
        return snapshot;
    }

    public override void Tick(GameServer server)
    {
        if (GoneAt != 0 && server.Now >= GoneAt) Line!.Remove(this);
        if (Line is null || IsLandmark || Speed == 0) return;

        if (Path.Count > 0 || _restsUntil == 0)
        {
            Stride();
            if (Path.Count == 0) _restsUntil = server.Now + server.Random.Next(_restsUntil == 0 ? 0 : ShortestRest, LongestRest);
        }
        else if (server.Now >= _restsUntil)
        {
            Walk([Line!.Map.Reach(Position, server.Random.PointAround(Home, Range))]);
        }
    }
}
