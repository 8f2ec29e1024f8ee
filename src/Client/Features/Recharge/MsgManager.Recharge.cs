/*
 * Keeps the teleport count the server sends in GameObjectManager, and reports a completed recharge
 * order to the SDK where there is one.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    [MessageHandler]
    public void OnResViptransmitMessage(ResViptransmitMessage msg) =>
        GameObjectManager.Instance.VipTranTimes = msg.times;

    [MessageHandler]
    public void OnResSuccessOrdersMessage(ResSuccessOrdersMessage msg)
    {
        if (!AllSDKManager.Instance.Exists()) return;

        AllSDKManager.Instance.SubmitData(
            SubmitType.ChargeSuccess,
            new SubmitDataInfo { myPlayer = Player.MainPlayer, rechargeOrderId = msg.orderId, currencyAmount = msg.money });
    }
}
