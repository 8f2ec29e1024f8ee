namespace Kel.Data;

/// <summary>
/// Opening times, written "[years][months][days][weekdays][seconds]": lists of numbers and ranges, where
/// empty means any.
/// </summary>
public static class LimitTime
{
    public const int GroupCount = 5;
    public const int WeekdayGroup = 3;
    public const int SecondsGroup = 4;

    public static int WeekdayNumber(DayOfWeek day) => day == DayOfWeek.Sunday ? 7 : (int)day;

    /// <param name="lead">How many seconds before its start a range counts as open.</param>
    /// <param name="range">The open range in seconds since midnight; zeros when no range applies.</param>
    /// <returns>Null when it meets an item that is no number.</returns>
    public static bool? IsOpen(ReadOnlySpan<char> rule, DateTime now, int lead, out (long Start, long End) range)
    {
        range = default;
        Span<Range> groups = stackalloc Range[GroupCount + 1];
        if (rule.Split(groups, ']') < GroupCount) return true;

        ReadOnlySpan<int> date = [now.Year, now.Month, now.Day, WeekdayNumber(now.DayOfWeek)];
        for (int i = 0; i < date.Length; i++)
        {
            bool? holds = Holds(rule[groups[i]], date[i], 0, out _);
            if (holds != true) return holds;
        }

        return Holds(rule[groups[SecondsGroup]], (int)now.TimeOfDay.TotalSeconds, lead, out range);
    }

    private static bool? Holds(ReadOnlySpan<char> group, int value, int lead, out (long Start, long End) range)
    {
        range = default;
        group = group.TrimStart('[');
        if (group.IsEmpty) return true;

        foreach (Range place in group.Split(','))
        {
            ReadOnlySpan<char> item = group[place];
            int dash = item.IndexOf('-');
            if (!double.TryParse(dash < 0 ? item : item[..dash], out double start)
                || !double.TryParse(item[(dash + 1)..], out double end))
                return null;

            if (dash < 0 && value == start) return true;
            if (dash < 0 || value < start - lead || value > end) continue;

            range = ((long)start, (long)end);
            return true;
        }

        return false;
    }
}
