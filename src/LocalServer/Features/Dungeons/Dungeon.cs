namespace Kel.LocalServer;

/// <summary>By the numbers that clients know.</summary>
public enum DungeonKind
{
    Equipment = 1,
    Material = 2,
    Team = 3,
    Hero = 5,
    Match = 6,
    GuildHall = 7,
    Trial = 8,
    Tower = 12,
    Ladder = 25,
    RuneTower = 26,
    Couple = 27,
    Peak = 28,
    TianYi = 29,
    Melee = 30,
}

/// <summary>What the tracker of a material dungeon counts.</summary>
public enum DungeonCounter { None, Exp, Money, Kills }

public enum DungeonText
{
    Unknown = 1250001,
    LevelTooLow = 1250002,
    Locked = 1250003,
    NoEntries = 1250004,
    Resting = 1250005,
    Busy = 1250006,
    LacksTicket = 1250007,
    TooFew = 1250008,
    TooMany = 1250009,
    NeedsStars = 1250010,
    NoPurchases = 1250011,
    Bought = 1250012,
    NoInspiringHere = 1250013,
    FullyInspired = 1250014,
    NoMoreForMoney = 1250015,
    Inspired = 1250016,
    Objective = 1250017,
    StageDone = 1250018,
    Floors = 1250019,
    Normal = 1250021,
    Hard = 1250022,
    Opening = 1250024,
    ChestAwaits = 1250025,
    Over = 1250026,
}

/// <summary>A row of <c>srv_DungeonWave</c>: monsters that appear together.</summary>
public sealed class Wave(TableRow row)
{
    /// <summary>0 for that of the party's highest player.</summary>
    public int Level => row.Int("level");

    public Vector3 Point => row.Point("point");

    public float Radius => row.Float("radius");

    /// <summary>Percent of what such a monster usually has.</summary>
    public int Hp => row.Int("hp");

    /// <inheritdoc cref="Hp"/>
    public int Attack => row.Int("attack");

    /// <summary>What somebody says from the side to those who have never won here, or 0.</summary>
    public int Remark => row.Int("remark");

    /// <summary>An id for each monster.</summary>
    public IReadOnlyList<int> Monsters
    {
        get;
    } = [.. Amount.Parse(row.Text("monsters")).SelectMany(kind => Enumerable.Repeat(kind.ItemId, (int)kind.Count))];
}

/// <summary>A room or a floor: its waves come one after the other.</summary>
/// <param name="Reward">For everybody, as soon as it is cleared.</param>
/// <param name="Gate">The middle of the barrier that stands until then.</param>
public sealed record DungeonStage(string Name, IReadOnlyList<Wave> Waves, Amount[] Reward, Vector3? Gate)
{
    public int MonsterCount => Waves.Sum(wave => wave.Monsters.Count);
}

/// <summary>A row of <c>srv_Dungeon</c>, with the client's row and its waves.</summary>
public sealed class Dungeon(TableRow row, TableRow shown, IEnumerable<TableRow> waves)
{
    public const int MostStars = 3;

    private readonly int[] _starSeconds = row.Numbers("stars");

    public int Id { get; } = row.Int("id");

    public string Name => shown.Text("q_name");

    public DungeonKind Kind => (DungeonKind)row.Int("kind");

    /// <summary>What a run there counts for.</summary>
    public Goal Goal => Kind == DungeonKind.Ladder ? Goal.Ladder : Goal.Dungeon;

    public DungeonCounter Counter => (DungeonCounter)shown.Int("q_type1");

    /// <summary>The list that shows it. One of list 0 is entered only through its own feature.</summary>
    public int List => row.Int("list");

    public int Map => row.Int("map");

    public int Level => row.Int("level");

    /// <summary>The dungeon that must have been won first, or 0.</summary>
    public int After => row.Int("after");

    public int FewestRoles => row.Int("fewest");

    public int MostRoles => row.Int("most");

    /// <summary>A day; 0 for any number.</summary>
    public int Entries => row.Int("entries");

    /// <summary>How many more can be bought in a day, and for each VIP level one more.</summary>
    public int Purchases => row.Int("purchases");

    public Amount Price => Amount.Parse(row.Text("price")).FirstOrDefault();

    public Amount[] Cost => Amount.Parse(row.Text("cost"));

    public Amount[] SweepCost => Amount.Parse(shown.Text("q_sweepcost"));

    public Amount[] Reward => Amount.Parse(row.Text("reward"));

    /// <summary>One for each card of the draw that follows a win.</summary>
    public Amount[] Cards => Amount.Parse(row.Text("cards"));

    public long TimeLimit => shown.Long("q_challenge_time_limit");

    /// <summary>Milliseconds before the first monsters appear.</summary>
    public long Hold => row.Int("hold") * 1000L;

    /// <summary>Milliseconds after a defeat in which it can't be entered.</summary>
    public long Rest => row.Int("rest") * 1000L;

    /// <summary>The dungeon is lost when the whole party has lain dead so often; 0 for never.</summary>
    public int Lives => row.Int("lives");

    public IReadOnlyList<DungeonStage> Stages { get; } = [.. waves.GroupBy(wave => wave.Int("stage")).Select(rows => new DungeonStage(
        rows.First().Text("name"),
        [.. rows.Select(wave => new Wave(wave))],
        [.. rows.SelectMany(wave => Amount.Parse(wave.Text("reward")))],
        rows.First().Text("gate") == "" ? null : rows.First().Point("gate")))];

    public int StarsAfter(long milliseconds) =>
        MostStars - _starSeconds.Count(seconds => milliseconds > seconds * 1000L);

    /// <summary>How long a run may take for so many stars.</summary>
    public long TimeFor(int stars) =>
        MostStars - stars < _starSeconds.Length ? _starSeconds[MostStars - stars] * 1000L : TimeLimit;
}

/// <summary>How a character stands with one dungeon.</summary>
public sealed class DungeonProgress
{
    /// <summary>The most so far; 0 until it has been won.</summary>
    public int Stars { get; set; }

    /// <summary>In milliseconds; 0 until it has been won.</summary>
    public int BestTime { get; set; }

    public long RestsUntil { get; set; }

    public DailyCount Used { get; init; } = new();

    public DailyCount Bought { get; init; } = new();
}

public sealed partial class Character
{
    /// <summary>By the dungeon's id.</summary>
    public Dictionary<int, DungeonProgress> Dungeons { get; init; } = [];

    public DungeonProgress ProgressIn(Dungeon dungeon) =>
        Dungeons.TryGetValue(dungeon.Id, out DungeonProgress? known) ? known : Dungeons[dungeon.Id] = new();
}

/// <summary>Raised for each member, when it has its rewards and before it is shown the result.</summary>
/// <param name="Run">Null for a sweep.</param>
public sealed record DungeonWon(Character Character, int Id, DungeonKind Kind, DungeonRun? Run) : IDeed
{
    public Deed Deed => new(Character, Goal.Dungeon, Id, Run?.Floor ?? 0);
}
