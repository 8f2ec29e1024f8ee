/*
 * Covers the end of a treasure hunt: the offer to dig, made when the walk arrives, and the
 * server's news of the find. Dig touches the creature whose id the walking order left in
 * TreasureMonID.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const string TreasureIconPlace = "0,220,-500";

    public void SendTreasureTouch(long id) => UIManager.Instance.SendTouchNPC(id, MonsterType.TREASURE);

    [MessageHandler]
    public void ResFinishFindTreasureMessage(ResShowItemMessage msg)
    {
        // Stored before the window opens, because its Open reads the find from here.
        Global.Instance.TreasureGoodsMessage = msg;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIFindTreasure);
        DelegateManager.UpdateFinishFindTreasureMessage?.Invoke(msg);
    }

    private void OfferDigging() =>
        UIManager.Instance.ShowIconTips(
            GlobalConfigTemplateData.GetStr("TresuresIconName"), "c", Dig, UIIconTip.Treasure, TreasureIconPlace);

    private void Dig()
    {
        SendTreasureTouch(Player.MainPlayer.TreasureMonID);
        UIIconTip.Instance?.Close();
    }
}
