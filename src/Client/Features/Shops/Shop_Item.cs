/*
 * Fills one cell, either with a row for sale through InitData or with an item of the bag through
 * InitSellItemData. Both first call ShowItem, which looks up the template and decides whether the
 * cell is seen. A click on the cell or its button leads to BtnBuy, which buys equipment at once
 * and hands other goods to the UIBuy window through the shared UIForgeData. A click on the icon
 * shows tips.
 */
using com.proto;

namespace Kel;

/// <summary>A cell of the NPC shop: a row that it sells, or an item of the bag on its counter.</summary>
public sealed partial class Shop_Item : Window
{
    private static readonly Color OpenNote = Color.FromRgb(0x35701F);
    private static readonly Color BarredNote = Color.FromRgb(0xB02A1C);

    private GoodsTemplate? goodsdata;
    private int CurShopType;

    private Label NameLabel => field ??= Find<Label>("NameLabel");
    private Label Price => field ??= Find<Label>("MoneyLabel");
    private Label Number => field ??= Find<Label>("numlable");
    private Label Limit => field ??= Find<Label>("GoodsLabel");
    private Label Note => field ??= Find<Label>("PreGradeTip");
    private Sprite Currency => field ??= Find<Sprite>("moneyIcon");
    private Sprite Icon => field ??= Find<Sprite>("Icon");
    private Sprite TopIcon => field ??= Find<Sprite>("TopIcon");
    private SceneObject Button => field ??= Find("Btn_buy");

    public ShopGoods? ShowGoods { get; private set; }

    public Goods? sellGoods { get; private set; }

    /// <summary>How many may still be bought.</summary>
    public int CurGoodsNum { get; private set; }

    public void InitData(ShopGoods goods, int shopType)
    {
        ShowGoods = goods;
        CurShopType = shopType;
        if (!ShowItem(goods.index)) return;

        ShopGoodsData record = goods.serverGoodsData;
        Currency.SpriteName = goods.CurrencyIcon;
        Price.ShowPrice(goods.moneytype, goods.dwPrice);
        // Below the needed level the label names that level, otherwise what is left. With buyLevel
        // 30, a player of level 20 sees 30; at level 30 with 5 left, 5. A count of 1 or unlimited
        // (-1) leaves it blank.
        Limit.Text = Player.MainPlayer.Level >= record.buyLevel
            ? (record.playerCostNumber > 1 ? MallText.LeftInShop.Format(record.playerCostNumber) : "")
            : (record.buyLevel > 1 ? MallText.FromLevel.Format(record.buyLevel) : "");

        // The cell shows the group number, but CurGoodsNum keeps the remaining count, which BtnBuy
        // checks.
        ShowGoodsNumLable(goods.CostNum, goods.GroupNum);
        Number.SetActiveScale(goods.CostNum != ShopGoods.Unlimited);
        // Passed as a function, so the answer can be worked out anew when level, room or money
        // change.
        Button.Offer(() => goods.Purchase);
        ShowTopIcon(goods.CostNum);
        Note.SetActiveScale(goods.showIndex != 0);
        Note.Color = goods.CostNum == ShopGoods.Barred ? BarredNote : OpenNote;
        if (goods.showIndex != 0) Note.Text = LanguageTemplateData.GetString(goods.showIndex);
    }

    public void InitSellItemData(Goods item)
    {
        sellGoods = item;
        if (!ShowItem(item.goodindex)) return;

        // ShowItem has returned true, so goodsdata is set.
        Price.Text = $"{goodsdata!.s_sellPrice}";
        Number.Text = $"{item.Amount}";
        Button.SetActive(false);
    }

    public void ShowGoodsNumLable(int remaining, int shown)
    {
        CurGoodsNum = remaining;
        Number.Text = $"{shown}";
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (goodsdata is null) return;

        if (name == Name || name == "Btn_buy") BtnBuy();
        else if (name != "Icon") return;
        else if (obj is not null) UIManager.Instance.ShowGoodsTips(goodsdata, ShowType.SHOW_SHOP);
        else if (sellGoods is not null) UIManager.Instance.ShowGoodsTips(sellGoods, ShowType.SHOW_Auction);
        else UIManager.Instance.ShowGoodsTips(goodsdata, ShowType.SHOW_STRENGHTHEN);
    }

    private void BtnBuy()
    {
        // A cell filled just from the bag has no row, so a click buys nothing.
        if (ShowGoods is not { } goods) return;

        // 0 and Barred (-2) stop here; Unlimited (-1) is below 0 too and must be let through.
        if (CurGoodsNum is <= 0 and not ShopGoods.Unlimited) MallText.SoldOut.Toast();
        else if (goodsdata!.Type == GoodsKind.Equipment) goods.Buy(CurShopType, 1);
        else
        {
            // Filled before the window opens, because UIBuy.Open reads these and then sets the
            // flag back to 0.
            UIForgeData wanted = UIForgeData.Instance;
            wanted.buyFlag = UIBuy.Purchase;
            wanted.shopGoods = goods;
            wanted.shopType = CurShopType;
            wanted.curNum = CurGoodsNum;
            UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Buy, goods.serverGoodsData);
        }
    }

    /// <summary>An item that the table lacks leaves the cell hidden.</summary>
    private bool ShowItem(int item)
    {
        TryInit();
        goodsdata = GoodsTemplateData.GetTemplate(item);
        Object.SetActive(goodsdata is not null);
        if (goodsdata is null) return false;

        NameLabel.ShowNameOf(goodsdata);
        Icon.SpriteName = goodsdata.c_icon;
        Find<Sprite>("level").SpriteName = GoodsManager.GetPlateIconName(goodsdata.s_quality);
        return true;
    }

    private void ShowTopIcon(int remaining)
    {
        // 3 left shows ZB_hot2 and 0 shows ZB_hot3; the marks -1 and -2 hide the icon.
        TopIcon.SpriteName = remaining > 0 ? "ZB_hot2" : "ZB_hot3";
        TopIcon.Object.SetActive(remaining >= 0);
    }
}
