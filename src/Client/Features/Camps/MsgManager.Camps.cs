using com.proto;

namespace Kel;

// The choice of a camp, and the scores of the camps' battle.
public sealed partial class MsgManager
{
    /// <param name="type">0 asks for the offer, 1 joins the chosen camp, 2 the proposed one.</param>
    public void SendFactionChoiceMessage(int type, int factionid) => new ReqFactionChoiceMessage { type = type, faction = factionid }.Send();

    [MessageHandler]
    public void ResFactionChoiceMessage(ResFactionChoiceMessage msg) => DelegateManager.UpdateResFactionChoiceMessage?.Invoke(msg);

    [MessageHandler]
    public void ResFactionResultMessage(ResFactionResultMessage msg)
    {
        if (!msg.result) return;

        if (Player.MainPlayer.FactionID == FactionManager.Dawn) GuildText.JoinedDawn.Toast();
        if (Player.MainPlayer.FactionID == FactionManager.Dusk) GuildText.JoinedDusk.Toast();
    }

    // LATER(battles): OnResFactionBattleInfoMessage keeps it in UICampBattleScore.BattleIntegralMessage and opens uiBottomRight.CampBattleScorePanel; without the panel it tries once more after 1 s
    // LATER(battles): OnResFactionBattleIntegralMessage and OnResFactionBattleMeIntegralMessage open that panel if it is hidden and hand it the message; without the panel they drop it

    [MessageHandler]
    public void OnResFactionBattleOverMessage(ResFactionBattleOverMessage msg)
    {
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UICampBattleClearing, msg);
        // LATER(battles): close uiBottomRight.CampBattleScorePanel
    }
}
