/*
 * Draws the exchange pane from the stored reward message: a button for each day, and the offers,
 * held goods and time of the chosen day. Open reads the message, subscribes to reward updates,
 * lays out the day buttons and then chooses a day; Close unsubscribes. A click on a day and an
 * update of its record both end in ShowDay, which hands each offer to a UIOperationActiveItem.
 * That row draws the goods, the cost and the button, and sends the exchange request.
 */
using com.proto;
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>An exchange that the server sets up: a button for each day, and the chosen day's offers.</summary>
public sealed class UIOperationActive : WelfarePane<UIOperationActive>
{
    private const string DayPrefix = "XXDayBtn_";
    private static readonly Vector3 DotPlace = new(48, 14, 0);

    private ResIndexRewardMessage? data;

    /// <summary>The index of the chosen day. It outlasts a closing.</summary>
    private int curDay;

    private GridLayout DayGrid => field ??= Find<GridLayout>("btnPanel/Grid");
    private GridLayout Offers => field ??= Find<GridLayout>("rewardPanel/Grid");
    private GridLayout Held => field ??= Find<GridLayout>("BG/possess/Grid");

    protected override UIWelfare.ActivityType PaneType => OperationActive;

    /// <summary>
    /// Without a message this is an empty list, so the lookups below need no null check of their
    /// own.
    /// </summary>
    private List<IndexReward> Days => data?.indexRewards ?? [];

    public override void Open(params object?[] args)
    {
        base.Open(args);
        data = IndexRewards.Stored(OperationActive);
        // Removing the handler first keeps it subscribed just once if Open runs again without a
        // Close.
        DelegateManager.UpdateUIWelfareItem -= UpdateIndexReward;
        DelegateManager.UpdateUIWelfareItem += UpdateIndexReward;
        UpdateUI();
        // This has to follow UpdateUI, because it switches a toggle among the rows that are laid
        // out there.
        ClickXXDayBtn(DayToShow());
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        DelegateManager.UpdateUIWelfareItem -= UpdateIndexReward;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        data = null;
        curDay = 0;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The number in the button's name is the day's index, which need not be its place in the
        // list. ClickXXDayBtn wants the place, so that is taken from the row.
        if (name.StartsWith(DayPrefix, StringComparison.Ordinal) && obj.Row()?.Index is { } place) ClickXXDayBtn(place);
    }

    /// <summary>The event names no type, so only the chosen day's own record counts.</summary>
    public void UpdateIndexReward(IndexReward? rewardData)
    {
        // A null record fails the first test, as a null index equals no day. Contains then turns
        // away a record of another type that happens to have the same index.
        if (rewardData?.index == curDay && Days.Contains(rewardData)) ShowDay(rewardData);
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged() => SetPossessItem(Days.Find(day => day.index == curDay)?.convertNum ?? "");

    // The day that was chosen last, unless the dot that has led here means another.
    private int DayToShow()
    {
        // A day that is no longer listed gives -1, which becomes place 0.
        int last = Math.Max(0, Days.FindIndex(day => day.index == curDay));
        int due = Days.FindIndex(IsDue);
        // If place 2 was chosen last and is not due, while place 1 is, the result is 1; if both
        // are due, 2 stays. With no day due the first test ends the matter, so an empty list is
        // not indexed.
        return due < 0 || IsDue(Days[last]) ? last : due;
    }

    private static bool IsDue(IndexReward day) => day.wards.Exists(UIOperationActiveItem.IsDue);

    private void UpdateUI()
    {
        DayGrid.ShowRows(Days, (button, day) =>
        {
            button.Object.Name = $"{DayPrefix}{day.index}";
            // The index counts from 0 and the caption from 1, so index 0 reads as day 1.
            button.Object.Write("name", WelfareText.FairDay.Format(day.index + 1));
            button.Object.Write("On/Label", WelfareText.FairDay.Format(day.index + 1));

            // The server may send a day's record anew.
            button.ShowDotWhile(() => Days.ElementAtOrDefault(button.Index) is { } latest && IsDue(latest), DotPlace);
        });
        Find("Empty").SetActiveScale(Days.Count == 0);
        if (data is { url: not "" })
            Helper.SetTexture(Find<Picture>("BG/oprationBG"), data.url, isMakePixelPerfect: false);
    }

    private void ClickXXDayBtn(int place)
    {
        // A place without a day gives a blank record, which has no stored day behind it.
        IndexReward day = Days.ElementAtOrDefault(place) ?? new();
        curDay = day.index;
        Helper.Instance.SetToggle(DayGrid.Object.Children[place].Get<Toggle>(), parent: DayGrid.Object);
        ShowDay(day);
        Find<ScrollArea>("rewardPanel").ResetToStart();
    }

    private void ShowDay(IndexReward day)
    {
        Offers.ShowRows(day.wards, (row, offer) => row.Get<UIOperationActiveItem>()!.SetData(offer, day.index));
        SetPossessItem(day.convertNum);
        Object.Write("BG/time", Helper.Instance.TimeFormatTrans(day.activityTime, timeNewline: true));
    }

    private void SetPossessItem(string convertNum) =>
        Held.ShowRows(WelfareWidgets.KnownGoods(convertNum), static (cell, goods) =>
        {
            cell.Object.Write("Label", WelfareText.Held.Format(goods.goodsData!.DisplayName));
            cell.Object.Write("Label/labelValue", $"{Player.MainPlayer.GetGoodsNum(goods.index)}");
            cell.Find<Sprite>("icon").ShowCoin(goods.index);
        });
}

/// <summary>One offer of the exchange.</summary>
public sealed class UIOperationActiveItem : UIController
{
    private const float CellPitch = 90, CostStart = -230;

    private OperateReward data = new();
    private int curIndex;

    private bool IsOnOffer => data.status >= 0 && IsOpen(data);

    /// <summary>What it costs is held, and good for little else. Money is no reason to go to the fair.</summary>
    public static bool IsDue(OperateReward offer) => offer.status >= 0
        && IsOpen(offer)
        && !Array.Exists(Amount.Of(offer.cost), static cost => cost.ItemId == GoodsId.Money)
        && Readiness.Holding(offer.cost).IsReady;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "btn_OK" && IsOnOffer) IndexRewards.Ask(OperationActive, WelfareAct.Exchange, curIndex, data.id);
    }

    public void SetData(OperateReward offer, int day)
    {
        data = offer;
        curIndex = day;
        UpdateUI();
    }

    /// <summary>
    /// The time is compared with the present at each call, so the answer can change without a new
    /// record.
    /// </summary>
    private static bool IsOpen(OperateReward offer) => Helper.IsMeetLimitTimeNow(offer.opentTime, out _, out _);

    private void UpdateUI()
    {
        List<PayGood> rewards = PayGood.GetPayGoodNew(data.award);
        Helper.Instance.ShowCostGoodsUI(Find("RewardsList"), rewards);
        SceneObject terms = Find("DescContain");
        // The cost begins to the right of the last reward, so it moves by one cell for each: with
        // 2 rewards, 2 * 90 - 230 puts it at -50.
        terms.LocalPosition = new Vector3(rewards.Count * CellPitch + CostStart, 0, 0);
        terms.Write("allServerResidue/Label/labelValue", WelfareText.Share.Format(data.totalRemain, data.totalCount));
        terms.Part<CostRow>("cosume/Cost").Show(
            static (goods, needed) => WelfareText.Share.Format(Prices.Held(goods), needed), Amount.Of(data.cost));
        SetBtnState();
    }

    private void SetBtnState()
    {
        // Taken counts as done only while the offer is open. Once its time is over the row shows
        // that time instead of the mark for an exchange made.
        bool isDone = IsOpen(data) && (RewardState)data.status is RewardState.Taken or RewardState.TakenLate;
        // The reasons are chained in this order: already exchanged, then not on offer, then the
        // cost. Whether it is done is settled at this draw, while IsOnOffer is worked out again
        // whenever the check runs.
        Find("btn_OK").Offer(
            () => Readiness.When(!isDone, WelfareText.Exchanged)
                .Then(Readiness.When(IsOnOffer, NotReadyText.Locked))
                .Then(Readiness.Holding(data.cost)));
        Object.Write(
            "btn_OK/btn_label",
            isDone ? WelfareText.Exchanged.Format() : WelfareText.Exchange.Format(data.exchangeRemain, data.exchangeCount));
        Find("time").SetActiveScale(!IsOnOffer && !isDone);
        Object.Write("time", Helper.Instance.TimeFormatTrans(data.opentTime, timeNewline: true));
    }
}
