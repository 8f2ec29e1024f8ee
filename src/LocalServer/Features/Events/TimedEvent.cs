using System.Globalization;

namespace Kel.LocalServer;

/// <summary><c>srv_Event</c> uses the names.</summary>
public enum EventKind { Race, Words, Couples, Wish, SnapUp, LoginGift, Fireworks, Double }

public enum EventText
{
    Over = 1275100,
    LevelTooLow = 1275101,
    NotEarned = 1275102,
    Claimed = 1275103,
    OneOrTen = 1275104,
    NoExchangesLeft = 1275105,
    WishFulfilled = 1275106,
    PhaseOver = 1275107,
    SoldOut = 1275108,
    OwnLimit = 1275109,
    Drawn = 1275110,
    LimitedTime = 1110037,
    RaceSubject = 1275120,
    RaceBody = 1275121,
    SnapUpSubject = 1275122,
    SnapUpBody = 1275123,
    CouplesSubject = 1275124,
    CouplesGiftBody = 1275125,
    CouplesTitleBody = 1275126,
    CoupleLine = 1275127,
}

/// <summary>A row of <c>srv_Event</c>: when an event runs, and what the client's table does not say about it.</summary>
public sealed class TimedEvent(TableRow rules, Calendar calendar)
{
    private const long RoundsPerEvent = 1_000_000;

    private readonly int[] _weights = rules.Numbers("weights");

    public int Id { get; } = rules.Int("id");

    public EventKind Kind { get; } = Enum.Parse<EventKind>(rules.Text("kind"));

    /// <summary>The row or group of the client's table that describes it.</summary>
    public int Key { get; } = rules.Int("key");

    public Season Season { get; } = Season.Parse(rules.Text("season"));

    public TableRow Rules => rules;

    public bool IsOpen => Season.IsOpen(calendar);

    /// <summary>Names the round that is open, or was last, among those of all events.</summary>
    public long Round => Id * RoundsPerEvent + Season.Round(calendar);

    public long ClosesAt => Season.ClosesAt(calendar);

    /// <summary>The round's first and last moment, as clients read dates.</summary>
    public string Period => Dates(Season.OpenedAt(calendar), ClosesAt - Calendar.Second);

    public long OpeningOf(long round) => Season.OpeningOf(calendar, (int)(round % RoundsPerEvent));

    public string Dates(params long[] moments) => string.Join(':', moments.Select(moment =>
        DateTime.UnixEpoch.AddMilliseconds(moment - calendar.StartOf(0)).ToString("yyyy-M-d-H-m-s", CultureInfo.InvariantCulture)));

    /// <summary>One of the prizes that its window shows, by the row's weights.</summary>
    public Amount Draw(Random dice, IReadOnlyList<Amount> prizes)
    {
        if (prizes.Count != _weights.Length)
            throw new InvalidDataException($"Event {Id} has {prizes.Count} prizes and {_weights.Length} weights.");

        return prizes[dice.Weighted(_weights)];
    }
}
