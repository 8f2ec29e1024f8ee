using com.proto;
using static System.TimeSpan;
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>The rewards for online time, level or power, those that can be claimed first.</summary>
public sealed class UIOnlineTimeReward : WelfarePane<UIOnlineTimeReward>
{
    private const float RefreshSeconds = 60;

    private UIWelfare.ActivityType curType = OnlineTimeAC;

    /// <summary>The list that the player may have scrolled since; an update of it leaves the place alone.</summary>
    private UIWelfare.ActivityType? _rewoundFor;

    /// <summary>
    /// Whether the baseline of the countdowns has been taken: so many online seconds at that second of
    /// the server's clock.
    /// </summary>
    private bool SetOnlineTime;
    private long remainOnlineTime;
    private long gameTime;

    private GridLayout rewardGrid => field ??= Find<GridLayout>("OnlineRewardPanel/Grid");
    private Picture Background => field ??= Find<Picture>("BG/SignBG");

    /// <summary>Today's online seconds, counted on from the baseline.</summary>
    public long OnlineSeconds => remainOnlineTime + GameApp.ServerTime / MillisecondsPerSecond - gameTime;

    protected override UIWelfare.ActivityType PaneType => OnlineTimeAC;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        StopListening();
        if (args is [_, int type, ..]) curType = (UIWelfare.ActivityType)type;
        DelegateManager.UpdateUIWelfareItem += UpdateUIByServer;
        if (curType == OnlineTimeAC)
        {
            TakeBaseline();
            StartTimer(nameof(RequestUpdate), RequestUpdate, RefreshSeconds, RefreshSeconds);
        }

        UpdateUI();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        StopListening();
        _rewoundFor = null;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear() => ClearUIData();

    public void ClearUIData() => SetOnlineTime = false;

    /// <summary>The event names no type, so only a record of the shown list counts.</summary>
    public void UpdateUIByServer(IndexReward record)
    {
        if (!IndexRewards.Of(curType).Contains(record)) return;

        rewardGrid.Object.GetAllBelow<UIOnlineTimeRewardItem>().Find(row => row.rewardItemData?.index == record.index)?.SetData(
            record, curType);
    }

    private static void RequestUpdate() => IndexRewards.Ask(OnlineTimeAC, WelfareAct.List);

    private static void SortData(List<IndexReward> rewards) =>
        rewards.Sort(static (one, other) => (Group(one), one.index).CompareTo((Group(other), other.index)));

    private static int Group(IndexReward reward) => reward.CanBeTaken() ? 0 : reward.IsTaken() ? 2 : 1;

    // The rows of levels name the player's own.
    [On]
    private void OnLevelChanged(LevelChanged _) => UpdateUI();

    // The server tells at midnight which events have a button, and the day's time online begins again.
    [MessageHandler]
    private void OnResShowIcon(ResShowIconMessage _)
    {
        if (curType == OnlineTimeAC) RequestUpdate();
    }

    private void StopListening()
    {
        CancelTimer(nameof(RequestUpdate));
        DelegateManager.UpdateUIWelfareItem -= UpdateUIByServer;
    }

    // The server counts whole minutes, so a refresh would make the countdowns jump. But it starts afresh at midnight,
    // and doesn't count while the connection is down.
    private void TakeBaseline()
    {
        long told = (IndexRewards.Stored(OnlineTimeAC)?.value ?? 0) * SecondsPerMinute;
        if (SetOnlineTime && Math.Abs(told - OnlineSeconds) <= SecondsPerMinute) return;

        SetOnlineTime = true;
        remainOnlineTime = told;
        gameTime = GameApp.ServerTime / MillisecondsPerSecond;
    }

    private void UpdateUI()
    {
        ResIndexRewardMessage list = IndexRewards.Stored(curType) ?? new();
        bool isOnline = curType == OnlineTimeAC;
        int heading = list.tips == "" && isOnline ? (int)WelfareText.OnlineToday : PackedText.IntOrZero(list.tips);
        string text = heading == 0 ? "" : LanguageTemplateData.GetString(heading);
        Object.Write(
            "onTotalTimeLabel",
            isOnline ? string.Format(text, Helper.Instance.SetLastTimeShowFormat(list.value * SecondsPerMinute)) : text);
        Find<Picture>("onlineTip_spr1").ShowPicture(isOnline ? "meirizaixian_txt" : curType == LevelUpAC ? "08" : "09");
        Find<Picture>("onlineTip_spr2").ShowPicture(isOnline ? "huoquchengse_txt" : "");
        if (list.url != "" || Background.Image is null)
        {
            Helper.SetTexture(
                Background, list.url == "" ? "denglubeijingzanshi_txt" : list.url, isMakePixelPerfect: false);
        }

        SortData(list.indexRewards);
        rewardGrid.ShowRows(
            list.indexRewards, (row, record) => row.Get<UIOnlineTimeRewardItem>()!.SetData(record, curType));
        if (_rewoundFor != curType) Find<ScrollArea>("OnlineRewardPanel").ResetToStart();
        _rewoundFor = curType;
    }
}
