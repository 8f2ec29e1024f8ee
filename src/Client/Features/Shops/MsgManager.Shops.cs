/*
 * Passes the server's shop messages on to the windows. MyShop goes to the character window's shop
 * page and other shop types to the mall, both for the list of goods and for the counts after a
 * purchase. A finished sale resets the bag's sell page instead.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const int WasPurchase = 1;

    [MessageHandler]
    public void ResShopdate(ResShopDataMessage msg)
    {
        UIManager ui = UIManager.Instance;
        if (msg.shopType != (int)ShopType.MyShop)
        {
            // An empty list opens no mall, while MyShop opens even without goods.
            if (msg.goodsList.Count > 0) ui.OpenMallUI(msg);
            return;
        }

        // Stored before the page opens, because the page shows what it finds here.
        Global.Instance.NpcShopDataMsg = msg;
        if (UICharacter.Instance is { } window && ui.IsInFront(window) && window.role == Player.MainPlayer) window.OpenShopUI();
        else ui.OpenCharacterUI(Player.MainPlayer, ECharaType.ECT_SHOP);

        ui.CloseWindow(UI_ID_ENUM.UICommonGoto);
        DelegateManager.UpdatePackageEvent?.Invoke();
    }

    [MessageHandler]
    public void ResShopBuyData(ResShopBuyDataMessage msg)
    {
        if (msg.shopType == (int)ShopType.MyShop) UIManager.Instance.RefreshGoodsNum(msg.goodsList);
        else if ((ShopType)msg.shopType is >= ShopType.NpcShop and <= ShopType.Stone)
            UIManager.Instance.UpDateMallItem(msg.goodsList);
    }

    [MessageHandler]
    public void SetShowShopTips(ResShopresMessage msg)
    {
        // Any value but 1 counts as a sale and goes on to clear the sell list.
        if (msg.buyOrSale == WasPurchase) return;

        sellClear_();
        clearSellList_();
        showPage_(BagMode.Sell);

        // A bag that has gone on to another page meanwhile must not start selling.
        if (UIPackage.Instance?.Object.IsShown != true) GameObjectManager.Instance.packagecurtype = BagMode.Sell;
    }

    [MessageHandler]
    public void OnResBindGoldDifiMessage(ResBindGoldDifiMessage msg)
    {
        WindowWaitServer.HideWaitUI();
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIReplaceMoneyTips, msg);
    }
}
