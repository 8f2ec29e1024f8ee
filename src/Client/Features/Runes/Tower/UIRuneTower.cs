/*
 * Draws the tower as a list of floors with the highest first, the details of the centred floor,
 * and the ranking. Show asks for the ranking, hooks up the two centring callbacks, fills the
 * floors and centres the next one to climb. OnTowerCenter only adjusts the fight button, while
 * OnTowerCenterFinished draws the floor's details and asks who cleared it first. The answers come
 * in through the two message handlers.
 */
using com.proto;

namespace Kel;

/// <summary>The floors of the rune tower, what the one in the middle gives, and the ranking.</summary>
public sealed class UIRuneTower : UIController
{
    private GridLayout TowerGrid => field ??= Find<GridLayout>("TowerInfo/TowerSV/WrapContent");
    private ScrollCentring TowerCenterOnChild => field ??= Find<ScrollCentring>("TowerInfo/TowerSV/WrapContent");
    private GridLayout RankGrid => field ??= Find<GridLayout>("RankInfo/RankSV/Grid");
    private SceneObject ObjUnlockInfo => field ??= Find("UnlockInfo");
    private SceneObject ObjFirstUnlockInfo => field ??= Find("Lb_FirstUnlockPlayer");
    private Label LbFirstUnlockName => field ??= Find<Label>("Lb_FirstUnlockPlayer/Lb_PlayerName");
    private Sprite TrsBtnFight => field ??= Find<Sprite>("Btn_Fight");
    private int currentFloor;
    private int runeTowerTotalNum;

    /// <summary>
    /// One above the highest floor unlocked, so 7 gives 8. At the top it names a floor without a
    /// template, which SetFightBtnState checks for.
    /// </summary>
    private static int NextFloor => Player.MainPlayer.RuneTowerUnlockFloor + 1;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        // Puts currentFloor back to 0, so that the first floor to be centred counts as new and is
        // drawn, even if it was the last one shown.
        SetRuneTowerInfo(0);
        // Must be known before SetTowerGridList, which counts the floors up to it and takes it for
        // the top.
        runeTowerTotalNum = RuneTowerTemplateData.Rows.Length;
        ReqRuneTowerRankInfoMessage();
        // Both callbacks are set before SetTowerGridList, so that the centring at its end finds
        // them.
        TowerCenterOnChild.CentredOn = OnTowerCenter;
        TowerCenterOnChild.Finished = OnTowerCenterFinished;
        SetTowerGridList();
    }

    public void SetTowerGridList()
    {
        // Counts down from the number of rows to 1 and leaves out numbers without a template.
        // Three complete rows give 3, 2, 1.
        int[] floors = [.. Enumerable.Range(1, runeTowerTotalNum).Reverse().Where(RuneTowerTemplateData.HasTemplate)];
        TowerGrid.ShowRows(floors, (row, floor) =>
        {
            row.Object.Name = "RankItem";
            // With floor 7 unlocked, floor 8 is open and 9 and above show the lock.
            row.Get<UIRuneTowerItem>()!.SetInfo(floor, isLock: NextFloor < floor, isTop: floor == runeTowerTotalNum);
        });

        IReadOnlyList<SceneObject> rows = TowerGrid.Object.Children;
        // Sets the floor of unused rows to 0, so that they no longer pass for the floor they
        // showed before.
        foreach (SceneObject unused in rows.Skip(floors.Length)) unused.Get<UIRuneTowerItem>()!.Reset();
        // Once the tower is cleared the next floor lies beyond it: with 100 floors it would be
        // 101, and Min brings it back to 100. A floor that is not listed gives -1 and nothing is
        // centred. The place also serves as the row index, as the rows follow the order of the
        // floors.
        if (Array.IndexOf(floors, Math.Min(NextFloor, runeTowerTotalNum)) is >= 0 and var place)
            TowerCenterOnChild.CentreOn(rows[place]);
    }

    public void OnTowerCenter(SceneObject row) => SetFightBtnState(row.Get<UIRuneTowerItem>()!.Floor == NextFloor);

    public void OnTowerCenterFinished()
    {
        // Nothing is done without a centred row, or when its floor is already shown, which saves
        // another drawing and another request.
        if (TowerCenterOnChild.Centred?.Get<UIRuneTowerItem>()?.Floor is not { } floor || floor == currentFloor) return;

        Log.Error($"当前选中的层：{floor}");
        SetRuneTowerInfo(floor);
    }

    public void SetRuneTowerInfo(int floor)
    {
        // Without a template both blocks are hidden and no request goes out, but the button and
        // currentFloor are still set.
        RuneTowerTemplate? row = RuneTowerTemplateData.FindTemplate(floor);
        ObjUnlockInfo.SetActiveScale(row is not null);
        ObjFirstUnlockInfo.SetActiveScale(row is not null);
        if (row is not null)
        {
            Find<Label>("UnlockInfo/Lb_UnlockTips1").Text = LanguageTemplateData.GetString(row.unlockstring1);
            Find<Label>("UnlockInfo/Lb_UnlockTips2").Text = LanguageTemplateData.GetString(row.unlockstring2);
            ShowFirstOf(row.unlockinfo, Find<UIGoodsItem>("UnlockInfo/UnlockAward"));
            // Sent without a wait, unlike the request for the ranking; the name is written when
            // OnResFristFinishedRuneMessage comes in.
            ReqFristFinishedRuneMessage(floor);
            ShowFirstOf(row.Sfirstreward, Find<UIGoodsItem>("Lb_FirstUnlockPlayer/FirstUnlockAward"));
        }

        SetFightBtnState(floor == NextFloor);
        currentFloor = floor;
    }

    /// <summary>
    /// The conditions are chained in this order: there is a next floor, the centred floor is that
    /// one, and the player is outside a dungeon. isEnable is fixed at the time of the call, while
    /// NextFloor is read whenever the function runs.
    /// </summary>
    public void SetFightBtnState(bool isEnable) => TrsBtnFight.Offer(
        () => Readiness.When(RuneTowerTemplateData.FindTemplate(NextFloor) is not null, RuneText.OnTop)
            .Then(isEnable ? Readiness.Ready : Readiness.Not(RuneText.NextFloorFirst, NextFloor))
            .Then(Readiness.When(DungeonManager.IsOutside, RuneText.LeaveDungeonFirst)));

    public void SetRankList(List<com.proto.RankInfo> ranking)
    {
        Find("RankInfo/Lb_NoRankTips").SetActiveScale(ranking.Count == 0);
        RankGrid.ShowRowsFromStart(ranking, static (row, climber) => row.Get<UIRuneTowerRankItem>()!.SetInfo(climber));
    }

    /// <summary>
    /// Rank 0 means no place in the ranking and gets its own text; 12 is written as 12.
    /// </summary>
    public void SetMyRuneTowerRank(int rank) =>
        Find<Label>("RankInfo/Lb_MyRank/Value").Text = rank == 0 ? RuneText.Unranked.Format() : $"{rank}";

    public void SetFirstUnlockPlayerName(string name) =>
        LbFirstUnlockName.Text = name == "" ? RuneText.NobodyYet.Format() : name;

    public void ReqRuneTowerRankInfoMessage()
    {
        new ReqRuneTowerRankInfoMessage().SendAndWait();
    }

    public void ReqChallengeRuneTowerMessage()
    {
        new ReqChallengeRuneTowerMessage().SendAndWait();
        // The window closes as soon as the request is sent, without looking at an answer.
        UIRuneMain._Close();
    }

    public void ReqFristFinishedRuneMessage(int floor) => new ReqFristFinishedRuneMessage { plies = floor }.Send();

    [MessageHandler]
    public void OnResRuneTowerRankInfoMessage(ResRuneTowerRankInfoMessage msg)
    {
        SetRankList(msg.rankInfo);
        SetMyRuneTowerRank(msg.myRankNum);
        // Ends the wait that was begun when Show asked for the ranking.
        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void OnResFristFinishedRuneMessage(ResFristFinishedRuneMessage msg) => SetFirstUnlockPlayerName(msg.name);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Fight") ReqChallengeRuneTowerMessage();
        else if (obj?.Get<UIRuneTowerItem>() is not null) TowerCenterOnChild.CentreOn(obj);
    }

    /// <summary>
    /// The cell is shown only if the text yields a first item and SetData returns true for it.
    /// Without an item SetData is not called.
    /// </summary>
    private static void ShowFirstOf(string goods, UIGoodsItem cell) =>
        cell.SetActiveScale(Helper.FirstConfigGoods(goods) is { } first && cell.SetData(first.goodsId, first.goodsNum));
}
