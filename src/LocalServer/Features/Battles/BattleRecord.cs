namespace Kel.LocalServer;

/// <summary>The kinds that are not matched. A matched one is the number of players on each side.</summary>
public static class BattleKind
{
    public const int Peak = 11;
    public const int Ladder = 999;
}

/// <summary>By the numbers that clients know.</summary>
public enum Outcome { Won = 1, Lost = 2, Drawn = 3 }

public enum BattleText
{
    Unknown = 1288001,
    Barred = 1288002,
    MatchWaits = 1288003,
    NoChest = 1288004,
    NotOffered = 1288005,
    NoRankReward = 1288006,
    Deserted = 1288007,
    NoMedicine = 1288008,
    SeasonSubject = 1288009,
    SeasonRankLetter = 1288010,
    SeasonLadderLetter = 1288011,
    SeasonMatchLetter = 1288012,
    Closed = 781131,
}

/// <summary>How a character stands in one kind of battle.</summary>
public sealed class BattleRecord
{
    /// <summary>The points decide the character's dan.</summary>
    public int Points { get; set; }

    /// <summary>The character has stayed to the end of a fight in the season that runs.</summary>
    public bool IsInSeason { get; set; }

    public int Wins { get; set; }

    public DailyCount Fought { get; init; } = new();

    public DailyCount Won { get; init; } = new();

    public DailyCount Exploit { get; init; } = new();

    /// <summary>Wins since today's last defeat.</summary>
    public DailyCount Streak { get; set; } = new();

    /// <summary>By the matches that each asks for.</summary>
    public DailyClaims Chests { get; init; } = [];
}

public sealed partial class Character
{
    /// <summary>By kind; one that it has never fought in is missing.</summary>
    public Dictionary<int, BattleRecord> Battles { get; init; } = [];

    /// <summary>For having declined or deserted, it is not matched until then.</summary>
    public long BarredUntil { get; set; }

    public BattleRecord RecordIn(int kind) =>
        Battles.TryGetValue(kind, out BattleRecord? known) ? known : Battles[kind] = new();
}

/// <summary>A player has stayed to the end of a match, a ladder fight or a peak fight, and has been paid.</summary>
/// <param name="Wins">In all matches, or on the ladder; of the peak fight, in a row.</param>
public sealed record BattleFought(Character Character, int Kind, Outcome Outcome, long Wins) : IDeed
{
    public Deed Deed =>
        new(Character, Kind switch { BattleKind.Ladder => Goal.Ladder, BattleKind.Peak => Goal.PeakFight, _ => Goal.Battle }, Kind, Wins);
}
