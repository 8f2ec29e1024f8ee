namespace Kel;

/// <summary>What the windows of events draw alike.</summary>
internal static class EventLooks
{
    /// <summary>An event that comes round again has other dates each time: those that the server names hold over the table's.</summary>
    public static List<ConfigTimeInfo> Dates(string fromServer, string fromTable) => Helper.GetConfigDateTime(fromServer != "" ? fromServer : fromTable);

    public static string PeriodText(List<ConfigTimeInfo> dates) => string.Join('-', dates.Take(2).Select(static date => date.DateTimeStr));

    public static string DaysLeftText(long end) => EventUiText.DaysLeft.Format(Math.Max(0, (int)Helper.Instance.GetTimeToDay(Helper.SecondsUntil(end))));

    /// <summary>Those entries of a table's list that are for this player, and that the item table knows.</summary>
    public static List<ConfigGoodsInfo> KnownGoods(string list) => Helper.GetConfigGoods(list).FindAll(static goods => GoodsTemplateData.HasTemplate(goods.goodsId));

    public static string CostText(string cost) => Helper.FirstConfigGoods(cost) is { } first ? EventUiText.Cost.Format(first.goodsNum, first.Name) : "";

    public static void ShowGoods(this GridLayout grid, string list) => grid.ShowRows(KnownGoods(list), static (cell, goods) => cell.Object.ShowGoods(goods));

    /// <summary>Without an item that is known the cell is hidden.</summary>
    public static void ShowGoods(this SceneObject cell, ConfigGoodsInfo? goods) =>
        cell.SetActive(goods is { } shown && cell.Get<UIGoodsItem>()!.SetData(GoodsTemplateData.FindTemplate(shown.goodsId), shown));
}
