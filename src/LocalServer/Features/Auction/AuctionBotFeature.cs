namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The gems that bots have paid for its lots.</summary>
    public DailyCount PaidByBots { get; init; } = new();
}

/// <summary>
/// Bots keep the auction house stocked, and buy what players offer for no more than its worth (<c>q_DefaultPrice</c>).
/// They never sell below it, so nothing is gained by selling their goods back to them.
/// </summary>
public sealed class AuctionBotFeature : Feature
{
    private const int PiecesPerCategory = 6;
    private const int MostInALot = 20;
    private const int WorthOfALot = 120;
    private const double HighestMarkup = 0.6;

    /// <summary>
    /// What they have for one seller in a day, which is too little to hunt for a living. They take of a lot what that pays for, and
    /// with the last of it one piece, whatever it costs: a good one must find a buyer.
    /// </summary>
    private const int Purse = 400;

    private const int AuctionFunction = 43;

    /// <summary>How much rarer each quality is than the one below.</summary>
    private const double Rarity = 2;

    /// <summary>A gift goes after the first, and a lot at its full worth after the second.</summary>
    private const long ShortestWait = 30 * Calendar.Second, LongestWait = 3 * Calendar.Minute;

    private AuctionFeature House => Server.Get<AuctionFeature>();

    public override void EverySecond()
    {
        foreach (Lot lot in House.Lots.FindAll(IsWanted))
        {
            if (Roster.Bots.ToArray() is not [_, ..] bots) return;
            if (Roster.Find(lot.Seller) is not { } seller || PurseFor(seller) is not (> 0 and var left)) continue;

            long count = Math.Clamp(left * lot.Item.Count / lot.Price, 1, lot.Item.Count);
            seller.PaidByBots.Add(Calendar, lot.PriceOf(count));
            House.Sell(lot, count, Dice.Pick(bots));
            House.ShowSale(lot);
        }
    }

    /// <summary>
    /// Sees to one lot of everything that stacks, and to a few pieces in each category of equipment, seldom the best.
    /// </summary>
    internal void Restock()
    {
        Character[] bots = [.. Roster.Bots];
        if (bots.Length == 0) return;

        HashSet<int> stocked = [.. House.Lots.Where(IsOfBot).Select(lot => lot.Item.ModelId)];
        foreach (IGrouping<int, TableRow> category in Tables["GoodsTemplate"]
            .Where(row => row.Int("q_auctionType") != 0 && row.Int("q_DefaultPrice") > 0).GroupBy(row => row.Int("q_auctionType")))
        {
            TableRow[] missing = [.. category.Where(row => !stocked.Contains(row.Int("q_id")))];
            int wanted = category.First().Int("s_overlay") > 1
                ? missing.Length
                : PiecesPerCategory - (category.Count() - missing.Length);
            foreach (TableRow row in missing.OrderBy(row => Dice.NextDouble() * Math.Pow(Rarity, row.Int("s_quality"))).Take(wanted))
            {
                Offer(Dice.Pick(bots), row);
            }
        }
    }

    private void Offer(Character bot, TableRow row)
    {
        int worth = row.Int("q_DefaultPrice");
        int count = 1 + Dice.Next(Math.Clamp(Math.Min(WorthOfALot / worth, row.Int("s_overlay")), 1, MostInALot));
        int price = (int)Math.Ceiling(worth * count * (1 + HighestMarkup * Dice.NextDouble()));
        House.PutUp(bot, Bag.Make(new Amount(row.Int("q_id"), count))[0], price, Dice.NextInt64(Calendar.Hour, AuctionFeature.LotLife));
    }

    /// <summary>Empty for a role that can't open the house yet, or making roles and deleting them would be a living.</summary>
    private long PurseFor(Character seller) =>
        seller.Level < Server.OpeningLevel(AuctionFunction) ? 0 : Purse - seller.PaidByBots.Today(Calendar);

    private bool IsOfBot(Lot lot) => Roster.Find(lot.Seller) is { IsBot: true };

    // A lot that has run out while the server was off would have been bought long before.
    private bool IsWanted(Lot lot)
    {
        long waited = Server.Now - lot.ListedAt;
        if (waited < ShortestWait || IsOfBot(lot)) return false;

        long worth = lot.Item.Count * (Bag.RowOf(lot.Item.ModelId)?.Int("q_DefaultPrice") ?? 0);
        return lot.Price <= worth && waited >= ShortestWait + (LongestWait - ShortestWait) * lot.Price / worth;
    }
}
