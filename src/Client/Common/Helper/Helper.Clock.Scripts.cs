namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    private static DateTime DeviceNow => Time.UtcNow.LocalDateTime;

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

    public static bool InTimeQuantum(int mintime, int maxtime) =>
        GetServerUTCTime().Hour is var hour && mintime <= hour && hour < maxtime;

    /// <param name="milliseconds">Counted from the year 1.</param>
    public static DateTime DateNow(long milliseconds) =>
        new(milliseconds * TimeSpan.TicksPerMillisecond, DateTimeKind.Local);

    public static long CurrentTimeMillis() => CurrentTimeMillis(DeviceNow);

    public static long CurrentTimeMillis_Java() => CurrentTimeMillis_Java(DeviceNow);

    /// <summary>The Unix time stamp of a local time.</summary>
    public static long CurrentTimeMillis_Java(DateTime dt) =>
        CurrentTimeMillis(dt.ToUniversalTime()) - _TS1970_Local_Ticks;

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

    public static string formatLongToTimeDataStr(long l) => DateNow_Java(l).ToString("yyyy-MM-dd");

    /// <summary>Whether the first is later; false when one is no date.</summary>
    public static bool CompareDataTime(string time1, string time2)
    {
        return Date(time1) > Date(time2);

        static DateTime? Date(string text) =>
            MalformedText.ReadOr<DateTime?>(null, "date", text, static date => DateTime.Parse(date));
    }

    /// <summary>The position of the latest of those that are dates; 0 when none is.</summary>
    public static int CompareDataTime(string? time0, string? time1, string? time2) =>
        (Read(time0), Read(time1), Read(time2)) switch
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
