namespace Kel;

/// <summary>Fills the shared item cell where an item is only shown.</summary>
public static class ItemCellLook
{
    public static void Draw(SceneObject cell, GoodsTemplate goods, string amount = "")
    {
        cell.Find("Frame")!.Get<Sprite>()!.SpriteName = $"plate_q{goods.s_quality}";
        cell.Find("Quality")!.Get<Sprite>()!.SpriteName = $"frame_q{goods.s_quality}";
        cell.Find("Icon")!.Get<Sprite>()!.SpriteName = goods.c_icon;
        cell.Find("num")!.Get<Label>()!.Text = amount;
    }
}
