/*
 * Lays out one cell for each configured recovery medicine in a single row, fits the plate to the
 * row and hangs it under the object in Global's uigoodstableparent. DrawCell names each cell after
 * its goods id, and _OnClick parses that name to find the item in Global's uigoodtablelist. Both
 * Global fields must therefore be filled before the window can be placed and its taps answered.
 */
namespace Kel;

/// <summary>
/// Offers the medicines that the role can take by itself, below the setting that asked. The choice is
/// made in their tips.
/// </summary>
public sealed class UIGoodsTable : Window
{
    private const int Margin = 16;

    private static readonly Vector3 BelowItsRow = new(0, -100, 0);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        List<int> ids = Helper.Instance.GetAutoGoodsID(GlobalConfigTemplateData.GetStr("RecoverGoodID")) ?? [];
        // Ids without a template drop out here, so the count that sets the width below matches the
        // cells drawn.
        List<GoodsTemplate> offered = [.. ids.Select(GoodsTemplateData.FindTemplate).OfType<GoodsTemplate>()];

        GridLayout grid = Find<GridLayout>("medgoodslist/list");
        grid.ShowRows(offered, DrawCell);
        float width = offered.Count * grid.CellWidth;
        Find<Sprite>("medgoodslist").Width = width + 2 * Margin;
        // Half the width to the left centres the row: three cells of 80 give a width of 240, a
        // plate of 272 and an X of -120.
        grid.Object.LocalPosition = grid.Object.LocalPosition with { X = -width / 2 };
        if (Global.Instance.uigoodstableparent is { IsDestroyed: false } row)
            Find("medgoodslist").Position = row.ToWorld(BelowItsRow);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "closebox") Close(showLastWindow: false);
        else if (int.TryParse(name, out int id)
            && Global.Instance.uigoodtablelist.Find(item => item.goodindex == id) is { } held)
            UIManager.Instance.ShowGoodsTips(held, ShowType.Show_AUTOFIGHTMED);
    }

    private static void DrawCell(UICommonItem cell, GoodsTemplate goods)
    {
        cell.Object.Name = $"{goods.q_id}";
        long held = Player.MainPlayer.GetGoodsNum(goods.q_id);
        ItemCellLook.Draw(cell.Object, goods, $"{held}");
        // A medicine that has run out keeps its cell, unlit and with a count of 0.
        cell.Find<Sprite>("Frame").SetLit(held != 0);
        cell.Find<Sprite>("Icon").SetLit(held != 0);
        cell.Find<Label>("Name").Text = goods.DisplayName;
    }
}
