namespace Kel;

// Opening times: whether it is open now, and the schedule in words.
public sealed partial class Helper
{
    private const int InformSeconds = 300;
    private const int MondayText = 700550;
    private const int YearUnitText = 700557; // The month's and the day's follow.
    private const int EveryWeekText = 700560;
    private const int WeekdaySeparatorLength = 2;

    /// <summary>The groups of the rule that was last put into words; "0" for an empty one.</summary>
    public readonly string[] timeStrs = ["0", "0", "0", "0", "0"];

    /// <summary>
    /// Tests a <see cref="LimitTime"/> rule. The times are those of the open range, in seconds since midnight.
    /// </summary>
    /// <param name="informCheck">A range counts as open five minutes early.</param>
    public static bool IsMeetLimitTimeNow(string? strLimitTime, out long endTime, out long startTime, bool informCheck = false)
    {
        bool? open = LimitTime.IsOpen(
            strLimitTime, GetServerUTCTime(), informCheck ? InformSeconds : 0, out (long, long) range);
        if (open is null) MalformedText.Report("opening time", strLimitTime!);
        (startTime, endTime) = range;
        return open == true;
    }

    /// <summary>Tests daily slots of start → end. One that ends before it begins runs on over midnight.</summary>
    /// <param name="endTime">The seconds for which it stays open.</param>
    public static bool IsMeetLimitTimeNow(Dictionary<DateTime, DateTime> DataTimeCache, out double endTime)
    {
        // Only the times of day count: the slots may bear the date of yesterday.
        var now = TimeOnly.FromDateTime(GetServerUTCTime());
        foreach ((DateTime start, DateTime end) in DataTimeCache)
        {
            TimeOnly opens = TimeOnly.FromDateTime(start);
            TimeOnly closes = TimeOnly.FromDateTime(end);
            if (now == opens || !now.IsBetween(opens, closes)) continue;

            endTime = (closes - now).TotalSeconds;
            return true;
        }

        endTime = 0;
        return false;
    }

    /// <summary>Rules joined by ";" in words, one to a line.</summary>
    public string TimeFormatTrans(string str, bool timeNewline = false, bool weekNewline = false) =>
        PackedText.IsNone(str) ? str : string.Join('\n', RulesInWords(str, timeNewline, weekNewline));

    /// <summary>The same, two to a line.</summary>
    public string TimeFormatTransForBattle(string str, bool timeNewline = false, bool weekNewline = false) => PackedText.IsNone(str) ? str
        : string.Join('\n', RulesInWords(str, timeNewline, weekNewline).Chunk(2).Select(pair => string.Join(' ', pair)));

    /// <param name="str">One rule, split at "]". Groups beyond the fifth are ignored.</param>
    public string GetTimeFormat(string[] str, bool timeNewline = false, bool weekNewline = false)
    {
        string words = "";
        for (int i = 0; i < Math.Min(str.Length - 1, LimitTime.GroupCount); i++)
        {
            string group = str[i].Replace("[", "").Replace("]", "");
            bool isAny = group is "" or "*";
            timeStrs[i] = isAny ? "0" : group;
            if (isAny) continue;

            words += i switch
            {
                LimitTime.WeekdayGroup => MalformedText.ReadOr("", "weekdays", group, WeekdaysInWords) + (weekNewline ? "\n" : ""),
                LimitTime.SecondsGroup => GetTimeString(group, timeNewline),
                _ => group + Text(YearUnitText + i),
            };
        }

        return words;
    }

    /// <summary>"36000-72000" as "10:00-20:00".</summary>
    public string GetTimeString(string timeStr, bool timeNewline = false)
    {
        return MalformedText.ReadOr(
            "", "hours", timeStr, text => string.Join(timeNewline ? "\n" : "", text.Split(',').Select(InWords)));

        string InWords(string item) => item.Split('-') is [var start, var end, ..]
            ? $"{SetLastTimeShow(long.Parse(start), ClockForm.WithoutSeconds)}-{SetLastTimeShow(long.Parse(end), ClockForm.WithoutSeconds)}"
            : "";
    }

    /// <summary>
    /// Reads dates such as "2018-5-1-10-0-0:2018-5-3-22-0-0". Their places have a meaning, so one that is
    /// no date gives none at all.
    /// </summary>
    public static List<ConfigTimeInfo> GetConfigDateTime(string? dateTimeString, char dtSpe = ':', char cellSpe = '-') =>
        PackedText.IsNone(dateTimeString)
            ? []
            : MalformedText.ReadOr([], "date list", dateTimeString, text => ReadDates(text, dtSpe, cellSpe));

    private static List<ConfigTimeInfo> ReadDates(string dateTimeString, char dtSpe, char cellSpe)
    {
        MalformedText.ReportUnlessNumbers("date list", dateTimeString, dtSpe, cellSpe);
        List<ConfigTimeInfo> dates = [];
        foreach (string[] cells in PackedText.Entries(dateTimeString, dtSpe, cellSpe, minFields: 0))
        {
            dates.Add(new ConfigTimeInfo(Cell(0), Cell(1), Cell(2), Cell(3), Cell(4), Cell(5)));

            int Cell(int index) => PackedText.IntOrZero(cells.ElementAtOrDefault(index));
        }

        return dates;
    }

    private IEnumerable<string> RulesInWords(string rules, bool timeNewline, bool weekNewline) =>
        rules.Split(';').Select(rule => GetTimeFormat(rule.Split(']'), timeNewline, weekNewline));

    private static string WeekdaysInWords(string group)
    {
        // Each day's text ends in a separator, which the last one loses.
        string days =
            string.Concat(group.Split(',').SelectMany(Days).Where(day => day is >= 1 and <= 7).Select(day => Text(MondayText + day - 1)));
        return Text(EveryWeekText) + days[..Math.Max(0, days.Length - WeekdaySeparatorLength)];

        static IEnumerable<int> Days(string item) => item.Split('-') is [var first, var last]
            ? Enumerable.Range(1, 7).Where(day => day >= int.Parse(first) && day <= int.Parse(last))
            : [int.Parse(item)];
    }
}
