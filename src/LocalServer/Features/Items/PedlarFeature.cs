/*
 * Lists and sells the goods of one shop type, taken from the srv_Shop table. OnList and OnBuy both
 * go through Wares, which reads the table anew on each request, so a row of another shop can be
 * neither shown nor bought. Goods are handed over only once Bag.TryPay has succeeded.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>The shop that a role has with it wherever it is, and at which it buys its medicine.</summary>
public sealed class PedlarFeature : Feature
{
    private const int RowsPerShop = 10_000;
    private const int MostAtOnce = 999;

    /// <summary>
    /// The quotient of the id is the shop type and the remainder its place in the list: 30012 would
    /// be type 3, index 12.
    /// </summary>
    private IEnumerable<TableRow> Wares => Tables["srv_Shop"].Where(row => row.Int("id") / RowsPerShop == (int)ShopType.MyShop);

    private static ShopGoodsData Describe(TableRow row) => new()
    {
        shopID = row.Int("id"),
        goodsId = row.Int("item"),
        buyLevel = row.Int("level"),
        showIndex = row.Int("id") % RowsPerShop,
        groupNum = 1,
        payment = { new ShopPayment { cost = row.Int("currency"), costValue = row.Int("price"), oldCostValue = row.Int("price") } },
    };

    // LATER(shops): the other types of shop, among them the mall that an expired guardian leads to
    [Handles(SessionState.Playing, Type = ShopType.MyShop, By = nameof(ReqShopDataMessage.shopType))]
    private void OnList(Player player, ReqShopDataMessage request)
    {
        var list = new ResShopDataMessage { shopType = (int)ShopType.MyShop };
        list.goodsList.AddRange(Wares.Select(Describe));
        player.Send(list);
    }

    [Handles(SessionState.Playing, Type = ShopType.MyShop, By = nameof(ReqShopBuyMessage.shopType))]
    private void OnBuy(Player player, ReqShopBuyMessage request)
    {
        // The pattern takes exactly one match, so an id that is unknown, or doubled in the table,
        // is refused.
        if (Wares.Where(row => row.Int("id") == request.shopID).ToArray() is not [var ware])
        {
            player.Tell(ItemText.NotSold);
            return;
        }

        var bought = new Amount(ware.Int("item"), request.shopCount);
        // Payment comes last, so that no refusal above it costs anything. The count is bounded
        // before it multiplies the price.
        if (request.shopCount is <= 0 or > MostAtOnce) player.Tell(BagText.BadCount);
        else if (player.Level < ware.Int("level")) player.Tell(ItemText.LevelTooLow);
        else if (!Bag.Fits(player, bought)) player.Tell(BagText.Full);
        else if (Bag.TryPay(player, new Amount(ware.Int("currency"), ware.Int("price")) * request.shopCount))
        {
            Bag.Give(player, [bought], Reason.Shop);
            player.Send(new ResShopBuyDataMessage { shopType = request.shopType, goodsList = { Describe(ware) } });
        }
    }
}
