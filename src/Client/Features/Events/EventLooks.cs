namespace Kel;

/// <summary>What the windows of events draw alike.</summary>
internal static class EventLooks
{
    /// <summary>
    /// An event that comes round again has other dates each time: those that the server names hold over the table's.
    /// </summary>
    public static List<ConfigTimeInfo> Dates(string fromServer, string fromTable) =>
        Helper.GetConfigDateTime(fromServer != "" ? fromServer : fromTable);

    public static string PeriodText(List<ConfigTimeInfo> dates) =>
        string.Join('-', dates.Take(2).Select(static date => date.DateTimeStr));

    public static string DaysLeftText(long end) =>
        EventUiText.DaysLeft.Format(Math.Max(0, (int)Helper.Instance.GetTimeToDay(Helper.SecondsUntil(end))));

    public static string CostText(string cost) =>
        Helper.FirstConfigGoods(cost) is { } first ? EventUiText.Cost.Format(first.goodsNum, first.Name) : "";
}
