/*
 * Sends the auction house's requests and receives its replies. A request returns nothing; its
 * answer comes later to a Res method, which writes what it carries into AuctionHouseManager and
 * then invokes a callback of DelegateManager. Listeners take no arguments and read the manager, so
 * the fields must be written before the callback runs.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private static AuctionHouseManager Auctions => AuctionHouseManager.Instance;

    public void ReqAuctionTypeMessage() => new ReqAuctionTypeMessage().Send();

    /// <param name="orderby">True for descending.</param>
    public void ReqAuctionsMessage(int auctionTypeId, int sortType, int page, int pageShow, bool orderby, string keyword) =>
        new ReqAuctionsMessage
        {
            auctionTypeId = auctionTypeId,
            sortType = sortType,
            page = page,
            pageShow = pageShow,
            orderby = orderby,
            keyword = keyword,
        }.Send();

    /// <summary>
    /// The reply carries nothing over to the manager; the buying page answers it by asking for its
    /// listings again.
    /// </summary>
    public void ReqBuyAuctionMessage(long auctionId, int buyCount) =>
        new ReqBuyAuctionMessage { auctionId = auctionId, buyCount = buyCount }.Send();

    public void ReqMyAuctionsMessage() => new ReqMyAuctionsMessage().Send();

    /// <summary>
    /// The price is for all the pieces together, and goodsIndex travels as goodsModelId.
    /// </summary>
    public void ReqPubAuctionMessage(long goodsId, int totalPrice, int num, int goodsIndex) =>
        new ReqPubAuctionMessage { itemId = goodsId, totalPrice = totalPrice, num = num, goodsModelId = goodsIndex }.Send();

    public void ReqCancelAuctionMessage(long auctionEntryId) =>
        new ReqCancelAuctionMessage { auctionEntryId = auctionEntryId }.Send();

    [MessageHandler]
    public void ResAuctionTypeMessage(ResAuctionTypeMessage msg)
    {
        Auctions.auctionTypes = msg.auctionTypes;
        DelegateManager.OnAuctionTypeMessage?.Invoke();
    }

    [MessageHandler]
    public void ResAuctionsMessage(ResAuctionsMessage msg)
    {
        // The server's page replaces the one the client asked for, and page and page size go out
        // again with the next request.
        Auctions.currentPage = msg.page;
        Auctions.TotalPage = msg.pageTotal;
        Auctions.PageShowCount = msg.pageShow;
        Auctions.CanBuyEntryList = msg.entrys;
        DelegateManager.OnAuctionsMessage?.Invoke();
    }

    [MessageHandler]
    public void ResBuyAuctionMessage(ResBuyAuctionMessage msg) => DelegateManager.OnBuyAuctionMessage?.Invoke();

    [MessageHandler]
    public void ResMyAuctionsMessage(ResMyAuctionsMessage msg)
    {
        // The list is replaced, not merged, so a reference taken earlier no longer shows the
        // current listings.
        Auctions.auctionEntry = msg.entrys;
        Auctions.auctionAttr = msg.auctionAttr;
        DelegateManager.OnMyAuctionsMessage?.Invoke();
    }

    [MessageHandler]
    public void ResPubAuctionMessage(ResPubAuctionMessage msg)
    {
        // Listings and attributes are replaced whatever the result says; listeners must read
        // pubAuctionResult to learn how it went.
        Auctions.pubAuctionResult = msg.result;
        Auctions.auctionEntry = msg.AuctionEntry;
        Auctions.auctionAttr = msg.auctionAttr;
        DelegateManager.OnPubAuctionMessage?.Invoke();
    }

    [MessageHandler]
    public void ResCancelAuctionMessage(ResCancelAuctionMessage msg)
    {
        Auctions.cancelAuctionResult = msg.result;
        Auctions.auctionEntry = msg.entrys;
        Auctions.auctionAttr = msg.auctionAttr;
        DelegateManager.OnCancelAuctionMessage?.Invoke();
    }
}
