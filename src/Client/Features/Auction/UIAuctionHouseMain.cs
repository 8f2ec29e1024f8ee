/*
 * Opens the auction house window on the page that AuctionHouseManager holds in UiTypeWhenMainShow,
 * which OpenAuctionHouseUI sets beforehand. Open and the two tab buttons go through SwitchUI,
 * which keeps the tab, the visible page and currShowUi in step. Close puts away what Open and the
 * pages brought up, namely the pages, their confirm panels and the currency display, before the
 * base class closes the window.
 */
namespace Kel;

/// <summary>The auction house, with a page for buying and one for selling.</summary>
public sealed class UIAuctionHouseMain : WindowSingleton<UIAuctionHouseMain>
{
    private static readonly Vector3 CurrencyPlace = new(0, 340, 0);
    private static readonly Vector3 PlaceBelowCurrencies = new(0, -30, 0);

    private UIAuctionHouseBuy TuiAuctionHouseBuy => field ??= Find<UIAuctionHouseBuy>("UI_Buy");
    private UIAuctionHouseSale TuiAuctionHouseSale => field ??= Find<UIAuctionHouseSale>("UI_Sale");
    private Toggle BtnBuy => field ??= Find<Toggle>("BtnList/Btn_buy");
    private Toggle BtnSale => field ??= Find<Toggle>("BtnList/Btn_sale");
    private AuctionHouseUIType currShowUi;
    private HuoBiTemplate? currencyData;

    private UIController[] Pages => [TuiAuctionHouseBuy, TuiAuctionHouseSale];

    public override void Open(params object?[] args)
    {
        base.Open(args);
        currencyData = HuoBiTemplateData.GetDataByType((int)UI_ID_ENUM.UIAuctionHouse, 0);
        this.ShowCurrencies(currencyData, CurrencyPlace, PlaceBelowCurrencies);

        // Every opening asks anew: a keyword, or an item from the bag, waits for the answer.
        currShowUi = AuctionHouseUIType.NULL;
        // With currShowUi reset to NULL, SwitchUI does not take the page of the last visit for one
        // already shown.
        SwitchUI(AuctionHouseManager.Instance.UiTypeWhenMainShow);
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        if (currencyData is not null) Object.LocalPosition = PlaceBelowCurrencies;
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        Pages.TurnTo(null);
        TuiAuctionHouseBuy.HideConfirmPurchase();
        TuiAuctionHouseSale.HideConfirmSaleUI();
        // Assigning null drops every listener at once. The sale page raises this delegate at the
        // end of each refresh.
        DelegateManager.OnAuctionSaleMessageBack = null;
        UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
    }

    /// <summary>
    /// Returns true only if the page changed; the page already shown, NULL and other values give
    /// false and touch nothing.
    /// </summary>
    public bool SwitchUI(AuctionHouseUIType uiType)
    {
        if (uiType == currShowUi || uiType is not (AuctionHouseUIType.BuyUI or AuctionHouseUIType.SaleUI)) return false;

        (uiType == AuctionHouseUIType.BuyUI ? BtnBuy : BtnSale).Value = true;
        // The distance from BuyUI is the index, so BuyUI gives 0. The order of Pages must follow
        // the order of the enum values.
        Pages.TurnTo(Pages[uiType - AuctionHouseUIType.BuyUI]);
        currShowUi = uiType;
        return true;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
        else if (name == "Btn_buy") SwitchUI(AuctionHouseUIType.BuyUI);
        else if (name == "Btn_sale") SwitchUI(AuctionHouseUIType.SaleUI);
    }
}
