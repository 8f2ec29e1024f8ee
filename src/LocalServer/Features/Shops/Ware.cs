/*
 * Reads one shop row and derives from it what the shop feature needs: the shop, the price, whether
 * goods are bound, the daily limit and the message for the client. It keeps no state beyond the
 * row.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>A row of <c>srv_Shop</c>.</summary>
internal readonly record struct Ware(TableRow Row)
{
    public const int Unlimited = -1;

    private const int RowsPerShop = 10_000;
    private const int FullPrice = 10;

    public int Id => Row.Int("id");

    /// <summary>
    /// Ids are blocked by ten thousands: 20005 belongs to shop 2.
    /// </summary>
    public ShopType Shop => (ShopType)(Id / RowsPerShop);

    public int Tab => Math.Max(1, Row.Int("tab"));

    public int Item => Row.Int("item");

    public int Level => Row.Int("level");

    public int Vip => Row.Int("vip");

    public Amount Price => new(Row.Int("currency"), Row.Int("price"));

    /// <summary>
    /// What was not paid with gems is bound, or the auction house would turn any token into gems.
    /// Medicine keeps to one stack.
    /// </summary>
    public bool Binds => Price.ItemId != ItemIds.Gems && Shop != ShopType.MyShop;

    /// <summary>
    /// With daily 5, perVip 2 and VIP level 3 the limit is 11. Without a positive daily number
    /// perVip is ignored.
    /// </summary>
    public int DailyLimit(int vipLevel) =>
        Row.Int("daily") is > 0 and int daily ? daily + Row.Int("perVip") * vipLevel : Unlimited;

    public ShopGoodsData Describe(int left, string tabLabel)
    {
        int price = Row.Int("price");
        // An old price below the present one is raised to it, which then counts as no discount and
        // also keeps the division below from meeting zero.
        int was = Math.Max(price, Row.Int("was"));
        // The discount is in tenths of the old price: 70 of 100 gives 7. A reduced price stays
        // within 1 to 9, so 99 of 100 gives 9 and not the 10 of a full price.
        return new ShopGoodsData
        {
            shopID = Id,
            index = Id,
            type = (int)Shop,
            tag = Tab,
            tagLabel = tabLabel,
            goodsId = Item,
            groupNum = 1,
            bind = Binds ? 1 : 0,
            buyLevel = Level,
            buyVipLevel = Vip,
            limitType = left == Unlimited ? 0 : 1,
            playerCostNumber = left,
            serverCostNumber = Unlimited,
            hotflag = Row.Int("mark"),
            modelId = Row.Int("model"),
            showIndex = Row.Int("remark"),
            discount = was == price ? FullPrice : Math.Clamp((int)Math.Round((double)FullPrice * price / was), 1, FullPrice - 1),
            payment = { new ShopPayment { cost = Price.ItemId, costValue = price, oldCostValue = was } },
        };
    }
}
