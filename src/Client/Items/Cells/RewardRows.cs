namespace Kel;

/// <summary>
/// Rows of <see cref="UIGoodsItem"/> cells that show what can be won. An item that the table lacks takes no cell.
/// </summary>
internal static class RewardRows
{
    public static List<ConfigGoodsInfo> Known(this IEnumerable<ConfigGoodsInfo> goods) =>
        [.. goods.Where(static item => GoodsTemplateData.HasTemplate(item.goodsId))];

    /// <summary>The items of a text such as "1,2,3"; anything else in it is passed over.</summary>
    public static IEnumerable<GoodsTemplate> GoodsIn(string ids) =>
        ids.Split(',').Select(static id => int.TryParse(id, out int number)
            ? GoodsTemplateData.FindTemplate(number)
            : null).OfType<GoodsTemplate>();

    /// <summary>The items of <see cref="GoodsIn"/> that the player's occupation can use.</summary>
    public static IEnumerable<GoodsTemplate> OwnGoodsIn(string ids) =>
        GoodsIn(ids).Where(static row => row.s_job == 0 || row.s_job == Player.MainPlayer.Job);

    /// <param name="list">"id,count,bind,occupation,sex;…", of which those for this player are shown.</param>
    public static void ShowGoods(this GridLayout grid, string list) =>
        grid.ShowRows(Helper.GetConfigGoods(list).Known(), static (cell, goods) => cell.Object.ShowGoods(goods));

    /// <summary>Without an item that is known the cell is hidden.</summary>
    public static void ShowGoods(this SceneObject cell, ConfigGoodsInfo? goods) =>
        cell.SetActive(goods is { } shown && cell.Get<UIGoodsItem>()!.SetData(GoodsTemplateData.FindTemplate(shown.goodsId), shown));

    /// <summary>With their counts, and without the mark of what is bound.</summary>
    public static void ShowGifts(this GridLayout grid, IEnumerable<ConfigGoodsInfo> gifts) =>
        grid.ShowRows(
            gifts.Known(), static (cell, gift) => cell.Get<UIGoodsItem>()!.SetData(gift.goodsId, gift.goodsNum));

    /// <summary>Without counts.</summary>
    /// <param name="cellName">Each cell is called so, with its item's id behind.</param>
    public static void ShowKinds(this GridLayout grid, IEnumerable<GoodsTemplate> kinds, bool withEffect = true, string? cellName = null) =>
        grid.ShowRows([.. kinds], (cell, item) =>
        {
            if (cellName is not null) cell.Object.Name = $"{cellName}{item.q_id}";
            cell.Get<UIGoodsItem>()!.SetData(item, 1, withEffect);
        });

    /// <summary>Copies of a model that is an item's cell, or has one at that path.</summary>
    public static void ShowGifts(this GridLayout grid, SceneObject model, IEnumerable<ConfigGoodsInfo> gifts, string? cellPath = null) =>
        grid.ShowCells(
            model, gifts.Known(), (row, gift) => (cellPath is null ? row : row.Find(cellPath)!).ShowItem(gift.goodsId, gift.goodsNum));

    /// <summary>A cell whose item is unknown stays as it was.</summary>
    public static void ShowItem(this SceneObject cell, int goodsId, long count)
    {
        if (GoodsTemplateData.FindTemplate(goodsId) is { } row) cell.Get<UIGoodsItem>()!.SetData(row, count);
        else Log.Error($"设置物品信息,对应物品不存在,goodsId={goodsId}");
    }
}
