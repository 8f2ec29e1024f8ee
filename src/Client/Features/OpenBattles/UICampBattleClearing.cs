/*
 * Fills the result window from the message passed to Open, before base.Open runs. The two camps'
 * points go to SetResult, which picks the winner's marks, and the list goes to SetRankingList,
 * which draws the rows and scrolls to the player's own. The first entry of the list also gives the
 * id for the winner's stage.
 */
using com.proto;

namespace Kel;

/// <summary>The result of a camp battle: who has won, and everybody's place, points and reward.</summary>
public sealed class UICampBattleClearing : Window
{
    private GridLayout Grid => field ??= Find<GridLayout>("Ranking/ScrollView/Grid");
    private SceneObject RowModel => field ??= Find("Ranking/RankingItemModel");

    /// <param name="args">The result.</param>
    public override void Open(params object?[] args)
    {
        // Without a result as the first argument there is nothing to draw, so the window closes
        // and base.Open isn't reached.
        if (args is not [ResFactionBattleOverMessage result, ..])
        {
            Close();
            return;
        }

        TryInit();
        SetResult(result.aIntegral, result.bIntegral);
        SetRankingList(result.infos);
        base.Open(args);
        // An empty ranking gives the id 0.
        Find<WinnerStage>("FrameBg/Stage/Winner").Await(result.infos is [var first, ..] ? first.pid : 0);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
    }

    private void SetResult(long dawn, long dusk)
    {
        // Dawn needs strictly more points: 300 to 300 counts for Dusk.
        int winner = dawn > dusk ? FactionManager.Dawn : FactionManager.Dusk;
        Find("Proportion/aoxianWin").SetActive(winner == FactionManager.Dawn);
        Find("Proportion/kuangmoWin").SetActive(winner == FactionManager.Dusk);
        Object.Write("Proportion/campWidget/spriteAoxian/Lb_value", $"{dawn}");
        Object.Write("Proportion/campWidget/spriteKuangmo/Lb_value", $"{dusk}");
        Helper.SetTexture(Find<Picture>("FrameBg/tex_Result"), Player.MainPlayer.FactionID == winner ? "icon_win_txt" : "icon_lose_txt");
    }

    private void SetRankingList(List<FactionBattleOverInfo> ranking)
    {
        Grid.ShowCells(RowModel, ranking, (row, line) =>
        {
            row.Name = "BillingItem";
            row.Get<Sprite>()!.SpriteName = line.pid == Player.MainPlayer.ID ? "pane_on" : "pane";
            row.Write("Lb_Name", line.pname);
            // Where ShowMedal returns true the number stays blank, so a row has the one or the
            // other.
            row.Write("Lb_Ranking", row.Part<Sprite>("Sp_rankingLogo").ShowMedal(line.rank) ? "" : $"{line.rank}");
            row.Write("Lb_PersonScroe", OpenBattleUiText.Points.Format(line.integral));

            // An id without a template hides the item's cell.
            GoodsTemplate? reward = GoodsTemplateData.FindTemplate(line.goodsid);
            row.Find("GoodItem")!.SetActive(reward is not null);
            if (reward is not null) row.Part<UIGoodsItem>("GoodItem/Item").SetData(reward, 1);
        });
        ScrollArea list = Find<ScrollArea>("Ranking/ScrollView");
        list.ResetToStart();
        // The position in the ranking serves as the child's index, so cells must stand in the
        // list's order. A player who isn't in it gets -1, and the list stays at its start.
        int own = ranking.FindIndex(static line => line.pid == Player.MainPlayer.ID);
        if (own >= 0) list.ScrollIntoView(Grid.Object.Children[own]);
    }
}
