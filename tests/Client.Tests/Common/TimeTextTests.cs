/*
 * Covers countdowns, the server clock and the opening rules written in bracketed fields. Tests
 * that depend on the present set the server time with SetNow; the opening rules take their moment
 * as an argument instead. The helpers differ in their units, so the numbers given are seconds,
 * minutes or milliseconds depending on the call.
 */
namespace Kel.Tests;

public sealed class TimeTextTests : CommonTest
{
    /// <summary>
    /// 3725 is 1 h 2 min 5 s. Style 4 drops the seconds, style 2 the hours as long as there are
    /// none. ShowCoolTime and DayAndHourDis work in milliseconds, with -1 for online;
    /// SetLastMinTime takes minutes, and so does SecondToStrTime, whatever its name says: 125 gives
    /// 2小时5分钟.
    /// </summary>
    [Fact]
    public void Countdowns_and_durations() => AssertTexts(
        ("01:02:05", Help.SetLastTimeShow(3725)), ("01:02", Help.SetLastTimeShow(3725, 4)), ("02:05", Help.SetLastTimeShow(125, 2)),
        ("01:02:05", Help.SetLastTimeShow(3725, 2)), ("00:00:00", Help.SetLastTimeShow(-5)),
        ("00:05", Help.CheckCoolTime(5, true)), ("01:01:01", Help.CheckCoolTime(3661, true)), ("100:00:00", Help.CheckCoolTime(360000)),
        ("0", Help.ShowCoolTime(GameApp.ServerTime)), ("00:00:00", Help.ShowCoolTime(GameApp.ServerTime + 999)),
        ("到期", Help.SetLastMinTime(0)), ("59分钟", Help.SetLastMinTime(59)), ("1小时01分钟", Help.SetLastMinTime(61)),
        ("1天1小时00分钟", Help.SetLastMinTime(1500)), ("0分钟", Help.SetLastTimeShowFormat(0)), ("到期", Help.SetLastTimeShowFormat(-1)),
        ("在线", Helper.DayAndHourDis(-1)), ("1分钟", Helper.DayAndHourDis(-7)), ("2小时", Helper.DayAndHourDis(7_500_000)),
        ("1天1小时", Helper.DayAndHourDis(90_061_000)), ("1天", Helper.DayAndHourDis(86_460_000)),
        ("", Help.ReBackTimeLimit(59)), ("0小时1分钟", Help.ReBackTimeLimit(60)), ("0天1小时0分钟", Help.ReBackTimeLimit(3600)),
        ("60分钟", Help.SecondToStrTime(60)), ("2小时", Help.SecondToStrTime(120)), ("2小时5分钟", Help.SecondToStrTime(125)));

    [Fact]
    public void The_server_clock_reads_as_a_calendar()
    {
        SetNow(new DateTime(2019, 5, 5, 10, 30, 15));

        Assert.Equal("2019-05-05 10:30",
            $"{Helper.formatLongToTimeDataStr(GameApp.ServerTime)} {Helper.formatLongToTimeStr(GameApp.ServerTime, 2)}");
        // Seconds since the given time today: 10:30:15 is 1815 after ten. A time still ahead gives
        // 0, and a text with too many parts counts from midnight, 37815.
        Assert.Equal([1815, 0, 37815], new[] { "10", "10:31", "1:2:3:4" }.Select(Helper.GetLastScendTime));
        Assert.Equal(0, Helper.CurrentTimeMillis_Java(Helper.DateNow_Java(0)));
        // Names must match in case, and Sunday is 7, not 0.
        Assert.Equal([7, 0, 0], new[] { "Sunday", "monday", "3" }.Select(Help.GetDayWeekAtDay));
        Assert.Equal(1, Helper.CompareDataTime("2018-01-01", "2018-01-01", "bad"));
        Assert.Equal(1, Helper.CompareDataTime("2017-01-01", "2018-01-01", "2018-01-01"));
    }

    /// <summary>
    /// The fields are year, month, day, weekday and seconds of the day; an empty one fits any. A
    /// rule without all five sets no limit. 36000 is 10:00 and 72000 is 20:00, an end that still
    /// counts for its whole second. The lead of 300 opens 09:55, as 35700 + 300 = 36000. A single
    /// time without an end leaves the range start at 0.
    /// </summary>
    [Theory]
    [InlineData("", "12:00", 0, true, 0)]
    [InlineData("[1][2]", "12:00", 0, true, 0)]
    [InlineData("[2018][][][][]", "12:00", 0, false, 0)]
    [InlineData("[2017-2019][5][1,5][7][]", "12:00", 0, true, 0)]
    [InlineData("[][][][0,1-6][]", "12:00", 0, false, 0)]
    [InlineData("[][][][][36000-72000]", "09:55", 0, false, 0)]
    [InlineData("[][][][][36000-72000]", "09:55", 300, true, 36000)]
    [InlineData("[][][][][36000-72000]", "20:00:00.9", 0, true, 36000)]
    [InlineData("[][][][][36000-72000]", "20:00:01", 0, false, 0)]
    [InlineData("[][][][][36000]", "10:00", 0, true, 0)]
    [InlineData("[][][][][36000-40000,50000-60000];[1]", "14:00", 0, true, 50000)]
    public void Opening_times_on_a_Sunday(string rule, string time, int lead, bool open, long start)
    {
        Assert.Equal(open, LimitTime.IsOpen(rule, DateTime.Parse($"2019-05-05 {time}"), lead, out var range));
        Assert.Equal(start, range.Start);
    }

    /// <summary>
    /// At 11:30 the day is 41400 seconds old. 43230 is 1830 away and rounds up to 31 minutes; of
    /// several rules the nearest counts. Midnight lies 45000 seconds ahead, 750 minutes. 0 means
    /// open now, -1 that it won't open again.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("[][][][][36000-72000]", 0)]
    [InlineData("[][][][][30000-36000,43230-50000]", 31)]
    [InlineData("[][][][][46800-50000];[][][][][43200-46000]", 30)]
    [InlineData("[][][][][0-3600]", 750)]
    [InlineData("[2018][][][][]", -1)]
    public void The_minutes_until_something_opens(string rules, int minutes) =>
        Assert.Equal(minutes, OpeningHours.MinutesUntil(rules, new DateTime(2019, 5, 5, 11, 30, 0)));

    [Fact]
    public void A_daily_slot_tells_its_remaining_time_on_later_days_too()
    {
        // Just the time of day counts; the dates lie four days back.
        Dictionary<DateTime, DateTime> slots = new() { [new DateTime(2019, 5, 1, 10, 0, 0)] = new DateTime(2019, 5, 1, 12, 0, 0) };
        SetNow(new DateTime(2019, 5, 5, 11, 0, 0));
        Assert.True(Helper.IsMeetLimitTimeNow(slots, out double left));
        Assert.Equal(3600, left);

        // The end itself is already outside.
        SetNow(new DateTime(2019, 5, 5, 12, 0, 0));
        Assert.False(Helper.IsMeetLimitTimeNow(slots, out _));

        // This slot ends before it starts, so it runs over midnight: 25 minutes are left at 23:50,
        // and 5 at 00:10 on the next day.
        slots[new DateTime(2019, 5, 1, 23, 45, 0)] = new DateTime(2019, 5, 1, 0, 15, 0);
        SetNow(new DateTime(2019, 5, 5, 23, 50, 0));
        Assert.True(Helper.IsMeetLimitTimeNow(slots, out left));
        Assert.Equal(25 * 60, left);
        SetNow(new DateTime(2019, 5, 6, 0, 10, 0));
        Assert.True(Helper.IsMeetLimitTimeNow(slots, out left));
        Assert.Equal(5 * 60, left);
        SetNow(new DateTime(2019, 5, 6, 0, 15, 0));
        Assert.False(Helper.IsMeetLimitTimeNow(slots, out _));
    }

    /// <summary>
    /// Weekday 9 doesn't exist and is dropped, and a star is read like an empty field. Months stand
    /// two to a line in the battle form. A time without an end, 80000, is left out, and missing
    /// minutes of a date are zero.
    /// </summary>
    [Fact]
    public void Schedules_in_words() => AssertTexts(
        ("0", Help.TimeFormatTrans("0")),
        ("每周一、 日\n10:00-20:00\n5月1-3日", Help.TimeFormatTrans("[][][][1,7,9][36000-72000];[*][5][1-3][][]", weekNewline: true)),
        ("1月 2月\n3月", Help.TimeFormatTransForBattle("[][1][][][];[][2][][][];[][3][][][]")),
        ("10:00-20:00\n", Help.GetTimeString("36000-72000,80000", timeNewline: true)),
        ("5月3日22:00", Helper.GetConfigDateTime("2018-5-1-10-0-0:2018-5-3-22")[1].DateTimeStr));

    /// <summary>
    /// Counts from what DateNow_Java gives for 0, so the helpers read back the same clock time.
    /// </summary>
    private static void SetNow(DateTime now) =>
        GameApp.ServerTime = (long)(now - Helper.DateNow_Java(0)).TotalMilliseconds;
}
