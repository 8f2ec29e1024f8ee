namespace Kel;

/// <summary>Fills the shared item cell where an item is only shown.</summary>
public static class ItemCellLook
{
    public static void Draw(SceneObject cell, GoodsTemplate goods, string amount = "")
    {
        cell.Part<Sprite>("Frame").SpriteName = $"plate_q{goods.s_quality}";
        cell.Part<Sprite>("Quality").SpriteName = $"frame_q{goods.s_quality}";
        cell.Part<Sprite>("Icon").SpriteName = goods.c_icon;
        cell.Write("num", amount);
    }
}
