/*
 * Turns amounts of seconds, minutes or milliseconds into clock texts, worded countdowns and "away"
 * texts. The clock forms go through SetLastTimeShow, which CheckCoolTime and ShowCoolTime call in
 * turn. The worded countdowns are reduced to whole minutes, split by Duration and looked up in
 * TimesLeft, which the instances share. Units differ from method to method, so check them before
 * passing a value on.
 */
using static System.TimeSpan;

namespace Kel;

// Countdowns and durations as texts. The countdowns may be asked for in every frame.
public sealed partial class Helper
{
    private const int ExpiredText = 700533;
    private const int DayUnitText = 700703;
    private const int HourUnitText = 700704;
    private const int MinuteUnitText = 700705;
    private const int OnlineText = 727070;
    private const int DaysAwayText = 727071;
    private const int HoursAwayText = 727072;
    private const int MinutesAwayText = 727086;
    private const int AwayPartsText = 727073;

    /// <summary>
    /// Sees only its key, so the unit words are part of it: when a word changes, the key changes
    /// too. Leading zero parts are dropped, and minutes get two digits only after hours.
    /// </summary>
    private static readonly RecentTexts<(Duration Left, string Day, string Hour, string Minute)> TimesLeft = new(static shown =>
        shown.Left switch
        {
            (0, 0, var minutes) => $"{minutes}{shown.Minute}",
            (0, var hours, var minutes) => $"{hours}{shown.Hour}{minutes:00}{shown.Minute}",
            var (days, hours, minutes) => $"{days}{shown.Day}{hours}{shown.Hour}{minutes:00}{shown.Minute}",
        });

    /// <summary>Seconds as "01:02:05".</summary>
    /// <param name="flag">A <see cref="ClockForm"/>.</param>
    public string SetLastTimeShow(long lastTime, int flag = ClockForm.Whole)
    {
        // A negative time shows as zero.
        long seconds = Math.Max(lastTime, 0);
        if (flag == ClockForm.WithoutSeconds)
            return NumberTexts.Clock(seconds / SecondsPerHour, seconds / SecondsPerMinute % MinutesPerHour);

        // 3599 gives 59 and 59, while 3600 already takes the form with hours.
        return flag == ClockForm.HoursIfAny && seconds < SecondsPerHour
            ? NumberTexts.Clock(seconds / SecondsPerMinute, seconds % SecondsPerMinute)
            : NumberTexts.Clock(seconds);
    }

    /// <summary>Minutes as days, hours and minutes; "expired" from 0 down.</summary>
    public string SetLastMinTime(long lasttime) => lasttime <= 0 ? Text(ExpiredText) : TimeLeft(lasttime);

    /// <summary>Seconds as days, hours and minutes; "expired" below 0.</summary>
    public string SetLastTimeShowFormat(long lastTime) =>
        lastTime < 0 ? Text(ExpiredText) : TimeLeft(lastTime / SecondsPerMinute);

    /// <param name="ti">Seconds.</param>
    public string CheckCoolTime(long ti, bool notshowhour = false) =>
        SetLastTimeShow(ti, notshowhour ? ClockForm.HoursIfAny : ClockForm.Whole);

    /// <summary>The time until a server time; "0" once it has come.</summary>
    public string ShowCoolTime(long ti, bool notshowhour = false)
    {
        // Both times are in milliseconds. With 1 to 999 left, the result is a clock at zero, not
        // "0".
        long left = ti - GameApp.ServerTime;
        return left <= 0 ? "0" : CheckCoolTime((int)(left / MillisecondsPerSecond), notshowhour);
    }

    /// <summary>How long a player has been away.</summary>
    /// <param name="ltime">Milliseconds; -1 for one who is online.</param>
    public static string DayAndHourDis(long ltime)
    {
        // Must come before the split, where the minimum of 1 would turn -1 into one minute away.
        if (ltime == -1) return Text(OnlineText);

        (long days, long hours, long minutes) = Duration.FromMinutes(Math.Max(1, ltime / MillisecondsPerMinute));
        // Minutes count only below one hour: 1445 minutes give one day and an empty rest.
        string rest = hours > 0 ? Text(HoursAwayText, hours) : days > 0 ? "" : Text(MinutesAwayText, minutes);
        return Text(AwayPartsText, days > 0 ? Text(DaysAwayText, days) : "", rest);
    }

    /// <summary>
    /// The cast comes before the division and keeps the fraction: 129600 seconds give 1.5.
    /// </summary>
    public float GetTimeToDay(long LastTime) => (float)LastTime / SecondsPerDay;

    private static string TimeLeft(long minutes) =>
        TimesLeft[(Duration.FromMinutes(minutes), Text(DayUnitText), Text(HourUnitText), Text(MinuteUnitText))];

    /// <summary>
    /// Compares by value, which lets it serve in the key of TimesLeft.
    /// </summary>
    private readonly record struct Duration(long Days, long Hours, long Minutes)
    {
        /// <summary>
        /// 1501 minutes become 1 day, 1 hour, 1 minute. Days have no upper limit.
        /// </summary>
        public static Duration FromMinutes(long minutes) =>
            new(minutes / MinutesPerDay, minutes % MinutesPerDay / MinutesPerHour, minutes % MinutesPerHour);
    }
}
