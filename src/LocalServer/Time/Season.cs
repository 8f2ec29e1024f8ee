using System.Text.Json.Serialization;

namespace Kel.LocalServer;

/// <summary>
/// Something that comes round by the day, counted from the world's first: (7, 1, 5) is open from the second to the sixth day
/// of every seven. So a new world always begins alike, and an old one has as much to offer.
/// </summary>
public readonly record struct Season(int Every, int From, int Length)
{
    /// <summary>Reads "every,from,length".</summary>
    public static Season Parse(string text) =>
        text.Numbers() is [var every, >= 0 and var from, > 0 and var length]
        && from < every && length <= every
            ? new Season(every, from, length)
            : throw new FormatException($"'{text}' is not every,from,length.");

    public bool IsOpen(Calendar calendar) => Day(calendar) < Length;

    /// <summary>The number of the round that is open, or was last: 1 from its first opening on, 0 before.</summary>
    public int Round(Calendar calendar) => SinceRoundZero(calendar) / Every;

    /// <summary>Which day of that round it is, from 0.</summary>
    public int Day(Calendar calendar) => SinceRoundZero(calendar) % Every;

    /// <summary>When that round began.</summary>
    public long OpenedAt(Calendar calendar) => OpeningOf(calendar, Round(calendar));

    public long OpeningOf(Calendar calendar, int round) => calendar.StartOf(calendar.FirstDay + From + (round - 1) * Every);

    /// <summary>When that round ends, or ended.</summary>
    public long ClosesAt(Calendar calendar) => OpenedAt(calendar) + Length * Calendar.Day;

    private int SinceRoundZero(Calendar calendar) => calendar.Today - calendar.FirstDay - From + Every;
}

/// <summary>What starts afresh with each round of a <see cref="Season"/>. Keep it in saved state.</summary>
public sealed class PerRound<T> where T : class, new()
{
    [JsonInclude]
    private long Round { get; set; }

    [JsonInclude]
    private T? Value { get; set; }

    /// <summary>The round's value, to read and to change. Asking for another round drops the one before.</summary>
    public T In(long round)
    {
        if (Value is null || Round != round)
        {
            Round = round;
            Value = new T();
        }

        return Value;
    }
}
