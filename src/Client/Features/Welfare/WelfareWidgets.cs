namespace Kel;

/// <summary>What the pages of welfare and treasure hunt draw alike.</summary>
internal static class WelfareWidgets
{
    /// <summary>Reads "id:count,id:count". An item that the table lacks is logged and left out.</summary>
    public static List<PayGood> KnownGoods(string text) =>
        PayGood.GetPayGoodNew(text.Split(',', StringSplitOptions.RemoveEmptyEntries)).FindAll(static goods =>
        {
            bool isKnown = GoodsTemplateData.HasTemplate(goods.index);
            if (!isKnown) Log.Error($"有物品缺失，物品ID为 {goods.index}");
            return isKnown;
        });

    public static void ShowTips(int goodsId)
    {
        if (GoodsTemplateData.GetTemplate(goodsId) is { } row)
            UIManager.Instance.ShowGoodsTips(row, ShowType.SHOW_MALL);
    }

    /// <summary>Fills a <c>RewardSlot</c>, or hides it when there is no such item.</summary>
    /// <returns>The item's row.</returns>
    public static GoodsTemplate? ShowSlot(this SceneObject slot, int goodsId, string countLabel, string count)
    {
        GoodsTemplate? row = GoodsTemplateData.FindTemplate(goodsId);
        slot.SetActive(row is not null);
        if (row is null) return null;

        slot.Part<Sprite>("GoodIcon").SpriteName = row.c_icon;
        slot.Part<Sprite>("LevelIcon").SpriteName = GoodsManager.GetPlateIconName(row.s_quality);
        slot.Write(countLabel, count);
        return row;
    }
}
