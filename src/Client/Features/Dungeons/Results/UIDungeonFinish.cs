/*
 * Shows the result held by DungeonManager and ends it by a click or a countdown. Open calls
 * SetDate, which takes the result into finishData, resets the three flags, fills the window and
 * starts the countdown and, where there is a card, the draw. CountTime counts restTime down and
 * ends in Close or PlayAgain, as the two auto flags say. ShowDragCardUI halts the countdown and
 * DragCardOver starts it anew. Close sends the leave message if the instance is still the same;
 * CloseWithOutLeave cleans up for both ways out.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>
/// The result of a dungeon, a ladder fight or a sweep. Closing it leaves the dungeon, unless by
/// <see cref="CloseWithOutLeave"/>.
/// </summary>
public sealed partial class UIDungeonFinish : WindowSingleton<UIDungeonFinish>
{
    private const int Swept = 1;
    private const int LeastSeconds = 10;
    private const int MostSeconds = 60;
    private const int UsualSeconds = 30;
    private const int UsualSecondsAfterDraw = 10;
    private const float UsualDrawDelay = 2;

    /// <summary>The ladder's "again" was pressed: its window opens when the next map has loaded.</summary>
    public bool isAgain;

    private ResInstanceFinishMessage finishData = new();
    private int restTime;
    /// <summary>
    /// Decides together with the next flag what CountTime does at zero. StartCountdown sets exactly
    /// one of the two; while neither is set, the countdown stands still.
    /// </summary>
    private bool isActiveAutoExit;
    private bool isActiveAutoFightAgain;
    private bool isCanDragCard;
    private long dragCardId;

    /// <summary>The instance whose result this is; 0 for a sweep.</summary>
    private long _instance;
    private Label Countdown => field ??= Find<Label>("Lb_ExitCountDown");
    private SceneObject DrawTip => field ??= Find("Lb_DragCardTips");
    private SceneObject Leave => field ??= Find("ButtonGrid/Button_Leave");
    private SceneObject Again => field ??= Find("ButtonGrid/Button_Again");
    private GridLayout Buttons => field ??= Find<GridLayout>("ButtonGrid");

    private static DungeonManager Store => DungeonManager.Instance;

    private static ConfigGoodsInfo? SweepTicket =>
        Helper.FirstConfigGoods(InstanceTemplateData.FindTemplate(Store.CurrentSweepId)?.q_sweepcost);

    private bool IsSweep => finishData.fightType == Swept;

    // After the first floor the main line goes on. The result names the floor, since the role hears of
    // it only afterwards.
    private bool HasNextRuneFloor =>
        Store.CurrentType == DungeonType.RunTower
        && finishData is { successful: true, plies: not 1 }
        && RuneTowerTemplateData.HasTemplate(finishData.plies + 1);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Set before SetDate, which closes the window when there is no result, and Close compares
        // this id.
        _instance = DungeonManager.CurrentInstanceId;
        DelegateManager.DragCardOver = DragCardOver;
        WindowEffectCenter.Instance?.ShowFinishCountDown(0);
        SetDate();
        // SetDate may have closed the window, hence the first test. The second keeps a repeated
        // opening from adding another timer and counting too fast.
        if (Object.ActiveSelf && !HasTimer(nameof(CountTime))) StartTimer(nameof(CountTime), CountTime, 0, 1);
    }

    /// <summary>The view gave its figure back when the cards or the recharge opened.</summary>
    public override void Show(params object?[] args)
    {
        base.Show(args);
        ShowArt();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // A result that has outlasted its dungeon must not lead out of the next place.
        if (_instance != 0 && _instance == DungeonManager.CurrentInstanceId) MsgManager.Instance.SendLeaveInstance();
        // Must come after the test above, because it sets _instance back to 0.
        CloseWithOutLeave(showLastWindow, hideBySelf);
    }

    public void CloseWithOutLeave(bool showLastWindow = true, bool hideBySelf = true)
    {
        isActiveAutoExit = false;
        isActiveAutoFightAgain = false;
        isCanDragCard = false;
        _instance = 0;
        DelegateManager.DragCardOver = null;
        CancelTimer(nameof(CountTime));
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        isAgain = false;
        _instance = 0;
    }

    public void SetDate()
    {
        if (Store.InstanceFinish is not { } result)
        {
            Close();
            return;
        }

        // The stars and the draw of an earlier filling end here.
        StopAllRoutines();
        finishData = result;
        isActiveAutoExit = false;
        isActiveAutoFightAgain = false;
        isCanDragCard = false;
        SwitchShowUI();
        Faults.Guard("The result's name and times", ShowNameAndTimes);
        Faults.Guard("The result's body", ShowBody);
        StartCountdown();

        dragCardId = result.cardID;
        // Outside a sweep, a type whose blocks lack the leave button gets it only from
        // DragCardOver, so the draw comes before leaving.
        if (dragCardId != 0 && Store.CurrentType != DungeonType.LOCKDEMONTOWER) StartRoutine(OfferDraw());
        else Leave.SetActive(true);
        ShowArt();
        Buttons.Centre();
    }

    public void OnTimeOut()
    {
        isCanDragCard = false;
        Close();
    }

    public void ShowDragCardUI()
    {
        // A click on the mask and the end of OfferDraw both lead here. Clearing the flag lets only
        // the first of them send the request, and clearing the auto flags keeps the window from
        // timing out while the cards are open.
        if (!isCanDragCard) return;

        isCanDragCard = isActiveAutoExit = isActiveAutoFightAgain = false;
        MsgManager.Instance.ReqCardsListMessage(dragCardId);
        Object.SetActiveScale(false);
    }

    public void DragCardOver()
    {
        if (IsDestroyed) return;

        restTime = (int)GlobalConfigTemplateData.GetNumber("AutoExitDungeonTime", UsualSecondsAfterDraw);
        isActiveAutoExit = true;
        isCanDragCard = false;
        ShowCountdown();
        DrawTip.SetActive(false);
        Leave.SetActive(true);
        Buttons.Centre();
    }

    /// <summary>Enter leaves only where there is nothing else to choose.</summary>
    public override bool OnKey(Key key) => (key == Key.Enter && Again.ActiveSelf) || base.OnKey(key);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Sp_Mask") ShowDragCardUI();
        else if (name == "Button_Again") PlayAgain();
        else if (name == "Button_Leave" && IsSweep) CloseWithOutLeave();
        else if (name == "Button_Leave") Close();
    }

    private void PlayAgain()
    {
        if (IsSweep)
        {
            if (SweepTicket is { } ticket) PaidStep.Take(this, $"{ticket.goodsId},{ticket.goodsNum}", SweepAgain);
        }
        else if (Store.CurrentType == DungeonType.RunTower)
        {
            new ReqChallengeRuneTowerMessage().SendAndWait(1);
            // Closed without the leave message, as the request just sent asks for the next floor.
            CloseWithOutLeave();
        }
        else if (Store.CurrentType == DungeonType.TianTiJJC)
        {
            isAgain = true;
            Close();
        }
    }

    private void SweepAgain()
    {
        CloseWithOutLeave();
        new ReqSweepInstanceMessage { modelID = Store.CurrentSweepId }.Send();
    }

    private void StartCountdown()
    {
        // Without an end time there is no countdown: both auto flags keep the false that SetDate
        // gave them, and CountTime does nothing.
        if (finishData.showEndTime == 0) return;

        // With 45 seconds left and the usual 30, the result is 30. With 5 left, or the end already
        // past, the clamp gives 10. The configured time is applied after the clamp, so a setting
        // below 10 still counts.
        long seconds = Math.Clamp(Helper.SecondsUntil(finishData.showEndTime), LeastSeconds, MostSeconds);
        restTime = (int)Math.Min(GlobalConfigTemplateData.GetNumber("ShowDungeonFinishTime", UsualSeconds), seconds);
        isActiveAutoFightAgain = HasNextRuneFloor;
        isActiveAutoExit = !HasNextRuneFloor;
        // The AI is stopped only when the countdown leads out; with a next floor ahead it is left
        // alone.
        if (isActiveAutoExit) Player.MainPlayer.AiTaskContainer.StopAllAI();
        ShowCountdown();
    }

    private void ShowCountdown()
    {
        Countdown.Object.SetActive(true);
        Countdown.Text = (isActiveAutoFightAgain ? DungeonUiText.NextFloorIn : DungeonUiText.LeavesIn).Format(restTime);
    }

    private void CountTime()
    {
        // At 0 the end has already been acted on, so later ticks do nothing. A restTime of 1 falls
        // to 0, is shown, and ends the result in the same tick.
        if (!(isActiveAutoExit || isActiveAutoFightAgain) || restTime == 0) return;

        if (restTime < 0) Log.Error($"注意：初始剩余时间小于0，restTime={restTime}");
        restTime--;
        ShowCountdown();
        if (restTime > 0) return;

        if (isActiveAutoExit) OnTimeOut();
        else if (Store.CurrentType == DungeonType.RunTower) PlayAgain();
    }

    private IEnumerator OfferDraw()
    {
        // The wait is used twice: by default the tip appears after 2 seconds and the cards open by
        // themselves after 4. A click in between clears isCanDragCard, and the last call then does
        // nothing.
        float delay = GlobalConfigTemplateData.GetNumber("DelayShowDragCardTipsTime", UsualDrawDelay);
        yield return Yielders.WaitForSeconds(delay);

        DrawTip.SetActive(true);
        isCanDragCard = true;
        yield return Yielders.WaitForSeconds(delay);

        ShowDragCardUI();
    }
}
