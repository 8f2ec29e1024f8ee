/*
 * Holds the callbacks of the auction house. Those that MsgManager invokes for replies carry no
 * data, as it stores the reply in AuctionHouseManager first.
 */
namespace Kel;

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
    public static Action? OnAuctionSaleMessageBack;
}
