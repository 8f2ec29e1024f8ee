using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Anything made from a row of the monster table: monsters, but also NPCs, doors and things to gather.
/// </summary>
public sealed partial class Monster : Fighter
{
    // Nobody can hurt an NPC, but a selected one shows its level and its bar.
    private const int NpcLevel = 60;
    private const int NpcHp = 10_000;

    private int _level;

    /// <param name="strength">The monster's row of <c>srv_Monster</c>; what does not fight has none.</param>
    public Monster(TableRow row, TableRow? strength, Vector3 home)
    {
        (Row, Strength) = (row, strength);
        ModelId = row.Int("q_id");
        MonsterType = (MonsterType)row.Int("q_type");
        _level = strength?.Int("level") ?? (IsNpc ? NpcLevel : row.Int("q_level"));
        Position = Home = home;
        Exp = strength?.Int("exp") ?? 0;
        Money = strength?.Int("money") ?? 0;

        var sheet = new Sheet();
        if (strength is not null) sheet.AddBase(strength.Value);
        else if (IsNpc) sheet.Add(Stat.MaxHp, NpcHp);
        Sheet = sheet;
        Hp = MaxHp;
    }

    public TableRow Row { get; }

    public TableRow? Strength { get; }

    public override int Level => _level;

    /// <summary>What its death gives, before any bonus.</summary>
    public long Exp { get; set; }

    /// <inheritdoc cref="Exp"/>
    public long Money { get; set; }

    /// <summary>Of a barrier: its width, height and depth.</summary>
    public Vector3? Size { get; set; }

    public override ObjectKind Kind => ObjectKind.Monster;

    public int ModelId { get; }

    public MonsterType MonsterType { get; init; }

    public Vector3 Home { get; }

    /// <summary>How far from home it strolls.</summary>
    public float Range { get; set; } = 5;

    /// <summary>When it leaves the map, in Unix milliseconds, which a gravestone counts down to; 0 for never.</summary>
    public long GoneAt { get; set; }

    /// <summary>For a gravestone, the language id of the name of whoever lies there.</summary>
    public int BuriedName { get; set; }

    /// <summary>Quests and paths lead to it, so every player on the line has it in view.</summary>
    public bool IsLandmark =>
        MonsterType is not (MonsterType.MONSTER or MonsterType.BOSS or MonsterType.UNIONBOSS or MonsterType.WEAK);

    public bool IsNpc => MonsterType is MonsterType.NPC or MonsterType.SHOPNPC;

    /// <summary>The record carries no name: the client shows the one of its row, in the player's language.</summary>
    public override PlayerAttribute Describe() => new()
    {
        fightGroup = Side,
        ownerName = IsBoss ? Owner?.Character.Name ?? "" : "",
        id = Id,
        modelId = ModelId,
        sceneID = IsLandmark ? ModelId : 0,
        showName = BuriedName,
        faction = Row.Int("q_faction"),
        guildinfo = Banner,
        level = Level,
        hp = Hp,
        maxHp = MaxHp,
        speed = Speed,
        scale = 1,
        disappearTime = GoneAt,
    };

    public override MapObject Snapshot(Visibility visibility = Visibility.Shown)
    {
        MapObject snapshot = base.Snapshot(visibility);
        snapshot.monsterType = (int)MonsterType;
        if (Size is { } size) snapshot.absInfo!.targetPosition.Add(com.proto.Vector3.From(size));
        snapshot.person!.buffs.AddRange(Buffs.Select(buff => buff.Describe()));
        return snapshot;
    }

    public override void Tick(GameServer server)
    {
        if (GoneAt != 0 && server.Now >= GoneAt) Line!.Remove(this);
        else base.Tick(server);
    }
}
