/*
 * Keeps the activity records and the day's liveness rewards as the server reports them, and tells
 * the windows through DelegateManager when either changes. A list message is taken apart entry by
 * entry into additions and updates; the first liveness message is kept whole and later ones are
 * merged into it. The windows read both stores directly, so the data must be stored before a
 * delegate is invoked. ForgetActivities empties both stores.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    /// <summary>By type, then by id.</summary>
    public readonly Dictionary<int, Dictionary<int, ActivityInfo>> activeList = [];

    public ResActivityActiveMessage livenessAwardMsg = new();

    public ActivityInfo? FindActivity(int id)
    {
        // The type isn't known here, so the lists of all types are searched and the first hit is
        // returned.
        foreach (Dictionary<int, ActivityInfo> list in activeList.Values)
        {
            if (list.TryGetValue(id, out ActivityInfo? activity)) return activity;
        }

        return null;
    }

    /// <summary>The player may take part in the activity, and it runs or is about to.</summary>
    public bool GetActiveIsOpen(int activeDataId, int type) =>
        activeList.GetValueOrDefault(type)?.GetValueOrDefault(activeDataId) is { } activity
        && Player.MainPlayer.Level >= activity.level
        && (Helper.IsMeetLimitTimeNow(activity.timeLimit, out _, out _)
            || Helper.IsMeetLimitTimeNow(activity.timeLimit, out _, out _, true));

    [MessageHandler]
    public void ResActivityListByTypeMessage(ResActivityListByTypeMessage msg)
    {
        foreach (ActivityInfo info in msg.activityInfos)
        {
            if (info.update) UpdateActiveItem(info);
            else AddActiveItem(info);
        }

        DelegateManager.UpdateActivityList?.Invoke();
        WindowWaitServer.HideWaitUI();
    }

    public void AddActiveItem(ActivityInfo info)
    {
        if (ActivityTemplateData.GetShowState(info.modelID)) activeList.GetOrCreate(info.type)[info.modelID] = info;
    }

    public void UpdateActiveItem(ActivityInfo info)
    {
        // A known record is changed in place, so rows and windows that hold it see the new values.
        // Only these three fields are taken over; the level, for one, stays as first received.
        if (activeList.GetValueOrDefault(info.type)?.GetValueOrDefault(info.modelID) is { } stored)
        {
            stored.timeLimit = info.timeLimit;
            stored.count = info.count;
            stored.active = info.active;
            return;
        }

        Log.Error("更新的活动客户端没有数据！");
        activeList.GetOrCreate(info.type)[info.modelID] = info;
    }

    [MessageHandler]
    public void ResActivityActiveMessage(ResActivityActiveMessage msg)
    {
        // An empty reward list means that nothing has been stored yet, so the message itself
        // becomes the store.
        if (livenessAwardMsg.activityRewards.Count == 0) livenessAwardMsg = msg;
        else MergeLiveness(msg);
        DelegateManager.UpdateLivenessAward?.Invoke(livenessAwardMsg);
    }

    private void MergeLiveness(ResActivityActiveMessage msg)
    {
        livenessAwardMsg.curActive = msg.curActive;
        List<ActivityRewards> stored = livenessAwardMsg.activityRewards;
        foreach (ActivityRewards tier in msg.activityRewards)
        {
            // A tier with a new threshold is appended, and one with a known threshold replaces the
            // stored entry. With 20 and 50 stored, a message with 50 and 80 leaves 20 alone,
            // replaces 50 and adds 80.
            if (!stored.Exists(known => known.active == tier.active)) stored.Add(tier);
            for (int i = 0; i < stored.Count; i++)
            {
                if (stored[i].active == tier.active) stored[i] = tier;
            }
        }
    }

    [Clears]
    private void ForgetActivities()
    {
        activeList.Clear();
        // The empty reward list makes the next message be taken whole instead of merged.
        livenessAwardMsg = new();
    }
}
