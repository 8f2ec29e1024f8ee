namespace Kel;

/// <summary>Opening times, written "[years][months][days][weekdays][seconds]": lists of numbers and ranges, where empty means any.</summary>
internal static class LimitTime
{
    public const int GroupCount = 5;
    public const int WeekdayGroup = 3;
    public const int SecondsGroup = 4;

    public static int WeekdayNumber(DayOfWeek day) => day == DayOfWeek.Sunday ? 7 : (int)day;

    /// <param name="lead">How many seconds before its start a range counts as open.</param>
    /// <param name="range">The open range in seconds since midnight; zeros when no range applies.</param>
    /// <exception cref="FormatException">An item is no number.</exception>
    public static bool IsOpen(ReadOnlySpan<char> rule, DateTime now, int lead, out (long Start, long End) range)
    {
        range = default;
        Span<Range> groups = stackalloc Range[GroupCount + 1];
        if (rule.Split(groups, ']') < GroupCount) return true;

        ReadOnlySpan<int> date = [now.Year, now.Month, now.Day, WeekdayNumber(now.DayOfWeek)];
        for (int i = 0; i < date.Length; i++)
        {
            if (!Holds(rule[groups[i]].TrimStart('['), date[i], 0, out _)) return false;
        }

        return Holds(rule[groups[SecondsGroup]].TrimStart('['), (int)now.TimeOfDay.TotalSeconds, lead, out range);
    }

    private static bool Holds(ReadOnlySpan<char> group, int value, int lead, out (long Start, long End) range)
    {
        range = default;
        if (group.IsEmpty) return true;

        foreach (Range place in group.Split(','))
        {
            ReadOnlySpan<char> item = group[place];
            int dash = item.IndexOf('-');
            if (dash < 0)
            {
                if (double.Parse(item) == value) return true;
                continue;
            }

            double start = double.Parse(item[..dash]);
            double end = double.Parse(item[(dash + 1)..]);
            if (value < start - lead || value > end) continue;

            range = ((long)start, (long)end);
            return true;
        }

        return false;
    }
}
