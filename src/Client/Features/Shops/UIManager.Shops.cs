/*
 * Opens the mall and the dialog for amounts, asks the server for a shop when a link is followed,
 * and passes changed goods on to the shop windows. Data for a window is stored in its static or
 * singleton holder before OpenWindow, so that it is there when the window opens.
 */
using com.proto;

namespace Kel;

public sealed partial class UIManager
{
    public bool OpenMallUI(ResShopDataMessage shopData)
    {
        UIMall.ShopData = shopData;
        return OpenWindow(UI_ID_ENUM.UI_Mall);
    }

    public void UpDateMallItem(List<ShopGoodsData> goodlist)
    {
        // A closed mall needs no update, as OpenMallUI gives it a whole new shop.
        if (isActiveWindow(UI_ID_ENUM.UI_Mall)) DelegateManager.OnMallItemsUpdate?.Invoke(goodlist);
    }

    public void RefreshGoodsNum(List<ShopGoodsData> goodlist)
    {
        if (UIShop.Instance is { Object.ActiveInHierarchy: true } shop) shop.ChangeGoodsByBuy(goodlist);
    }

    public bool OpenBuyUI(Goods showGoods, int showType, int num)
    {
        // The holder is shared by all uses of the dialog, so each field is set, and shopGoods is
        // cleared of what an earlier use left.
        UIForgeData data = UIForgeData.Instance;
        data.buyFlag = UIBuy.BatchUse;
        data.shopGoods = null;
        data.showGoods = showGoods;
        data.shopType = showType;
        data.curNum = num;
        return OpenWindow(UI_ID_ENUM.UI_Buy);
    }

    /// <summary>
    /// Without a first argument the link leads to ShopType.Shop. isSkip is false for no argument, 1
    /// or 2, and true for any other: 4 asks for shop type 4 with isSkip set.
    /// </summary>
    [OpensLink(UI_ID_ENUM.UI_Mall)]
    private static bool OpenMallLink(Link link) =>
        AskForShop((ShopType?)link[0] ?? ShopType.Shop, isSkip: link[0] is not (null or 1 or 2));

    [OpensLink(UI_ID_ENUM.UI_Shop)]
    private static bool OpenShopLink(Link _) => AskForShop(ShopType.MyShop, isSkip: true);

    // The answer opens the window.
    private static bool AskForShop(ShopType type, bool isSkip)
    {
        // True only says that the request went out; nothing waits here for the answer.
        new ReqShopDataMessage { shopType = type, isSkip = isSkip }.Send();
        return true;
    }
}
