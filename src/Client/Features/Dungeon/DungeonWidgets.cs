namespace Kel;

/// <summary>What the dungeon windows have in common.</summary>
internal static class DungeonWidgets
{
    /// <summary>A cell whose item is unknown stays as it was.</summary>
    public static void ShowItem(SceneObject cell, int goodsId, long count)
    {
        if (GoodsTemplateData.FindTemplate(goodsId) is { } row) cell.Get<UIGoodsItem>()!.SetData(row, count);
        else Log.Error($"设置物品信息,对应物品不存在,goodsId={goodsId}");
    }
}
