/*
 * Draws the day's daily quest, with progress and the whole-day reward on the left and the ring in
 * hand on the right, and turns clicks into ReqFastTaskMessage requests. UpdateUI reads the quest
 * from QuestManager afresh and keeps it in questData with two price arrays; button offers, the
 * confirm question, clicks and the automatic claim work from those fields later, so a changed
 * quest needs another UpdateUI. When the rings are all done, SetBtnState draws over the result of
 * UpdateUI. Claims from a click and from the countdown end in the same Claim method.
 */
using com.proto;

namespace Kel;

/// <summary>The daily rings: how far the day has come, the ring in hand, and the ways to claim or hasten it.</summary>
public sealed class UIEveryDayTask : WindowSingleton<UIEveryDayTask>
{
    /// <summary>
    /// Ring count shown when the quest in hand is not itself a ring, and for the full bar once the
    /// day's reward is taken.
    /// </summary>
    private const int maxNum = 20;
    private const int LowestVip = 1;

    private static readonly Color DarkBrown = Color.FromBytes(59, 29, 12);

    /// <summary>
    /// Null while no daily quest is held; clicks other than closing and the reward setting then do
    /// nothing.
    /// </summary>
    private Quest? questData;
    /// <summary>
    /// Price of the rings still left, as a total; the confirm question adds up its counts.
    /// </summary>
    private Amount[] _priceOfAll = [];
    /// <summary>
    /// Price of hastening the present ring, which is also what the premium claim must be able to
    /// pay.
    /// </summary>
    private Amount[] _priceOfRing = [];

    /// <summary>
    /// The numbers travel to the server as the message's type, so reordering or renumbering the
    /// members changes what is asked for.
    /// </summary>
    private enum Request { FinishAtOnce = 0, FinishAll = 1, ClaimAll = 2, Claim = 3, ClaimPremium = 4 }

    /// <summary>0 switches the automatic claim off.</summary>
    private static int ClaimSeconds => Helper.Instance.GlobalConfigIntValue("autogetdailyreward");

    private static bool PrefersPremium => Player.MainPlayer.GetHotkey(HotKetType.DailyQuest) == 1;

    /// <summary>
    /// Only a VIP row with q_panle false forbids it; a level without a row is allowed.
    /// </summary>
    private static bool MayFinishAll => VIPTemplateData.FindTemplate(Player.MainPlayer.VipLevel) is not { q_panle: false };

    /// <summary>
    /// The maxCount check keeps a quest with 0 of 0 rings from counting as a finished day.
    /// </summary>
    private bool AreAllDone =>
        questData is { isComplete: true, maxCount: > 0 } quest && quest.overCount >= quest.maxCount;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        UpdateUI();
    }

    public void UpdateUI()
    {
        // A removed quest stays in the store's slot, cleared.
        questData = QuestManager.Instance.DailyQuest is { modelID: not 0 } held ? held : null;
        Find("Left").SetActive(questData is not null);
        if (questData is not { } quest)
        {
            ShowRightState();
            return;
        }

        // A model id that divides evenly by SUBTASKNUM is not a ring: hastening and its prices are
        // hidden, and maxNum replaces the quest's own count.
        bool isRing = quest.modelID % QuestManager.SUBTASKNUM != 0;
        TaskPanel? panel = quest.taskPanel;
        Find<Label>("Left/RewardTip").Text = QuestText.AllRingsReward.Format(isRing ? quest.maxCount : maxNum);
        Helper.Instance.ShowCostGoodsUI(Find("Left/Rewards"), PayGood.GetPayGoodNew(panel?.extraReward ?? []));
        ShowProgress(quest.overCount, isRing ? quest.maxCount : maxNum);
        int left = quest.maxCount - quest.overCount;
        Amount[] priceOfEach = Amount.Of(isRing && left > 0 ? panel?.fastNeedCost : null);
        // The total covers what is left, while the label shows the price of one ring. With 15 of
        // 20 done and 10 per ring, left is 5, the label says 10 and the total is 50.
        _priceOfAll = [.. priceOfEach.Select(price => price * left)];
        Write("Left/Cost", CostOf(priceOfEach));
        Find<Label>("Left/VipTip").Text = panel is null || !isRing ? "" : QuestText.OneKeyVip.Format(panel.fastNeedVip);
        Find("Left/akeyComplete").SetActive(isRing);
        // Permission is tested before the purse, and the lambda reads the field when it runs, so
        // it sees the total of the latest UpdateUI.
        Find("Left/akeyComplete").Offer(() => Readiness.When(MayFinishAll, QuestText.OneKeyLocked).Then(Readiness.Holding(_priceOfAll)));
        // An earlier SetBtnState may have shown this button; it is hidden first and comes back
        // below only if the day is done.
        Find("Left/Claim").SetActive(false);
        DrawRing(quest, isRing);
        Find("Right/gotoTakeBtn").Offer(() => quest.isComplete ? Readiness.Ready : QuestManager.WayTo(quest));
        Find("Right/vipComplete").Offer(() =>
            (quest.isComplete ? Readiness.Ready : Readiness.FromVip(LowestVip)).Then(Readiness.Holding(_priceOfRing)));
        // Has to come last, because it hides the right half that DrawRing has just shown and
        // clears the cost and VIP texts written above.
        if (AreAllDone) SetBtnState();
    }

    /// <summary>All rings are done, and their reward waits or has been taken.</summary>
    public void SetBtnState()
    {
        // The taken flag is enough on its own, so this also works when questData is null. With
        // neither the flag nor a finished day, the drawing stays as it is.
        bool isTaken = MsgManager.Instance.GetDayTaskWard;
        if (!isTaken && !AreAllDone) return;

        Find("Left/akeyComplete").SetActive(false);
        Find("Left/Claim").SetActive(true);
        Find<RewardButton>("Left/Claim").Show(
            isTaken ? RewardState.Taken : RewardState.Due, static () => Readiness.Not(QuestText.AllRingsClaimed));
        Write("Left/Cost", "");
        Find<Label>("Left/VipTip").Text = "";
        // Fills the bar from the constant, since there may be no quest left to count from.
        if (isTaken) ShowProgress(maxNum, maxNum);
        ShowRightState();
    }

    public void ShowRightState()
    {
        Find("Right").SetActive(false);
        Find("Finished").SetActive(true);
    }

    /// <summary>
    /// The order of the tests matters. Closing and the reward setting need no quest, and the
    /// isComplete test stands before vipComplete and gotoTakeBtn, so those two buttons claim a
    /// finished ring but hasten or lead to an unfinished one.
    /// </summary>
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
        else if (name == "rewardSetting") FlipPremium();
        else if (questData is not { } quest) return;
        else if (name == "akeyComplete") OnOneKey();
        else if (name == "claimAll") Send(Request.ClaimAll, (int?)quest.taskPanel?.npcId ?? quest.modelID);
        else if (quest.isComplete) Claim(quest, name == "vipComplete" ? Request.ClaimPremium : Request.Claim);
        else if (name == "vipComplete") Send(Request.FinishAtOnce, quest.modelID);
        else if (name == "gotoTakeBtn") Leave(quest);
    }

    /// <summary>
    /// The meaning of task depends on the request: the quest's model id for a single ring, the
    /// panel's NPC id (or else the model id) for ClaimAll, and the task type for FinishAll.
    /// </summary>
    private static void Send(Request request, int task) =>
        new ReqFastTaskMessage { type = (int)request, task = task }.Send();

    /// <summary>
    /// Names only the first amount of a price; an empty price gives an empty text.
    /// </summary>
    private static string CostOf(Amount[] price) =>
        price is [var first, ..] ? QuestText.RingCost.Format(first.Count, Helper.GoodsName(first.ItemId)) : "";

    /// <summary>
    /// Stores the preference as hotkey 1 or 0, where PrefersPremium reads it back, and then sends
    /// the hotkeys.
    /// </summary>
    private static void FlipPremium()
    {
        Player.MainPlayer.SetHotKey(HotKetType.DailyQuest, PrefersPremium ? 0 : 1);
        Player.MainPlayer.SendHotKeys();
    }

    private void DrawRing(Quest quest, bool isRing)
    {
        Find("Right").SetActive(true);
        Find("Finished").SetActive(false);
        Find<Label>("Right/Name/Label").Text = quest.name;
        Find<Label>("Right/Story").Text = quest.isComplete ? quest.briefFinish : quest.briefAccept;
        Find<Label>("Right/Objective").Text =
            "[4d3926]" + QuestManager.Instance.ObjectiveText(quest.targetBrief, quest.Conditions, usebtn: true);
        Helper.Instance.ShowCostGoodsUI(Find("Right/Rewards"), quest.m_pQuestPay.mGoods);
        DrawButton("Right/gotoTakeBtn", quest.isComplete ? QuestText.ClaimRing : QuestText.GoThere, quest.isComplete);
        DrawButton("Right/vipComplete", quest.isComplete ? QuestText.ClaimRingDouble : QuestText.FinishAtOnce, quest.isComplete);
        Find("Right/vipComplete").SetActive(isRing);
        // Kept in the field because the offer of vipComplete and the automatic claim read it after
        // this method has returned.
        _priceOfRing = Amount.Of(isRing ? quest.taskPanel?.fastAtNeedCost : null);
        Write("Right/Cost", CostOf(_priceOfRing));
        Find<Label>("Right/Countdown").Text = "";
        // An unfinished ring or a finished day passes 0 seconds, the value that means no automatic
        // claim. The label is emptied first so that no old countdown stays on it.
        AnswerIn(quest.isComplete && !AreAllDone ? ClaimSeconds : 0, ClaimByItself, left =>
            Find<Label>("Right/Countdown").Text = QuestText.ClaimCountdown.Format(left));
        Find("Right/rewardSetting").SetActive(isRing && ClaimSeconds != 0);
        Find<Toggle>("Right/rewardSetting").SetSilently(PrefersPremium);
    }

    private void DrawButton(string path, QuestText caption, bool isGold)
    {
        Find<Sprite>(path).SpriteName = isGold ? "daanniu" : "cmn_bth_01";
        Label label = Find<Label>($"{path}/Label");
        label.Text = caption.Format();
        label.Color = isGold ? DarkBrown : Color.White;
    }

    private void ShowProgress(int done, int all)
    {
        Find<Label>("Left/Progress/Label").Text = $"{done}/{all}";
        // The cast comes before the division, so 5 of 20 gives 0.25 and not 0; a total of 0 gives
        // an empty bar.
        Find<Slider>("Left/Progress").Value = all > 0 ? (float)done / all : 0;
    }

    /// <summary>
    /// Asks first, naming the sum of the counts in _priceOfAll, and sends the request only when
    /// confirmed.
    /// </summary>
    private void OnOneKey() => WindowMessageTips.Confirm(
        QuestText.OneKeyQuestion.Format(_priceOfAll.Sum(static price => price.Count)), static () => Send(Request.FinishAll, (int)TaskType.DAY));

    private void Claim(Quest quest, Request request)
    {
        Send(request, quest.modelID);
        Close();

        QuestManager.Instance.Follow(quest);
        Player.MainPlayer.AiTaskContainer.AwaitsAnswer = true;
        UIManager.Instance.OpenMainWindow();
    }

    private void Leave(Quest quest)
    {
        UIManager.Instance.ClearTheWay();
        QuestManager.Instance.Pursue(quest);
    }

    private void ClaimByItself()
    {
        // The quest is looked at again when the countdown ends, since questData may have been
        // replaced in the meantime.
        if (questData is not { isComplete: true } quest) return;

        // Without enough bound gems the server would ask first, and the rings would stand still.
        bool canPay = _priceOfRing is [var price, ..] && Player.MainPlayer.bindGem >= price.Count;
        // Premium needs both the preference and the gems. With a price of 50 and 40 bound gems,
        // the ordinary claim is sent even if premium is preferred; an empty price also leads to
        // the ordinary claim.
        Claim(quest, PrefersPremium && canPay ? Request.ClaimPremium : Request.Claim);
    }
}
