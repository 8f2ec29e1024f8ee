/*
 * Shows one of four views of the melee, drawn from the last point message. While the panel
 * listens, each message is stored in _points and then picks the view, and SwitchBattleUI shows the
 * matching part and fills it. The fillers read _points, so it must be set before the switch. After
 * that BtnShowRank goes back and forth between the statistics and the final ranking, going by
 * _shown. Each showing starts again with empty points and the call to the beast.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Each value after Null is one more than its part's position in Parts: UiStatistics is 3 and its
/// part is Parts[2]. A change of order here needs the same change there.
/// </summary>
public enum LuanDouLeftUIType { Null, UiMonsterRefresh, UiRealTimeInfo, UiStatistics, UiFinalRankInfo }

/// <summary>
/// The melee: the call to the beast, then who has dealt the most damage, and at the end the player's own account.
/// </summary>
public sealed class UILuanDouBattleLeft() : BattlefieldPanel(BattleGroundType.LuanDou)
{
    private SceneObject Statistics => field ??= Find("Statistics");

    // In the order of the enumeration.
    private SceneObject[] Parts =>
        field ??= [Find("MonsterRefresh"), Find("RealTimeInfo"), Statistics, Find("RankInfo")];

    /// <summary>
    /// Starts as an empty message, so that OwnRank and the fillers can read it before the server
    /// has sent one.
    /// </summary>
    private ResBattleLDPointMessage _points = new();
    private LuanDouLeftUIType _shown;

    /// <summary>Below all who are listed, if the player is not.</summary>
    private int OwnRank => _points.rankingInfos.FindIndex(
        row => row.playerName == Player.MainPlayer.DisName && row.damage == _points.battlePoint) is >= 0 and var index
        ? index + 1
        : Math.Max(_points.rankingInfos.Count, UILuanDouBattleLeftRankItem.Listed) + 1;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "LbToKill") GoAndFight();
        if (name == "BtnShowRank")
        {
            // From the final ranking it goes back to the statistics, from any other view to the
            // final ranking.
            SwitchBattleUI(_shown == LuanDouLeftUIType.UiFinalRankInfo
                ? LuanDouLeftUIType.UiStatistics
                : LuanDouLeftUIType.UiFinalRankInfo);
        }
    }

    public void OnResBattleLDPointMessage(ResBattleLDPointMessage message)
    {
        _points = message;
        if (message.CountDown > 0) EndFight();
        // The arms are tried in order, so a countdown wins over rows: a message with both opens
        // the statistics, not the live ranking.
        SwitchBattleUI(message switch
        {
            { CountDown: > 0 } => LuanDouLeftUIType.UiStatistics,
            { rankingInfos.Count: > 0 } => LuanDouLeftUIType.UiRealTimeInfo,
            _ => LuanDouLeftUIType.UiMonsterRefresh,
        });
    }

    public void SwitchBattleUI(LuanDouLeftUIType kind)
    {
        _shown = kind;
        foreach ((int index, SceneObject part) in Parts.Index())
        {
            // For UiFinalRankInfo, which is 4, the part at index 3 is shown and Statistics stays
            // visible with it. Null matches no index and hides all four.
            part.SetActiveScale(index + 1 == (int)kind || (part == Statistics && kind == LuanDouLeftUIType.UiFinalRankInfo));
        }

        switch (kind)
        {
            case LuanDouLeftUIType.UiMonsterRefresh:
                Host.SetTopInfo(OpenBattleUiText.MeleeStatus.Format(), showTipsBtn: false, 0);
                Object.Write("MonsterRefresh/LbTips", OpenBattleUiText.BeastHint.Format());
                break;
            case LuanDouLeftUIType.UiRealTimeInfo:
                Host.SetTopInfo(OpenBattleUiText.MeleeStatus.Format(), showTipsBtn: false, 0);
                SetRankList(Find("RealTimeInfo"));
                break;
            case LuanDouLeftUIType.UiStatistics:
                ShowName();
                ShowStatistics();
                break;
            // Only the ranking is filled here; the statistics keep what ShowStatistics wrote last.
            case LuanDouLeftUIType.UiFinalRankInfo:
                Object.Write("RankInfo/RankTitle/LbTitle", OpenBattleUiText.FinalRanking.Format());
                Object.Write("RankInfo/LbExplain", OpenBattleUiText.FinalRankingHint.Format());
                SetRankList(Find("RankInfo"));
                break;
        }
    }

    public void SetAwardsList(IEnumerable<ConfigGoodsInfo> awards)
    {
        var grid = Find<GridLayout>("Statistics/LbAwardTitel/AwardGrid");
        // The grid's first child is the model for the cells, so the grid must have one.
        grid.ShowGifts(grid.Object.Children[0], awards, "Item");
    }

    protected override void Listen(bool listens)
    {
        if (listens) NetManager.On<ResBattleLDPointMessage>(OnResBattleLDPointMessage);
        else NetManager.RemoveOn<ResBattleLDPointMessage>(OnResBattleLDPointMessage);
    }

    protected override void OnShown()
    {
        // Drops the points of an earlier showing, which would otherwise count until the next
        // message.
        _points = new();
        SwitchBattleUI(LuanDouLeftUIType.UiMonsterRefresh);
    }

    /// <summary>
    /// With OwnRank 3, own is 2: the listed row at index 2 is hidden and the player's row takes its
    /// place. With OwnRank 9, own is capped at 5, which no listed row has, so all stay and the
    /// player's row comes in the sixth place.
    /// </summary>
    private void SetRankList(SceneObject part)
    {
        // The player's own row stands in its place among the listed, or below them.
        int own = Math.Min(OwnRank - 1, UILuanDouBattleLeftRankItem.Listed);
        var grid = part.Part<GridLayout>("RankGrid");
        grid.ShowCells(grid.Object.Children[0], _points.rankingInfos.Take(UILuanDouBattleLeftRankItem.Listed).Index(), (row, line) =>
        {
            row.Get<UILuanDouBattleLeftRankItem>()!.SetData(line.Index + 1, line.Item.playerName, line.Item.damage);
            row.SetActiveScale(line.Index != own);
        });
        part.Part<UILuanDouBattleLeftRankItem>("SpMyRank/MyRankItem").SetData(OwnRank, Player.MainPlayer.DisName, _points.battlePoint);
        // Half a cell to the right and own and a half cells down from the grid's position: for own
        // 2 and a cell height of 30 that is 75 down.
        part.Find("SpMyRank")!.LocalPosition =
            grid.Object.LocalPosition + new Vector3(grid.CellWidth / 2, -(own + 0.5f) * grid.CellHeight, 0);
    }

    private void ShowStatistics()
    {
        Object.Write("Statistics/LbIntegralTitle/LbValue", $"{_points.battlePoint}");
        Object.Write("Statistics/LbRankTitel/LbValue", $"{OwnRank}");
        Object.Write("Statistics/LbExplain", OpenBattleUiText.StatisticsHint.Format());
        SetAwardsList(Awards);
        Label left = Find<Label>("Statistics/LbRefreshTimeTitle/LbValue");
        left.CountDownTo(
            _points.CountDown, static seconds => Helper.Instance.SetLastTimeShow(seconds, ClockForm.HoursIfAny), () => left.Text = "0");
    }
}

public sealed class UILuanDouBattleLeftRankItem : UIController
{
    /// <summary>The places that have a number.</summary>
    public const int Listed = 5;

    /// <summary>
    /// Rank 5 is written as it is, rank 6 as "5+". An unlisted player gets at least rank 6 from
    /// OwnRank, and so never a number that would claim an exact place.
    /// </summary>
    public void SetData(int rank, string name, long score)
    {
        Object.Write("LbRank", rank > Listed ? $"{Listed}+" : $"{rank}");
        Object.Write("LbName", name);
        Object.Write("LbScore", $"{score}");
    }
}
