/*
 * Names the texts that quest code shows by their numbers, and fills the markers in a text with
 * values. Callers format a QuestText member directly; QuestTexts.Fill serves wording that arrives
 * as a plain string, such as the server's brief in ObjectiveText.
 */
using System.Text.RegularExpressions;

namespace Kel;

/// <summary>
/// The values are explicit and out of sequence, so a line can be moved or added without renumbering
/// the others.
/// </summary>
public enum QuestText
{
    StateOver = 600003,
    StateNone = 600004,
    Seek = 600006,
    TalkTo = 600009,
    UseAt = 600014,
    Use = 600015,
    Gather = 600016,
    Objective = 600045,
    StateDoing = 600046,
    Loot = 600047,
    /// <summary>
    /// Takes the source first and the item second, as UseAt and Loot do.
    /// </summary>
    GatherFrom = 600048,
    Countdown = 600049,
    Catch = 600886,
    NothingToCatch = 601000,
    ClearDungeon = 601100,
    ItemMissing = 601104,
    MirrorFirst = 601105,
    LeaveFirst = 601106,
    NoGuildQuest = 601107,
    FewCount = 700140,
    SomeCount = 700141,
    ManyCount = 700142,
    AfterChapter = 700233,
    ChapterRunning = 700584,
    ChapterDone = 700585,
    EscortArrived = 701044,
    EscortAgain = 701045,
    EscortHours = 701060,
    EscortOffHours = 701061,
    MainTag = 710000,
    DailyTag = 710001,
    BranchTag = 710002,
    ActivityTag = 710003,
    PartyTag = 710004,
    CampTag = 710005,
    GuildTag = 710006,
    EpicTag = 710007,
    KindSuffix = 710011,
    MainName = 710012,
    DailyName = 710013,
    BranchName = 710014,
    ActivityName = 710015,
    PartyName = 710016,
    CampName = 710017,
    GuildName = 710018,
    EpicName = 710019,
    TeachingName = 710021,
    TeachingTag = 710022,
    EscortTag = 710023,
    CatchWith = 711084,
    CatchBare = 711100,
    Running = 721041,
    Done = 721042,
    Locked = 721052,
    StillEscorting = 722046,
    AtLevel = 727143,
    NoEscortsLeft = 727219,
    FlyQuestion = 751000,
    ChapterName = 753000,
    CanTakeCount = 755000,
    CanTakeKind = 755001,
    UseBrokenOff = 781000,
    WorkBrokenOff = 781001,
    NotTaken = 790002,
    Failed = 790003,
    OneKeyVip = 700884,
    GoThere = 700887,
    FinishAtOnce = 700888,
    AllRingsReward = 700891,
    ClaimRing = 700892,
    ClaimRingDouble = 700893,
    OneKeyQuestion = 700904,
    OneKeyLocked = 700222,
    ClaimCountdown = 201126,
    BagFull = 830554,
    GiveUpQuestion = 1120001,
    FlyQuestionPlain = 1120002,
    NeedsLevel = 1120003,
    EscortName = 1120004,
    FirstChapter = 831356,
}

public static partial class QuestTexts
{
    /// <summary>
    /// Fills {0}, {1} … and drops those that have no value. The text may be the server's, so no brace can make it fail.
    /// </summary>
    public static string Fill(string text, params object[] values) =>
        Marker().Replace(text, marker => $"{values.ElementAtOrDefault(marker.ValueSpan[1] - '0')}");

    /// <summary>
    /// Matches one digit only, so "{10}" stays in the text. Fill relies on the digit being at index
    /// 1: '2' - '0' is 2, which with a single value finds nothing and leaves "". \d would also
    /// accept digits of other scripts, for which that subtraction gives no usable index.
    /// </summary>
    [GeneratedRegex(@"\{[0-9]\}")]
    private static partial Regex Marker();
}
