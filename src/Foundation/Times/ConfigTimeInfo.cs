namespace Kel;

/// <summary>A date from a table, with the texts that show it.</summary>
public readonly struct ConfigTimeInfo
{
    public readonly int year, month, day, hour, minute, second;
    public readonly DateTime dateTime;
    public readonly string DateStr, TimeStr, DateTimeStr;

    /// <exception cref="ArgumentOutOfRangeException">There is no such date.</exception>
    public ConfigTimeInfo(int year, int month, int day, int hour, int minute, int second)
    {
        this.year = year;
        this.month = month;
        this.day = day;
        this.hour = hour;
        this.minute = minute;
        this.second = second;
        dateTime = new DateTime(year, month, day, hour, minute, second);
        DateStr = $"{month}月{day}日";
        TimeStr = NumberTexts.Clock(hour, minute);
        DateTimeStr = DateStr + TimeStr;
    }
}
