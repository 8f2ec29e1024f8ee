/*
 * Checks trade with the server's shops, both through requests that a client sends and through the
 * tables behind them. Most of the trading tests give the role gems or goods with Do, which also
 * empties the inbox, then send a Purchase and compare the replies with the bag. The answers to a
 * purchase are read with Take, which removes them, so each step sees just its own replies. The
 * table tests send nothing and go through the rows of Server.Tables, so they guard edits to the
 * data rather than one purchase.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class ShopTests : TradeTest
{
    private const int StonesForGems = 20021, StonesForBoundGems = 20065, DailyPurse = 20081, VipPill = 20085;
    private const int Purse = 1230004, Egg = 1230059;

    [Fact]
    public void A_purchase_or_a_sale_that_is_not_in_order_changes_nothing()
    {
        Do("give 1102001 100", $"give {Stone} 5", $"give {Egg} 1");
        long stones = Me.Bag.Items.Single(item => item.ModelId == Stone).Id;
        long egg = Me.Bag.Items.Single(item => item.ModelId == Egg).Id;
        // AssertRefused compares the whole bag after each request, so the cases share one state
        // and none may take even a part. The role holds 100 gems, five stones and an egg. 34
        // stones cost more than 100 gems, and the row 20021 belongs to shop 2, so asking shop 3
        // for it finds nothing. A sale is refused as a whole: the stones stay although only the
        // second entry is a repeat, a worn item or the egg.
        AssertRefused(
            (Purchase(StonesForGems, 0), BagText.BadCount),
            (Purchase(StonesForGems, int.MaxValue), BagText.BadCount),
            (Purchase(StonesForGems, 34), BagText.NotEnough),
            (new ReqShopBuyMessage { shopType = 3, shopID = StonesForGems, shopCount = 1 }, ItemText.NotSold),
            (Purchase(30002, 1), ItemText.LevelTooLow),
            (Purchase(60001, 1), GuildText.NotInGuild),
            (Purchase(10032, 1), ItemText.WrongOccupation),
            (Purchase(VipPill, 1), ShopText.NeedsVip),
            (Purchase(DailyPurse, 4), ShopText.BeyondLimit),
            (new ReqShopSaleMessage(), ItemText.Gone),
            (new ReqShopSaleMessage { goodsList = { stones, stones } }, ItemText.Gone),
            (new ReqShopSaleMessage { goodsList = { stones, Me.Worn[301].Id } }, ItemText.Gone),
            (new ReqShopSaleMessage { goodsList = { stones, egg } }, ShopText.NotTaken));
    }

    [Fact]
    public void A_days_limit_outlasts_a_restart_grows_with_the_vip_level_and_begins_anew_at_midnight()
    {
        Do("give 1102001 100");
        Client.Send(Purchase(DailyPurse, 3));
        // Three purses have cost 15 of the 100 gems.
        Assert.Equal((3, 85), (Bag.Count(Me, Purse), Gems));

        // Restart disposes the clients and replaces the server, so the role must log in again
        // before anything is sent.
        Restart();
        Client = Return();
        Assert.Equal(0, Left());

        // Unasked, since the shop may stand open.
        Server.Execute("vip 2");
        // The limit is now 5 and three purses are used, which leaves 2. Single also demands that
        // the row is reported just once.
        Assert.Equal(2, Client.Take<ResShopBuyDataMessage>()
            .SelectMany(news => news.goodsList).Single(row => row.shopID == DailyPurse).playerCostNumber);
        // The new day clears the count of three, so the full 5 are back.
        Do("clock +1d");
        Assert.Equal(5, Left());

        int Left()
        {
            Client.Send(new ReqShopDataMessage { shopType = ShopType.Shop });
            // Despite its name, playerCostNumber counts the purchases still open today: 0 after
            // three of three.
            return Client.Take<ResShopDataMessage>().Single().goodsList.Single(row => row.shopID == DailyPurse).playerCostNumber;
        }
    }

    [Fact]
    public void Gems_make_up_for_bound_gems_only_as_far_as_the_player_has_agreed()
    {
        Do("give 1102001 100", "give 1101001 10");
        // Five cost 20 bound gems and the role has 10, so the question names a shortfall of 10.
        Assert.Equal(10, Shortfall(count: 5));
        Answer(useGold: false);
        // The refusal has closed the question, so this late yes finds nothing to pay for.
        Answer(useGold: true);
        Assert.Equal((100, 10), (Gems, BoundGems));

        // The bound gems go elsewhere while the question stands.
        Assert.Equal(10, Shortfall(count: 5));
        Bag.TryPay(Me, new Amount(ItemIds.BoundGems, 4));
        Answer(useGold: true);
        // The price of 20 is set against the 6 bound gems now left. The yes was given for 10 gems
        // and doesn't cover 14, so the question is put anew.
        Assert.Equal(14, Client.Take<ResBindGoldDifiMessage>().Single().num);

        // This pays 6 bound gems and 14 gems, and isRecord keeps the consent for later purchases.
        Answer(useGold: true, isRecord: true);
        Assert.Equal((86, 0), (Gems, BoundGems));
        // No question comes now: the sixth stone takes 4 gems, from 86 to 82, and is bound like
        // the five before it.
        Assert.Null(Shortfall(count: 1));
        Assert.Equal(
            (82, new Amount(Stone, 6, Bound: true)), (Gems, Me.Bag.Items.Single(item => item.ModelId == Stone).Amount));

        long? Shortfall(int count)
        {
            Client.Send(Purchase(StonesForBoundGems, count));
            return Client.Take<ResBindGoldDifiMessage>().SingleOrDefault()?.num;
        }

        void Answer(bool useGold, bool isRecord = false) =>
            Client.Send(new ReqBindGoldDifiMessage { useGold = useGold, isRecord = isRecord });
    }

    [Fact]
    public void Who_refuses_for_good_to_use_gems_is_asked_again_after_the_next_login()
    {
        Do("give 1102001 100");
        Assert.True(IsAsked());
        // useGold stays false, so what isRecord keeps here is a refusal.
        Client.Send(new ReqBindGoldDifiMessage { isRecord = true });
        Assert.False(IsAsked());

        // Me.Name is read through the old client before the new one takes its place.
        Client = Return(Me.Name);
        Assert.True(IsAsked());

        bool IsAsked()
        {
            Client.Send(Purchase(StonesForBoundGems, 1));
            return Client.Take<ResBindGoldDifiMessage>().Count > 0;
        }
    }

    [Theory]
    [InlineData(60062, ShopType.NpcShop)]
    [InlineData(60063, ShopType.MyShop)]
    public void A_trader_in_town_leads_to_her_shop(int trader, ShopType shop)
    {
        HeadlessClient client = At(600, 128, 121, "买家");
        Monster npc = PlayerOf(client).Line!.Entities.OfType<Monster>().Single(monster => monster.ModelId == trader);
        // The role is put on the trader and the touch is raised by hand, so the test needs no
        // walking.
        PlayerOf(client).Position = npc.Position;
        Server.Raise(new Touched(PlayerOf(client), npc));
        client.Send(new ReqMenuChoiceMessage
        {
            MenuChoice = client.Take<ResMapObjectMenuMessage>().Single().menuChoices.Single(row => row.function == "211"),
        });
        // Lists without goods are passed over, and just one with goods may come.
        Assert.Equal((int)shop, client.Take<ResShopDataMessage>().Single(list => list.goodsList.Count > 0).shopType);
    }

    [Fact]
    public void Nothing_is_sold_for_less_than_a_shop_or_a_bot_pays_for_it()
    {
        Assert.All(Server.Tables["srv_Shop"], ware =>
        {
            // A ware whose item has no row fails here too, since the missing value throws.
            TableRow item = Bag.RowOf(ware.Int("item"))!.Value;
            int paidBack = ware.Int("currency") switch
            {
                ItemIds.Money => item.Int("s_sellPrice"),
                ItemIds.Gems => item.Int("q_DefaultPrice"),
                _ => 0,
            };
            // The floor of 1 forbids free wares in any currency. A ware sold for gems whose item
            // has a q_DefaultPrice of 5 must cost at least 5.
            Assert.True(ware.Int("price") >= Math.Max(1, paidBack), $"Row {ware.Int("id")} is too cheap.");
        });
    }

    /// <summary>
    /// The key is shop, item and currency, so a shop may offer one item twice if the currencies
    /// differ, as the rows 20021 and 20065 of shop 2 can.
    /// </summary>
    [Fact]
    public void No_shop_has_two_prices_for_one_thing() => Assert.Distinct(
        Server.Tables["srv_Shop"].Select(ware => (ware.Int("id") / 10_000, ware.Int("item"), ware.Int("currency"))));

    [Fact]
    public void Resolving_and_opening_boxes_make_nothing_that_a_bot_would_buy()
    {
        const int SmithsSword = 10031, Chest = 1230003;
        Do("give 1103001 150", $"give {Chest}");
        Client.Send(Purchase(SmithsSword, 1));
        Client.Send(new ReqDeComposeMessage
        {
            item = { new ItemAttribute { id = Me.Bag.Items.Single(item => item.ModelId == 1301101).Id, count = 1 } },
        });
        Client.Send(new ReqUseGoodBackpackMessage { useType = 1, gID = Me.Bag.Items.Single(item => item.ModelId == Chest).Id, count = 1 });
        // Shows that both steps have yielded something. With an empty bag the check of the auction
        // list below would prove nothing.
        Assert.Equal((2, 1), (Bag.Count(Me, Stone), Bag.Count(Me, 1400003)));

        Client.Send(new ReqMyAuctionsMessage());
        Assert.Empty(Client.Take<ResMyAuctionsMessage>().Single().auctionAttr!.goods);
    }

    [Fact]
    public void Nothing_is_compounded_into_more_than_its_materials_are_worth()
    {
        // Equal worth passes: a target worth 12 may be made of three materials worth 4. The goods
        // and the medium both count, each times its number.
        Assert.All(Server.Tables["CompoundTemplate"], recipe => Assert.True(
            Worth(recipe.Int("q_targetgoods")) <= Amount.Parse(recipe.Text("q_composegoods"))
                .Concat(Amount.Parse(recipe.Text("q_composemedium")))
                .Sum(material => material.Count * Worth(material.ItemId)), $"{recipe.Int("q_targetgoods")} is worth too much."));

        int Worth(int item) => Bag.RowOf(item)!.Value.Int("q_DefaultPrice");
    }

    /// <summary>
    /// The shop is the row number without its last four digits: 20021 gives 2, and 60001 gives 6.
    /// </summary>
    private static ReqShopBuyMessage Purchase(int row, int count) =>
        new() { shopType = row / 10_000, shopID = row, shopCount = count };
}
