/*
 * Runs a live local server and a headless client against each other to check the ranking lists,
 * the strength of the bots and the daily worship. State is changed through console commands,
 * client requests or direct edits of characters, and is then read back from replies or from the
 * server's own objects. Ask and Worship send one request each and insist on exactly one reply, so
 * leftover messages matter. A restart replaces the server's objects, so characters, features and
 * clients must be fetched again after it.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class RankingTests : ServerTest
{
    /// <summary>
    /// List ids as sent in RankType. In the test about bots that keep up, a local function of the
    /// same name hides this constant.
    /// </summary>
    private const int Levels = 1;
    private const int LevelsOfAllServers = 2;
    private const int Heroes = 8;
    private const int Guilds = 22;

    [Fact]
    public void Every_list_is_in_order_and_has_the_fields_that_its_columns_show()
    {
        HeadlessClient client = At(600, 128, 60);
        foreach (TableRow table in Server.Tables["RankingTemplate"])
        {
            ResRankInfoMessage list = Ask(client, table.Int("q_id"));
            // A row is one comma-separated text: field 0 holds the place and field 1 the figure
            // that the list is sorted by.
            string[][] rows = [.. list.RankInfos.Select(row => row.Split(','))];
            // Each column names its field before a colon. With columns "0:a,3:b" the highest index
            // is 3, so a row needs at least four fields.
            int lastField = table.Text("q_rankcontent").Split(',').Max(column => int.Parse(column.Split(':')[0]));
            Assert.NotNull(Server.Tables["srv_Ranking"].Find("id", list.RankType));
            // With one shared figure the order check below would pass without proving anything.
            Assert.True(rows.DistinctBy(row => row[1]).Count() > 1, $"The bots do not fill list {list.RankType}.");
            Assert.All(rows, row => Assert.True(row.Length > lastField));
            Assert.Equal(Enumerable.Range(1, rows.Length), rows.Select(row => int.Parse(row[0])));
            // Comparing with a sorted copy allows ties, which a strictly falling check would not.
            Assert.Equal(rows.Select(row => long.Parse(row[1])).OrderDescending(), rows.Select(row => long.Parse(row[1])));
            // A listed player has a place from 1 and an unlisted one has -1, so 0 could only be a
            // field left unset.
            Assert.NotEqual(0, list.myRank);
        }
    }

    [Fact]
    public void A_list_follows_the_real_figures_and_leaves_out_who_has_nothing_or_lives_elsewhere()
    {
        HeadlessClient client = At(600, 128, 60);
        Server.Execute("level 55");
        // Level 60 beats the player's 55, but on server 2. The player therefore stays first at
        // home and becomes second in the list of all servers.
        Server.Roster.Add(new Character { Name = "远客", ServerId = 2, Job = 1, Level = 60 });
        Assert.Equal((1, 2), (Ask(client, Levels).myRank, Ask(client, LevelsOfAllServers).myRank));
        Assert.StartsWith($"1,55,{client.RoleId},提灯,1,", Ask(client, Levels).RankInfos[0]);
        // No heroes, no guild and an unknown list id are answered alike, with -1 and not with
        // silence.
        Assert.Equal((-1, -1, -1), (Ask(client, Heroes).myRank, Ask(client, Guilds).myRank, Ask(client, 999).myRank));

        // The figure is the sum of hero levels, 40 + 30 = 70. The heroes are put straight into the
        // character, so the list has to pick them up without a message.
        PlayerOf(client).Character.Heroes.AddRange([new OwnedHero { Level = 40 }, new OwnedHero { Level = 30 }]);
        Server.Execute("guild 灯会");
        Assert.StartsWith("1,70,", Ask(client, Heroes).RankInfos[0]);
        ResRankInfoMessage guilds = Ask(client, Guilds);
        // myRank counts from 1 and the array from 0. The guild's place is not fixed here, only
        // that the player's rank points to its row.
        Assert.Contains(",灯会,", guilds.RankInfos[guilds.myRank - 1]);
    }

    [Fact]
    public void What_a_bot_has_gathered_is_kept_over_a_restart_and_adds_nothing_to_its_strength()
    {
        Measure[] gathered = [Measure.Heroes, Measure.Mount, Measure.MagicWeapons, Measure.Strengthening];
        // Looks up the feature and the bot on each call, so the call after the restart reads the
        // new server and not objects of the old one.
        long[] Figures() =>
            Array.ConvertAll(gathered, measure => Server.Get<RankingFeature>().ValueOf(measure, Server.Roster.Named("南桥旧友")!));
        long[] before = Figures();
        Assert.All(before, figure => Assert.True(figure > 1));

        Restart();
        Assert.Equal(before, Figures());
        Character bot = Server.Roster.Named("南桥旧友")!;
        long power = bot.Power;
        bot.Heroes.Clear();
        bot.SlotLevels.Clear();
        bot.Stable.Advance = null;
        bot.MainWeaponId = 0;
        // Without the recalculation the power might simply be the figure from before the bot was
        // stripped, and the comparison would prove nothing.
        Server.Get<AttributeFeature>().Recalculate(bot);
        Assert.Equal(power, bot.Power);
    }

    [Fact]
    public void Some_bots_keep_up_with_the_best_player_and_the_others_stay_company_for_newcomers()
    {
        LadderFeature ladder = Server.Get<LadderFeature>();
        HeadlessClient client = At(600, 128, 60);
        int[] before = Levels();
        Server.Execute("clock +1d");
        Assert.Equal(before, Levels());

        Server.Execute("level 80");
        Character own = PlayerOf(client);
        // The power is written again before each day, so that every step of the bots is measured
        // against 30,000 even if the server has recomputed it meanwhile.
        for (int day = 0; day < 14; day++)
        {
            own.Power = 30_000;
            Server.Execute("clock +1d");
        }

        Character[] neighbours = [.. Server.Roster.Bots.Where(bot => bot.Level > 60).OrderByDescending(bot => bot.Power)];
        Assert.Equal(6, neighbours.Length);
        // The strongest bot ends between 95 percent of the player's 30,000 and just below it; the
        // weakest of the six lies between 50 and 60 percent.
        Assert.InRange(neighbours[0].Power, 28_500, 29_999);
        Assert.InRange(neighbours[^1].Power, 15_000, 18_000);
        Assert.All(neighbours, bot => Assert.True(bot.Level < own.Level));
        Assert.Equal(neighbours, ladder.Standings.Take(6));
        // Sorted by level, the lowest fourteen are exactly as before, so only the upper part of
        // the bots has moved.
        Assert.Equal(before.Order().Take(14), Levels().Order().Take(14));

        Restart();
        Assert.InRange(Server.Roster.Find(neighbours[0].Id)!.Power, 28_500, 29_999);

        // Keeps the roster's order, so the first comparison is made bot by bot.
        int[] Levels() => [.. Server.Roster.Bots.Select(bot => bot.Level)];
    }

    [Fact]
    public void Bots_come_to_worship_the_most_generous_and_so_raise_the_reward_for_all()
    {
        HeadlessClient client = At(600, 128, 60);
        foreach (string line in new[] { "level 60", "par", $"give {ItemIds.Gems} 10" }) Server.Execute(line);
        ResAdoreInfoMessage info = Worship(client, new ReqAddAdoreRewardMessage { playerID = client.RoleId });
        // Steps a minute at a time until five have worshipped. The limit of 21 makes a missing bot
        // fail the assertion below instead of looping forever.
        for (int minute = 0; minute < 21 && info.sumNum < 5; minute++)
        {
            Server.Advance(60);
            info = Worship(client, new ReqGetAdoreInfoMessage());
        }

        Assert.Equal(
            (5, 5, 5, 12, 10), (info.adorePlayerInfo[0].num, info.sumNum, info.sumNumEffect, info.sumNumMax, info.sumNumNextEffect));
        long before = Money(client);
        Worship(client, new ReqAddAdoreMessage { playerID = info.adorePlayerInfo[1].playerSnap!.id });
        // 525 is 500 with five percent added, which matches the sumNumEffect of 5. The player's
        // own worship is the sixth, short of the next step at 10.
        Assert.Equal(before + 525, Money(client));
    }

    [Fact]
    public void A_worship_pays_once_a_day_and_only_for_one_of_the_three()
    {
        HeadlessClient client = At(600, 128, 60);
        AdorePlayerInfo first = Worship(client, new ReqGetAdoreInfoMessage()).adorePlayerInfo[0];
        var worship = new ReqAddAdoreMessage { playerID = first.playerSnap!.id };
        // A refused worship is answered with the info message too, so the helper works here, and
        // the reason is checked separately.
        Worship(client, worship);
        AssertTold(client, WorshipText.LevelTooLow);

        Server.Execute("level 23");
        Assert.True(PlayerOf(client).Character.RedPoints[WorshipFeature.Flag]);
        Worship(client, new ReqAddAdoreMessage { playerID = Server.Roster.Bots.MinBy(bot => bot.Power)!.Id });
        AssertTold(client, WorshipText.NotAmongThree);

        long before = Money(client);
        ResAdoreInfoMessage info = Worship(client, worship);
        // One worship uses up the day's only turn, counts once for the day and once for the
        // worshipped, and pays 600.
        Assert.Equal((0, 1, 1, before + 600), (info.restNum, info.sumNum, info.adorePlayerInfo[0].num, Money(client)));

        Restart();
        client = Return();
        Worship(client, worship);
        AssertTold(client, WorshipText.DoneToday);
        Assert.Equal((before + 600, false), (Money(client), PlayerOf(client).Character.RedPoints[WorshipFeature.Flag]));

        Server.Execute("clock +1d");
        info = Worship(client, worship);
        // The day's sum starts over at 1, while the count of the worshipped player goes on to 2.
        Assert.Equal((1, 2, before + 1200), (info.sumNum, info.adorePlayerInfo[0].num, Money(client)));
    }

    [Fact]
    public void One_of_the_three_may_pay_to_raise_the_reward_up_to_a_limit_but_not_worship_itself()
    {
        HeadlessClient client = At(600, 128, 60);
        var promote = new ReqAddAdoreRewardMessage { playerID = client.RoleId };
        Server.Execute($"give {ItemIds.Gems} 200");
        Assert.Equal(1, Worship(client, promote).type);
        AssertTold(client, WorshipText.NotAmongThree);

        Server.Execute("level 60");
        Server.Execute("par");
        Worship(client, new ReqAddAdoreMessage { playerID = client.RoleId });
        AssertTold(client, WorshipText.NotOneself);
        // Five steps are accepted and the sixth is refused. The cost then reads "-1", and 900 is
        // the 600 that first place pays in the test above, raised by 50 percent.
        for (int i = 0; i < 5; i++) Worship(client, promote);
        ResAdoreInfoMessage info = Worship(client, promote);
        AssertTold(client, WorshipText.PromotedFully);
        Assert.Equal(
            (2, "-1", 50, "1103001:900,1106001:90"),
            (info.type, info.adorePlayerInfo[0].cost, info.adorePlayerInfo[0].effect, info.adorePlayerInfo[0].awards));
        // The five steps took 150 of the 200 gems; neither refused request cost anything.
        Assert.Equal(50, Bag.Count(PlayerOf(client), ItemIds.Gems));
    }

    private static ResRankInfoMessage Ask(HeadlessClient client, int list)
    {
        client.Send(new ReqRankInfoMessage { RankType = list });
        return Assert.Single(client.Take<ResRankInfoMessage>());
    }

    /// <summary>
    /// Discards first, so that info sent earlier does not break the check for a single reply. This
    /// also drops notices, so AssertTold belongs before the next call.
    /// </summary>
    private static ResAdoreInfoMessage Worship(HeadlessClient client, IMessage request)
    {
        client.Discard();
        client.Send(request);
        return Assert.Single(client.Take<ResAdoreInfoMessage>());
    }

    private long Money(HeadlessClient client) => Bag.Count(PlayerOf(client), ItemIds.Money);
}
