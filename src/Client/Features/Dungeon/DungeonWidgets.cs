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

    public static string NameOf(int goodsId) => Helper.GetGoodsIconOrName(goodsId, isGoodsName: true);

    /// <summary>The ids of a text such as "1,2,3" that name items; anything else in it is passed over.</summary>
    public static IEnumerable<GoodsTemplate> GoodsIn(string ids) =>
        ids.Split(',').Select(static id => int.TryParse(id, out int number) ? GoodsTemplateData.FindTemplate(number) : null).OfType<GoodsTemplate>();

    public static float Setting(string key, float fallback) =>
        float.TryParse(GlobalConfigTemplateData.FindTemplate(key)?.value, System.Globalization.CultureInfo.InvariantCulture, out float value) ? value : fallback;
}
