/*
 * Shows the most worshipped players, the day's remaining worships and the progress towards the
 * next bonus. Each request goes out through MsgManager, and the answer comes back through the
 * DelegateManager handler that Open sets and Clear removes. The handler writes the numbers at once
 * and starts SetRanking, which gives each entry a RankItem, sets the places, orders the cells and
 * fills them over several frames. A newer message stops a filling that is still under way.
 */
using System.Collections;
using com.proto;

namespace Kel;

public enum WorshipUiText
{
    TimesWorshipped = 753201,
    LeftToday = 753203,
    /// <summary>
    /// The three places must keep consecutive values: a cell adds its place less one to the first,
    /// so place 2 gives 753206.
    /// </summary>
    FirstPlace = 753205,
    SecondPlace = 753206,
    ThirdPlace = 753207,
    Bonus = 753208,
    NextBonus = 753209,
    LastBonus = 753210,
    NoPromotion = 753211,
    Rules = 761027,
    OwnBonus = 761033,
    NotOneself = 1285103,
}

/// <summary>
/// The three strongest, side by side, to be worshipped. It shows every info that the server sends, and decides nothing.
/// </summary>
public sealed partial class UIWorship : WindowSingleton<UIWorship>
{
    private const int WorshipFlag = 360;
    private const int Ordinary = 1;
    /// <summary>
    /// In place of the next goal, says that there is no further step.
    /// </summary>
    private const int LastStep = -1;
    /// <summary>
    /// With fewer entries there is no podium: the cells keep the template's look and no effects are
    /// played.
    /// </summary>
    private const int Places = 3;
    private const float RedisplaySeconds = 0.2f;

    /// <summary>
    /// Grows to the largest number of entries seen and never shrinks; surplus cells are hidden. Its
    /// order is that of the entries, not the one on screen.
    /// </summary>
    private readonly List<RankItem> RankItemList = [];

    /// <summary>
    /// The info handed to Open, kept for the delayed second display of the day's count.
    /// </summary>
    private ResAdoreInfoMessage? msg;
    /// <summary>
    /// The count as the server last sent it. AskAgain asks only once it is below 1.
    /// </summary>
    private int _left;
    /// <summary>
    /// The filling under way, kept so that the next message can stop it.
    /// </summary>
    private IEnumerator? _fill;

    /// <summary>The cells have been laid out for this opening.</summary>
    private bool bInitComponent;

    private Sprite TitleSpr => field ??= Find<Sprite>("Sp_Title");
    private SceneObject RankObj => field ??= Find("RankInfoGrid/RankItem");
    private GridLayout RankGrid => field ??= Find<GridLayout>("RankInfoGrid");
    private Label WorshipNum => field ??= Find<Label>("WorshipNum");
    private Slider TotalProBar => field ??= Find<Slider>("WorshipNumBar");
    private Label TotalValue => field ??= Find<Label>("WorshipNumBar/Lb_barValue");
    private Label CurNum => field ??= Find<Label>("CurNum");
    private Label NextNum => field ??= Find<Label>("NextNum");
    private SceneObject ActiveTip => field ??= Find("tips");
    private SceneObject littleTips => field ??= Find("littletips");

    /// <param name="args">The info to show. Without one, it is asked for.</param>
    public override void Open(params object?[] args)
    {
        // Assigned, not added, so opening twice can't make one answer run the handler twice.
        DelegateManager.OnResAdoreInfoMessage = OnResAdoreInfoMessage;
        base.Open(args);
        if (args is not [ResAdoreInfoMessage info, ..])
        {
            AskForInfo();
            return;
        }

        msg = info;
        OnResAdoreInfoMessage(info);
        // Must come after the handler is called, because the handler cancels this very timer.
        StartTimer(nameof(WaitForShowNum), WaitForShowNum, RedisplaySeconds);
    }

    /// <summary>The figures have gone while another window hid this one.</summary>
    public override void Show(params object?[] args)
    {
        base.Show(args);
        AskForInfo();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        // Lets the effects be loaded again at the next opening.
        bInitComponent = false;
        CancelTimer(nameof(WaitForShowNum));
        ShowTip(false);
        ShowLittleTip(false);
        DelegateManager.OnResAdoreInfoMessage -= OnResAdoreInfoMessage;
    }

    public void OnResAdoreInfoMessage(ResAdoreInfoMessage info)
    {
        // Newer info has come, and the timer would write the older count from msg over it.
        CancelTimer(nameof(WaitForShowNum));
        UpdateWorshipMessage(info);
    }

    public static void SendReqAddAdoreMessage(long playerId) =>
        MsgManager.Instance.RefreshWorship(new ReqAddAdoreMessage { playerID = playerId });

    public static void SendReqAddAdoreRewardMessage(long playerId) =>
        MsgManager.Instance.RefreshWorship(new ReqAddAdoreRewardMessage { playerID = playerId });

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Zero when the clicked object carries no id. RankItem puts the id on the worship button
        // and on the area around the figure.
        long playerId = obj?.Get<UICommonItem>()?.ID ?? 0;
        switch (name)
        {
            case "Model_spin" when obj is not null:
                UIManager.Instance.openTipsType = EOpenBtnListType.EOBLT_Friend;
                MsgManager.Instance.ReqSelectPlayerAttributeMessage(playerId, targetServ: 0);
                break;
            case "BtnWorship" when obj is not null: SendReqAddAdoreMessage(playerId); break;
            // Promotion concerns the player alone, so the id comes from there and not from the
            // clicked object.
            case "BtnPromote": SendReqAddAdoreRewardMessage(Player.MainPlayer.ID); break;
            case "AddPro" when obj is not null:
                // Moved to the clicked bonus first, as the cells share this one tip.
                littleTips.Position = obj.Position;
                ShowLittleTip(true);
                break;
            case "Content": ShowLittleTip(!littleTips.IsActiveSelf()); break;
            case "BtnTip" or "DetailContent": ShowTip(!ActiveTip.IsActiveSelf()); break;
            case "Button_close": ShowTip(false); break;
            case "Btn_close": Close(); break;
        }
    }

    private static void AskForInfo() => MsgManager.Instance.RefreshWorship(new ReqGetAdoreInfoMessage());

    private void ShowTip(bool show)
    {
        ActiveTip.SetActiveScale(show);
        if (show) ActiveTip.Write("DetailContent", WorshipUiText.Rules.Format());
    }

    private void ShowLittleTip(bool show)
    {
        littleTips.SetActiveScale(show);
        if (show) littleTips.Write("Content", WorshipUiText.OwnBonus.Format());
    }

    /// <summary>
    /// The message is there, since only Open starts the timer, and only after setting it.
    /// </summary>
    private void WaitForShowNum() => SetDayWorship(msg!);

    private void UpdateWorshipMessage(ResAdoreInfoMessage info)
    {
        SetDayWorship(info);
        SetTotalWorship(info);
        // Two fillings at once would write different infos into the same cells. A hidden window
        // starts none; Show asks for fresh info when it returns.
        StopRoutine(_fill);
        if (Object.IsActiveInHierarchy()) StartRoutine(_fill = SetRanking(info));
    }

    /// <summary>The server lights the flag when a new day allows it again.</summary>
    [Hears(nameof(DelegateManager.UpdateRedPointUI))]
    private void AskAgain()
    {
        // Both conditions are needed: while worships are left there is nothing to renew, and
        // without the flag each red point update would send a request.
        if (_left < 1 && GameObjectManager.Instance.redPointDataCache.GetValueOrDefault(WorshipFlag))
            AskForInfo();
    }

    private void SetDayWorship(ResAdoreInfoMessage info)
    {
        _left = info.restNum;
        // A negative count reads as 0 on screen, while _left keeps the number as sent.
        WorshipNum.Text = $"{WorshipUiText.LeftToday.Format()}{Math.Max(0, info.restNum)}";
        TitleSpr.ShowFitted(info.type == Ordinary ? "mobai" : "zizunmobai");
    }

    private void SetTotalWorship(ResAdoreInfoMessage info)
    {
        bool isLast = info.sumNumMax == LastStep;
        if (isLast && info.sumNum > 0)
        {
            TotalProBar.Value = 1;
            TotalValue.Text = $"{info.sumNum}/max";
        }

        if (info.sumNumMax > 0)
        {
            // Without the cast, whole-number division would leave the bar at 0 until the goal is
            // reached: 30 of 120 must give 0.25.
            TotalProBar.Value = (float)info.sumNum / info.sumNumMax;
            TotalValue.Text = $"{info.sumNum}/{info.sumNumMax}";
        }

        CurNum.Text = $"{WorshipUiText.Bonus.Format()}{info.sumNumEffect}%";
        NextNum.Text = isLast
            ? WorshipUiText.LastBonus.Format()
            : $"{WorshipUiText.NextBonus.Format()}{info.sumNumNextEffect}%";
    }

    /// <summary>A cell a frame, since each dresses a figure.</summary>
    private IEnumerator SetRanking(ResAdoreInfoMessage info)
    {
        // Entries without a player are dropped here, which is what lets Fill rely on the snapshot.
        // The indexes below count the remaining entries.
        List<AdorePlayerInfo> entries = info.adorePlayerInfo.FindAll(static entry => entry.playerSnap is not null);
        while (RankItemList.Count < entries.Count)
        {
            SceneObject cell = RankObj.Clone(RankGrid.Object);
            cell.Name = $"RankItem0{RankItemList.Count}";
            RankItemList.Add(new RankItem(cell));
        }

        // The places are set in all cells before any is filled, because the ordering in ReposRank
        // needs them and the layout shouldn't wait for the figures.
        foreach ((int index, RankItem cell) in RankItemList.Index())
        {
            cell.Obj.SetActive(index < entries.Count);
            if (index < entries.Count) cell.SetPlace(entries[index].index, isLaidOut: entries.Count >= Places);
        }

        ReposRank();
        foreach ((int index, AdorePlayerInfo entry) in entries.Index())
        {
            RankItemList[index].Fill(entry, mayWorship: info.restNum > 0, offersPromotion: info.type != Ordinary);
            yield return null;
        }

        // Only once in an opening, and only after the last cell is filled. A filling stopped
        // halfway doesn't get here, so the next one loads the effects.
        if (!bInitComponent && entries.Count >= Places) RankItemList.ForEach(static cell => cell.LoadEffect());
        bInitComponent = true;
    }

    /// <summary>The first stands in the middle.</summary>
    private void ReposRank()
    {
        // Place 2 sorts as 0, which gives the order 2, 1, 3 from left to right.
        foreach (RankItem cell in RankItemList.OrderBy(static cell => cell.RankIndex == 2 ? 0 : cell.RankIndex))
        {
            // Each cell in turn goes to the end. The grid also holds the template, so with three
            // cells the last index is 3, not 2, and the template ends up in front of them.
            cell.Obj.SiblingIndex = RankItemList.Count;
        }

        RankGrid.Arrange();
    }
}
