namespace Kel;

/// <summary>The pages of the auction house.</summary>
public enum AuctionHouseUIType
{
    NULL = 0,
    BuyUI = 1,
    SaleUI = 2,
}
