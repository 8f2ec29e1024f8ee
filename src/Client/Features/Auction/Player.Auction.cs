namespace Kel;

public sealed partial class Player
{
    /// <summary>The player's own listings in the auction house.</summary>
    public readonly List<Goods> AuctionSellList = [];

    public void RemoveAuctionItem(long id) => AuctionSellList.RemoveAll(item => item.ID == id);
}
