/*
 * Plays the treasure hunt through its requests and checks keys, prizes, points, the record board
 * and the weekly awards. Draw and Claim build the same message with a different operation, and
 * Prizes reads the server's own prize table as the measure for what was won or shown. The award
 * test depends on its order: draw, claim, then step the clock just short of the week's end and
 * just past it. The last test compares the client's table with the server's prizes and shops.
 */
using com.proto;
using static Kel.LocalServer.WelfareReplyText;

namespace Kel.LocalServer.Tests;

public sealed class TreasureHuntTests : TradeTest
{
    private const int Key = 1472001, RuneKey = 1472002, Points = 1487010;
    /// <summary>
    /// Once, TenTimes and TenRunes are options that a draw request may name; AwardRow is a number
    /// that the server must refuse as a draw.
    /// </summary>
    private const int Kind = 1, Once = 11, TenTimes = 12, TenRunes = 42, AwardRow = 31;
    private const int TenDrawsAward = 2, RuneAward = 3;

    [Fact]
    public void Draws_cost_their_keys_and_every_thirtieth_is_a_grand_prize()
    {
        Do($"give {Key} 8");
        AssertRefused((Draw(TenTimes), BagText.NotEnough), (Draw(AwardRow), NoSuchDraw), (Draw(5), NoSuchDraw));
        // With the 8 keys from before this makes 81, which nine requests for ten draws use up
        // exactly: 9 keys for every ten draws.
        Do($"give {Key} 73", "level 17");
        AssertRefused((Draw(Once), Locked));

        Do("level 18");
        for (int i = 0; i < 9; i++) Client.Send(Draw(TenTimes));
        XunbaoJiluData[] won = [.. Client.Take<ResGradeXunbaoJiluDatasMessage>().SelectMany(result => result.GradeDatas)];
        Assert.Equal((90, 0, 90), (won.Length, Bag.Count(Me, Key), Bag.Count(Me, Points)));
        // Indexes count from zero, so these are draws 30, 60 and 90. The count therefore runs on
        // from one request to the next.
        Assert.All(
            [won[29], won[59], won[89]], prize => Assert.Contains(Prizes(Kind, isGrand: true), grand => grand.ItemId == prize.goodsId));
        Assert.Equal(won.Where(prize => prize.goodsId == Stone).Sum(prize => prize.num), Bag.Count(Me, Stone));

        Restart();
        Client = InWorld("旁观");
        Client.Send(new ReqXunbaoMessage { type = (int)HuntOperation.Records, param = Kind });
        ResXunbaoJiluDatasMessage records = Client.Take<ResXunbaoJiluDatasMessage>().Single();
        Assert.Empty(records.myXbjl);
        // The board shows the last 50 of the 90 wins, indexes 40 to 89, in the order they were
        // won, and it has outlived the restart.
        Assert.Equal(won[^50..].Select(prize => prize.goodsId), records.otherXbjl.Select(prize => prize.goodsId));
    }

    [Fact]
    public void Bots_keep_the_board_filled()
    {
        int first = Server.State<HuntWins>().Of(Kind).Count;
        Disconnect();
        Server.Advance(250);
        List<HuntWin> wins = Server.State<HuntWins>().Of(Kind);
        // One range holds two rules: the board was not empty at the start, and it has grown since
        // with no player connected.
        Assert.InRange(first, 1, wins.Count - 1);
        Assert.All(wins, win => Assert.True(Server.Roster.Named(win.Name) is { IsBot: true, Level: >= 18 }));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(365)]
    public void An_award_is_paid_once_for_the_draws_of_its_kind_and_its_week(int days)
    {
        Do($"clock +{days}d", $"give {Key} 9");
        AssertRefused((Claim(TenDrawsAward), NotEarned));
        Client.Send(Draw(TenTimes));
        Assert.True(Me.RedPoints[(int)WelfareDot.HuntAward]);
        Client.Send(Claim(TenDrawsAward));
        Assert.Equal([TenDrawsAward], Client.Take<ResXunbaoLingqujiluMessage>()[^1].jilu);
        // The ten draws count only for their own kind, so the rune award stays unearned until
        // runes are drawn.
        AssertRefused((Claim(TenDrawsAward), Taken), (Claim(RuneAward), NotEarned), (Claim(0), NotEarned));

        // This one is earned and left, and comes by mail.
        Do($"give {RuneKey} 9");
        Client.Send(Draw(TenRunes));

        Client.Send(new ReqXunbaoMessage { type = (int)HuntOperation.Kinds });
        // countTime is a moment in milliseconds on the server's clock. If 3600 seconds are left,
        // the clock goes on by 3595, where the claim still counts as taken, and then by 10, which
        // is 5 seconds into the new week.
        long secondsLeft = (Client.Take<ResXunbaoListMessage>().Single().datas
            .Single(kind => kind.type == TreasureHuntFeature.AwardKind).countTime - Server.Now) / 1000;
        Do($"clock +{secondsLeft - 5}s");
        AssertRefused((Claim(TenDrawsAward), Taken));
        Do("clock +10s");
        AssertRefused((Claim(TenDrawsAward), NotEarned), (Claim(1), NotEarned));
        // Only the award left unclaimed is mailed; the one already claimed must not come a second
        // time.
        Assert.Single(Me.Mails.SelectMany(mail => mail.Attachments), item => item.ModelId == RuneKey);
        Assert.False(Me.RedPoints[(int)WelfareDot.HuntAward]);
    }

    [Fact]
    public void What_a_hunt_shows_is_what_it_gives()
    {
        foreach (TableRow first in Server.Tables["XunbaoTemplate"].DistinctBy(row => row.Int("q_type")))
        {
            // The order of the prizes has to agree as well, since the sequences are compared item
            // by item.
            Assert.Equal(Prizes(first.Int("q_type"), isGrand: true), Amount.Parse(first.Text("q_goods")));
            Assert.Equal(Prizes(first.Int("q_type"), isGrand: false), Amount.Parse(first.Text("q_goods1")));
            if (first.Int("q_type") == TreasureHuntFeature.AwardKind) continue;

            // The mall opens on a shop's first tab, so each kind of points has a shop to itself.
            Client.Send(new ReqShopDataMessage { shopType = (ShopType)first.Int("q_shopid") });
            Assert.Equal(
                Amount.Parse(first.Text("q_integral")).Select(points => points.ItemId),
                Client.Take<ResShopDataMessage>().Single().goodsList
                    .Select(ware => Server.Tables["srv_Shop"].Find("id", ware.shopID)!.Value.Int("currency")).Distinct());
        }
    }

    private static ReqXunbaoMessage Draw(int option) => new() { type = (int)HuntOperation.Draw, param = option };

    private static ReqXunbaoMessage Claim(int award) => new() { type = (int)HuntOperation.ClaimAward, param = award };

    /// <summary>
    /// The rows keep their table order, on which the comparison with the client's lists relies.
    /// </summary>
    private IEnumerable<Amount> Prizes(int kind, bool isGrand) =>
        Server.Tables["srv_HuntPrize"]
            .Where(row => row.Int("kind") == kind && row.Bool("grand") == isGrand)
            .Select(row => new Amount(row.Int("item"), row.Int("count")));
}
