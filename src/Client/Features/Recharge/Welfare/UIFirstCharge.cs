/*
 * Shows the tiers of the first charge one by one, with models, rewards and a button to charge or
 * to claim. Show hands the entries to SetInfoList, which picks the tier to begin with; the price
 * and arrow buttons pick another through ShowTier. ShowTier guards the range and sets
 * currentInfoIndex before SetInfo draws, as SetInfo marks the price button by that index. Clicks
 * on charging and claiming go up to the window.
 */
using com.proto;

namespace Kel;

/// <summary>The first charge, one tier at a time.</summary>
public sealed class UIFirstCharge : ChargePanel
{
    private const int Highlights = 2;
    private const int HighlightEffect = 1106;

    private static readonly string[] TierButtons = ["PriceBtn6", "PriceBtn68", "PriceBtn128"];

    private List<BillingActivityInfo> FirstChargeInfoList = [];
    private int currentInfoIndex;

    public override void Show(List<BillingActivityInfo>? activityInfos, BillingActivityInfo? topInfo)
    {
        Open();
        SetInfoList(activityInfos);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The position of the name is the tier, so PriceBtn68 shows index 1. TierButtons has to
        // keep the order of the server's list.
        if (Array.IndexOf(TierButtons, name) is >= 0 and int tier) ShowTier(tier);
        else if (name == "Btn_Previous") ShowTier(currentInfoIndex - 1);
        else if (name == "Btn_Next") ShowTier(currentInfoIndex + 1);
        else base._OnClick(name, obj);
    }

    public void SetInfoList(List<BillingActivityInfo>? tiers)
    {
        if (tiers is null) return;

        FirstChargeInfoList = tiers;
        int due = tiers.FindIndex(tier => tier is { done: true, receive: false });
        // A reward waiting to be claimed comes first, then the first tier not yet reached. If all
        // are reached and claimed, FindIndex gives -1 and Max turns it into tier 0.
        ShowTier(due >= 0 ? due : Math.Max(0, tiers.FindIndex(tier => !tier.done)));
    }

    private void ShowTier(int index)
    {
        // Stops the arrows at both ends, and ignores price buttons for tiers that the server
        // didn't send.
        if (index < 0 || index >= FirstChargeInfoList.Count) return;

        currentInfoIndex = index;
        SetInfo(FirstChargeInfoList[index]);
    }

    private void SetInfo(BillingActivityInfo tier)
    {
        for (int i = 0; i < TierButtons.Length; i++)
            Find($"{TierButtons[i]}/Selected").SetActive(i == currentInfoIndex);
        Find<Picture>("AdInfo/Tex_AdPic").ShowPicture(new PackedParts(tier.describeIcon)[1]);

        PackedParts models = new(tier.modelids, ',');
        PackedParts powers = new(tier.describe);
        ShowModel(models[0], "ModelSpinL/ModelRootL");
        ShowModel(models[1], "ModelSpinR/ModelRootR");
        Find<Label>("FPowerL/lb_power").Text = powers[0];
        Find<Label>("FPowerR/lb_power").Text = powers[1];
        SetAwardList(Known(tier.info1));

        SceneObject recharge = Find("Btn_GoRecharge");
        recharge.SetActive(!tier.done);
        recharge.Get<UICommonItem>()!.SetIndex(tier.billingId);
        Find("Claim").SetActive(tier.done);
        ShowReward(Find<RewardButton>("Claim"), tier.bid, tier.receive ? RewardState.Taken : RewardState.Due);

        // With a goal of 68 and 60 charged, 8 is still missing; at 0 or below the line is hidden.
        float missing = tier.endCondition - tier.condition;
        Find<Label>("Lb_Condition").Text = RechargeText.StillToCharge.Format(missing);
        Find("Lb_Condition").SetActive(missing > 0);
    }

    /// <summary>
    /// An id that isn't a number, such as an absent part, gives a null model.
    /// </summary>
    private void ShowModel(string id, string root) =>
        Find<ModelView>(root).ShowModel(int.TryParse(id, out int model) ? model : null, EModelUIType.EMUIT_RechargeWelfare);

    private void SetAwardList(List<com.proto.RewardInfo> rewards)
    {
        // The first two rewards go to the upper grid with the effect and the rest to the lower one
        // without: five rewards split into 2 and 3.
        Fill("RewardsLis/Grid1", [.. rewards.Take(Highlights)], HighlightEffect);
        Fill("RewardsLis/Grid2", [.. rewards.Skip(Highlights)], effect: 0);

        void Fill(string grid, com.proto.RewardInfo[] part, int effect) => Find<GridLayout>(grid).ShowRows(part, (cell, reward) =>
        {
            cell.Object.Name = $"Item_{reward.goodsid}";
            cell.Find<UIGoodsItem>("Item").SetData(GoodsTemplateData.GetTemplate(reward.goodsid), reward, isShowEffect: false);
            Helper.Instance.SetItemEffect(cell.Find<Widget>("Item/icon"), effect);
        });
    }
}
