namespace Kel.LocalServer;

internal static class Tradables
{
    /// <summary>
    /// Bound, if it could be put up at the auction house. Bots sell and buy without end, so whatever can be had again
    /// and again for less than its worth would make gems from nothing.
    /// </summary>
    public static Amount KeptOffMarket(this BagFeature bag, Amount amount) =>
        bag.RowOf(amount.ItemId)?.Int("q_auctionType") > 0 ? amount with { Bound = true } : amount;
}
