/*
 * Shows the wedding gifts and the day's periods, and books one of them. SetData fills the gifts,
 * splits the configured periods into TimeStringList and asks the server for the bookings; the
 * answer goes to SetOrderTimeList, which makes rows of both. A click on an open row stores its
 * index and start, from which Booking judges the button, and the button sends the index. The reply
 * then updates that row or, when nothing was booked, leads to a new request for the whole list.
 */
using System.Globalization;
using com.proto;

namespace Kel;

/// <summary>Booking one of the day's periods for the wedding.</summary>
public sealed class UIOrderWedding : MarriagePage
{
    /// <summary>
    /// Serves twice: as SelectedIndex while no row is chosen, and as the make of a reply that
    /// booked nothing.
    /// </summary>
    private const int None = -1;
    /// <summary>
    /// Characters of the start time that leads a period's text, as 19:30 does in 19:30-20:00.
    /// </summary>
    private const int StartLength = 5;

    private GridLayout WeddingAwardGrid => field ??= Find<GridLayout>("WeddingAwards/Grid");
    private GridLayout OrderTimeGrid => field ??= Find<GridLayout>("OrderTimes/Grid");
    private ScrollArea WeddingAwardSV => field ??= Find<ScrollArea>("WeddingAwards");
    private ScrollArea OrderTimeSV => field ??= Find<ScrollArea>("OrderTimes");
    private Label LbRemainTimes => field ??= Find<Label>("Lb_RemainTimes");
    private string[] TimeStringList = [];
    private int RemainTimes;
    private int SelectedIndex = None;
    private DateTime SelectedStartTime;
    private bool _hasBooked;
    private Action? _wayToAWedding;

    private static DateTime Now => Helper.DateNow_Java(GameApp.ServerTime);

    private List<UIOrderWeddingItem> OrderTimeItemObjList =>
        OrderTimeGrid.Object.GetAllBelow<UIOrderWeddingItem>(includeInactive: true);

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        // Handed over as a function, so that the clock, the choice and the weddings left are read
        // when the button is judged, not once at Init.
        Find("Btn_OrderWedding").Offer(() => Booking);
        return base.Init();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        SetData();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_OrderWedding": new ReqMakeMarryMessage { marryIndex = SelectedIndex }.SendAndWait(); break;
            // IsOrdered is true for past periods as well, so a click on one leaves the earlier
            // choice as it was.
            case "OrderTimeItem" when obj?.Get<UIOrderWeddingItem>() is { IsOrdered: false } chosen:
                SelectedIndex = chosen.Index;
                SelectedStartTime = chosen.StartTime;
                OrderTimeItemObjList.ForEach(row => row.SetSelectedState(row == chosen));
                break;
        }
    }

    public void SetData()
    {
        if (MarriageWidgets.Customs is not { } customs)
        {
            WeddingAwardGrid.SetActiveScale(false);
            OrderTimeGrid.SetActiveScale(false);
            return;
        }

        SetWeddingAwardList(Helper.GetConfigGoods(customs.q_weddinggift));
        // Has to be filled before the request goes out, since SetOrderTimeList builds its rows
        // from these texts when the reply arrives.
        TimeStringList = customs.q_time.Split(',');
        SelectedIndex = None;
        new ReqMarryListsMessage().SendAndWait();
    }

    public void SetWeddingAwardList(List<ConfigGoodsInfo> gifts)
    {
        WeddingAwardGrid.SetActiveScale(true);
        WeddingAwardGrid.ShowGifts(gifts);
        WeddingAwardSV.ResetToStart();
    }

    public void SetOrderTimeList(List<MakeMarry> makeInfos)
    {
        // Read once, so that all rows are measured against the same moment and the same date.
        DateTime now = Now;
        List<(string Text, DateTime Start)> periods = [];
        foreach (string text in TimeStringList)
        {
            // The length is tested first because the slice would throw on a shorter text. From
            // 19:30-20:00 comes 19:30 of today; a text that can't be read is logged and gets no
            // row.
            if (text.Length >= StartLength
                && TimeOnly.TryParse(text[..StartLength], CultureInfo.InvariantCulture, out TimeOnly start))
                periods.Add((text, now.Date + start.ToTimeSpan()));
            else Log.Error($"时间段配置有误：{text}");
        }

        SelectedIndex = None;
        // Taken from the bookings and not from the rows' states, so an own booking still counts
        // once its period has begun and its row shows as past.
        _hasBooked = makeInfos.Exists(static mark => mark.make == UIOrderWeddingItem.Own);
        OrderTimeGrid.SetActiveScale(true);
        OrderTimeGrid.ShowRows(periods, (row, period) =>
        {
            // The clock goes before the server's mark: at 20:00 the period from 19:30 is past even
            // if it was booked. At 19:30 sharp it is still open, as it is for Booking. A period
            // without a mark is free.
            int state = now > period.Start
                ? UIOrderWeddingItem.Past
                : makeInfos.Find(mark => mark.marryIndex == row.Index)?.make ?? UIOrderWeddingItem.Free;
            row.Get<UIOrderWeddingItem>()!.SetInfo(row.Index, period.Text, state, period.Start);
        });
        OrderTimeSV.ResetToStart();
    }

    [MessageHandler]
    public void OnResMarryListsMessage(ResMarryListsMessage message)
    {
        ShowRemainTimes(message.curCount, message.maxCount);
        SetOrderTimeList(message.makeInfos);
        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void OnResMakeMarryMessage(ResMakeMarryMessage message)
    {
        // Comes first, because the choice of toast below reads RemainTimes.
        ShowRemainTimes(message.curCount, message.maxCount);
        // A reply can set this but not clear it: hearing that another period is taken doesn't undo
        // an own booking. The full list works it out afresh.
        _hasBooked |= message.make == UIOrderWeddingItem.Own;
        if (message.make != None)
        {
            // An index outside the list gives null, and then no row changes.
            UIOrderWeddingItem? row = OrderTimeItemObjList.ElementAtOrDefault(message.marryIndex);
            row?.SetOrderState(message.make);
            row?.SetSelectedState(false);
            SelectedIndex = None;
        }

        // Must precede the request at the end, whose own waiting display would otherwise be taken
        // away at once.
        WindowWaitServer.HideWaitUI();
        switch (message.make)
        {
            case UIOrderWeddingItem.Taken: MarriageUiText.PeriodGone.Toast(); break;
            case UIOrderWeddingItem.Own: MarriageUiText.Booked.Toast(); break;
            case None when RemainTimes == 0: MarriageUiText.NoWeddingLeft.Toast(); break;
        }

        // The other one has booked meanwhile.
        if (message.make == None) new ReqMarryListsMessage().SendAndWait();
    }

    /// <summary>
    /// The first obstacle is the one reported: no wedding left, booked already, nothing chosen,
    /// period begun. The start is compared again here because it may pass while the page stands
    /// open.
    /// </summary>
    private Readiness Booking => RemainTimes > 0
        ? Readiness.When(!_hasBooked, MarriageUiText.BookedAlready)
            .Then(Readiness.When(SelectedIndex != None, MarriageUiText.ChoosePeriod))
            .Then(Readiness.When(Now <= SelectedStartTime, MarriageUiText.PeriodGone))
        : Readiness.Not(MarriageUiText.NoWeddingLeft) with { Remedy = _wayToAWedding ??= AskToPropose };

    private void AskToPropose() =>
        WindowMessageTips.Confirm(MarriageUiText.ProposeForWedding.Format(), () => TuiMarriageMain.SwitchUI(MarriageUiType.PROPOSAL));

    private void ShowRemainTimes(int used, int allowed)
    {
        // Held at zero, so that 3 used of 2 allowed doesn't show as -1.
        RemainTimes = Math.Max(0, allowed - used);
        LbRemainTimes.Text = MarriageUiText.WeddingsLeft.Format(RemainTimes);
    }
}
