namespace Kel;

/// <summary>The small card over the main screen that offers an item.</summary>
internal static class OfferCard
{
    public static void Draw(SceneObject cell, GoodsTemplate goods)
    {
        SceneObject icon = cell.Find("good")!;
        icon.Get<Sprite>()!.SpriteName = goods.c_icon;
        cell.Part<Sprite>("bg").SpriteName = GoodsManager.GetPlateIconName(goods.s_quality);
        cell.Part<Sprite>("level").SpriteName = GoodsManager.GetLevelIconName(goods.s_quality);
        UIGoodsItem.SetStarsAndTraits(icon, goods.s_stars, goods.s_steps);
    }
}
