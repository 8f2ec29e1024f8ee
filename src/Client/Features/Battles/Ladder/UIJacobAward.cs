/*
 * Fills one row for each ArenaTemplateData entry with its ranks and daily gifts, drawn anew at
 * each Open.
 */
namespace Kel;

/// <summary>What each band of the ladder's ranks gets at the end of a day.</summary>
public sealed class UIJacobAward : Window
{
    private const int FirstPlace = 1;

    private SceneObject itemModels => field ??= Find("itemModel");
    private GridLayout ItemGrid => field ??= Find<GridLayout>("ScrollView/Grid");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetData();
    }

    public void SetData() => ItemGrid.ShowCells(itemModels, ArenaTemplateData.Rows, static (row, band) =>
    {
        row.Find("icon")!.SetActive(band.q_id == FirstPlace);
        // The first place shows an icon and no text. The row whose id equals the row count is
        // open-ended, which relies on ids running from 1 without gaps. In the others equal bounds
        // give a single rank, different ones a band.
        row.Write("Label", band.q_id == FirstPlace ? ""
            : band.q_id == ArenaTemplateData.Rows.Length ? $"{band.q_daymaxrank}名以后"
            : band.q_daymaxrank == band.q_dayminrank ? BattleUiText.SingleRank.Format(band.q_daymaxrank)
            : BattleUiText.RankBand.Format(band.q_daymaxrank, band.q_dayminrank));
        row.Part<GridLayout>("Grid").ShowGifts(row.Find("ItemModel")!, Helper.GetConfigGoods(band.q_dayreward), "Item");
    });

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
    }
}
