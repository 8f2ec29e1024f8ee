/*
 * Keeps the client's store of achievement chains, which server messages fill and the achievement
 * windows read. Both handlers store what has come before they call the delegates, so that
 * listeners draw from the new state. The type comes from the chain's template row, not from the
 * message.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int AnnouncedAchievement = 1;

    /// <summary>By type, then by chain.</summary>
    public readonly OrderedDictionary<int, OrderedDictionary<int, ServerAchievementInfo>> AchievementInfoDic = [];

    public int completeAchCount;

    [MessageHandler]
    public void ResAchsMessage(ResAchsMessage msg)
    {
        completeAchCount = msg.finishAchiNum;
        foreach (AchInfo chain in msg.achs) StoreAchievement(chain);
        DelegateManager.UpdateAchieveList?.Invoke(msg.type);
        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void ResAchChangeMessage(ResAchChangeMessage msg)
    {
        completeAchCount = msg.finishAchiNum;
        // A chain without a template row is neither stored nor announced, though the count above
        // has been taken over.
        if (msg.ach is not { } chain || StoreAchievement(chain) is not { } record) return;

        DelegateManager.UpdateAchieveInfo?.Invoke(record);
        DelegateManager.UpdateAchieveList?.Invoke(record.achiveData.q_type);
        if (chain.popType == AnnouncedAchievement) DelegateManager.AchiveReachInform?.Invoke(record);
    }

    public void AddAchievementInfo(ServerAchievementInfo info, int type)
    {
        // TryAdd leaves the chains of a known type alone; the indexer then replaces the chain's
        // record or appends it.
        AchievementInfoDic.TryAdd(type, []);
        AchievementInfoDic[type][info.subType] = info;
    }

    private ServerAchievementInfo? StoreAchievement(AchInfo chain)
    {
        if (AchievementTemplateData.FindTemplate(chain.modelId) is not { } row) return null;

        var record = new ServerAchievementInfo(chain, row);
        AddAchievementInfo(record, row.q_type);
        return record;
    }

    [Clears]
    private void ForgetAchievements()
    {
        AchievementInfoDic.Clear();
        completeAchCount = 0;
    }
}
