/*
 * Shows the privileges and the gift of one VIP level and lets the player page through the levels.
 * Open settles the level, starts the wait, drops the old gifts and asks the server; the answer
 * fills VipRewardDataDic and draws the page. Paging afterwards redraws from that dictionary
 * without a new request. currentDisplayVipLevel ties it together: drawing sets it, while paging
 * and buying read it.
 */
using com.proto;

namespace Kel;

/// <summary>One page for each VIP level, with its privileges and its gift.</summary>
public sealed class UIVip : Window
{
    private const int LevelsAhead = 2;
    private const int AlwaysShownUpTo = 6;
    private const float CoinScale = 0.8f;

    private readonly Dictionary<int, VipRewardList> VipRewardDataDic = [];
    private int currentDisplayVipLevel;

    private GridLayout Privileges => field ??= Find<GridLayout>("DesScrollView/Grid");
    private GridLayout Gifts => field ??= Find<GridLayout>("GoodsScrollView/Grid");
    private AwaitsServer Waiting => field ??= Get<AwaitsServer>()!;

    private static int OwnLevel => Player.MainPlayer.VipLevel;

    /// <param name="args">The level to show; without one, that which was shown last.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // A level passed in wins, even 0. Without one, 0 stands for nothing shown yet and is
        // replaced by the player's own level.
        if (args is [int level, ..]) currentDisplayVipLevel = level;
        else if (currentDisplayVipLevel == 0) currentDisplayVipLevel = OwnLevel;

        Waiting.Begin();
        VipRewardDataDic.Clear();
        ReqVipInfo();
    }

    public override void Show(params object?[] args)
    {
        // Does nothing while the server's answer is awaited, so the page isn't shown with the
        // gifts just cleared.
        if (!Waiting.IsWaiting) base.Show(args);
    }

    // Of the next character, its own level is shown.
    public override void Clear() => currentDisplayVipLevel = 0;

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "Btn_Previous": SetVipPrerogativeInfo(currentDisplayVipLevel - 1); break;
            case "Btn_Next": SetVipPrerogativeInfo(currentDisplayVipLevel + 1); break;
            case "Btn_Buy": new ReqBuyVipRewardMessage { vipLevel = currentDisplayVipLevel }.Send(); break;
            case "Btn_Recharge":
                Close();
                UIManager.TellIfRefused(UIManager.Instance.OpenRechargeUI());
                break;
        }
    }

    [MessageHandler]
    public void OnResVipRewardInfoMessage(ResVipRewardInfoMessage msg)
    {
        Waiting.End();
        // Stored by level, so an answer with only some levels leaves the other gifts in place.
        foreach (VipRewardList gift in msg.vipRewardList) VipRewardDataDic[gift.vipLevel] = gift;
        SetVipPrerogativeInfo(currentDisplayVipLevel);
    }

    private static void ReqVipInfo() => new ReqVipInterfaceMessage().Send();

    private void SetVipPrerogativeInfo(int level)
    {
        // A level without a template changes nothing, so currentDisplayVipLevel stays on the last
        // page that could be drawn.
        if (VIPTemplateData.FindTemplate(level) is not { } row) return;

        currentDisplayVipLevel = level;
        Find("VIPDetail/Btn_Previous").SetActive(level > 0);
        // The furthest page is two levels above the player's own, but at least 6. At own level 3
        // the limit is max(5, 6) = 6, so the button is hidden on page 6; at own level 7 it is
        // hidden on page 9.
        Find("VIPDetail/Btn_Next").SetActive(VIPTemplateData.HasTemplate(level + 1)
            && level < Math.Max(OwnLevel + LevelsAhead, AlwaysShownUpTo));
        SetPrivilegeList(row);
        SetVipGiftBagList(VipRewardDataDic.GetValueOrDefault(level));
    }

    private void SetPrivilegeList(VIPTemplate row)
    {
        Find<Label>("VIPDetail/Lb_VipLevel_L").Text = $"{row.q_id}";
        Privileges.ShowRows(LanguageTemplateData.GetString(row.q_txt).Split('|'), static (cell, line) => cell.Get<Label>()!.Text = line);
        Privileges.ScrollToStart();
    }

    /// <summary>
    /// Without a gift the detail block is hidden and the grid is emptied, so the goods of the
    /// previous page don't remain.
    /// </summary>
    private void SetVipGiftBagList(VipRewardList? gift)
    {
        Find("VIPDetail").SetActive(gift is not null);
        Gifts.ShowRows(gift?.vipRewardInfo.FindAll(item => GoodsTemplateData.HasTemplate(item.rewardId)) ?? [],
            static (cell, item) => cell.Find<UIGoodsItem>("Item").SetData(item.rewardId, item.num));
        Gifts.ScrollToStart();
        if (gift is null) return;

        Find<Label>("VIPDetail/Lb_VipLevel_R").Text = $"{gift.vipLevel}";
        SetGiftPriceInfo("VIPDetail/OldPrice", gift.payInfo);
        SetGiftPriceInfo("VIPDetail/NowPrice", gift.salepayInfo);
        // Comes after SetGiftPriceInfo, which writes the same label. A bought gift passes its own
        // formatter, which gives just the number.
        Find<Label>("VIPDetail/NowPrice").ShowPrice(
            gift.salepayInfo?.moneyId ?? 0, gift.salepayInfo?.price ?? 0, gift.isBuy ? static (_, price) => $"{price}" : null);
        SetBuyButton(gift);
    }

    private void SetGiftPriceInfo(string path, PayInfo? price)
    {
        Find(path).SetActive(price is not null);
        if (price is null) return;

        Find<Label>(path).Text = $"{price.price}";
        Find<Sprite>($"{path}/MoneyIcon").ShowCoin(price.moneyId, CoinScale);
    }

    private void SetBuyButton(VipRewardList gift)
    {
        // Passed as a function, so the player's level is read when the check runs and not when the
        // page is drawn.
        Find("VIPDetail/Btn_Buy").Offer(() => Readiness.When(!gift.isBuy, RechargeText.GiftBought)
            .Then(Readiness.When(OwnLevel >= gift.vipLevel, RechargeText.VipTooLow))
            .Then(Readiness.Holding(gift.salepayInfo?.moneyId ?? 0, gift.salepayInfo?.price ?? 0)));
        // Bought is tested before the level, as in the check above: a bought gift of level 5 reads
        // as bought even to a player of level 3.
        Find<Label>("VIPDetail/Btn_Buy/Lb_Text").Text = gift.isBuy ? RechargeText.GiftBought.Format()
            : OwnLevel < gift.vipLevel ? RechargeText.GiftFromLevel.Format(gift.vipLevel)
            : RechargeText.BuyGift.Format();
    }
}
