/*
 * Exercises the auction house through the requests a client sends, and looks into House, the
 * server's own feature, to see which lots remain. Offer builds a request to put up part of a stack
 * in the bag, and Owned adds up what a character has in bag and mailbox, since goods and takings
 * may come by mail. The tests cover buying, refusals, slots, bots as buyers and searches. A long
 * random run checks that no stone or gem is created or lost besides the fees.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class AuctionTests : TradeTest
{
    private const int Everything = 1000;
    private const int Sand = 1400002, Sword = 1301113, Salve = 1211027;

    private AuctionFeature House => Server.Get<AuctionFeature>();

    [Fact]
    public void Of_two_buyers_one_gets_the_lot_and_the_other_keeps_his_gems()
    {
        Do($"give {Sword}");
        string rolled = StackOf(Me, Sword).RandomAttributes;
        Client.Send(Offer(Sword, count: 1, price: 100));
        long lot = House.Lots.Single().Id;

        // The buyers act one after the other: the first has bought before the second enters the
        // world with the same lot id.
        Character[] buyers = [.. ((string[])["甲乙", "丙丁"]).Select(name =>
        {
            HeadlessClient buyer = InWorld(name);
            Server.Execute("give 1102001 100");
            buyer.Send(new ReqBuyAuctionMessage { auctionId = lot, buyCount = 1 });
            Assert.Single(buyer.Take<ResBuyAuctionMessage>());
            return Server.Roster.Find(buyer.RoleId)!;
        })];

        // The price of 100 takes the first buyer's gems entirely, and the second keeps his. The
        // seller gets 95, the price less a fee of 5.
        Assert.Equal(
            [(0, 1), (100, 0)], buyers.Select(buyer => (Bag.Count(buyer, ItemIds.Gems), Bag.Count(buyer, Sword))));
        Assert.Equal(rolled, StackOf(buyers[0], Sword).RandomAttributes);
        Assert.Equal(95, Owned(Me, ItemIds.Gems));
    }

    [Fact]
    public void What_is_not_in_order_is_refused_and_nothing_is_lost()
    {
        Do($"give {Stone} 10", "give 1102001 5");
        Bag.Give(Me, [new Amount(Sand, 1, Bound: true)], Reason.Console);
        long others = House.PutUp(Server.Roster.Bots.First(), Bag.Make(new Amount(Stone, 3))[0], 30).Id;
        Client.Send(Offer(Stone, 1, 2));
        long own = House.Lots[^1].Id;
        // Nine of the ten stones are left after the own lot, so ten is one too many. The bot's
        // three stones cost 30, so a single one is 10 gems, more than the 5 in hand. The requests
        // are built before the first goes out, so their ids are those of this moment.
        AssertRefused(
            (Offer(Stone, 0, 5), BagText.BadCount),
            (Offer(Stone, -1, 5), BagText.BadCount),
            (Offer(Stone, 10, 5), BagText.BadCount),
            (Offer(Stone, 1, 1), AuctionText.PriceOutOfRange),
            (Offer(Stone, 1, int.MaxValue), AuctionText.PriceOutOfRange),
            (Offer(Sand, 1, 5), AuctionText.NotTradable),
            (Offer(Salve, 1, 5), AuctionText.NotTradable),
            (new ReqPubAuctionMessage { itemId = Me.Worn[301].Id, num = 1, totalPrice = 5 }, ItemText.Gone),
            (new ReqCancelAuctionMessage { auctionEntryId = others }, AuctionText.Gone),
            (new ReqBuyAuctionMessage { auctionId = own, buyCount = 1 }, AuctionText.OwnLot),
            (new ReqBuyAuctionMessage { auctionId = others, buyCount = 0 }, BagText.BadCount),
            (new ReqBuyAuctionMessage { auctionId = others, buyCount = long.MaxValue }, AuctionText.FewerLeft),
            (new ReqBuyAuctionMessage { auctionId = others, buyCount = 1 }, BagText.NotEnough));

        for (int i = 0; i < 5; i++) Client.Send(Offer(Stone, 1, 2));
        AssertRefused((Offer(Stone, 1, 2), AuctionText.NoFreeSlot));
        Assert.Equal(9, House.Lots.Sum(lot => lot.Item.Count));
    }

    [Fact]
    public void What_was_put_up_with_slots_of_a_vip_trial_can_be_taken_back_after_it()
    {
        Do($"give {Stone} 9", "vip 2");
        // Eight lots leave the ninth stone for the offer that is refused once the level is 0
        // again; without it that offer could not be built.
        for (int i = 0; i < 8; i++) Client.Send(Offer(Stone, 1, 9));
        Do("vip 0");
        AssertRefused((Offer(Stone, 1, 9), AuctionText.NoFreeSlot));
        Client.Send(new ReqMyAuctionsMessage());
        Assert.Equal(8, Client.Take<ResMyAuctionsMessage>().Last().auctionAttr!.auctionNum);
    }

    [Fact]
    public void Goods_and_gems_add_up_over_many_trades_and_restarts()
    {
        // A day's spending earns three stones, which come by mail.
        const int StonesEach = 900, StonesEarned = 3, GemsEach = 100_000;
        string[] names = ["甲乙", "丙丁", "戊己"];
        HeadlessClient[] clients = [.. names.Select(name =>
        {
            HeadlessClient client = InWorld(name);
            Server.Execute($"give {Stone} {StonesEach}");
            Server.Execute($"give 1102001 {GemsEach}");
            return client;
        })];
        // Takings by lot id. The entry outlives the lot, so the fees of lots that have left the
        // house can still be reckoned at the end.
        Dictionary<long, long> takings = [];
        // The fixed seed lets a failing run be repeated.
        var dice = new Random(28);
        for (int trade = 1; trade <= 4000; trade++)
        {
            HeadlessClient client = dice.Pick(clients);
            Lot? lot = House.Lots.Count > 0 ? dice.Pick(House.Lots) : null;
            long stack = Server.Roster.Find(client.RoleId)!.Bag.Items.Find(item => item.ModelId == Stone)?.Id ?? 0;

            // Dearer than any bot would buy.
            int count = dice.Next(-1, 9);
            // One draw in eight cancels, three put up and four buy. The count runs from -1 to 8
            // and its half from 0 to 4, and the lot may be one's own or absent, so that refused
            // requests are mixed in.
            client.Send(dice.Next(8) switch
            {
                0 => new ReqCancelAuctionMessage { auctionEntryId = lot?.Id ?? 0 },
                < 4 => new ReqPubAuctionMessage { itemId = stack, num = count, totalPrice = dice.Next(40, 200) },
                _ => new ReqBuyAuctionMessage { auctionId = lot?.Id ?? 0, buyCount = count / 2 },
            });
            // Read from the lot object after the request, which works also when this purchase has
            // just emptied the lot and taken it out of the list.
            if (lot is not null) takings[lot.Id] = lot.Takings;
            client.Discard();
            if (trade % 20 == 0) Server.Advance(GameServer.TickSeconds);
            if (trade % 1000 != 0) continue;

            // The last restart comes at trade 4000, so the sums below are taken from what was
            // saved and loaded again.
            Restart();
            clients = Array.ConvertAll(names, name => Return(name));
            if (trade == 2000) Server.Execute("clock +2d");
        }

        Character[] traders = Array.ConvertAll(names, name => Server.Roster.Named(name)!);
        // Without a good number of real sales the balances below would prove little.
        Assert.True(takings.Values.Count(sum => sum > 0) > 200);
        Assert.Equal(
            names.Length * (StonesEach + StonesEarned),
            traders.Sum(trader => Owned(trader, Stone)) + House.Lots.Sum(lot => lot.Item.Count));
        // Gems leave only as fees: the 300,000 handed out must equal what the traders own and the
        // fee on what each lot took in.
        Assert.Equal(names.Length * GemsEach, traders.Sum(trader => Owned(trader, ItemIds.Gems)) + takings.Values.Sum(Lot.FeeOn));
    }

    [Fact]
    public void Bots_buy_a_fair_lot_in_time_and_a_dear_one_comes_back_by_mail()
    {
        Do($"give {Stone} 20");
        Client.Send(Offer(Stone, 10, 20));
        Client.Send(Offer(Stone, 10, 21));
        Pass("+20s");
        Assert.Equal(2, House.Lots.Count);

        // Nor do they buy from a role that can't open the house yet.
        Do("level 17");
        Pass("+3m");
        Assert.Equal(2, House.Lots.Count);
        Do("level 18");
        Pass("+1s");
        // The lot at 2 gems a stone is sold and pays 20 less a fee of 1; the one at 21 stays.
        Assert.Equal((21, 19, 0), (House.Lots.Single().Price, Owned(Me, ItemIds.Gems), Owned(Me, Stone)));
        Pass("+1d");
        Item back = Me.Mails.FindLast(mail => mail.SenderId == Postmark.Auction)!.Attachments.Single();
        Assert.Equal((0, Stone, 10), (House.Lots.Count, back.ModelId, back.Count));

        // What they pay a seller in a day is limited, but the last of it is enough for a single piece.
        const int Sword = 1301165;
        Do($"give {Stone} 300");
        Do($"give {Sword} 1");
        Client.Send(Offer(Stone, 100, 200));
        Client.Send(Offer(Sword, 1, 396));
        for (int lot = 0; lot < 2; lot++) Client.Send(Offer(Stone, 100, 200));
        Pass("+4m");
        // One lot of stones and the sword are sold, 596 gems in sum, and that ends the day's
        // buying.
        Assert.Equal([Stone, Stone], House.Lots.Where(lot => lot.Seller == Me.Id).Select(lot => lot.Item.ModelId));
        Pass("+19h");
        Assert.Equal(0, House.Lots.Count(lot => lot.Seller == Me.Id));

        // Of a dearer lot they take what they can pay.
        Do("clock +1d");
        Do($"give {Stone} 250");
        Client.Send(Offer(Stone, 250, 450));
        Pass("+4m");
        // At 1.8 gems a stone, 222 stones went for 400, and 28 are left for the remaining 50.
        Assert.Equal((28, 50), House.Lots.Where(lot => lot.Seller == Me.Id).Select(lot => ((int)lot.Item.Count, lot.Price)).Single());

        Client.Send(new ReqAuctionTypeMessage());
        int[] categories = [.. Client.Take<ResAuctionTypeMessage>().Single().auctionTypes.Select(type => type.id)];
        Assert.All(categories, category => Assert.NotEmpty(House.Search(new ReqAuctionsMessage { auctionTypeId = category }).entrys));

        void Pass(string time)
        {
            Do($"clock {time}");
            Server.Advance(1.1);
        }
    }

    /// <summary>
    /// Prices stand for the three lots: 20 the stones, 9 the sand, 50 the sword. Pages 7 and -1
    /// both end at page 1, a keyword is stripped of the spaces around it, and signs such as % or *
    /// are matched as plain characters and find nothing.
    /// </summary>
    [Theory]
    [InlineData(Everything, "", 3, false, 1, new[] { 20, 9, 50 })]
    [InlineData(Everything, "", 5, true, 7, new[] { 50, 20, 9 })]
    [InlineData(Everything, "", 6, true, -1, new[] { 50, 20, 9 })]
    [InlineData(1400, "", 1, true, 1, new[] { 9, 20 })]
    [InlineData(1101, "", 1, true, 1, new[] { 50 })]
    [InlineData(Everything, " 淬火 ", 1, true, 1, new[] { 20 })]
    [InlineData(Everything, "%' OR '1'='1", 1, true, 1, new int[0])]
    [InlineData(Everything, "*", 1, true, 1, new int[0])]
    public void A_search_finds_by_category_and_name_in_the_order_asked_for(
        int category, string keyword, int sort, bool descending, int page, int[] prices)
    {
        foreach ((int item, int count, int price) in ((int, int, int)[])[(Stone, 10, 20), (Sand, 1, 9), (Sword, 1, 50)])
            House.PutUp(Me, Bag.Make(new Amount(item, count))[0], price);

        Client.Send(
            new ReqAuctionsMessage { auctionTypeId = category, keyword = keyword, sortType = sort, orderby = descending, page = page });
        ResAuctionsMessage found = Client.Take<ResAuctionsMessage>().Single();
        Assert.Equal((1, 1), (found.page, found.pageTotal));
        Assert.Equal(prices, found.entrys.Select(entry => entry.itemTotalPrice));
    }

    private static Item StackOf(Character character, int kind) =>
        character.Bag.Items.First(item => item.ModelId == kind);

    /// <summary>In the bag and in the mailbox.</summary>
    private static long Owned(Character character, int kind) => character.Bag.Items
        .Concat(character.Mails.SelectMany(mail => mail.Attachments))
        .Where(item => item.ModelId == kind).Sum(item => item.Count);

    private ReqPubAuctionMessage Offer(int kind, int count, int price) =>
        new() { itemId = StackOf(Me, kind).Id, num = count, totalPrice = price };
}
