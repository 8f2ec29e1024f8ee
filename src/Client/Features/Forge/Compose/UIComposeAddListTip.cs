/*
 * Offers the items that fit one hole and hands the clicked one back to the compose window. SetData
 * remembers the hole, opens the popup and lists what CandidatesFor finds. A click on a row goes to
 * SetClickHoleData with that hole, and then the popup closes.
 */
namespace Kel;

/// <summary>The popup that lists the bag's items for one hole of a recipe.</summary>
public sealed class UIComposeAddListTip : UIController
{
    private const string RowName = "goodsItem_";

    private UIComposeConsumeItem? clickConsumeItem;

    public void SetData(HechengTemplate data, UIComposeConsumeItem cell, int holeIndex)
    {
        clickConsumeItem = cell;
        Open();
        // Without a compose window the list is empty, and the note for no items shows.
        SetGoodsListUI(UICompose.Instance?.CandidatesFor(data, holeIndex) ?? []);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        bool isRow = name.StartsWith(RowName, StringComparison.Ordinal);
        if (isRow && clickConsumeItem is not null)
            UICompose.Instance?.SetClickHoleData(obj, clickConsumeItem, isAdd: true);
        if (isRow || name == "close") Close();
    }

    private void SetGoodsListUI(List<Goods> candidates)
    {
        SceneObject grid = Find("content/drag/Panel/Grid");
        grid.ShowCells(grid.Children[0], candidates, (row, item) =>
        {
            row.Name = RowName + item.ID;
            UICommonItem entry = row.Get<UICommonItem>()!;
            // SetClickHoleData reads this ID from the clicked row to find the item, so it must
            // match the item drawn.
            entry.SetID(item.ID);
            entry.labelList[0].Text = item.GoodsBaseInfo!.DisplayName;

            // Only what grows has a level of its own.
            entry.labelList[1].Text = ForgeTexts.LevelFormat.Format(item.Level != 0 ? item.Level : item.GoodsBaseInfo.s_level);
            Helper.Instance.SetConsumeItemUI(entry.trans!, 0, item.goodindex, ID: item.ID);
        });
        grid.ScrollToStart();
        Find("content/noneTips").SetActiveScale(candidates.Count == 0);
    }
}
