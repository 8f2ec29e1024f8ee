/*
 * Sends the battleground requests and passes the server's answers on to the rest of the client.
 * Most handlers only raise a delegate, and nothing happens if no one listens. Those for a found
 * match and for a result first store the message in BattleGroundManager, then open the window that
 * belongs to it.
 */
using com.proto;

namespace Kel;

// A battleground's matching, ready check, hints and result.
public sealed partial class MsgManager
{
    /// <summary>
    /// States handed to SetMatchBattleBtnState by the matching hint.
    /// </summary>
    private const int MatchButtonIdle = 1;
    private const int MatchButtonMatching = 3;
    private const int CancelledByAnother = 1;
    private const int MatchCancelledText = 781129;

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
    public void ResBattleGroundInfoMessage(ResBattleGroundInfoMessage msg) => DelegateManager.OnResBattleGroundBaseInfo?.Invoke(msg);

    [MessageHandler]
    public void ResBattleGroundMappingHintMessage(ResBattleGroundMappingHintMessage msg)
    {
        // A state of true turns matching on and sends the button state 3. A state of false turns
        // it off and sends 1, and only a cancelType of 1 adds the tip.
        DelegateManager.SetBattleMatchingEnable?.Invoke(msg.state);
        if (msg is { state: false, cancelType: CancelledByAnother }) UINormalTips.ShowNormalTip(MatchCancelledText);
        DelegateManager.SetMatchBattleBtnState?.Invoke(msg.state ? MatchButtonMatching : MatchButtonIdle, 0);
    }

    [MessageHandler]
    public void ResBattleGroundMappingMessage(ResBattleGroundMappingMessage msg)
    {
        // Stored first, so that listeners and the ready window can already read the match and its
        // id from the manager.
        BattleGroundManager.Instance.SetMatchData(msg);
        DelegateManager.OnResBattleGroundMappingMessage?.Invoke(msg);
        // A found match ends the search, so the matching display is switched off here without a
        // separate hint.
        DelegateManager.SetBattleMatchingEnable?.Invoke(false);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBattleGroundReady);
    }

    [MessageHandler]
    public void ResBattleGroundPrepareAndCancelMessage(ResBattleGroundPrepareAndCancelMessage msg) =>
        DelegateManager.OnResBattleGroundPrepareAndCancelMessage?.Invoke(msg);

    [MessageHandler]
    public void ResBattleGroundIntegralHintMessage(ResBattleGroundIntegralHintMessage msg)
    {
        // One message serves two audiences: the first gets all of it, the battle report only the
        // ids of attacker and defender.
        DelegateManager.OnResBattleGroundIntegralHintMessage?.Invoke(msg);
        DelegateManager.ShowBattleReportInfo?.Invoke(msg.attackerId, msg.defenderId);
    }

    /// <summary>
    /// Only the arrival counts, not the content. The hint stays on until the result message
    /// switches it off.
    /// </summary>
    [MessageHandler]
    public void ResBattleGroundBeatHintMessage(ResBattleGroundBeatHintMessage msg) => WindowEffectCenter.Instance?.SetBattleBeatHintEnabel(true);

    [MessageHandler]
    public void ResBattleGroundOverInfoHintMessage(ResBattleGroundOverInfoHintMessage msg)
    {
        // Must precede the opening, so that the window can find the result in ClearingInfo.
        BattleGroundManager.Instance.SetClearingInfo(msg);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBattleGroundClearing);
        WindowEffectCenter.Instance?.SetBattleBeatHintEnabel(false);
    }

    [MessageHandler]
    public void ResBattleGroundGetRewardsMessage(ResBattleGroundGetRewardsMessage msg) => DelegateManager.OnResBattleGroundGetRewardsMessage?.Invoke(msg);

    [MessageHandler]
    public void ResBattleGroundMappingTimeHintMessage(ResBattleGroundMappingTimeHintMessage msg) =>
        DelegateManager.OnResBattleGroundMappingTimeHintMessage?.Invoke(msg);
}
