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
        if (isActiveWindow(UI_ID_ENUM.UI_Mall)) DelegateManager.OnMallItemsUpdate?.Invoke(goodlist);
    }

    public void RefreshGoodsNum(List<ShopGoodsData> goodlist)
    {
        if (UIShop.Instance is { Object.ActiveInHierarchy: true } shop) shop.ChangeGoodsByBuy(goodlist);
    }

    public bool OpenBuyUI(Goods showGoods, int showType, int num)
    {
        UIForgeData data = UIForgeData.Instance;
        (data.buyFlag, data.shopGoods, data.showGoods, data.shopType, data.curNum) = (UIBuy.BatchUse, null, showGoods, showType, num);
        return OpenWindow(UI_ID_ENUM.UI_Buy);
    }
}
