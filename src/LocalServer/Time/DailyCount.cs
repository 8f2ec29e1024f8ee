using System.Text.Json.Serialization;

namespace Kel.LocalServer;

/// <summary>How often something was done today. Keep it in saved state; on another day it reads 0.</summary>
public sealed class DailyCount
{
    [JsonInclude]
    private int Day { get; set; }

    [JsonInclude]
    private long Count { get; set; }

    public long Today(Calendar calendar) => On(calendar.Today);

    /// <summary>Of an earlier day it is known until something is counted on another.</summary>
    public long On(int day) => Day == day ? Count : 0;

    public void Add(Calendar calendar, long count = 1)
    {
        Count = Today(calendar) + count;
        Day = calendar.Today;
    }

    /// <summary>Counts, unless that would pass the day's limit.</summary>
    public bool TryUse(Calendar calendar, long limit, long count = 1)
    {
        if (count <= 0 || count > limit - Today(calendar)) return false;

        Add(calendar, count);
        return true;
    }
}
