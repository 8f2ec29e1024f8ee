using com.proto;

namespace Kel;

/// <summary>
/// A panel or a row of the window of recharge rewards. The clicks that it doesn't take go to what it stands in.
/// </summary>
public abstract class ChargeView : RowController
{
    public override void SetActive(bool active) => Object.SetActive(active);

    /// <summary>A goal that only charging leads to shows the way there.</summary>
    protected static void ShowGoal(BillingActivityInfo goal, RewardButton claim, SceneObject recharge)
    {
        bool isForSpending = (BillingActivityType)goal.type1 is BillingActivityType.MRXH or BillingActivityType.LJXH;
        recharge.SetActive(!goal.done && !isForSpending);
        claim.Object.SetActive(!recharge.ActiveSelf);
        ShowReward(claim, goal.bid, !goal.done ? RewardState.Ahead : goal.receive ? RewardState.Taken : RewardState.Due);
    }

    /// <param name="id">Told by the button's clicks.</param>
    protected static void ShowReward(RewardButton claim, int id, RewardState state, Func<Readiness>? awaited = null)
    {
        claim.Object.GetBelow<HitArea>(includeInactive: true)!.Object.GetOrAdd<UICommonItem>().SetIndex(id);
        claim.Show(state, awaited);
    }

    protected static List<com.proto.RewardInfo> Known(List<com.proto.RewardInfo> rewards) =>
        rewards.FindAll(static reward => GoodsTemplateData.HasTemplate(reward.goodsid));
}

/// <summary>A page of the window of recharge rewards.</summary>
public abstract class ChargePanel : ChargeView
{
    /// <param name="topInfo">The head record of its group.</param>
    public abstract void Show(List<BillingActivityInfo>? activityInfos, BillingActivityInfo? topInfo);
}
