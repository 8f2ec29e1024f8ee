/*
 * Keeps the count, prices and buying conditions of the selected row, and sends the purchase once
 * the player confirms it. A row selection, the plus and minus buttons and a typed number all lead
 * to SetBuyInfo, which clamps the count and hands it to SetTotalPrice; text that is no positive
 * number goes to SetTotalPrice directly, as 0. The shared state is curSelectedShopId, looked up in
 * ShopGoddsDic, and curBuyInfoNum; ReFreshGoodList resets both before it fills another tab.
 * BindPurchase has to run before the inputs do anything.
 */
using com.proto;

namespace Kel;

// The panel of the chosen row: its count, its total, and the question before buying.
public sealed partial class UIMall
{
    private const string Plain = "BuyInfo/NoModleInfo";
    private const int MostAtOnce = 999;
    private const float CoinScale = 0.8f;
    private const string Affordable = "863E08";

    private int curSelectedShopId;

    /// <summary>0 while the field holds no count.</summary>
    private int curBuyInfoNum;

    private TextInput Count => field ??= Find<TextInput>($"{Plain}/BuyNum/NumField");
    private HoldButton Plus => field ??= Find<HoldButton>($"{Plain}/BuyNum/AddBtn");
    private HoldButton Minus => field ??= Find<HoldButton>($"{Plain}/BuyNum/AubtractionBtn");
    private Label Total => field ??= Find<Label>("BuyInfo/GrossPrice/LB_GroosPrice");
    private ModelView Model => field ??= Find<ModelView>("BuyInfo/ModleInfo/ModelRoot");

    /// <summary>
    /// Looked up on each read, so a record replaced by OnMallItemsUpdate counts at once. Null when
    /// no row has the selected id.
    /// </summary>
    private ShopGoodsData? Selected => ShopGoddsDic.GetValueOrDefault(curSelectedShopId);

    /// <summary>
    /// Without a limit the answer is 999. With one it is playerCostNumber, kept within 1 to 999: 5
    /// gives 5, 2000 gives 999, and 0 gives 1, so that the clamp in SetBuyInfo keeps a valid range.
    /// A sold-out row is refused by the buy button instead.
    /// </summary>
    private int MostToBuy => Selected is { limitType: not 0 } record ? Math.Clamp(record.playerCostNumber, 1, MostAtOnce) : MostAtOnce;

    public void OnNumFieldValueChange()
    {
        // A positive number is clamped and written back: 1500 becomes 999 on a row without limit.
        // Empty text or 0 stays in the field, so that the player can go on typing, while the count
        // becomes 0 and buying is refused.
        if (int.TryParse(Count.Value, out int typed) && typed > 0) SetBuyInfo(typed);
        else SetTotalPrice(0);
    }

    private void BindPurchase()
    {
        Count.Changed += OnNumFieldValueChange;
        Minus.Act = () => SetBuyInfo(curBuyInfoNum - 1);
        Minus.Offer(() => OneLess);
        Plus.Act = () => SetBuyInfo(curBuyInfoNum + 1);
        Plus.Offer(() => OneMore);
    }

    private void SetSelectedGoodsBuyInfo(int shopId)
    {
        curSelectedShopId = shopId;
        foreach (UIMallItem cell in ShopGoodsObjList) cell.IsSelected = cell.ShopId == shopId;

        // The indexer throws for an unknown id. Callers pass the ShopId of a cell, which was
        // filled from this same dictionary.
        ShopGoodsData record = ShopGoddsDic[shopId];
        GoodsTemplate? item = GoodsTemplateData.GetTemplate(record.goodsId);
        Find<Label>("BuyInfo/Lb_GoodsName").Text = item?.DisplayName ?? "";
        Find<Label>($"{Plain}/Lb_Describe").Text = item is { q_describe: not 0 } ? LanguageTemplateData.GetString(item.q_describe) : "";
        Find<UIGoodsItem>($"{Plain}/Item").SetData(item, 1);
        Find(Plain).SetActive(record.modelId == 0);
        Find("BuyInfo/ModleInfo").SetActive(record.modelId != 0);
        if (record.modelId != 0) ShowModel(record.modelId);
        // Comes after curSelectedShopId is set, because SetBuyInfo reads the price and the limit
        // through Selected.
        SetBuyInfo(1);
    }

    private void ShowModel(int modelId) =>
        Model.Show(
            ModelTemplateData.GetModelName(modelId),
            EModelUIType.EMUIT_Mall,
            shown: static model => model.Parent!.LocalRotation = Rotations.Yaw(180));

    private void SetBuyInfo(int count)
    {
        // Leaves count and prices as they are when no row is selected or the row has no payment.
        // Only the first payment is used.
        if (Selected?.payment is not [var price, ..]) return;

        Find<Sprite>($"{Plain}/UnitPrice/Sp_Icon").ShowCoin(price.cost, CoinScale);
        Find<Label>($"{Plain}/UnitPrice/LB_UnitPrice").Text = $"{price.costValue}";
        // Stores the clamped count, which the next line then shows; in the other order the field
        // would get the old count.
        SetTotalPrice(Math.Clamp(count, 1, MostToBuy));
        Count.Value = $"{curBuyInfoNum}";
    }

    private void SetTotalPrice(int count)
    {
        curBuyInfoNum = count;
        if (Selected?.payment is not [var price, ..]) return;

        // Multiplied as long: 999 pieces at 3,000,000 make 2,997,000,000, which is more than an
        // int can hold.
        long total = (long)curBuyInfoNum * price.costValue;
        Find<Sprite>("BuyInfo/GrossPrice/Sp_Icon").ShowCoin(price.cost, CoinScale);
        Total.ShowPrice(price.cost, total, static (currency, needed) => Prices.Signed(currency, needed, $"{needed}", Affordable));
        // Renewed with each count, because the condition captures the price and total of this
        // call. The selected row, the guild and the count are read when the condition is
        // evaluated.
        Find("BuyInfo/Btn_Buy").Offer(
            () => Readiness.FromVip(Selected?.buyVipLevel ?? 0)
                .Then(Readiness.When(Selected is not { limitType: not 0, playerCostNumber: <= 0 }, MallText.SoldOut))
                .Then(Readiness.When(ShopData?.shopType != (int)ShopType.GuildShop || Player.MainPlayer.GuildID != 0, GuildText.NotInGuild))
                .Then(Readiness.When(curBuyInfoNum >= 1, MallText.CountNeeded))
                .Then(Player.MainPlayer.RoomFor(Selected?.goodsId ?? 0, Selected?.bind == 1))
                .Then(Readiness.Holding(price.cost, total)));
    }

    /// <summary>
    /// Asks for the money of the count after the click: at 4 pieces and a price of 10 it checks for
    /// 50. The 1L makes the product a long. Without a price only the limit matters.
    /// </summary>
    private Readiness OneMore => Readiness.When(curBuyInfoNum < MostToBuy, NotReadyText.AtMost)
        .Then(Selected?.payment is [var price, ..] ? Readiness.Holding(price.cost, (curBuyInfoNum + 1L) * price.costValue) : Readiness.Ready);

    private Readiness OneLess => Readiness.When(curBuyInfoNum > 1, NotReadyText.AtLeast);

    private void AskToBuy()
    {
        if (ShopData is not { } shop || Selected is not { payment: [var price, ..] } record) return;

        // Made now: another shop may arrive while the question stands.
        var purchase = new ReqShopBuyMessage
        {
            shopType = shop.shopType,
            shopID = record.shopID,
            npcID = shop.npcID,
            shopCount = curBuyInfoNum,
        };
        string currency = Helper.GoodsName(price.cost);
        string item = Find<Label>("BuyInfo/Lb_GoodsName").Text;
        WindowMessageTips.Confirm(
            MallText.ConfirmPurchase.Format((long)curBuyInfoNum * price.costValue, currency, item, curBuyInfoNum),
            () => SendBuyMessage(purchase));
    }

    private void SendBuyMessage(ReqShopBuyMessage purchase)
    {
        // Sent even if the window has gone while the question stood, since the request holds all
        // it needs. Only the return to a count of 1 needs the window.
        purchase.Send();
        if (this.Exists()) SetBuyInfo(1);
    }
}
