/*
 * Shows the month's sign-in days and, below them, the rewards for a number of signed days. Open
 * fills both lists from the store. ResetSelect derives today and canSign from the states of the
 * days, and ShowButtons uses canSign to choose between the sign and the make-up button. Clicks
 * change no record themselves: they send requests, and the records that come back through
 * UpdateUIByServer redraw one day, the month or the lower row.
 */
using com.proto;
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>The month's days, each with its reward, and below them what the number of signed days brings.</summary>
public sealed class UIEveryDaySign : WelfarePane<UIEveryDaySign>
{
    internal static readonly Vector3 DotPlace = new(45, 17, 0);

    private List<IndexReward> AllSignRewards = [];
    private List<IndexReward> GrandSignRewards = [];
    private int today;

    /// <summary>The day whose frame is shown.</summary>
    private int oldDay = -1;
    private bool canSign;

    private GridLayout Days => field ??= Find<GridLayout>("SignRewards/SignRewardsPanel/Grid");
    private GrandItem Grand => field ??= Find<GrandItem>("GrandRewards/Grid");
    private SceneObject SignButton => field ??= Find("SignRewards/Btn_QianDao");
    private SceneObject MakeUpButton => field ??= Find("SignRewards/Btn_BuQian");

    protected override UIWelfare.ActivityType PaneType => EverDaySignAC;

    /// <summary>
    /// Counted anew at each read, so it follows replaced records without being refreshed.
    /// </summary>
    private int canCheck => AllSignRewards.Count(static day => day.State() == RewardState.Missed);

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Refresh();
        RefreshGrand();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_QianDao") ClickBtnToSign(today);
        else if (name == "Btn_BuQian") FillCheck();
        else if (obj.Row()?.Index is not { } row) return;
        else if (name.StartsWith("SignReward", StringComparison.Ordinal)) SelectDay(row);
        else if (name == "btn_OK") IndexRewards.Ask(GrandSignAC, WelfareAct.Claim, Grand.AllGrandObj[row].GrandIndex);
        else if (name == "Goods00") WelfareWidgets.ShowTips(Grand.AllGrandObj[row].goodID00);
        else if (name == "Goods01") WelfareWidgets.ShowTips(Grand.AllGrandObj[row].goodID01);
    }

    /// <summary>
    /// The lists are compared by reference: another list object in the store means that the month
    /// was sent anew, and the grid is laid out again before the record is looked up.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateUIWelfareItem))]
    public void UpdateUIByServer(IndexReward record)
    {
        // At midnight the days come anew, and open no pane.
        if (AllSignRewards != IndexRewards.Stored(EverDaySignAC)?.indexRewards) Refresh();

        // The pattern accepts day 0 and rejects -1. The event names no type, so the two lists are
        // searched in turn.
        if (AllSignRewards.IndexOf(record) is >= 0 and int day) RefreshSingleItem(day);
        else if (GrandSignRewards.Contains(record)) RefreshGrand();
    }

    private static void ShowDay(SceneObject cell, int day, IndexReward record)
    {
        cell.Name = $"SignReward{day:00}";
        cell.Write("Days/DayLabel", $"第{day + 1}天");
        cell.Find("Received").SetActiveScale(record.IsTaken());
        cell.Find("tick").SetActiveScale(record.IsTaken());
        cell.Find("Missed").SetActiveScale(record.State() == RewardState.Missed);
        cell.Find("VipRateBg").SetActiveScale(record.viplevel >= 1);
        if (record.viplevel >= 1)
        {
            cell.Write("VipRateBg/lbVipRate", WelfareText.VipRate.Format(record.viplevel, Helper.GetChineseNum(record.vipdoubling)));
        }

        // Only the first item is shown. A day without items passes id 0 and count 0.
        PayGood? reward = record.Goods().FirstOrDefault();
        Helper.Instance.SetConsumeItemUI(
            cell.Find("Good")!, 0, reward?.index ?? 0, isEnabled: false, showNum: true, rewardNum: reward?.nNumber ?? 0);
    }

    private void Refresh()
    {
        AllSignRewards = IndexRewards.Of(EverDaySignAC);
        Object.Write("SignRewards/MonthLabel", WelfareText.Month.Format(IndexRewards.Stored(EverDaySignAC)?.value ?? 0));
        Days.ShowRows(AllSignRewards, static (cell, record) =>
        {
            ShowDay(cell.Object, cell.Index, record);
            cell.Find("SelectFrame").SetActiveScale(false);
        });
        // Has to come after ShowRows, which hides the frame in the cells, and before ShowButtons,
        // which reads canSign.
        ResetSelect();
        ShowButtons();
    }

    /// <summary>
    /// Taken, Taken, Due, Ahead gives today 2 with canSign true. Taken, Taken, Ahead gives today 1,
    /// the day before the open one, with canSign false. When no day is open, today is the last day,
    /// and for an empty list it is -1, for which Frame finds no cell.
    /// </summary>
    private void ResetSelect()
    {
        int open = AllSignRewards.FindIndex(static day => day.State() is RewardState.Due or RewardState.Ahead);
        canSign = open >= 0 && AllSignRewards[open].State() == RewardState.Due;
        today = open < 0 ? AllSignRewards.Count - 1 : canSign ? open : open - 1;
        Frame(today);
    }

    private void RefreshSingleItem(int day)
    {
        if (day >= Days.Object.ChildCount) return;

        // Only today's record can change canSign. today itself stays as it is until the next
        // Refresh.
        if (day == today) canSign = AllSignRewards[day].State() == RewardState.Due;
        ShowDay(Days.Object.Children[day], day, AllSignRewards[day]);
        ShowButtons();
    }

    private void ShowButtons()
    {
        Object.Write("SignRewards/SignInfoLabel", WelfareText.SignInfo.Format(AllSignRewards.Count(IndexRewards.IsTaken), canCheck));
        SignButton.SetActiveScale(canSign);
        // Exactly one of the two buttons is shown. The make-up button also appears when no day is
        // missed, and its readiness then answers with NoDayMissed.
        MakeUpButton.SetActiveScale(!canSign);
        Helper.Instance.SetRedPointShow(SignButton.Find("bg"), DotPlace, canSign);
        SignButton.Offer(() => Readiness.When(canSign, NotReadyText.Taken));
        MakeUpButton.Offer(() => Readiness.When(canCheck > 0, NotReadyText.NoDayMissed));
    }

    private void RefreshGrand()
    {
        GrandSignRewards = IndexRewards.Of(GrandSignAC);
        Grand.Show(GrandSignRewards);
        AutoSpringGrand();
    }

    private void AutoSpringGrand()
    {
        GridLayout row = Grand.Get<GridLayout>()!;
        // Glides to the first reward that isn't taken, so index 3 means three cell widths. When
        // all are taken, or there are none, the row stays where it is.
        if (GrandSignRewards.FindIndex(static reward => !reward.IsTaken()) is >= 0 and int open)
        {
            row.GlideTo(open * row.CellWidth, GrandSignRewards.Count, strength: 5);
        }
    }

    private void SelectDay(int day)
    {
        // A click on a due day signs it at once. In other states the click sends nothing and only
        // shows the tips and the frame.
        if (AllSignRewards[day].State() == RewardState.Due) Sign(day);
        ShowTipsOf(day);
        Frame(day);
    }

    private void ClickBtnToSign(int day)
    {
        if (AllSignRewards[day].State() == RewardState.Taken) ShowTipsOf(day);
        else Sign(day);
        Frame(day);
    }

    private void FillCheck()
    {
        // Makes up the earliest missed day, one for each click: Taken, Missed, Missed sends index
        // 1.
        if (AllSignRewards.FindIndex(static day => day.State() == RewardState.Missed) is >= 0 and int missed)
        {
            IndexRewards.Send(EverDaySignAC, WelfareAct.MakeUp, missed);
        }
    }

    private void Sign(int day)
    {
        // The readiness of the sign button reads this field, so the button counts as used before
        // the server has answered.
        canSign = false;
        IndexRewards.Send(EverDaySignAC, WelfareAct.Sign, day);
    }

    private void ShowTipsOf(int day)
    {
        if (AllSignRewards[day].Goods() is [var reward, ..]) WelfareWidgets.ShowTips(reward.index);
    }

    private void Frame(int day)
    {
        // oldDay starts at -1 and may lie past the end of a shorter month, hence the lookup that
        // allows for no cell. Hiding comes before showing, so that framing the same day twice
        // leaves its frame visible.
        Days.Object.Children.ElementAtOrDefault(oldDay)?.Find("SelectFrame").SetActiveScale(false);
        Days.Object.Children.ElementAtOrDefault(day)?.Find("SelectFrame").SetActiveScale(true);
        oldDay = day;
    }
}
