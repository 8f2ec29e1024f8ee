namespace Kel.LocalServer;

/// <summary>What is up at the auction house. Its item is nowhere else.</summary>
public sealed class Lot : IShelved
{
    public const int FeePercent = 5;
    public const int LeastFee = 1;

    public long Id { get; init; }
    public long Seller { get; init; }
    public required Item Item { get; init; }

    /// <summary>In gems, for all that is left.</summary>
    public int Price { get; set; }

    public long ListedAt { get; init; }
    public long ExpiresAt { get; init; }

    /// <summary>
    /// What its buyers have paid so far. The fee is on that sum, so many small purchases cost the seller
    /// no more than one.
    /// </summary>
    public long Takings { get; set; }

    public static long FeeOn(long takings) => takings == 0 ? 0 : Math.Max(LeastFee, takings * FeePercent / 100);

    /// <summary>Rounded up, as the client shows it.</summary>
    public int PriceOf(long count) => (int)((Price * count + Item.Count - 1) / Item.Count);
}

/// <summary>A character has put a lot up, or bought from one.</summary>
public sealed record Auctioned(Character Character, Amount Goods, bool HasBought) : IDeed
{
    public Deed Deed => new(Character, Goal.Auction);
}

public enum AuctionText
{
    Gone = 1290301,
    FewerLeft = 1290302,
    OwnLot = 1290303,
    NotTradable = 1290304,
    NoFreeSlot = 1290305,
    PriceOutOfRange = 1290306,
    SoldSubject = 1290310,
    SoldLetter = 1290311,
    ExpiredSubject = 1290312,
    ExpiredLetter = 1290313,
}
