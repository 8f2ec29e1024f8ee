namespace Kel;

/// <summary>The small card over the main screen that offers an item.</summary>
internal static class OfferCard
{
    public static void Draw(SceneObject cell, GoodsTemplate goods)
    {
        SceneObject icon = cell.Find("good")!;
        icon.Get<Sprite>()!.SpriteName = goods.c_icon;
        cell.Find("bg")!.Get<Sprite>()!.SpriteName = GoodsManager.GetPlateIconName(goods.s_quality);
        cell.Find("level")!.Get<Sprite>()!.SpriteName = GoodsManager.GetLevelIconName(goods.s_quality);
        UIGoodsItem.SetStarsAndTraits(icon, goods.s_stars, goods.s_steps);
    }
}
