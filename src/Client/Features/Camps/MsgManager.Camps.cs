/*
 * Sends the camp choice and routes the server's camp messages to the delegate, to toasts and to
 * the score panel of the main window. The battle info opens the panel, score messages update it,
 * and the end of the battle or leaving the map closes it. The main window may be missing, so the
 * panel is looked up at each use.
 */
using com.proto;

namespace Kel;

// The choice of a camp, and the scores of the camps' battle.
public sealed partial class MsgManager
{
    private const float CampScoreRetrySeconds = 1;

    private static UICampBattleScore? CampScorePanel => WindowMain.Instance?.uiBottomRight?.CampBattleScorePanel;

    /// <param name="type">0 asks for the offer, 1 joins the chosen camp, 2 the proposed one.</param>
    public void SendFactionChoiceMessage(int type, int factionid) =>
        new ReqFactionChoiceMessage { type = type, faction = factionid }.Send();

    [On]
    private void CloseCampScores(MapLeaving _)
    {
        // A delayed opening that is still pending would otherwise bring up the panel on the next
        // map.
        CancelTimer(nameof(OpenCampScorePanel));
        CampScorePanel?.Close();
    }

    [MessageHandler]
    public void ResFactionChoiceMessage(ResFactionChoiceMessage msg) =>
        DelegateManager.UpdateResFactionChoiceMessage?.Invoke(msg);

    [MessageHandler]
    public void ResFactionResultMessage(ResFactionResultMessage msg)
    {
        if (!msg.result) return;

        // The camp is read from the player, not from the answer, so the toast relies on FactionID
        // already being set.
        if (Player.MainPlayer.FactionID == FactionManager.Dawn) GuildText.JoinedDawn.Toast();
        if (Player.MainPlayer.FactionID == FactionManager.Dusk) GuildText.JoinedDusk.Toast();
    }

    [MessageHandler]
    public void OnResFactionBattleInfoMessage(ResFactionBattleInfoMessage msg)
    {
        // Stored before the panel opens, because its Open fills the scores and the time from here.
        // It also keeps the data for the delayed try when there is no panel yet.
        UICampBattleScore.BattleIntegralMessage = msg;
        if (CampScorePanel is { } panel) panel.Open();
        else StartTimer(nameof(OpenCampScorePanel), OpenCampScorePanel, CampScoreRetrySeconds);
    }

    [MessageHandler]
    public void OnResFactionBattleIntegralMessage(ResFactionBattleIntegralMessage msg) =>
        ShownCampScorePanel()?.OnResFactionBattleIntegralMessage(msg);

    [MessageHandler]
    public void OnResFactionBattleMeIntegralMessage(ResFactionBattleMeIntegralMessage msg) =>
        ShownCampScorePanel()?.OnResFactionBattleMeIntegralMessage(msg);

    [MessageHandler]
    public void OnResFactionBattleOverMessage(ResFactionBattleOverMessage msg)
    {
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UICampBattleClearing, msg);
        CampScorePanel?.Close();
        OpenBattleFields.StopFighting();
    }

    private static void OpenCampScorePanel() => CampScorePanel?.Open();

    private static UICampBattleScore? ShownCampScorePanel()
    {
        // A hidden panel is opened before it gets the new score: Open writes the stored starting
        // scores, which would overwrite newer ones if it came later.
        if (CampScorePanel is { } panel && !panel.Object.IsActiveSelf()) panel.Open();
        return CampScorePanel;
    }
}
