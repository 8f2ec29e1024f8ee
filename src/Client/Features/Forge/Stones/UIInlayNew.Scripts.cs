namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIInlayNew
{
    public static string GetStr(int id, int num) => $"{Helper.GoodsName(id)}{num}{ForgeTexts.AfterCost.Format()}";

    public static void ClearGridChild(SceneObject grid)
    {
        foreach (SceneObject cell in grid.Children) cell.Get<UIGemItem>()?.ClearUI();
        Helper.Instance.ClearGridChild(grid);
    }

    /// <summary>The number of the first hole that takes any stone; -1 without one.</summary>
    public int FindMultiColor() =>
        inlaySelectGoods?.EquipInlayInfo.Values.FirstOrDefault(hole => hole.holetype == HoleType.Any)?.holeNum ?? -1;
}
