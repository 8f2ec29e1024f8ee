using com.proto;

namespace Kel;

/// <summary>What the server has last said of the auction house.</summary>
public sealed class AuctionHouseManager : Singleton<AuctionHouseManager>
{
    public AuctionHouseUIType UiTypeWhenMainShow = AuctionHouseUIType.BuyUI;

    /// <summary>The next search takes it, once.</summary>
    public string searchTextWhenMainShow = "";

    /// <summary>The player's own listings.</summary>
    public List<AuctionEntry> auctionEntry = [];

    public AuctionAttr? auctionAttr;
    public int pubAuctionResult;
    public int cancelAuctionResult;
    public List<AuctionType> auctionTypes = [];

    /// <summary>Counts from 1.</summary>
    public int currentPage;

    public int TotalPage;

    /// <summary>0 lets the server choose.</summary>
    public int PageShowCount;

    public List<AuctionEntry> CanBuyEntryList = [];
}
