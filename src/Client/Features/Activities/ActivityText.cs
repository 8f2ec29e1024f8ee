/*
 * Names the text ids and list numbers of the activity calendar. NamedTexts casts an enum value to
 * int and looks it up, so the numbers must match the language table.
 */
namespace Kel;

public enum ActivityText
{
    Times = 700546,
    Liveness = 700547,
    LevelOpens = 700548,
    Unlimited = 700549,
    Claim = 700567,
    AllDay = 700707,
    Running = 700708,
    DailyFlag = 700737,
    TimedFlag = 700738,
    WeeklyFlag = 700739,
    CrossServerFlag = 700740,
    StartsAt = 700775,
    TimeLeft = 700776,
    NotBegun = 700861,
}

/// <summary>The lists of the calendar.</summary>
public static class ActivityCategory
{
    public const int Daily = 1;
    public const int Timed = 2;
    public const int Weekly = 3;
    public const int CrossServer = 4;
}
