using com.proto;

namespace Kel;

// Whether the bag holds a cost, and buying what it lacks. "…New" reads "id,count,…;…", the others "id:count,…".
public sealed partial class Helper
{
    private const int QuickBuyText = 701010;
    private const int MallShopType = 2;

    /// <param name="needNum">How many are missing.</param>
    public bool IsEnughCost(int id, long num, out long needNum)
    {
        needNum = Math.Max(0, num - Player.MainPlayer.GetGoodsNum(id));
        return needNum == 0;
    }

    /// <summary>
    /// "held/needed", with the held amount in red or green; also written to the label, if one is given.
    /// </summary>
    public static string SetCostNumInfo(int modelId, long needNum, Label? lbNum = null, string strColor = "[FFFFFFFF]")
    {
        long held = Player.MainPlayer.GetGoodsNum(modelId);
        string text = $"{(Readiness.Holding(modelId, needNum).IsReady ? "[00FF71FF]" : "[FF0000FF]")}{held}[-]{strColor}/{needNum}[-]";
        if (lbNum.Exists())
        {
            lbNum.Color = Color.White;
            lbNum.Text = text;
        }

        return text;
    }

    /// <summary>
    /// Offers to buy the first missing item. Where there is nothing to offer it calls back, and the
    /// server judges the cost.
    /// </summary>
    /// <param name="buyCallBack">Gets the item's id when the bought item arrives.</param>
    public static void QuickBuy(string consume, Action? callback, Action<int>? buyCallBack = null) =>
        OfferMissing(CheckPayGoods(consume), callback, buyCallBack);

    /// <inheritdoc cref="QuickBuy"/>
    public static void QuickBuyNew(string consume, Action? callback, Action<int>? buyCallBack = null) =>
        OfferMissing(CheckConfigGoods(consume), callback, buyCallBack);

    private static void OfferMissing(CostCheck cost, Action? callback, Action<int>? buyCallBack)
    {
        if (cost.Tell(out QuickbuyTemplate? offer, out long missing) || offer is null)
        {
            callback?.Invoke();
            return;
        }

        // Or the shop would refuse what has just been agreed to.
        if (Player.MainPlayer.RoomFor(offer.q_goodsid, isBound: null) is { IsReady: false } full)
        {
            UINormalTips.ShowNormalTip(full.Reason);
            return;
        }

        string prompt = Text(QuickBuyText,
            offer.q_costnum * missing, GoodsName(offer.q_cost), missing, GoodsName(offer.q_goodsid));

        // What has been agreed to before may still come.
        long held = Player.MainPlayer.GetGoodsNum(offer.q_goodsid);
        WindowMessageTips.ConfirmWhile(() => Player.MainPlayer.GetGoodsNum(offer.q_goodsid) == held, prompt, () =>
        {
            new ReqShopBuyMessage { shopType = MallShopType, shopID = offer.q_shopid, npcID = 0, shopCount = (int)missing }.Send();
            if (buyCallBack is not null) DelegateManager.BuyCallBackEvent = buyCallBack;
        });
    }

    private static CostCheck CheckPayGoods(string cost) =>
        CostCheck.Of(PayGood.GetPayGoodNew(cost, ',', ':').Select(goods => (goods.index, goods.nNumber)));

    private static CostCheck CheckConfigGoods(string cost) =>
        CostCheck.Of(GetConfigGoods(cost).Select(goods => (goods.goodsId, goods.goodsNum)));

    /// <summary>The item at which the check of a cost has ended, and how many of it are missing.</summary>
    private readonly record struct CostCheck(int GoodsId, long Missing)
    {
        public bool IsHeld => Missing == 0;

        public static CostCheck Of(IEnumerable<(int Id, int Count)> cost)
        {
            CostCheck last = default;
            foreach ((int id, int count) in cost)
            {
                last = new CostCheck(id, Math.Max(0, count - Player.MainPlayer.GetGoodsNum(id)));
                if (!last.IsHeld) break;
            }

            return last;
        }

        public bool Tell(out int goodsId)
        {
            goodsId = GoodsId;
            return IsHeld;
        }

        public bool Tell(out QuickbuyTemplate? offer, out long missing)
        {
            offer = IsHeld ? null : QuickbuyTemplateData.FindTemplate(GoodsId);
            missing = Missing;
            return IsHeld;
        }
    }
}
