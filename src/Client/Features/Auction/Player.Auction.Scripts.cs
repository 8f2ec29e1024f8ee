namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Player
{
    /// <summary>The player's own listings in the auction house.</summary>
    public readonly List<Goods> AuctionSellList = [];

    public void RemoveAuctionItem(long id) => AuctionSellList.RemoveAll(item => item.ID == id);
}
