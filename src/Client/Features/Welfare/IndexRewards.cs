using com.proto;
using ActivityType = Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>The numbered rewards that the server keeps for each type of welfare.</summary>
internal static class IndexRewards
{
    public static ResIndexRewardMessage? Stored(ActivityType type) =>
        GameObjectManager.Instance.rewardsList.GetValueOrDefault((int)type);

    /// <summary>The stored list itself, so that a replaced record is seen at once.</summary>
    public static List<IndexReward> Of(ActivityType type) => Stored(type)?.indexRewards ?? [];

    /// <summary>Asks behind the wait window.</summary>
    public static void Ask(ActivityType type, WelfareAct act, int index = 0, int operateId = 0) =>
        MsgManager.Instance.ReqIndexRewardMessage((int)type, (int)act, index, needMenus: 0, operateId);

    public static void Send(ActivityType type, WelfareAct act, int index, bool confirm = false) =>
        new ReqIndexRewardMessage { type = (int)type, act = (int)act, index = index, confirm = confirm }.Send();

    public static RewardState State(this IndexReward reward) => (RewardState)reward.status;

    /// <summary>A missed day of the sign-in has to be paid for. What else is late can simply be claimed.</summary>
    public static RewardState ForClaim(this RewardState state) => state == RewardState.Missed ? RewardState.Due : state;

    public static bool IsTaken(this IndexReward reward) => reward.State() is RewardState.Taken or RewardState.TakenLate;

    public static bool CanBeTaken(this IndexReward reward) => reward.State() < RewardState.TakenLate;

    public static List<PayGood> Goods(this IndexReward reward) => PayGood.GetPayGoodNew(reward.rewards);
}
