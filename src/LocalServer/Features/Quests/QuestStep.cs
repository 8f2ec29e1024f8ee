namespace Kel.LocalServer;

public enum QuestKind
{
    Main = 0, Teaching = 5, Daily = 10, Camp = 11, Branch = 20, Epic = 30,
    Party = 40, Guild = 50, Activity = 60, Chapter = 80, Escort = 100,
}

public enum QuestState { Offered = 1, Doing = 2, Done = 3, Claimed = 4 }

/// <param name="Key">The monster, item, dungeon or hero; 0 for any.</param>
/// <param name="Source">Of an item: what it is gathered from, taken from or used at.</param>
public sealed record Objective(Goal Goal, int Key, long Needed, int Source)
{
    public long Reached { get; set; }

    internal bool IsMet => Reached >= Needed;
}

/// <summary>A quest that a character has been offered or is on.</summary>
public sealed class HeldQuest
{
    public int Id { get; init; }

    public QuestState State { get; set; }

    public List<Objective> Objectives { get; init; } = [];

    /// <summary>The quest was given up, and the client doesn't list it until the log is opened.</summary>
    internal bool IsPutAside { get; set; }
}

public sealed partial class Character
{
    public List<HeldQuest> Quests { get; init; } = [];

    public HashSet<int> FinishedQuests { get; init; } = [];
}

/// <summary>
/// A quest begins. For an objective that is a state, such as a level, the feature that knows it says how
/// far the character is.
/// </summary>
public sealed record Measuring(Character Character, Objective Objective) : IHappening;

public sealed record QuestFinished(Character Character, int Id, QuestKind Kind) : IDeed
{
    public Deed Deed => new(Character, Goal.Quests, (int)Kind);
}

/// <summary>A row of <c>srv_Quest</c>, with its row of texts.</summary>
internal sealed class QuestStep(TableRow row, TableRow texts)
{
    public int Id { get; } = row.Int("id");

    public QuestKind Kind { get; } = (QuestKind)row.Int("kind");

    /// <summary>What the rewards are measured by. It holds back only quests that are not of the main line.</summary>
    public int Level => row.Int("level");

    /// <summary>The level without which it can't be accepted, as the client knows it.</summary>
    public int Gate => texts.Text("q_conditions").Split(',') is [_, _, var level] ? int.Parse(level) : 0;

    /// <summary>The quest that must be finished before this one is offered.</summary>
    public int After { get; } = row.Int("after");

    /// <summary>Without one, it begins by itself.</summary>
    public int Giver => row.Int("giver");

    public int Taker => row.Int("taker");

    /// <summary>Percent of its level's experience.</summary>
    public int Share => row.Int("share");

    public Amount[] Items => Amount.Parse(row.Text("items"));

    public string Function => row.Text("function");

    /// <summary>The step's monsters are fought in a mirror of their map.</summary>
    public bool IsMirrored => Function == "-1";

    public string Icon => row.Text("icon");

    /// <summary>What somebody says from the side as it is accepted, or 0.</summary>
    public int Remark => row.Int("remark");

    public TableRow Texts => texts;

    public IEnumerable<Objective> Objectives => row.Text("objectives").Split(';', StringSplitOptions.RemoveEmptyEntries)
        .Select(entry => entry.Numbers(':'))
        .Select(fields => new Objective((Goal)fields[0], fields[1], fields[2], fields.ElementAtOrDefault(3)));
}
