/*
 * Keeps the welfare rewards by type, the activity ids and the Singed entries that messages bring,
 * and tells the interface of changes. ResActivityMessage hands its rewards to StoreRewards, which
 * replaces or merges them and invokes the DelegateManager callbacks. ResReSignMessage has the
 * player confirm a price before the request goes out.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    /// <summary>By type of event.</summary>
    public readonly Dictionary<int, ResIndexRewardMessage> rewardsList = [];

    public readonly List<int> ActivityIDs = [];
    public readonly List<Singed> Singed = [];

    [MessageHandler]
    public void ResActivityMessage(ResIndexRewardMessage msg)
    {
        Log.Error($"收到运营活动消息类型：{msg.type}显示条目：{msg.indexRewards.Count}  是否是更新：{msg.update}");
        // An empty menu list means no change here: the known ids stay.
        if (msg.menus.Count > 0)
        {
            ActivityIDs.Clear();
            ActivityIDs.AddRange(msg.menus);
        }

        // Type 0 stores no rewards; such a message can still bring menus.
        if (msg.type != 0) StoreRewards(msg);
        WindowMain.Instance?.uiTopRight?.UpdateButtons();
        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void ResSingedDataMessage(ResSingedDataMessage msg)
    {
        Singed.Clear();
        Singed.AddRange(msg.singed);
        UIMetallurgy.Instance?.UpdateUI();
        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void ResReSignMessage(ResIndexRewardConfirmMessage msg)
    {
        Log.Error("收到补签消耗提示消息");
        Log.Error($"本次补签收到的消耗数量:   {msg.cost}");

        // Nobody can agree to a price that isn't named.
        if (msg.cost.Split(':') is not [_, var price, ..]) return;

        // A cost of "3:50" gives the price 50, and further parts are ignored. The request is sent
        // only from the callback, with confirm set and the message's own index.
        WindowMessageTips.Confirm(
            WelfareText.MakeUpQuestion.Format(price),
            () => IndexRewards.Send(UIWelfare.ActivityType.EverDaySignAC, WelfareAct.MakeUp, msg.index, confirm: true));
    }

    private void StoreRewards(ResIndexRewardMessage msg)
    {
        // Merging needs something to merge into, so an update for a type not stored yet is kept
        // whole, like a full list.
        if (!msg.update || !rewardsList.TryGetValue(msg.type, out ResIndexRewardMessage? stored))
        {
            rewardsList[msg.type] = msg;
            DelegateManager.UpdateUIWelfare?.Invoke(msg.type, msg.menus);
            return;
        }

        foreach (IndexReward reward in msg.indexRewards)
        {
            // Entries are matched by their index value, not by their position in the list.
            int known = stored.indexRewards.FindIndex(entry => entry.index == reward.index);
            if (known >= 0)
            {
                // Replaced in place, so the order stays and refreshing the one item is enough.
                stored.indexRewards[known] = reward;
                DelegateManager.UpdateUIWelfareItem?.Invoke(reward);
            }
            else
            {
                // A new entry changes the list itself, so the whole type is refreshed, once for
                // each entry added.
                stored.indexRewards.Add(reward);
                DelegateManager.UpdateUIWelfare?.Invoke(msg.type, msg.menus);
            }
        }
    }

    /// <summary>
    /// With the stored types gone, the next message of a type is kept whole even if it is marked as
    /// an update.
    /// </summary>
    [Clears]
    private void ForgetWelfare()
    {
        rewardsList.Clear();
        ActivityIDs.Clear();
        Singed.Clear();
    }
}
