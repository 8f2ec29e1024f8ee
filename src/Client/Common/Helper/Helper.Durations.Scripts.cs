/*
 * Splits lengths of time into numbers or words them for display. The unit differs by method:
 * milliseconds for ReturnDays and ReturnHours, minutes for SecondToStrTime, seconds for
 * ReBackTimeLimit and GetTimeToHour.
 */
using static System.TimeSpan;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    private const int LimitDayUnitText = 710532;
    private const int LimitHourUnitText = 710533;
    private const int LimitMinuteUnitText = 710534;
    private const int HoursAndMinutesText = 720199;
    private const int HoursText = 720202;
    private const int MinutesText = 730006;

    /// <summary>
    /// The unit words belong to the key, since the text depends on them too. Without days and hours
    /// the hour still appears as 0, so 300 seconds read 0, hour word, 5, minute word.
    /// </summary>
    private static readonly RecentTexts<(Duration Left, string Day, string Hour, string Minute)> TimeLimits = new(static shown =>
        shown.Left switch
        {
            (0, 0, var minutes) => $"0{shown.Hour}{minutes}{shown.Minute}",
            var (days, hours, minutes) => $"{days}{shown.Day}{hours}{shown.Hour}{minutes}{shown.Minute}",
        });

    public string changenum(long num) => num < 10 ? $"0{num}" : $"{num}";

    /// <summary>
    /// Cut, not rounded: 90,061,000 gives 1 day here and 1 hour in ReturnHours.
    /// </summary>
    public int ReturnDays(long ltime) => (int)(ltime / MillisecondsPerDay);

    /// <summary>The hours beyond whole days.</summary>
    public int ReturnHours(long ltime) => (int)(ltime % MillisecondsPerDay / MillisecondsPerHour);

    public string SecondToStrTime(int minutes)
    {
        // Exactly 60 is still worded in minutes; 120 gives 2 hours alone, 125 gives 2 hours and 5
        // minutes.
        if (minutes <= MinutesPerHour) return Text(MinutesText, minutes);

        (long hours, long rest) = Math.DivRem(minutes, MinutesPerHour);
        return rest == 0 ? Text(HoursText, hours) : Text(HoursAndMinutesText, hours, rest);
    }

    /// <summary>An item's time limit in seconds; empty below a minute.</summary>
    public string ReBackTimeLimit(long times) => times < SecondsPerMinute ? ""
        : TimeLimits[(
            Duration.FromMinutes(times / SecondsPerMinute), Text(LimitDayUnitText), Text(LimitHourUnitText), Text(LimitMinuteUnitText))];

    /// <summary>
    /// The cast comes before the division and so keeps the fraction: 5400 gives 1.5.
    /// </summary>
    public float GetTimeToHour(long LastTime) => (float)LastTime / SecondsPerHour;
}
