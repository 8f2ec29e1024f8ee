/*
 * Sends the requests for an activity list and for a liveness reward, and opens a window when the
 * server reports on the guild's boss.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void ReqActivityListByTypeMessage(int type)
    {
        var request = new ReqActivityListByTypeMessage { type = type };
        // The ids already held for this type go along; a type without a list sends none.
        request.cacheIDs.AddRange(Registry.activeList.GetValueOrDefault(type)?.Values.Select(activity => activity.modelID) ?? []);
        request.Send();
        Log.Info($"发送活动列表请求：{type}");
        // The wait ends when GameObjectManager handles the list, or when an open UIActivityNew is
        // closed.
        WindowWaitServer.ShowWaitUI(ListWaitSeconds);
    }

    /// <param name="type">The liveness at which the chest opens.</param>
    public void ReqGetActivityRewardMessage(int type)
    {
        new ReqGetActivityRewardMessage { index = type }.Send();
        Log.Info($"发送活动奖励请求：{type}");
    }

    [MessageHandler]
    public void ResUnionBossBtnMessage(ResUnionBossBtnMessage msg) =>
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ActivityNewTip, msg.isOpen, msg.monsterId);
}
