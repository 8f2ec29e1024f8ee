using com.proto;

namespace Kel;

/// <summary>
/// A panel or a row of the window of recharge rewards. The clicks that it doesn't take go to what it stands in.
/// </summary>
public abstract class ChargeView : RowController
{
    public override void SetActive(bool active) => Object.SetActive(active);

    /// <summary>Shows a button that stands for an id; its caption is its child "Lb_BtText".</summary>
    /// <param name="otherwise">Why it can't be used; else its caption says so.</param>
    protected static void Offer(SceneObject button, int id, RechargeText caption, bool isUsable = true, Readiness otherwise = default)
    {
        button.SetActive(true);
        button.GetOrAdd<UICommonItem>().SetIndex(id);
        button.SetCaption(caption);
        button.Offer(() => isUsable ? Readiness.Ready : otherwise.Then(Readiness.Not(caption)));
    }

    /// <summary>
    /// The button of a goal is named after what the window is to do with it. A claimed goal has the mark instead.
    /// </summary>
    protected static void ShowGoal(BillingActivityInfo goal, SceneObject button, SceneObject mark, RechargeText claim)
    {
        bool offersClaim = goal.done || (BillingActivityType)goal.type1 is BillingActivityType.MRXH or BillingActivityType.LJXH;
        button.Name = offersClaim ? "Btn_GetAward" : "Btn_GoRecharge";
        button.Get<Sprite>()!.SpriteName = offersClaim ? "btn_jade" : "btn_bronze";
        if (offersClaim) Offer(button, goal.bid, claim, goal.done, Readiness.Not(NotReadyText.NotReached));
        else Offer(button, 0, RechargeText.GoRecharge);

        mark.SetActive(goal is { done: true, receive: true });
        button.SetActive(!mark.ActiveSelf);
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
