/*
 * Holds static callbacks about shop goods, null until someone subscribes, so callers must check.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<Goods>? AddShopSellGoods;
    public static Action<List<ShopGoodsData>>? OnMallItemsUpdate;
    public static Action<int>? AddSellGoods;
}
