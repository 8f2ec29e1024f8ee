using System.Globalization;

namespace Kel.LocalServer;

/// <summary>One of the day's times for a wedding, in milliseconds since midnight.</summary>
public readonly record struct WeddingPeriod(string Text, long From, long Length)
{
    /// <summary>Reads "12:05-12:25,…". One that ends before it begins ends on the next day.</summary>
    public static WeddingPeriod[] Parse(string periods) => Array.ConvertAll(periods.Split(','), text =>
    {
        TimeOnly[] ends = Array.ConvertAll(
            text.Split('-'), time => TimeOnly.ParseExact(time, "HH:mm", CultureInfo.InvariantCulture));
        return new WeddingPeriod(text, (long)ends[0].ToTimeSpan().TotalMilliseconds, (long)(ends[1] - ends[0]).TotalMilliseconds);
    });
}

/// <summary>
/// A wedding from its booking to the end of its feast. It holds moments, so neither midnight nor a restart disturbs it.
/// </summary>
public sealed class Booking
{
    public long Marriage { get; init; }

    /// <summary>Who gets the wedding back if it is not held.</summary>
    public long PaidBy { get; init; }

    /// <summary>The booking's place among the day's periods.</summary>
    public int Period { get; init; }

    public long BeginsAt { get; init; }

    public long EndsAt { get; init; }

    public bool IsHeralded { get; set; }

    /// <summary>How many have been served; 0 until the feast has begun.</summary>
    public int Courses { get; set; }

    /// <summary>One of the two has come to the lawn.</summary>
    public bool IsAttended { get; set; }

    /// <summary>The two have been wed, and have their presents.</summary>
    public bool IsSolemnised { get; set; }

    /// <summary>For each guest, the tables at which it has eaten, once for every time.</summary>
    public Dictionary<long, List<int>> Tasted { get; init; } = [];

    public bool IsOn(long now) => BeginsAt <= now && now < EndsAt;
}

public sealed class WeddingDiary
{
    public List<Booking> Bookings { get; init; } = [];
}
