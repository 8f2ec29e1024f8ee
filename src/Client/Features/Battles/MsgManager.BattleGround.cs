/*
 * Sends the player's battleground requests and handles the server's messages about matching, the
 * ready check, hints and results. Handlers store what later windows need in BattleGroundManager
 * first, then tell the listeners through DelegateManager or open a window. UIBattleGroundReady
 * reads the match and the answers from that store, so the match must be there before it opens. The
 * methods marked On run when the map changes: they close old results, reset the overlay outside
 * instances and offer the next match.
 */
using com.proto;

namespace Kel;

// A battleground's matching, ready check, hints and result.
public sealed partial class MsgManager
{
    private const int CancelledByAnother = 1;
    private const int PunishmentHint = 2;

    public void ReqBattleGroundInfo() => new ReqBattleGroundInfoMessage().Send();

    /// <param name="mappingState">1 starts matching, 2 cancels it.</param>
    public void ReqBattleGroundMappingMessage(int modelID, int mappingState) =>
        new ReqBattleGroundMappingMessage { battleGroundModelId = modelID, mappingState = mappingState }.Send();

    /// <param name="prepareAndCancel">1 ready, 2 cancel.</param>
    public void ReqBattleGroundPrepareAndCancelMessage(int prepareAndCancel, long battleGroundId)
    {
        new ReqBattleGroundPrepareAndCancelMessage { prepareAndCancel = prepareAndCancel, battleGroundId = battleGroundId }.Send();
        Log.Info("--------------------发送战场准备消息了");
    }

    public void ReqBattleGroundGetRewardsMessage(int sessionNum, int battleGroundModelId) =>
        new ReqBattleGroundGetRewardsMessage { sessionNum = sessionNum, battleGroundModelId = battleGroundModelId }.Send();

    [MessageHandler]
    public void ResBattleGroundInfoMessage(ResBattleGroundInfoMessage msg) =>
        DelegateManager.OnResBattleGroundBaseInfo?.Invoke(msg);

    [MessageHandler]
    public void ResBattleGroundMappingHintMessage(ResBattleGroundMappingHintMessage msg)
    {
        DelegateManager.SetBattleMatchingEnable?.Invoke(msg.state);
        // A toast appears only for a cancelled match with cancelType 1; with any other type the
        // button just goes back to Join.
        if (msg is { state: false, cancelType: CancelledByAnother }) BattleUiText.MatchCancelled.Toast();
        DelegateManager.SetMatchBattleBtnState?.Invoke((int)(msg.state ? MatchButtonState.Matching : MatchButtonState.Join), 0);

        // The check has ended while the connection was lost. One that was seen to be declined closes by itself.
        if (!msg.state && !BattleGroundManager.Instance.IsDeclined)
            UIManager.Instance.CloseWindow(UI_ID_ENUM.UIBattleGroundReady);
    }

    [MessageHandler]
    public void ResBattleGroundMappingMessage(ResBattleGroundMappingMessage msg)
    {
        // Stored before the window opens, because UIBattleGroundReady.SetInfo gives up when there
        // is no match data and takes the title from BattleType.
        BattleGroundManager.Instance.SetMatchData(msg);

        // The player may have looked at another kind while it waited.
        if (msg.battleGroundModelId != 0) BattleGroundManager.Instance.BattleType = msg.battleGroundModelId;
        DelegateManager.OnResBattleGroundMappingMessage?.Invoke(msg);
        DelegateManager.SetBattleMatchingEnable?.Invoke(false);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBattleGroundReady);
    }

    [MessageHandler]
    public void ResBattleGroundPrepareAndCancelMessage(ResBattleGroundPrepareAndCancelMessage msg)
    {
        // Kept as well as announced: a window that is still loading misses the event and replays
        // this list in SetInfo.
        BattleGroundManager.Instance.Answers.Add(msg);
        DelegateManager.OnResBattleGroundPrepareAndCancelMessage?.Invoke(msg);
    }

    [MessageHandler]
    public void ResBattleGroundIntegralHintMessage(ResBattleGroundIntegralHintMessage msg)
    {
        DelegateManager.OnResBattleGroundIntegralHintMessage?.Invoke(msg);
        DelegateManager.ShowBattleReportInfo?.Invoke(msg.attackerId, msg.defenderId);
    }

    [MessageHandler]
    public void ResBattleGroundBeatHintMessage(ResBattleGroundBeatHintMessage msg) =>
        WindowEffectCenter.Instance?.SetBattleBeatHintEnabel(true);

    [MessageHandler]
    public void ResBattleGroundOverInfoHintMessage(ResBattleGroundOverInfoHintMessage msg)
    {
        BattleGroundManager.Instance.SetClearingInfo(msg);
        Player.MainPlayer.AiTaskContainer.StopAllAI();
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBattleGroundClearing);
        // Lowers the hint that ResBattleGroundBeatHintMessage raised. LeaveBattleBehind does so
        // again on an ordinary map, which also covers a battle left without a result.
        WindowEffectCenter.Instance?.SetBattleBeatHintEnabel(false);
    }

    [MessageHandler]
    public void ResBattleGroundGetRewardsMessage(ResBattleGroundGetRewardsMessage msg) =>
        DelegateManager.OnResBattleGroundGetRewardsMessage?.Invoke(msg);

    [MessageHandler]
    public void ResBattleGroundMappingTimeHintMessage(ResBattleGroundMappingTimeHintMessage msg)
    {
        // Milliseconds to whole seconds, rounded down, so 90500 is kept as 90. UIBattleGroundReady
        // names this value when it asks before a decline; hints of other types leave it as it was.
        if (msg.type == PunishmentHint) BattleGroundManager.Instance.PunishmentTimes = (int)(msg.punishmentTime / 1000);
        DelegateManager.OnResBattleGroundMappingTimeHintMessage?.Invoke(msg);
    }

    /// <summary>After a duel, "again" leads back to the ladder's page.</summary>
    [On(Order.First)]
    private static void ReturnToLadder(MapShown _)
    {
        // isAgain is taken back before the page opens, so the next map shown doesn't lead there
        // again.
        if (UIDungeonFinish.Instance is not { isAgain: true } result) return;

        // Opening forgets the opponent that was chosen.
        result.isAgain = false;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBattleArenaInfo, [UIBattleArenaInfo.Instance?.battle]);
    }

    /// <summary>The last result is out of date.</summary>
    [On]
    private static void CloseBattleWindows(MapEntered entered)
    {
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIBattleGroundClearing);
        // The match is kept while a ready check is open or loading, since that window still reads
        // it, and also on entering an instance.
        if (!entered.IsInstance && !UIManager.Instance.IsOpenOrLoading(UI_ID_ENUM.UIBattleGroundReady)) BattleGroundManager.Instance.ForgetMatch();
    }

    [On]
    private static void EndBattleStart(MapLeaving _) => WindowEffectCenter.Instance?.EndBattleStart();

    [On(Order.Late, 1)]
    private static void LeaveBattleBehind(MapEntered entered)
    {
        if (entered.IsInstance) return;

        Player.MainPlayer.UpdateHeadUI("", Hud_Type.HEAD_BLOODBAR, 1, bshow: false);
        TopRight?.SetBattleScorePanle(false);
        // The blood bar and the score panel are dealt with even when there is no overlay.
        if (WindowEffectCenter.Instance is not { } overlay) return;

        overlay.SetBattleBeatHintEnabel(false);
        overlay.HideBattleReportInfo();
        overlay.ShowExitDungeonTime(0);
        overlay.ShowFinishCountDown(0);
    }

    [On(Order.Late, 2)]
    private void OfferNextMatch(MapEntered entered)
    {
        BattleGroundManager battle = BattleGroundManager.Instance;
        if (entered.IsInstance || !battle.IsRemindNextFight) return;

        // Taken back before asking, so one reminder brings one question, whatever the answer.
        battle.IsRemindNextFight = false;
        // BattleType is read when the player confirms, not when the question appears, so a kind
        // chosen in between is the one that is joined.
        WindowMessageTips.Confirm(
            BattleUiText.AskNextMatch.Format(),
            () => ReqBattleGroundMappingMessage(battle.BattleType, UIBattleGroundInfo.Joins),
            BattleUiText.NextMatch.Format());
    }
}
