using com.proto;
using ActivityType = Kel.UIWelfare.ActivityType;

namespace Kel;

internal enum RewardAct
{
    List = 1,
    Claim = 2,
    AfterClaim = 3,
    Sign = 4,
    MakeUp = 5,
    Exchange = 6,
}

/// <summary>From 0 on a reward is not yet reached.</summary>
internal static class RewardStatus
{
    public const int Ahead = 0, Taken = -1, TakenLate = -2, Due = -3, Missed = -4;
}

/// <summary>The numbered rewards that the server keeps for each type of welfare.</summary>
internal static class IndexRewards
{
    public static ResIndexRewardMessage? Stored(ActivityType type) => GameObjectManager.Instance.rewardsList.GetValueOrDefault((int)type);

    /// <summary>The stored list itself, so that a replaced record is seen at once.</summary>
    public static List<IndexReward> Of(ActivityType type) => Stored(type)?.indexRewards ?? [];

    /// <summary>Asks behind the wait window.</summary>
    public static void Ask(ActivityType type, RewardAct act, int index = 0, int operateId = 0) =>
        MsgManager.Instance.ReqIndexRewardMessage((int)type, (int)act, index, needMenus: 0, operateId);

    public static void Send(ActivityType type, RewardAct act, int index, bool confirm = false) =>
        new ReqIndexRewardMessage { type = (int)type, act = (int)act, index = index, confirm = confirm }.Send();

    public static bool IsTaken(this IndexReward reward) => reward.status is RewardStatus.Taken or RewardStatus.TakenLate;

    public static bool CanBeTaken(this IndexReward reward) => reward.status < RewardStatus.TakenLate;

    public static List<PayGood> Goods(this IndexReward reward) => PayGood.GetPayGoodNew(reward.rewards);
}
