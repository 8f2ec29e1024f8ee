namespace Kel.LocalServer;

/// <summary>
/// The date has changed: at midnight, or at the first start after it. What only needs to begin afresh each day is a
/// <see cref="DailyCount"/>.
/// </summary>
/// <param name="Before">The last day on which the server ran. Those in between are not made up for.</param>
public sealed record DayBegan(int Day, int Before) : IHappening;

/// <summary>Days and hours as the clients show them. A day is its number since 1970.</summary>
public sealed class Calendar
{
    public const long Second = 1000;
    public const long Minute = 60 * Second;
    public const long Hour = 60 * Minute;
    public const long Day = 24 * Hour;

    // 1970 began on a Thursday.
    private const int DaysSinceMonday = 3;
    private const int LongestHold = 2;

    private readonly GameServer _server;
    private readonly CalendarState _state;
    private readonly long _zone;

    internal Calendar(GameServer server)
    {
        _server = server;
        _state = server.State<CalendarState>();
        _zone = (long)server.Options.ZoneOffset.TotalMilliseconds;
        DayOfLastStop = _state.LatestDay;
    }

    /// <summary>
    /// When the clock is set back, the latest day lasts until the clock has passed it, so none is paid twice. But one that was days ahead
    /// was wrong, and is followed back.
    /// </summary>
    public int Today
    {
        get
        {
            int day = DayOf(_server.Now);
            int ahead = day - _state.LatestDay;
            if (ahead is <= 0 and >= -LongestHold) return _state.LatestDay;

            // Days that go on show that the clock is right, so the world's first start was on a wrong one.
            if (ahead is > 0 and <= LongestHold && _state.FirstDay > _state.LatestDay) _state.FirstDay = _state.LatestDay;
            _state.LatestDay = day;
            return day;
        }
    }

    /// <summary>The number of this week, which began on Monday.</summary>
    public int Week => WeekOf(Today);

    public long EndOfWeek => StartOf((Week + 1) * 7 - DaysSinceMonday);

    /// <summary>When the day that the clocks show began. After they were put back, that is not <see cref="Today"/>.</summary>
    public long LastMidnight => StartOf(DayOf(Now));

    /// <summary>The day on which this world was first started; today while the clock is behind that.</summary>
    public int FirstDay => Math.Min(_state.FirstDay ??= Today, Today);

    /// <summary>What the clients' clocks show.</summary>
    public DateTime WallClock => DateTime.UnixEpoch.AddMilliseconds(WallMilliseconds);

    /// <summary>0 in a new world.</summary>
    internal int DayOfLastStop { get; }

    internal long WallMilliseconds => _server.Now + _zone;

    internal long Now => _server.Now;

    /// <summary>How far the console has moved the clock.</summary>
    internal long Shift { get => _state.Shift; set => _state.Shift = value; }

    public static int WeekOf(int day) => (day + DaysSinceMonday) / 7;

    public static DateOnly DateOf(int day) => DateOnly.FromDateTime(DateTime.UnixEpoch).AddDays(day);

    public int DayOf(long moment) => (int)((moment + _zone) / Day);

    public long StartOf(int day) => day * Day - _zone;

    private sealed class CalendarState
    {
        public int? FirstDay { get; set; }
        public int LatestDay { get; set; }
        public long Shift { get; set; }
    }
}
