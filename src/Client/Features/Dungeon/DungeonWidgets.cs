namespace Kel;

/// <summary>What the dungeon windows have in common.</summary>
internal static class DungeonWidgets
{
    /// <summary>Fills the grid's cells in order, copies the template for those that it lacks, and hides the rest.</summary>
    public static void ShowCells<T>(GridLayout grid, SceneObject template, IEnumerable<T> items, Action<SceneObject, T> fill)
    {
        int count = 0;
        foreach (T item in items) fill(Helper.Instance.Instatiate(grid.Object, template, count++), item);
        Helper.Instance.ClearGridChild(grid.Object, count);
        grid.Arrange();
    }

    /// <summary>Lays a row of cells out around its own origin.</summary>
    public static void Centre(GridLayout grid)
    {
        SceneObject[] shown = [.. grid.Object.Children.Where(static cell => cell.IsActiveSelf())];
        grid.Arrange();
        if (shown is not [var first, ..]) return;

        float middle = (first.LocalPosition.X + shown[^1].LocalPosition.X) / 2;
        grid.Object.LocalPosition = grid.Object.LocalPosition with { X = -middle };
    }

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
