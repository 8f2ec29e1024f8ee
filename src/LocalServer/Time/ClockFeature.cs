using System.Globalization;

namespace Kel.LocalServer;

/// <summary>Notices midnight, and lets the console move the clock.</summary>
public sealed class ClockFeature : Feature
{
    private const long LongestShift = 3650 * Calendar.Day;

    private int _day;

    public override void Start() => _day = Math.Max(Calendar.FirstDay, Calendar.DayOfLastStop);

    /// <summary>
    /// Comes before all else that happens at a new time, or the first deed of a day would wipe out what the day before still owes.
    /// </summary>
    internal void NoticeMidnight()
    {
        int before = _day;
        _day = Calendar.Today;
        if (_day < before) Server.Raise(new SetBack((before - _day) * Calendar.Day));
        if (_day != before) Server.Raise(new DayBegan(_day, before));
    }

    // Before the first save, which would note the new day as begun.
    [On(Order.Last)]
    private void OnStarted(Started _) => NoticeMidnight();

    [ConsoleCommand("clock", "shows the clock, or moves it for good: +1d, -2h, +30m, +10s, or on to the next 20:15 or 10th")]
    private string Move(string change = "")
    {
        if (change != "")
        {
            long shift = ShiftOf(change) ?? throw new ConsoleException("Say +1d, -2h, +30m, +10s, 20:15 or 10th.");
            if (Math.Abs(Calendar.Shift + shift) > LongestShift)
                throw new ConsoleException("The clock stays within ten years of the true time.");

            Server.ShiftClock(shift);
            NoticeMidnight();
        }

        return Calendar.WallClock.ToString("yyyy-MM-dd HH:mm:ss ddd", CultureInfo.InvariantCulture);
    }

    private long? ShiftOf(string change)
    {
        if (TimeOnly.TryParseExact(change, "H:mm", out TimeOnly time))
            return (long)(time - TimeOnly.FromDateTime(Calendar.WallClock)).TotalMilliseconds;

        bool isDate = change is [_, _, _, ..] && change[^2..] is "st" or "nd" or "rd" or "th";
        if (isDate && int.TryParse(change[..^2], CultureInfo.InvariantCulture, out int date) && date is >= 1 and <= 31)
            return Enumerable.InfiniteSequence(0, 1).First(days => Calendar.WallClock.AddDays(days).Day == date) * Calendar.Day;

        long? unit = change[^1] switch
        {
            'd' => Calendar.Day,
            'h' => Calendar.Hour,
            'm' => Calendar.Minute,
            's' => Calendar.Second,
            _ => null,
        };
        return int.TryParse(change[..^1], CultureInfo.InvariantCulture, out int count) ? count * unit : null;
    }
}
