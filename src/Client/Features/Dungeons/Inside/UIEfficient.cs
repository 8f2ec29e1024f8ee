/*
 * Shows a list of goods read from a configured string and lets the player use one that is held or
 * buy one that is not. Open takes the kind of page and calls Refresh, which picks the setting for
 * that kind, parses it into goodsListID and fills a row for each offer that passes the filter. A
 * click on a row leads to Use or to OfferToBuy, depending on what Held finds at that moment. The
 * purchase callback and the goods-number event both lead back to Refresh, which replaces
 * goodsListID as a whole.
 */
using com.proto;

namespace Kel;

public enum EfficientType
{
    EXPINSTANCE = 0,
    MARRAYINGLOCAL = 1,
}

/// <summary>The goods that help in an experience dungeon or at a wedding, to be used or bought on the spot.</summary>
public sealed class UIEfficient : Window
{
    private GridLayout efficientGrid => field ??= Find<GridLayout>("content/Panel/Grid");
    private SceneObject efficientItem => field ??= Find("content/Panel/Grid/efficientItem");
    private EfficientType curUIType;
    /// <summary>
    /// Keyed by goods id, in the order of the setting, which is also the order of the rows.
    /// </summary>
    private OrderedDictionary<int, Offer> goodsListID = [];

    // The bag and the mall put it aside.
    protected override bool HearsWhileOpen => true;

    /// <summary>Reads "goods:shop[:currency:price],…". What an entry doesn't give, it takes from the one before.</summary>
    public static OrderedDictionary<int, Offer> ReadOffers(string list)
    {
        OrderedDictionary<int, Offer> offers = [];
        Offer offer = default;
        foreach (string entry in list.Split(','))
        {
            int[] fields = Array.ConvertAll(entry.Split(':'), PackedText.IntOrZero);
            // The offer is carried over from entry to entry: "5:7:1:30,6:8" gives goods 6 in shop
            // 8, still at currency 1 and price 30. An entry with a single field matches neither
            // pattern, so it only stores the previous offer again under the same id.
            if (fields is [var goods, var shop, ..]) offer = offer with { GoodsId = goods, ShopId = shop };
            if (fields is [_, _, var currency, var price, ..]) offer = offer with { Currency = currency, Price = price };
            // A goods id that comes twice keeps its first place but takes the later offer.
            offers[offer.GoodsId] = offer;
        }

        return offers;
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Opened without a kind, the window keeps the one from last time, or EXPINSTANCE at first.
        if (args is [EfficientType kind, ..]) curUIType = kind;
        Refresh();
    }

    public override void OnDisable()
    {
        DelegateManager.BuyCallBackEvent -= OnBought;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "closeBtn") Close();
        // Fill has put the goods id into the Type of the row above the button, and it is read back
        // here.
        if (name != "useBtn" || obj?.Parent?.Get<UICommonItem>() is not { } row) return;

        if (Held(row.Type) is not { } goods) OfferToBuy(row.Type);
        else if (curUIType == EfficientType.EXPINSTANCE && ItemUse.ReplacesBoost(goods.GoodsBaseInfo!))
        {
            WindowMessageTips.Confirm(DungeonUiText.ReplacesBoost.Format(), () => Use(row.Type));
        }
        else Use(row.Type);
    }

    private static Goods? Held(int goodsId) => Player.MainPlayer.GetNoneBindGoods(goodsId) ?? Player.MainPlayer.GetGoods(goodsId);

    private static void Use(int goodsId)
    {
        // Looked up again because the confirmation may be answered after the goods are gone, and
        // then nothing is sent.
        if (Held(goodsId) is { } goods) MsgManager.Instance.ReqUseGoodBackpack(goods, GoodUseType.Use);
    }

    /// <summary>
    /// The rate is the second field of q_ability, so "3_500" gives 500 divided by specialNummax.
    /// With fewer than two fields the boost is 0.
    /// </summary>
    private static double BoostOf(GoodsTemplate row) =>
        BuffTemplateData.GetTemplate(row.buffID, row.buffLv).q_ability.Split('_') is [_, var rate, ..]
            ? PackedText.FloatOrZero(rate) / CONST.specialNummax
            : 0;

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void Refresh()
    {
        (DungeonUiText Title, DungeonUiText Hint, string Setting)? page = curUIType switch
        {
            EfficientType.EXPINSTANCE => (DungeonUiText.BoostsTitle, DungeonUiText.BoostsHint, "QuickExeUse"),
            EfficientType.MARRAYINGLOCAL => (DungeonUiText.WeddingTitle, DungeonUiText.WeddingHint, "QuickYanhuaUse"),
            _ => null,
        };
        // Emptied first, so that a kind without a page shows no rows instead of those of the last
        // page.
        goodsListID = [];
        if (page is var (title, hint, setting))
        {
            Find<Label>("fream/title").Text = title.Format();
            Find<Label>("content/tips").Text = hint.Format();
            goodsListID = ReadOffers(GlobalConfigTemplateData.GetStr(setting));
        }

        // Goods that can't be bought here are listed only while the player holds some, so such a
        // row goes at the refresh after the last one is used.
        IEnumerable<Offer> listed = goodsListID.Values
            .Where(static offer => GoodsTemplateData.HasTemplate(offer.GoodsId)
                && (offer.ShopId != 0 || Player.MainPlayer.GetGoodsNum(offer.GoodsId) > 0));
        efficientGrid.ShowCells(efficientItem, listed, Fill);
    }

    private void Fill(SceneObject cell, Offer offer)
    {
        GoodsTemplate goods = GoodsTemplateData.GetTemplate(offer.GoodsId)!;
        UICommonItem row = cell.GetOrAdd<UICommonItem>();
        row.Type = offer.GoodsId;
        row.index_ = offer.ShopId;
        row.Find<Label>("useBtn/Label").Text =
            (Player.MainPlayer.GetGoodsNum(offer.GoodsId) > 0 ? DungeonUiText.Use : DungeonUiText.Buy).Format();
        row.Find<Label>("name").Text = goods.DisplayName;
        row.Find<Label>("desc").Text = curUIType == EfficientType.EXPINSTANCE
            ? DungeonUiText.ExpBoost.Format(BoostOf(goods))
            : LanguageTemplateData.GetString(goods.q_describe);
        Helper.Instance.SetConsumeItemUI(row.Find("goods"), 0, offer.GoodsId, showNum: true);
        row.Find("useBtn").Offer(static () => Readiness.Ready);
    }

    private void OfferToBuy(int goodsId)
    {
        // An offer whose currency is no known goods has no price to name, so no question is asked.
        if (!goodsListID.TryGetValue(goodsId, out Offer offer) || !GoodsTemplateData.HasTemplate(offer.Currency)) return;

        WindowMessageTips.ConfirmWhile(
            () => Held(goodsId) is null,
            DungeonUiText.BuyQuestion.Format(offer.Price, Helper.GoodsName(offer.Currency), 1, Helper.GoodsName(goodsId)),
            () =>
            {
                new ReqShopBuyMessage { shopType = (int)ShopType.Shop, shopID = offer.ShopId, shopCount = 1 }.Send();
                // Assigned, not added, so several purchases leave one handler; it also replaces
                // whatever handler was there. OnDisable takes it off again.
                DelegateManager.BuyCallBackEvent = OnBought;
            });
    }

    private void OnBought(int goodsId)
    {
        if (goodsListID.ContainsKey(goodsId)) Refresh();
    }

    /// <param name="ShopId">0 for what can't be bought here.</param>
    public readonly record struct Offer(int GoodsId, int ShopId, int Currency, int Price);
}
