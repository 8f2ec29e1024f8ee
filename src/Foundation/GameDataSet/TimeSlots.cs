using System.Globalization;

namespace kel.core;

/// <summary>Daily time windows written as "12:00-12:30,18:00-18:30".</summary>
public static class TimeSlots
{
    private const int TimeLength = 5;
    private const int SlotLength = 2 * TimeLength + 1;

    public static DateTime Today => Time.UtcNow.LocalDateTime.Date;

    public static bool IsTooShort(string slot) => slot.Length < SlotLength;

    /// <summary>
    /// Refills start → end for one day. A time that does not read is the earliest date; a short slot is skipped.
    /// </summary>
    public static void Fill(Dictionary<DateTime, DateTime> slots, string text, DateTime day)
    {
        slots.Clear();
        foreach (string slot in text.Split(',').Where(slot => !IsTooShort(slot)))
            slots[TimeOn(day, slot[..TimeLength])] = TimeOn(day, slot[(TimeLength + 1)..SlotLength]);
    }

    private static DateTime TimeOn(DateTime day, string time) =>
        TimeOnly.TryParseExact(time, "HH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out TimeOnly parsed)
            ? day.Date + parsed.ToTimeSpan()
            : DateTime.MinValue;
}
