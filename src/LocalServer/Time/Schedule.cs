namespace Kel.LocalServer;

/// <summary>
/// Something that comes round by the wall clock, in minutes: (60, 10, 40) is open from ten past to ten to every hour.
/// </summary>
public readonly record struct Schedule(int Every, int From, int Length)
{
    /// <summary>Reads "every,from,length".</summary>
    public static Schedule Parse(string text) =>
        text.Numbers() is [> 0 and var every, var from, var length]
            ? new Schedule(every, from, length)
            : throw new FormatException($"'{text}' is not every,from,length.");

    public bool IsOpen(Calendar calendar) => SinceOpening(calendar) < Length * Calendar.Minute;

    /// <summary>
    /// The number of the round that is open, or was last. What is paid once a round is paid when this is
    /// above the one kept.
    /// </summary>
    public long Round(Calendar calendar) => SinceFirst(calendar) / (Every * Calendar.Minute);

    /// <summary>When the round that is open began, or else when the next one will.</summary>
    public long OpensAt(Calendar calendar) =>
        calendar.Now - SinceOpening(calendar) + (IsOpen(calendar) ? 0 : Every * Calendar.Minute);

    /// <summary>The same for somebody to whom a round is closed that has been paid already.</summary>
    public long OpensAt(Calendar calendar, long paidRound) =>
        OpensAt(calendar) + (IsOpen(calendar) && paidRound >= Round(calendar) ? Every * Calendar.Minute : 0);

    public long ClosesAt(Calendar calendar) => OpensAt(calendar) + Length * Calendar.Minute;

    private long SinceFirst(Calendar calendar) => calendar.WallMilliseconds - From * Calendar.Minute;

    private long SinceOpening(Calendar calendar) => SinceFirst(calendar) % (Every * Calendar.Minute);
}
