/*
 * Covers card draws, sweeps, inspiration, the counted rewards, the trials and the tower. The tests
 * mostly follow one player through a whole run and compare the messages that arrive with the bag
 * and the saved progress. Within a test the steps build on each other: entries, gems and tickets
 * spent early decide what a later request is answered.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

// What some kinds of dungeon have of their own.
public sealed partial class DungeonTests
{
    [Fact]
    public void The_first_card_is_free_the_next_cost_gems_and_none_is_turned_after_the_end()
    {
        HeadlessClient client = InTown(9);
        Clear(client, Enter(client, Kiln));
        long id = Assert.Single(client.Take<ResInstanceFinishMessage>()).cardID;
        Character character = PlayerOf(client);
        client.Send(new ReqCardsListMessage { id = id });
        List<string> pool = Assert.Single(client.Take<ResCardsListMessage>()).rewards;
        // Null stands for silence from the server, as opposed to a refusal, which does get an
        // answer.
        ResShowCardsMessage? Turn(long draw, int act = 0)
        {
            client.Send(new ReqClickCardMessage { id = draw, act = act });
            return client.Take<ResShowCardsMessage>().SingleOrDefault();
        }

        Assert.Null(Turn(id + 1));
        // Taking the prize out of the pool makes sure that the next card is another one and not
        // the same again.
        Assert.True(pool.Remove(Turn(id)!.gotReward));

        // Empties the purse, so the second card cannot be paid for.
        Bag.TryPay(character, new Amount(ItemIds.BoundGems, Bag.Count(character, ItemIds.BoundGems)));
        // The refusal still counts one card as turned and names no reward. Had no answer come, the
        // default would be (0, null) and the comparison would fail.
        Assert.Equal((1, ""), Turn(id) is { } refused ? (refused.index, refused.gotReward) : default);

        Server.Execute($"give {ItemIds.BoundGems} 10");
        string second = Turn(id)!.gotReward;
        Assert.True(pool.Remove(second));
        // The purse held exactly the 10 gems just given, so after the price only gems from the
        // card itself may be in it, often none.
        Assert.Equal(
            Amount.Parse(second).Where(gain => gain.ItemId == ItemIds.BoundGems).Sum(gain => gain.Count),
            Bag.Count(character, ItemIds.BoundGems));

        Server.Execute($"give {ItemIds.BoundGems} 100");
        // This request closes the draw without an answer. The next turn is silent too, though 100
        // gems could pay for it.
        Assert.Null(Turn(id, act: 1));
        Assert.Null(Turn(id));
    }

    [Fact]
    public void Sweeping_needs_three_stars_a_ticket_and_an_entry_and_entries_can_be_bought_and_come_back_the_next_day()
    {
        HeadlessClient client = InTown(9);
        Character character = PlayerOf(client);
        DungeonRun slow = Enter(client, Kiln);
        // Three minutes lost make the run end with two stars, one short of what a sweep needs.
        Server.Execute("clock +3m");
        Clear(client, slow);
        Assert.Equal(2, Assert.Single(client.Take<ResInstanceFinishMessage>()).star);
        client.Send(new ReqQuitInstanceMessage { id = slow.Line.Id });
        client.LoadMap();
        Bag.TryPay(character, new Amount(SweepTicket, Bag.Count(character, SweepTicket)));
        // Discards first, so the reason that is found belongs to this request and not to an
        // earlier one.
        void AssertRefused(IMessage request, Enum reason)
        {
            client.Discard();
            client.Send(request);
            AssertTold(client, reason);
        }

        bool OffersSweep()
        {
            client.Discard();
            client.Send(new ReqInstanceListByTypeMessage { type = Dungeons.Find(Kiln)!.List });
            return client.Take<ResInstanceListByTypeMessage>()[^1].InstanceInfos.Find(dungeon => dungeon.modelID == Kiln)!.canSweep;
        }

        var sweep = new ReqSweepInstanceMessage { modelID = Kiln };
        AssertRefused(sweep, DungeonText.NeedsStars);
        Assert.False(OffersSweep());
        character.Dungeons[Kiln].Stars = 3;
        Assert.True(OffersSweep());
        // With three stars the sweep is already offered, though no ticket is held; the ticket is
        // asked for only when the sweep is made.
        AssertRefused(sweep, BagText.NotEnough);

        // The calendar asks for two visits a day, and the red dot calls for no more.
        Assert.True(character.RedPoints[281]);
        Server.Execute($"give {SweepTicket} 5");
        client.Send(sweep);
        client.Send(sweep);
        Assert.Equal([1, 1], client.Take<ResInstanceFinishMessage>().Select(result => result.fightType));
        // Of three entries the slow run took one and the two sweeps the rest, and each sweep cost
        // one of the five tickets.
        Assert.Equal((3, false), (Bag.Count(character, SweepTicket), character.RedPoints[281]));
        AssertRefused(sweep, DungeonText.NoEntries);
        AssertRefused(new ReqEnterInstanceMessage { modelID = Kiln, fightType = 1 }, DungeonText.NoEntries);

        Server.Execute($"give {ItemIds.BoundGems} 100");
        long gems = Bag.Count(character, ItemIds.BoundGems);
        var buy = new ReqBuyInstanceCountMessage { modelID = Kiln };
        client.Send(buy);
        client.Send(buy);
        AssertRefused(buy, DungeonText.NoPurchases);
        // Two purchases cost 40 gems together and give two entries; the third is refused and takes
        // nothing. The red dot stays off in spite of the bought entries.
        Assert.Equal((2, gems - 40, false), (EntriesLeft(client, Kiln), Bag.Count(character, ItemIds.BoundGems), character.RedPoints[281]));

        // An open window offers at once what a new VIP level allows.
        client.Discard();
        Server.Execute("vip 1");
        Assert.Contains(
            client.Take<ResInstanceListByTypeMessage>().SelectMany(static list => list.InstanceInfos),
            static listed => listed is { modelID: Kiln, buyNum: 2, challengeBuyToalConut: 3 });

        client.Discard();
        Server.Execute("clock +1d");
        Server.Advance(1);
        // Exactly the three of a new day: the two bought entries that were never used do not carry
        // over.
        Assert.Equal(3, EntriesLeft(client, Kiln));
        Assert.Contains(
            client.Take<ResInstanceListByTypeMessage>().SelectMany(static list => list.InstanceInfos),
            static listed => listed is { modelID: Kiln, challengeLeftCount: 3 });
    }

    [Fact]
    public void Inspiration_takes_money_five_times_raises_the_experience_and_stays_in_the_dungeon()
    {
        HeadlessClient client = InTown(16);
        Server.Execute($"give {ItemIds.Money} 10000");
        Server.Execute($"give {ItemIds.BoundGems} 1000");
        DungeonRun run = Enter(client, 3011);
        (int, int) Buy(int costType, int times)
        {
            for (int i = 0; i < times; i++) client.Send(new ReqInstanceInspireMessage { costType = costType });
            // Reads the last answer only, so the numbers are the totals after all the requests.
            return client.Take<ResInstanceInspireMessage>().Select(count => (count.currentInspire, count.coinInspire)).Last();
        }

        // An unknown kind of payment is answered too, with both counts unchanged.
        Assert.Equal((0, 0), Buy(costType: 0, times: 1));
        Assert.Equal((5, 5), Buy(costType: 2, times: 6));
        // Each currency stops at five on its own. The first number counts both kinds and the
        // second only those paid with money, so five more with gems give (10, 5).
        Assert.Equal((10, 5), Buy(costType: 1, times: 6));
        Server.Advance(9);
        Assert.Empty(run.Standing);
        // Ten inspirations add up to a rate of one whole, which the tracker shows as 1 and the
        // role's sheet holds as Sheet.Whole.
        Assert.Equal((1f, Sheet.Whole), (client.Take<ResInstanceInfoChangeMessage>()[^1].value2, PlayerOf(client).Sheet[Stat.ExpRate]));

        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Assert.Equal(0, PlayerOf(client).Sheet[Stat.ExpRate]);
    }

    [Theory]
    [InlineData(3011, ItemIds.Exp)]
    [InlineData(3021, ItemIds.Money)]
    public void The_result_lists_all_that_the_tracker_has_counted(int dungeon, int counted)
    {
        HeadlessClient client = InTown(16);
        DungeonRun run = Enter(client, dungeon);
        // Drops what came before the fight, so that the experience summed up below is that of this
        // run alone.
        client.Discard();
        Clear(client, run);

        long listed = Assert.Single(client.Take<ResInstanceFinishMessage>()).rewardRecords.Single(reward => reward.modelid == counted).num;
        // The listed number is compared with what really arrived: for money with the purse, for
        // experience with the sum of all gains reported on the way.
        Assert.Equal(
            counted == ItemIds.Money
                ? Bag.Count(PlayerOf(client), ItemIds.Money)
                : client.Take<ResPlayerExpChangeMessage>().Sum(static change => change.addExps.Sum(static gain => gain.addExp)),
            listed);
    }

    [Fact]
    public void A_lost_trial_rests_and_one_that_is_left_after_its_last_blow_is_won()
    {
        HeadlessClient client = InTown(20);
        Player player = PlayerOf(client);
        // Entered through the feature, since the ordinary request to enter refuses this dungeon as
        // unknown.
        Dungeons.Enter(5011, [player]);
        LoadInstance(client);
        Server.Execute("die");
        Assert.Equal(DungeonText.Resting, Dungeons.Refusal(player, 5011));
        Assert.True(client.Take<ResInstanceListByTypeMessage>()[^1].InstanceInfos[0].cdEndTime > Server.Now);

        // Long enough for the rest after the defeat to be over.
        Server.Advance(61);
        DungeonRun run = Dungeons.Enter(5011, [player])!;
        LoadInstance(client);
        Clear(client, run, stages: 1);
        // Leaves before any result has been sent; the cleared stage must be enough for a win with
        // three stars.
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Assert.Equal(3, player.Character.Dungeons[5011].Stars);
    }

    [Fact]
    public void The_tower_ranks_the_best_climb_also_of_one_who_leaves_and_the_days_ranking_starts_anew()
    {
        const int Dot = 285;
        HeadlessClient client = InTown(25);
        Character climber = PlayerOf(client).Character;
        Assert.False(climber.RedPoints.GetValueOrDefault(Dot));
        Server.Execute($"give {TowerTicket} 2");
        Assert.True(climber.RedPoints[Dot]);
        // The worse climb comes second, so a ranking that kept the latest instead of the best
        // would show 1 and not 3.
        foreach (int floors in (int[])[3, 1])
        {
            DungeonRun run = Enter(client, Tower);
            Clear(client, run, floors);
            client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
            client.LoadMap();
        }

        ResLDTRankInfoMessage Ranking(int type)
        {
            client.Send(new ReqsLDTRankInfoMessage { RankType = type });
            return Assert.Single(client.Take<ResLDTRankInfoMessage>());
        }

        ResLDTRankInfoMessage today = Ranking(1);
        RankData own = Assert.Single(today.RankInfos, row => row.players[0].playerId == client.RoleId);
        // The floor is the leading part of the score, and the division cuts off the rest below
        // 100,000.
        Assert.Equal((3, 3, own.rank), (today.layer, today.score / 100_000, today.myRank));
        Assert.Equal(today.RankInfos.OrderByDescending(row => row.score), today.RankInfos);
        Assert.Equal((0, 55), (Bag.Count(PlayerOf(client), TowerTicket), Bag.Count(PlayerOf(client), 1489301)));

        // A window that is open at midnight learns of it.
        Server.Execute("clock +1d");
        // Nothing was asked for here: the day's ranking, the last one requested, is sent again by
        // itself, and now without a place for the player.
        Assert.Equal((1, 0), client.Take<ResLDTRankInfoMessage>().Select(ranking => (ranking.RankType, ranking.myRank)).Single());
        Restart();
        client = Return();
        // After the restart the day's ranking still lacks the player, while ranking 2 keeps the
        // climb of three floors.
        Assert.Equal((0, 3), (Ranking(1).myRank, Ranking(2).layer));
    }
}
