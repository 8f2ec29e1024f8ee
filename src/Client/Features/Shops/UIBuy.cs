/*
 * Lets the player set a number, then buys or uses that many. Open takes the request from
 * UIForgeData if its flag and goods fit, otherwise a mall record from its arguments; one of three
 * Show methods sets the largest number, and SetInfo the price. Buttons, slider and typing all meet
 * in SetBuyNumber, which clamps the number and redraws. OK acts on Curnum and closes the window.
 */
using com.proto;

namespace Kel;

/// <summary>Asks how many: of a shop's row to buy, or of a stack in the bag to use.</summary>
public sealed class UIBuy : Window
{
    /// <summary>The values of <see cref="UIForgeData.buyFlag"/> beside 0, and of what OK does.</summary>
    public const int Purchase = 1, BatchUse = 2;

    private const int MostAtOnce = 999;
    private const int MaxButtonCount = 99;
    private const int OwnLimit = 1, SharedLimit = 11, LastingLimit = 21;

    private int btnType = Purchase;
    private int ShopType = 1;
    private ShopGoods? buyShopGoods;
    private ShopGoodsData? buyMallGoods;
    private ShownItem? _stack;
    private int _currency;
    /// <summary>
    /// A long, so that the total can't overflow: 999 pieces at 3,000,000 make 2,997,000,000, more
    /// than an int holds.
    /// </summary>
    private long _unitPrice;

    private TextInput Count => field ??= Find<TextInput>("InputNum");
    private Slider AmountSlider => field ??= Find<Slider>("Slider");
    private Label Total => field ??= Find<Label>("TotalPrice/AllCostNum");

    /// <summary>
    /// At least 1, because Math.Clamp in SetBuyNumber throws when its upper bound is below its
    /// lower one, and the slider's share is divided by this.
    /// </summary>
    public int MaxNum { get; set => field = Math.Max(1, value); } = MostAtOnce;

    public int Curnum { get; private set; } = 1;

    public override bool Init()
    {
        Count.Changed += OnTyped;
        Find<HoldButton>("Btn_Add").Act = () => SetBuyNumber(Curnum + 1);
        Find<HoldButton>("Btn_Cut").Act = () => SetBuyNumber(Curnum - 1);
        AmountSlider.Changed += _ => OnSliderValueChange();
        SetBuyNumber(1);
        // Checks the total of the current number. MaxNum is 1 even for a player who can pay for
        // none, so the refusal has to come from here.
        Find("Btn_OK").AwaitText(Count, MallText.CountNeeded, () => Readiness.Holding(_currency, Curnum * _unitPrice));
        return base.Init();
    }

    /// <param name="args">A row of the mall, unless <see cref="UIForgeData"/> holds what is wanted.</param>
    public override void Open(params object?[] args)
    {
        TryInit();
        UIForgeData wanted = UIForgeData.Instance;
        buyShopGoods = null;
        buyMallGoods = null;
        _stack = null;
        btnType = wanted.buyFlag == BatchUse ? BatchUse : Purchase;
        Find<Label>("Sp_bg/BuyLabel").Text =
            Find<Label>("Btn_OK/label").Text = (btnType == BatchUse ? MallText.Use : MallText.Buy).Format();

        // The request in UIForgeData goes first: Shop_Item passes the record as an argument too,
        // which would otherwise be taken for a mall purchase.
        if (wanted is { buyFlag: Purchase, shopGoods: { } goods }) ShowBuy_2(goods, wanted.shopType, wanted.curNum);
        else if (wanted is { buyFlag: BatchUse, showGoods: { } stack }) ShowBatchUse(stack, wanted.shopType);
        else if (args is [ShopGoodsData record, ..]) ShowBuy(record);

        // The request is used up, so a later Open with just a record isn't answered with it.
        wanted.buyFlag = 0;
        // Comes after the new MaxNum, currency and price, since the clamp, the total and the
        // slider depend on them.
        SetBuyNumber(1);
        base.Open(args);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            // Still clamped to MaxNum: with 40 to be had it gives 40, with 500 it gives 99.
            case "Btn_Max": SetBuyNumber(MaxButtonCount); break;
            case "Btn_Close": Close(showLastWindow: false); break;
            case "Btn_OK":
                if (btnType == BatchUse) ReqBatchUseGoods();
                else BtnOk();
                Close(showLastWindow: false);
                break;
        }
    }

    public override void OnMessageBox(int languageId, EBtnType button)
    {
        if (button == EBtnType.OK) buyShopGoods?.Buy(ShopType, Curnum);
        Close(showLastWindow: false);
    }

    public void SetBuyNumber(int count, bool movesSlider = true)
    {
        Curnum = Math.Clamp(count, 1, MaxNum);
        Count.Value = $"{Curnum}";
        Total.ShowPrice(_currency, Curnum * _unitPrice);
        // Left alone when the slider is the source, or it would jump under the finger to the
        // rounded number.
        if (movesSlider) AmountSlider.Value = (float)Curnum / MaxNum;
    }

    public void OnSliderValueChange() =>
        SetBuyNumber((int)MathF.Round(MaxNum * AmountSlider.Value), movesSlider: false);

    // An empty field waits for the next digit, and nothing is bought meanwhile.
    private void OnTyped()
    {
        // Text that doesn't fit an int, such as a number with too many digits, gives MaxNum; a
        // typed 0 becomes 1.
        if (Count.Value != "") SetBuyNumber(int.TryParse(Count.Value, out int typed) ? typed : MaxNum);
    }

    private void ShowBuy(ShopGoodsData record)
    {
        buyMallGoods = record;
        ShopType = (int)com.proto.ShopType.Shop;
        // The unlimited case comes first, because its -1 would be raised to 1 by MaxNum. A shared
        // limit takes the smaller count: 3 on the server and 5 for the player give 3.
        MaxNum = record switch
        {
            { playerCostNumber: ShopGoods.Unlimited, serverCostNumber: ShopGoods.Unlimited } => MostAtOnce,
            { limitType: OwnLimit or LastingLimit } => record.playerCostNumber,
            { limitType: SharedLimit } => Math.Min(record.serverCostNumber, record.playerCostNumber),
            _ => MaxNum,
        };
        SetInfo(record.goodsId, new ShopGoods(record, npc: 0));
    }

    private void ShowBuy_2(ShopGoods goods, int shopType, int remaining)
    {
        buyShopGoods = goods;
        ShopType = shopType;

        // Gems may make up for bound gems.
        bool needsFunds = goods.dwPrice > 0 && goods.moneytype != GoodsId.BoundGem;
        // Whole pieces only: 1000 in hand at 300 each pays for 3. needsFunds also keeps a price of
        // 0 out of the division.
        long affordable = needsFunds
            ? Player.MainPlayer.GetPlayerCurrency(goods.moneytype) / goods.dwPrice
            : MostAtOnce;
        MaxNum = (int)Math.Min(Math.Min(affordable, MostAtOnce), remaining == ShopGoods.Unlimited ? MostAtOnce : remaining);
        SetInfo(goods.index, goods);
    }

    private void ShowBatchUse(Goods stack, int shopType)
    {
        _stack = new ShownItem(stack);
        ShopType = shopType;
        MaxNum = (int)Math.Min(stack.Amount, int.MaxValue);
        SetInfo(stack.goodindex, priced: null);
    }

    private void SetInfo(int item, ShopGoods? priced)
    {
        // A batch use has no price, so both are 0 and neither the total nor the check of OK asks
        // for money.
        _currency = priced?.moneytype ?? 0;
        _unitPrice = priced?.dwPrice ?? 0;
        Find("UnitPrice").SetActive(priced is not null);
        Find("TotalPrice").SetActive(priced is not null);
        Find<Label>("UnitPrice/CostNum").Text = $"{_unitPrice}";
        Find<Sprite>("UnitPrice/MoneyIcon").SpriteName = Find<Sprite>("TotalPrice/MoneyIcon1").SpriteName = priced?.CurrencyIcon ?? "";
        if (GoodsTemplateData.GetTemplate(item) is not { } goodsdata) return;

        Find<Label>("GoodsName").ShowNameOf(goodsdata);
        Find<Sprite>("GoodsIcon").SpriteName = goodsdata.c_icon;
        Find<Sprite>("GoodsIcon/goodsBg").SpriteName = GoodsManager.GetPlateIconName(goodsdata.s_quality);
    }

    private void BtnOk()
    {
        // A mall record has no ShopGoods of its own, so one is made to send the purchase.
        if (buyMallGoods is not null) new ShopGoods(buyMallGoods, npc: 0).Buy(ShopType, Curnum);
        else if (ShopType == (int)com.proto.ShopType.MyShop) buyShopGoods?.Buy(ShopType, Curnum);
    }

    private void ReqBatchUseGoods() =>
        _stack?.IfStillThere(stack => MsgManager.Instance.ReqUseGoodBackpack(stack, GoodUseType.Use, Curnum));
}
