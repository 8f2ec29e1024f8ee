/*
 * Takes the server's roll messages. A push turns each record into a queued offer and then shows
 * the roll window, which takes offers from that queue as its entries fall free. Roll values go on
 * to the chat, and the end of a roll is passed to the listeners of RollEndDelegate.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    [MessageHandler]
    public void OnRespushRollMessage(ResPushRollsMessage msg)
    {
        Log.Error("服务器通知显示ROll界面");
        if (!GoodsManager.HasRole) return;

        // Setting rollsRefTime also fills maxRefTime, from which UIRollNew restarts the countdown
        // when the offer is shown.
        foreach (ItemAttribute record in msg.equip)
            DataManager.Instance.rollGoodsQunue.Enqueue(
                new RollGoodsInfo { rollsID = msg.rollsID, good = Goods.From(record), rollsRefTime = msg.countDown });

        UIManager.Instance.ShowRollUI();
    }

    /// <summary>The offers belong to the map that is being left. After a reconnect the server makes them again.</summary>
    [On]
    private static void EndRolls(MapLeaving _) => UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_Roll);

    [MessageHandler]
    public void ResRollvalueMessage(ResRollvalueMessage msg)
    {
        if (GoodsManager.HasRole) ChatManagerNew.Instance.SetNewsForRoll(msg);
    }

    [MessageHandler]
    public void ResRollOverMessage(ResRollOverMessage msg)
    {
        Log.Error($"服务器通知Roll点结束:{msg.rollOver}");
        if (!msg.rollOver) return;

        // Listeners run while isRoll still holds its old value.
        DelegateManager.RollEndDelegate?.Invoke();
        Global.Instance.isRoll = false;
    }
}
