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

    /// <summary>What the server's wall clock shows at a Unix time stamp.</summary>
    public static DateTime DateNow_Java(long milliseconds) =>
        new((milliseconds + _TS1970_Local_Ticks + (ServerZone ?? _TS1970_UTC_Ticks)) * TimeSpan.TicksPerMillisecond);

    /// <summary>The server's now, on the wall clock.</summary>
    public static DateTime GetServerUTCTime() => DateNow_Java(GameApp.ServerTime);

    public static DateTime GetServerUTCTime(long serverT) => DateNow_Java(serverT);

    /// <summary>The whole seconds until a server time; negative once it has passed.</summary>
    public static long SecondsUntil(long serverTime) => (serverTime - GameApp.ServerTime) / TimeSpan.MillisecondsPerSecond;

    /// <summary>Milliseconds since the year 1.</summary>
    public static long CurrentTimeMillis(DateTime dt) => (long)Math.Round(dt.Ticks / (decimal)TimeSpan.TicksPerMillisecond);

    /// <param name="fType">2 leaves out the seconds.</param>
    public static string formatLongToTimeStr(long l, int fType)
    {
        DateTime time = DateNow_Java(l);
        return fType == 2 ? NumberTexts.Clock(time.Hour, time.Minute) : NumberTexts.Clock((long)time.TimeOfDay.TotalSeconds);
    }
}
