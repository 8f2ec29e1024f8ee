namespace Kel;

// Between the server's Unix milliseconds and the calendar.
public sealed partial class Helper
{
    public static readonly DateTime _TS1970_Local = new(1970, 1, 1, 0, 0, 0, DateTimeKind.Local);

    /// <summary>The milliseconds from the year 1 to 1970.</summary>
    public static readonly long _TS1970_Local_Ticks = _TS1970_Local.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>The device's zone offset of 1970 in milliseconds, so that no daylight saving moves a schedule.</summary>
    public static readonly long _TS1970_UTC_Ticks = _TS1970_Local_Ticks - CurrentTimeMillis(_TS1970_Local.ToUniversalTime());

    /// <summary>
    /// How far ahead of Greenwich the server's clock is, in milliseconds. Its hours and days follow that clock, so that is the one
    /// we show. Null where the configuration names none: then it is taken to be where the device is.
    /// </summary>
    public static long? ServerZone { get; set; }

    private static DateTime DeviceNow => Time.UtcNow.LocalDateTime;

    /// <summary>What the server's wall clock shows at a Unix time stamp.</summary>
    public static DateTime DateNow_Java(long milliseconds) =>
        new((milliseconds + _TS1970_Local_Ticks + (ServerZone ?? _TS1970_UTC_Ticks)) * TimeSpan.TicksPerMillisecond);

    /// <summary>The server's now, on the wall clock.</summary>
    public static DateTime GetServerUTCTime() => DateNow_Java(GameApp.ServerTime);

    public static DateTime GetServerUTCTime(long serverT) => DateNow_Java(serverT);

    public static DateTime GetUTCTimeNow() => GetServerUTCTime();

    public static DateTime GMTToLocatime(long l) => DateNow_Java(l);

    public static DateTime GetUTCTime(long scendnum) => DateNow_Java(scendnum * 1000);

    /// <summary>The server's now in whole seconds since the year 1.</summary>
    public static long GetUTCTime() => GetServerUTCTime().Ticks / TimeSpan.TicksPerSecond;

    /// <summary>Seconds, like <see cref="GetUTCTime()"/>.</summary>
    public static long GetUTCTimeMillisecond() => GetUTCTime();

    /// <summary>The whole seconds until then; negative once it has passed.</summary>
    public static int GetUTCTimeDis(DateTime orr) => (int)(orr - GetServerUTCTime()).TotalSeconds;

    public static long GetUTCTimeDisByS(DateTime orr) => (long)(orr - GetServerUTCTime()).TotalSeconds;

    /// <summary>The whole seconds until a server time; negative once it has passed.</summary>
    public static long SecondsUntil(long serverTime) => (serverTime - GameApp.ServerTime) / TimeSpan.MillisecondsPerSecond;

    public static bool InTimeQuantum(int mintime, int maxtime) => GetServerUTCTime().Hour is var hour && mintime <= hour && hour < maxtime;

    /// <param name="milliseconds">Counted from the year 1.</param>
    public static DateTime DateNow(long milliseconds) => new(milliseconds * TimeSpan.TicksPerMillisecond, DateTimeKind.Local);

    public static long CurrentTimeMillis() => CurrentTimeMillis(DeviceNow);

    /// <summary>Milliseconds since the year 1.</summary>
    public static long CurrentTimeMillis(DateTime dt) => (long)Math.Round(dt.Ticks / (decimal)TimeSpan.TicksPerMillisecond);

    public static long CurrentTimeMillis_Java() => CurrentTimeMillis_Java(DeviceNow);

    /// <summary>The Unix time stamp of a local time.</summary>
    public static long CurrentTimeMillis_Java(DateTime dt) => CurrentTimeMillis(dt.ToUniversalTime()) - _TS1970_Local_Ticks;

    /// <summary>Milliseconds since the device's midnight.</summary>
    public static uint GetNowTimeUInt32() => (uint)DeviceNow.TimeOfDay.TotalMilliseconds;

    /// <summary>The seconds that have passed today since "h", "h:m" or "h:m:s"; 0 before that time.</summary>
    public static long GetLastScendTime(string time)
    {
        MalformedText.ReportUnlessNumbers("time of day", time, ':');
        string[] parts = time.Split(':') is { Length: <= 3 } readable ? readable : [];
        long then = Part(0) * 3600 + Part(1) * 60 + Part(2);
        return Math.Max(0, (long)GetServerUTCTime().TimeOfDay.TotalSeconds - then);

        long Part(int index) => PackedText.IntOrZero(parts.ElementAtOrDefault(index));
    }

    public static string NowStringTime(DateTime d) => d.ToString("yyyy-MM-dd HH:mm:ss:ffff: ");

    /// <param name="fType">2 leaves out the seconds.</param>
    public static string formatLongToTimeStr(long l, int fType)
    {
        DateTime time = DateNow_Java(l);
        return fType == 2 ? NumberTexts.Clock(time.Hour, time.Minute) : NumberTexts.Clock((long)time.TimeOfDay.TotalSeconds);
    }

    public static string formatLongToTimeDataStr(long l) => DateNow_Java(l).ToString("yyyy-MM-dd");

    /// <summary>Whether the first is later; false when one is no date.</summary>
    public static bool CompareDataTime(string time1, string time2)
    {
        return Date(time1) > Date(time2);

        static DateTime? Date(string text) => MalformedText.ReadOr<DateTime?>(null, "date", text, static date => DateTime.Parse(date));
    }

    /// <summary>The position of the latest of those that are dates; 0 when none is.</summary>
    public static int CompareDataTime(string? time0, string? time1, string? time2) => (Read(time0), Read(time1), Read(time2)) switch
    {
        ({ } a, { } b, { } c) => a > b ? (a > c ? 0 : 2) : (c > b ? 2 : 1),
        ({ } a, { } b, null) => a > b ? 0 : 1,
        ({ } a, null, { } c) => a > c ? 0 : 2,
        (null, { } b, { } c) => b > c ? 1 : 2,
        (null, not null, null) => 1,
        (null, null, not null) => 2,
        _ => 0,
    };

    /// <summary>1 for "Monday" to 7 for "Sunday"; 0 for anything else.</summary>
    public int GetDayWeekAtDay(string? week) =>
        Enum.TryParse(week, out DayOfWeek day) && Enum.GetName(day) == week ? LimitTime.WeekdayNumber(day) : 0;

    private static DateTime? Read(string? date) => DateTime.TryParse(date, out DateTime read) ? read : null;
}
