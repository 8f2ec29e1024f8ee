using com.proto;

namespace Kel;

/// <summary>
/// What both investments share: the head with its two buttons, the rewards that have been claimed, and the requests.
/// </summary>
public abstract class InvestmentPanel : ChargePanel
{
    private const float Patience = 1;

    protected int curInvestType;

    /// <summary>What the invest button charges, and in what.</summary>
    protected int investCurGardeNeedNum;

    protected string investGoodsName = "";

    /// <summary>In the order of their claims.</summary>
    private readonly List<int> hasReceivedList = [];

    private string ruleExplain = "";

    protected abstract BillingActivityType Kind { get; }

    protected Label Status => Find<Label>("TopInfo/Lb_rate");

    protected SceneObject InvestButton => Find("TopInfo/BtnInvestment");

    public sealed override void Show(List<BillingActivityInfo>? activityInfos, BillingActivityInfo? topInfo)
    {
        Open();
        hasReceivedList.AddRange([.. (activityInfos ?? []).Select(entry => entry.bid).Except(hasReceivedList)]);
        curInvestType = topInfo?.type2 ?? 0;
        SetInvestInfo(topInfo?.type3 ?? 0);
    }

    public void ClearReceivedInfo() => hasReceivedList.Clear();

    public void SetReceivedInfo(int bid)
    {
        if (!HasReceived(bid)) hasReceivedList.Add(bid);
        SetItemList(toTop: false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "BtnInvestment") InvestGrade();
        else if (name == "GetButton" && obj?.Get<UICommonItem>() is { } button)
        {
            new ReqInvestReplyMessage { type1 = (int)Kind, bid = button.Index }.SendAndWait(Patience);
        }
        else if (name == "BtnRuleInfo")
        {
            WindowMessageTips.Instance?.ShowMessageTip(
                ruleExplain,
                megOk: RechargeText.Ok.Format(),
                isAutoHight: true,
                title: RechargeText.Rules.Format(),
                alignment: TextAlign.Left);
        }
    }

    /// <summary>The first item of a price, which is the only one that counts.</summary>
    internal static (int Count, string Name)? PriceOf(string? cost) =>
        Helper.GetConfigGoods(cost) is [var first, ..] ? (first.goodsNum, first.Name) : null;

    /// <summary>Draws the whole panel.</summary>
    /// <param name="progress">The grade that is invested, or the day that has come; 0 before investing.</param>
    protected abstract void SetInvestInfo(int progress);

    protected abstract void SetItemList(bool toTop);

    protected abstract void InvestGrade();

    protected bool HasReceived(int id) => hasReceivedList.Contains(id);

    /// <summary>Sorts what is still to be claimed before the rest, which follows in the order of the claims.</summary>
    protected int ClaimPlace(int id) => hasReceivedList.IndexOf(id);

    protected void ConfirmInvestment(int what) => WindowMessageTips.Confirm(
        RechargeText.ConfirmInvestment.Format(investCurGardeNeedNum, investGoodsName),
        () => new ReqBuyInvestMessage { type1 = (int)Kind, type2 = what }.SendAndWait(Patience), "是", "否");

    /// <param name="cost">Names the currency; <see cref="investCurGardeNeedNum"/> is what is still to be paid.</param>
    protected void ShowInvestButton(bool isUsable, string? cost, int fromVip = 0)
    {
        int currency = Helper.FirstConfigGoods(cost)?.goodsId ?? 0;
        InvestButton.SetActive(true);
        InvestButton.SetCaption(isUsable ? RechargeText.Invest : RechargeText.Invested);
        InvestButton.Offer(() => !isUsable ? Readiness.Not(RechargeText.Invested)
            : Player.MainPlayer.VipLevel < fromVip ? Readiness.Not(RechargeText.InvestmentNeedsVip, fromVip)
            : Readiness.Holding(currency, investCurGardeNeedNum));
    }

    protected void ShowHead(string picture, int rules, int tip, Label tipLabel)
    {
        Find<Picture>("TopInfo/TexTopAd").ShowPicture(picture);
        ruleExplain = rules == 0 ? "" : LanguageTemplateData.GetString(rules);
        tipLabel.Text = tip == 0 ? "" : LanguageTemplateData.GetString(tip);
    }

    protected void ShowRows<T>(IReadOnlyList<T> rewards, Action<UICommonItem, T> fill, bool toTop)
    {
        Find<GridLayout>("ScrollView/Grid").ShowRows(rewards, fill);
        if (toTop) Find<ScrollArea>("ScrollView").ResetToStart();
        WindowWaitServer.HideWaitUI();
    }
}

/// <summary>One reward of an investment.</summary>
public abstract class InvestmentRow : ChargeView
{
    protected void SetGoodsList(List<ConfigGoodsInfo> rewards) => Find<GridLayout>("GoodsGrid").ShowRows(
        rewards.FindAll(static reward => GoodsTemplateData.HasTemplate(reward.goodsId)),
        static (cell, reward) => cell.Get<UIGoodsItem>()!.SetData(GoodsTemplateData.GetTemplate(reward.goodsId), reward));

    protected void ShowState(int id, RewardState state, Func<Readiness>? awaited = null)
    {
        Get<UICommonItem>()?.SetIndex(id);
        ShowReward(Find<RewardButton>("Claim"), id, state, awaited);
    }
}
