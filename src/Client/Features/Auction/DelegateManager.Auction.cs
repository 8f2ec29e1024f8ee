using com.proto;

namespace Kel;

// The mall, shops and the auction house.
public sealed partial class DelegateManager
{
    public static Action? OnMyAuctionsMessage;
    public static Action? OnPubAuctionMessage;
    public static Action? OnCancelAuctionMessage;
    public static Action? OnAuctionTypeMessage;
    public static Action? OnAuctionsMessage;
    public static Action? OnBuyAuctionMessage;
    public static Action? OnPreviousPage;
    public static Action? OnNextPage;
    public static Action<Goods>? PutAwayGoods;
    public static Action<Goods>? AddShopSellGoods;
    public static Action<List<ShopGoodsData>>? OnMallItemsUpdate;

    public static Action<Goods>? BuyGoods;
}
