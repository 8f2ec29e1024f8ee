using System.Text.Json.Serialization;

namespace Kel.LocalServer;

/// <summary>Raised for each of the two when a proposal is accepted, also a further one within a marriage.</summary>
/// <param name="BridePrice">The bride price's row of <c>MarryTemplate</c>.</param>
public sealed record Married(Character Character, Character Spouse, int BridePrice) : IDeed
{
    public Deed Deed => new(Character, Goal.Marry, BridePrice);
}

/// <summary>The marriage is over, and both know it.</summary>
public sealed record Divorced(Marriage Marriage) : IHappening;

/// <summary>The one record of a couple, so that the two cannot disagree.</summary>
public sealed class Marriage
{
    public long Id { get; init; }

    public long Proposer { get; init; }

    public long Accepter { get; init; }

    /// <summary>The day on which it began.</summary>
    public int Since { get; init; }

    /// <summary>The rows of <c>MarryTemplate</c> that either has paid.</summary>
    public SortedSet<int> BridePrices { get; init; } = [];

    /// <summary>The weddings that have been held, and the one that is booked.</summary>
    public int Weddings { get; set; }

    /// <summary>Both are in the roster for as long as it lasts.</summary>
    public Character[] Partners(Roster roster) => [roster.Find(Proposer)!, roster.Find(Accepter)!];
}

public sealed class MarriageRegister
{
    public List<Marriage> Marriages { get; init; } = [];
}

/// <summary>The pop-ups that a client has for a marriage, by its numbers.</summary>
public enum MarriageNews { None, Proposal, Engaged, Wed }

/// <summary>The chat's lines about a couple. A click on any leads to the lawn.</summary>
internal enum WeddingLink { Engaged = 65, Booked, Soon, Begun, NewCourse }

public sealed partial class Character
{
    [JsonIgnore]
    public Marriage? Marriage { get; internal set; }

    [JsonIgnore]
    public Character? Spouse { get; internal set; }

    /// <summary>Two bots who are married to each other stay in town, unless somebody asks for one by name.</summary>
    internal bool IsSettled => IsBot && Spouse is { IsBot: true };

    /// <summary>Weddings that it has paid for and not yet booked. They outlast a divorce.</summary>
    public int WeddingsOwed { get; set; }

    /// <summary>What happened while it was away, or between two maps.</summary>
    public MarriageNews UnseenMarriageNews { get; set; }
}

public enum MarriageText
{
    NoSuchPrice = 1222001,
    NotAFriend,
    Away,
    SameSex,
    MarriedAlready,
    OtherIsMarried,
    LevelTooLow,
    NotCloseEnough,
    Undecided,
    Proposed,
    Refused,
    Unanswered,
    TooLate,
    CannotPay,
    BotAccepts,
    Single,
    Parted,
    PartedSubject,
    PartedLetter,
    StayFriends,
    NoRing,
    RingAwakeAlready,
    FinestRing,
    NoSuchPeriod,
    BookedAlready,
    BookedSubject,
    BookedLetter,
    MissedSubject,
    MissedLetter,
    Tasting,
    TastedAlready,
    OnlyAtFeast,
    NeedsBothSexes,
    NeedsSpouse,
    RingStaysOn,
}
