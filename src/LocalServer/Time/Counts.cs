namespace Kel.LocalServer;

/// <summary>
/// How often each row of some table was used. In a <see cref="PerRound{T}"/> it starts afresh with each week or round.
/// </summary>
public sealed class IdCounts : Dictionary<int, int>
{
    public int Of(int id) => this.GetValueOrDefault(id);

    /// <returns>The new count.</returns>
    public int Raise(int id, int by = 1) => this[id] = Of(id) + by;
}

/// <summary>A <see cref="DailyCount"/> for each row of some table.</summary>
public sealed class DailyCounts : Dictionary<int, DailyCount>
{
    public long Today(Calendar calendar, int id) => this.GetValueOrDefault(id)?.Today(calendar) ?? 0;

    public void Raise(Calendar calendar, int id, long by = 1) =>
        (this[id] = this.GetValueOrDefault(id) ?? new()).Add(calendar, by);
}

/// <summary>The day on which each reward of some list was last claimed.</summary>
public sealed class DailyClaims : Dictionary<int, int>
{
    public bool HasToday(Calendar calendar, int id) => HasOn(calendar.Today, id);

    public bool HasOn(int day, int id) => this.GetValueOrDefault(id) == day;

    public void Note(Calendar calendar, int id) => this[id] = calendar.Today;
}
