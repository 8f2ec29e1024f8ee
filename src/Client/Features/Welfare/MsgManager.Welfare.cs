/*
 * Sends the requests for welfare rewards and for resource recovery. A request for indexed rewards
 * also shows the wait window for ListWaitSeconds, and one such request goes out when the world is
 * entered.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const int FirstRewardList = 60;
    private const int ListRewards = 1;

    /// <summary>Asks for the whole list, by naming no entry as known.</summary>
    public void ReqResourceRecoveryListMessage() => new ReqResourceRecoveryListMessage().Send();

    public void ReqRecoveryResourceMessage(int id, bool recoveryAll) =>
        new ReqRecoveryResourceMessage { id = id, recoveryAll = recoveryAll }.Send();

    public void ReqIndexRewardMessage(int type, int act, int index, int needMenus, int oprateID)
    {
        // needMenus comes in as a number and goes out as a flag: 0 is false, anything else true.
        new ReqIndexRewardMessage { type = type, act = act, index = index, needMenus = needMenus != 0, operateId = oprateID }.Send();
        Log.Info($"请求类型:{type}");
        WindowWaitServer.ShowWaitUI(ListWaitSeconds);
    }

    [On(Order.Early, 1)]
    private void AskForRewards(WorldEntered _) =>
        ReqIndexRewardMessage(FirstRewardList, ListRewards, index: 0, needMenus: 0, oprateID: 0);
}
