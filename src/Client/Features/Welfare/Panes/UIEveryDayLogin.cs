/*
 * Shows the login rewards day by day and claims the chosen one. Open loads the stored list with
 * Refresh, picks a day with RefreshCurrent and scrolls to it; the order matters, since picking
 * needs the list and scrolling needs dayIndex. SelectDay is the hub: it sets dayIndex and fills
 * the lower half, and clicks, server updates and the remedy for a day that can't be claimed lead
 * there. Days count from 0 in the lists and in dayIndex, but from 1 in labels and in texturecfg.
 */
using com.proto;
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>
/// One reward for each day on which the player has come, and for the chosen day its items, a picture and a model.
/// </summary>
public sealed class UIEveryDayLogin : WelfarePane<UIEveryDayLogin>
{
    private const string SlotPrefix = "DayRewards";
    private const int DaysInView = 5;
    private const int PlainHoles = 3;
    private const int ClaimSize = 24, WaitSize = 18;

    /// <summary>Pictures by the number of the day, from 1.</summary>
    private readonly Dictionary<int, string> texturecfg = [];
    private List<IndexReward> DayReward = [];
    private List<int> currentID = [];

    /// <summary>The day that the button claims.</summary>
    private int dayIndex;

    private GridLayout selectDayGrid => field ??= Find<GridLayout>("DayLoginRewards/Grid");
    private SceneObject EveryDayGrid => field ??= Find("SelectedDayRewards/Grid");
    private Picture texture_denglu => field ??= Find<Picture>("BG/DengLuJiSong");
    private ModelView Model => field ??= Find<ModelView>("ModelPos");

    protected override UIWelfare.ActivityType PaneType => EveryDayLoginAC;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        Helper.SetTexture(Find<Picture>("BG/PicBG"), "denglubeijingzanshi_txt", isMakePixelPerfect: false);
        // Entries are parted by ";" and their fields by ",", so "1,a;2,b" gives picture a to day 1
        // and b to day 2. A day that is named twice keeps its last picture.
        foreach (string[] fields in PackedText.Entries(GlobalConfigTemplateData.GetStr("denglutupian"), ';', ','))
        {
            texturecfg[PackedText.IntOrZero(fields[0])] = fields[1];
        }

        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Refresh();
        RefreshCurrent();
        AutoSpring(dayIndex);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Find<ScrollArea>("DayLoginRewards").ResetToStart();
        base.Close(showLastWindow, hideBySelf);
    }

    // A model view empties itself when another window hides this one.
    public override void OnEnable()
    {
        // Before the first Refresh and after Clear the list is empty, so the lookup gives null and
        // the model is left alone.
        if (DayReward.ElementAtOrDefault(dayIndex) is { } day) showModel(ModelOf(day.model));
    }

    public override void Clear() => DayReward = [];

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_OK") IndexRewards.Send(EveryDayLoginAC, WelfareAct.Claim, dayIndex);
        else if (name.StartsWith("LoginMainReward", StringComparison.Ordinal) && obj.Row()?.Index is { } day)
            SelectDay(day);
        else if (name.StartsWith(SlotPrefix, StringComparison.Ordinal))
        {
            // "DayRewards2" reads 2 and takes the third id of currentID, which
            // ShowCurrentDayRewards keeps in the order of the slots.
            WelfareWidgets.ShowTips(currentID[PackedText.IntOrZero(name[SlotPrefix.Length..])]);
        }
    }

    /// <param name="text">An id, or entries "gender_job_id" parted by ";".</param>
    private static int ModelOf(string text)
    {
        // A text that starts with 0, 1 or 2 and then "_" is a list by gender and job. Anything
        // else is read as one plain id.
        if (text is not ['0' or '1' or '2', '_', ..]) return PackedText.IntOrZero(text);

        string own = $"{Player.MainPlayer.Gender}_{Player.MainPlayer.Job}_";
        // With own as "1_2_", the text "0_2_700;1_2_701" gives 701. The last matching entry wins,
        // and no match ends as 0, for which showModel shows no model.
        return PackedText.IntOrZero(text.Split(';').LastOrDefault(entry => entry.StartsWith(own, StringComparison.Ordinal))?[own.Length..]);
    }

    private void Refresh()
    {
        // This is the stored list and not a copy, so UpdateUIByServer can find a replaced record
        // in it by IndexOf.
        DayReward = IndexRewards.Of(EveryDayLoginAC);
        Object.Write("Tips/RewardTips", WelfareText.LoginTips.Format());
        ShowMainRewards();
    }

    // At midnight the next day falls due.
    [Hears(nameof(DelegateManager.UpdateUIWelfareItem))]
    private void UpdateUIByServer(IndexReward record)
    {
        // The event names no type, so a record of another list isn't found and is passed over. The
        // check against ChildCount covers a list that holds more days than the grid has cells.
        int day = DayReward.IndexOf(record);
        if (day < 0 || day >= selectDayGrid.Object.ChildCount) return;

        ShowMainReward(selectDayGrid.Object.Children[day].Get<UICommonItem>()!, record);
        if (day == dayIndex) SelectDay(day);
    }

    private void ShowMainRewards() => selectDayGrid.ShowRows(DayReward, ShowMainReward);

    private static void ShowMainReward(UICommonItem cell, IndexReward day)
    {
        cell.Object.Name = $"LoginMainReward{cell.Index:00}";
        cell.Object.Write("Days/DayLabel", day.IsTaken() ? WelfareText.Claimed.Format() : $"第{cell.Index + 1}天");
        cell.Find("tick").SetActiveScale(day.IsTaken());
        RedDot.Set(cell.Object, day.State() == RewardState.Due);
        // The first item stands for the whole day. A day without items is logged and its cell
        // hidden.
        if (day.Goods() is [var main, ..])
        {
            Helper.Instance.SetConsumeItemUI(cell.Find("Goods"), 0, main.index, isEnabled: false, showMaste: true);
        }
        else
        {
            Log.Error($"第{cell.Index + 1}天没有配奖励");
            cell.Object.SetActive(false);
        }
    }

    /// <summary>
    /// Days 0 to 4 lead to offset 0, while day 5 leads to five cell widths.
    /// </summary>
    private void AutoSpring(int day) =>
        selectDayGrid.GlideTo(day < DaysInView ? 0 : day * selectDayGrid.CellWidth, DayReward.Count);

    /// <summary>
    /// States of Taken, Taken, Due, Ahead select day 2. When no day is Due or Ahead, FindIndex
    /// gives -1 and Max turns it into day 0.
    /// </summary>
    private void RefreshCurrent() =>
        SelectDay(Math.Max(0, DayReward.FindIndex(static day => day.State() is RewardState.Ahead or RewardState.Due)));

    private void SelectDay(int day)
    {
        dayIndex = day;
        // With an empty list the lower half is hidden here and the method returns on the next
        // line, so nothing further down runs without a record.
        Find("SelectedDayRewards").SetActiveScale(day < DayReward.Count);
        if (DayReward.ElementAtOrDefault(day) is not { } record) return;

        foreach (SceneObject cell in selectDayGrid.Object.Children)
            cell.Find("SelectFrame").SetActiveScale(cell.SiblingIndex == day);
        // The refusal names the day from 1, so index 4 reads as day 5. Its remedy tells why the
        // day can't be claimed and goes back to the day that RefreshCurrent picks.
        Readiness awaited = Readiness.Not(WelfareText.OnDay, day + 1) with { Remedy = () => ReturnToDue(record) };
        Find<RewardButton>("SelectedDayRewards/Claim").Show(record.State(), () => awaited);
        Find<Label>("SelectedDayRewards/Claim/Btn_OK/Label").FontSize = record.State() == RewardState.Ahead ? WaitSize : ClaimSize;
        texture_denglu.ShowPicture(texturecfg.GetValueOrDefault(day + 1, ""));
        ShowCurrentDayRewards(record);
    }

    private void ReturnToDue(IndexReward day)
    {
        (day.IsTaken() ? WelfareText.AlreadyClaimed : WelfareText.NotReached).Toast();
        RefreshCurrent();
    }

    private void ShowCurrentDayRewards(IndexReward day)
    {
        List<PayGood> goods = day.Goods();
        currentID = goods.ConvertAll(static reward => reward.index);
        // The loop walks the slots and not the goods, so that slots past the last item get id 0
        // and an empty count instead of keeping what another day showed.
        foreach ((int place, SceneObject slot) in EveryDayGrid.Children.Index())
        {
            (int id, int count) = place < goods.Count ? (goods[place].index, goods[place].nNumber) : default;
            GoodsTemplate? row = slot.ShowSlot(
                id, "CountLabel", id == 0 ? "" : Helper.Instance.GetStringByModelAndNum(id, count));
            // Four parts between commas show the mark and three don't. Without a template the
            // length is null, the comparison is false and the mark is hidden.
            slot.Find("exotic").SetActiveScale(row?.q_hole_set.Split(',').Length > PlainHoles);
        }

        showModel(ModelOf(day.model));
    }

    private void showModel(int id) => Model.ShowModel(id == 0 ? null : id, EModelUIType.EMUIT_WelFare);
}
