/*
 * Lists what can be bought and places orders for it. Open asks the server for the catalogue and
 * waits; the answer fills AllBillingDic, draws the rows and sends the order that the window was
 * opened for, if any. An order shows the waiting display until the server replies, and the reply
 * is matched to its entry by bid, then handed to the SDK and reported.
 */
using com.proto;

namespace Kel;

/// <summary>The catalogue of gems and cards. A click makes an order; only the server says whether it was completed.</summary>
public sealed class UIRecharge : Window
{
    private const int Catalogue = 11;
    private const int WholeList = 1;
    private const float OrderPatience = 5;

    /// <summary>
    /// Keyed by bid, in order of arrival. Setting an entry that is already there keeps its place,
    /// so a partial update doesn't shuffle the rows.
    /// </summary>
    private readonly OrderedDictionary<int, BillingInfo> AllBillingDic = [];

    /// <summary>What to order as soon as the catalogue is there; 0 for nothing.</summary>
    private int defaultBillingId;

    private GridLayout Grid => field ??= Find<GridLayout>("ScrollView/Grid");
    private AwaitsServer Waiting => field ??= Get<AwaitsServer>()!;

    public override bool Init()
    {
        if (GameApp.HidesSensitiveUI)
        {
            Find("VIPInfo").SetActive(false);
            Helper.SetTexture(Find<Picture>("FrameBg/TopBg"), "bg_chongzhi_ad");
        }

        return base.Init();
    }

    /// <param name="args">The entry to order at once, if any.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Anything but a whole number as first argument counts as no order, which also drops one
        // left from an earlier opening.
        defaultBillingId = args is [int billingId, ..] ? billingId : 0;
        Waiting.Begin();
        ReqBillingInfos();
    }

    public override void Show(params object?[] args)
    {
        // Does nothing while the catalogue is awaited.
        if (!Waiting.IsWaiting) base.Show(args);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // The window may close while an order is unanswered, and the waiting display would
        // otherwise stay behind.
        WindowWaitServer.HideWaitUI();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The VIP button passes both this test and the next, so this window closes before the VIP
        // window opens.
        if (name is "Btn_close" or "Btn_VIPWelfare") Close();
        if (name == "Btn_VIPWelfare") UIManager.TellIfRefused(UIManager.Instance.OpenVipUI(Player.MainPlayer.VipLevel));
        if (name == "BillingItem" && obj?.Get<UICommonItem>() is { } cell) ReqBillingOrderMessage(cell.Index);
    }

    [MessageHandler]
    public void OnResBillingInfosMessage(ResBillingInfosMessage msg)
    {
        // A whole list replaces the old one; any other answer adds its entries or overwrites those
        // with the same bid.
        if (msg.resType == WholeList) AllBillingDic.Clear();
        foreach (BillingInfo entry in msg.infos) AllBillingDic[entry.bid] = entry;
        Waiting.End();
        ReSetBillingList();

        // The change that an earlier order brings may come before the catalogue, and need not hold the entry.
        if (defaultBillingId == 0 || (msg.resType != WholeList && !AllBillingDic.ContainsKey(defaultBillingId))) return;

        // After a whole list the order goes out even if the entry isn't in it, which leaves the
        // decision to the server. Setting the id to 0 afterwards keeps later answers from ordering
        // again.
        ReqBillingOrderMessage(defaultBillingId);
        defaultBillingId = 0;
    }

    [MessageHandler]
    public void OnResBillingOrderMessage(ResBillingOrderMessage order)
    {
        WindowWaitServer.HideWaitUI();
        // Name, price and coins come from the catalogue entry, so a reply whose bid isn't in it
        // goes no further.
        if (!AllBillingDic.TryGetValue(order.bid, out BillingInfo? entry) || !AllSDKManager.Instance.Exists()) return;

        // A pack counts its first item as the coins; a card, or a pack without items, counts 0.
        int coinNum = entry is { qtype: UIRechargeItem.Pack, info1: [var gems, ..] } ? (int)gems.count : 0;
        string productName = entry.qtype == UIRechargeItem.Pack ? RechargeText.PackName.Format(coinNum) : UIRechargeItem.CardName(entry);
        string productDesc = productName == "" ? "" : RechargeText.ProductDescription.Format(entry.money, productName);
        int price = (int)entry.money;
        AllSDKManager sdk = AllSDKManager.Instance;
        GameApp app = GameApp.Instance;
        Player me = Player.MainPlayer;
        LoginServerInfo? server = app.ChoseServerInfo;
        // Only this branch starts a payment through the SDK. The report below is sent either way,
        // and its paymentType tells the two apart.
        if (GameApp.UseSdkLogin)
        {
            Log.Error($"服务器响应充值订单请求:orderId={order.orderId},bid={order.bid},otherPid={order.otherPid},otherPName={order.otherPName}");
            sdk.MaiMaiMai(
                buyNum: 1, coinNum, extension: order.sourceId, price, productId: $"{order.bid}", productDesc, roleId: $"{me.ID}",
                order.orderId,
                vip: $"{me.VipLevel}", me.Level, ratio: 1, productName, serverId: $"{server?.BeId}", me.DisName,
                server?.Name ?? "", payNotifyUrl: "",
                userId: $"{app.CurUserID}", app.CurUserName);
        }

        sdk.SubmitData(SubmitType.ChargeRequest, new SubmitDataInfo
        {
            myPlayer = me,
            serverId = (int)(server?.Id ?? 0),
            serverName = server?.Name ?? "",
            rechargeOrderId = order.orderId,
            rechargePname = productName,
            currencyAmount = price,
            currencyType = "CNY",
            virtualCurrencyAmount = coinNum,
            paymentType = GameApp.UseSdkLogin ? $"{sdk.CurrChannel}_Pay" : "Kel_Pay",
        });
    }

    private static void ReqBillingInfos() => new ReqLoadPlayerDataMessage { type1 = Catalogue }.Send();

    private static void ReqBillingOrderMessage(int billingId)
    {
        // Comes before the request, so the display is already up when the reply hides it.
        WindowWaitServer.ShowWaitUI(OrderPatience);
        new ReqBillingOrderMessage { bid = billingId }.Send();
    }

    private void ReSetBillingList()
    {
        Find("Lb_NoItemTips").SetActive(AllBillingDic.Count == 0);
        Grid.ShowRows([.. AllBillingDic.Values], static (UICommonItem cell, BillingInfo entry) =>
        {
            // A click on the row reads this index back as the bid to order.
            cell.SetIndex(entry.bid);
            cell.Get<UIRechargeItem>()!.SetItemInfo(entry);
            // The rows carry no condition of their own; an order is judged by the server.
            cell.Offer(static () => Readiness.Ready);
        });
        Grid.ScrollToStart();
    }
}
