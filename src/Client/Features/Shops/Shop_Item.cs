using com.proto;

namespace Kel;

/// <summary>A cell of the NPC shop: a row that it sells, or an item of the bag on its counter.</summary>
public sealed class Shop_Item : Window
{
    private static readonly Color OpenNote = Color.FromRgb(0x35701F), BarredNote = Color.FromRgb(0xB02A1C);

    private GoodsTemplate? goodsdata;
    private int CurShopType;

    private Label _name = null!; // bound in Init
    private Label _price = null!;
    private Label _number = null!;
    private Label _limit = null!;
    private Label _note = null!;
    private Sprite _currency = null!;
    private Sprite _icon = null!;
    private Sprite _topIcon = null!;
    private SceneObject _button = null!;

    public ShopGoods? ShowGoods { get; private set; }

    public Goods? sellGoods { get; private set; }

    /// <summary>How many may still be bought.</summary>
    public int CurGoodsNum { get; private set; }

    public override bool Init()
    {
        (_name, _price, _number) = (Find<Label>("NameLabel"), Find<Label>("MoneyLabel"), Find<Label>("numlable"));
        (_limit, _note, _button) = (Find<Label>("GoodsLabel"), Find<Label>("PreGradeTip"), Find("Btn_buy"));
        (_currency, _icon, _topIcon) = (Find<Sprite>("moneyIcon"), Find<Sprite>("Icon"), Find<Sprite>("TopIcon"));
        return base.Init();
    }

    public void InitData(ShopGoods goods, int shopType)
    {
        (ShowGoods, CurShopType) = (goods, shopType);
        if (!ShowItem(goods.index)) return;

        ShopGoodsData record = goods.serverGoodsData;
        (_currency.SpriteName, _price.Text) = (goods.CurrencyIcon, $"{goods.dwPrice}");
        _limit.Text = Player.MainPlayer.Level >= record.buyLevel
            ? (record.playerCostNumber > 1 ? MallText.LeftInShop.Format(record.playerCostNumber) : "")
            : (record.buyLevel > 1 ? MallText.FromLevel.Format(record.buyLevel) : "");

        ShowGoodsNumLable(goods.CostNum, goods.GroupNum);
        _number.SetActiveScale(goods.CostNum != ShopGoods.Unlimited);
        _button.SetUsable(goods.CostNum != ShopGoods.Barred);
        ShowTopIcon(goods.CostNum);
        _note.SetActiveScale(goods.showIndex != 0);
        _note.Color = goods.CostNum == ShopGoods.Barred ? BarredNote : OpenNote;
        if (goods.showIndex != 0) _note.Text = LanguageTemplateData.GetString(goods.showIndex);
    }

    public void InitSellItemData(Goods item)
    {
        sellGoods = item;
        if (!ShowItem(item.goodindex)) return;

        (_price.Text, _number.Text) = ($"{goodsdata!.s_sellPrice}", $"{item.Amount}");
        _button.SetActive(false);
    }

    public void ShowGoodsNumLable(int remaining, int shown) => (CurGoodsNum, _number.Text) = (remaining, $"{shown}");

    public void ShowAbleToBuyGoodsNumber()
    {
        if (goodsdata is null || ShowGoods is not { CostNum: >= 0 and var remaining }) return;

        _number.Text = $"{remaining}";
        ShowTopIcon(remaining);
    }

    public void ShowGoodsIconColor(bool grey) => _icon.Grey = grey;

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
        if (ShowGoods is not { } goods) return;

        if (CurGoodsNum is <= 0 and not ShopGoods.Unlimited) MallText.SoldOut.Toast();
        else if (goodsdata!.Type == GoodsKind.Equipment) goods.Buy(CurShopType, 1);
        else
        {
            UIForgeData wanted = UIForgeData.Instance;
            (wanted.buyFlag, wanted.shopGoods, wanted.shopType, wanted.curNum) = (UIBuy.Purchase, goods, CurShopType, CurGoodsNum);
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

        _name.ShowNameOf(goodsdata);
        _icon.SpriteName = goodsdata.c_icon;
        Find<Sprite>("level").SpriteName = GoodsManager.GetPlateIconName(goodsdata.s_quality);
        return true;
    }

    private void ShowTopIcon(int remaining)
    {
        _topIcon.SpriteName = remaining > 0 ? "ZB_hot2" : "ZB_hot3";
        _topIcon.Object.SetActive(remaining >= 0);
    }
}
