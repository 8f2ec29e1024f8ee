/*
 * Lays out the medicines whose ids stand in the setting RecoverGoodID and hands the chosen one to
 * CheckTableGoods. _offered has the order of the cells, so the Index of a clicked cell finds its
 * medicine. The bag's stacks come from Global.uigoodtablelist, which is only read here and is
 * filled by Player.SetAutoMedGoods.
 */
namespace Kel;

/// <summary>Offers the medicines that the role can take by itself, below the setting that asked.</summary>
public sealed class UIGoodsTable : Window
{
    private const int Margin = 16;

    private static readonly Vector3 BelowItsRow = new(0, -100, 0);

    private List<GoodsTemplate> _offered = [];

    public override void Open(params object?[] args)
    {
        base.Open(args);
        List<int> ids = Helper.Instance.GetAutoGoodsID(GlobalConfigTemplateData.GetStr("RecoverGoodID")) ?? [];
        // An id without a template is dropped before the cells are drawn, so cells and _offered
        // stay in step.
        _offered = [.. ids.Select(GoodsTemplateData.FindTemplate).OfType<GoodsTemplate>()];

        GridLayout grid = Find<GridLayout>("medgoodslist/list");
        grid.ShowRows(_offered, DrawCell);
        // Three cells 90 wide make a row of 270, a backing of 302 and a grid that starts at -135,
        // which centres it.
        float width = _offered.Count * grid.CellWidth;
        Find<Sprite>("medgoodslist").Width = width + 2 * Margin;
        grid.Object.LocalPosition = grid.Object.LocalPosition with { X = -width / 2 };
        if (Global.Instance.uigoodstableparent is { IsDestroyed: false } row) Find("medgoodslist").Position = row.ToWorld(BelowItsRow);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (obj?.Get<UICommonItem>() is { } cell)
        {
            // One that isn't in the bag yet can be chosen too: the role may buy it.
            int id = _offered[cell.Index].q_id;
            Goods? held = Global.Instance.uigoodtablelist.Find(item => item.goodindex == id);
            // A kind that isn't in the list goes out as a new Goods with only its goodindex set,
            // so a listener finds ID and Amount 0.
            DelegateManager.CheckTableGoods?.Invoke(held ?? new Goods { goodindex = id });
        }

        Close(showLastWindow: false);
    }

    private static void DrawCell(UICommonItem cell, GoodsTemplate goods)
    {
        cell.Object.Name = $"{goods.q_id}";
        ItemCellLook.Draw(cell.Object, goods, $"{Player.MainPlayer.GetGoodsNum(goods.q_id)}");
        cell.Find<Label>("Name").Text = goods.DisplayName;
    }
}
