/*
 * Lists runes grouped by the tower floor that unlocks them, one table row per floor. Show calls
 * SetRuneOverViewList, which groups the goods table on first use and reuses the result later. Each
 * group goes to a UIRuneOverViewItem, which writes the floor's title and shows its runes.
 */
namespace Kel;

/// <summary>All runes worth having, by the floor of the tower that unlocks them.</summary>
public sealed class UIRuneOverView : UIController
{
    private const int PlainQuality = 1;

    private TableLayout Table => field ??= Find<TableLayout>("OverViewSV/Table");
    private ILookup<int, GoodsTemplate>? TowerUnlockRuneDic;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        SetRuneOverViewList();
    }

    public void SetRuneOverViewList()
    {
        // Essence and runes of quality 1 or below are left out. Sorting comes before grouping
        // because a lookup keeps the order in which it meets its keys and items, so floors rise,
        // and within each the runes go by sub-type, then quality.
        TowerUnlockRuneDic ??= GoodsTemplateData.Rows
            .Where(goods => goods is { Type: GoodsKind.Rune, s_subType: not RuneManager.RuneEssenceSubType, s_quality: > PlainQuality })
            .OrderBy(rune => (rune.q_floor, rune.s_subType, rune.s_quality))
            .ToLookup(rune => rune.q_floor);

        Table.ShowCells(
            Table.Object.Children[0],
            TowerUnlockRuneDic,
            static (row, floor) => row.Get<UIRuneOverViewItem>()!.SetInfo(floor.Key, [.. floor]));
        Table.ScrollToStart();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Hide();
    }
}

/// <summary>The runes that one floor unlocks.</summary>
public sealed class UIRuneOverViewItem : UIController
{
    public void SetInfo(int floor, List<GoodsTemplate> runes)
    {
        // Floors below 1 need no climbing, so they get the title for runes open from the start.
        Find<Label>("Lb_UnlockTitle").Text = floor < 1
            ? RuneText.OpenFromStart.Format()
            : RuneText.OpenAfterFloor.Format(floor);
        Find<GridLayout>("Grid").ShowKinds(runes, withEffect: false);
    }
}
