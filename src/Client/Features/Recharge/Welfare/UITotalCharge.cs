/*
 * Fills a page of recharge goals. Show opens the page, then sets the head from one activity and
 * the grid from a list of them, and each grid row hands its goal to a UITotalChargeItem. Head and
 * rows both take their wording from the activity's packed describe text and leave the claim and
 * recharge buttons to ShowGoal. A row also shows the goal's rewards in a grid of its own.
 */
using com.proto;

namespace Kel;

/// <summary>A page of goals for charging or spending, below a head with a button of its own.</summary>
public sealed class UITotalCharge : ChargePanel
{
    /// <summary>
    /// TexTopBg is not among these, so the background stays when there is no head.
    /// </summary>
    private static readonly string[] HeadParts =
    [
        "TopInfo/Lb_tips", "TopInfo/Lb_rate", "TopInfo/Lb_time", "TopInfo/TexTopAd", "TopInfo/GetButton", "TopInfo/Btn_GoRecharge",
    ];

    private GridLayout Grid => field ??= Find<GridLayout>("ScrollView/Grid");

    public override void Show(List<BillingActivityInfo>? activityInfos, BillingActivityInfo? topInfo)
    {
        Open();
        SetTopInfo(topInfo);
        SetItemList(activityInfos);
    }

    public void SetTopInfo(BillingActivityInfo? head)
    {
        foreach (string part in HeadParts) Find(part).SetActive(head is not null);
        if (head is null) return;

        PackedParts texts = new(head.describe);
        PackedParts pictures = new(head.describeIcon);
        // An empty first name leaves the background texture as it is.
        if (pictures[0] != "")
            Helper.SetTexture(Find<Picture>("TopInfo/TexTopBg"), pictures[0], isMakePixelPerfect: false);
        Find<Picture>("TopInfo/TexTopAd").ShowPicture(pictures[1]);
        Find<Label>("TopInfo/Lb_tips").Text = texts[0];
        Find<Label>("TopInfo/Lb_rate").Text = texts.Format(1, head.condition);
        // An end time of 0 or -1 means that no closing time is shown.
        Find<Label>("TopInfo/Lb_time").Text = head.endTime is 0 or -1 ? ""
            : RechargeText.ClosesIn.Format(Helper.Instance.SetLastTimeShowFormat(Helper.SecondsUntil(head.endTime)));
        ShowGoal(head, Find<RewardButton>("TopInfo/GetButton"), Find("TopInfo/Btn_GoRecharge"));
    }

    public void SetItemList(List<BillingActivityInfo>? goals)
    {
        // Lower receive values come first, and goals with the same value go from the smallest
        // endCondition up. A null list gives an empty grid.
        Grid.ShowRows(
            [.. (goals ?? []).OrderBy(goal => goal.receive).ThenBy(goal => goal.endCondition)],
            static (UICommonItem row, BillingActivityInfo goal) =>
            {
                row.SetIndex(goal.bid);
                row.Get<UITotalChargeItem>()!.SetItemInfo(goal);
            });
        Grid.ScrollToStart();
    }
}

public sealed class UITotalChargeItem : ChargeView
{
    public void SetItemInfo(BillingActivityInfo goal)
    {
        TryInit();
        var texts = new PackedParts(goal.describe);
        Find<Label>("Lb_tips").Text = texts.Format(0, goal.endCondition);
        Find<Label>("Lb_Rate").Text = texts.Format(1, goal.condition, goal.endCondition);
        SetGoodsList(goal.info1);
        ShowGoal(goal, Find<RewardButton>("GetButton"), Find("Btn_GoRecharge"));
    }

    public void SetGoodsList(List<com.proto.RewardInfo> rewards) => Find<GridLayout>("GoodsGrid").ShowRows(Known(rewards),
        static (cell, reward) => cell.Get<UIGoodsItem>()!.SetData(GoodsTemplateData.GetTemplate(reward.goodsid), reward));
}
