using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class DungeonTests : DungeonTest
{
    [Theory]
    [InlineData(8, Kiln, DungeonText.LevelTooLow)]
    [InlineData(30, 1012, DungeonText.Locked)]
    [InlineData(30, 2011, DungeonText.TooFew)]
    [InlineData(30, Tower, DungeonText.LacksTicket)]
    [InlineData(30, 5011, DungeonText.Unknown)]
    [InlineData(30, 77, DungeonText.Unknown)]
    public void An_entry_is_refused_with_its_reason(int level, int dungeon, DungeonText reason)
    {
        HeadlessClient client = InTown(level);
        client.Send(new ReqEnterInstanceMessage { modelID = dungeon, fightType = 1 });

        AssertTold(client, reason);
        Assert.Null(PlayerOf(client).Line!.Rules);
    }

    [Fact]
    public void A_stage_opens_its_barrier_pays_once_and_goes_on_only_when_it_has_ended()
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        int Barriers() => run.Line.Entities.OfType<Monster>().Count(monster => monster.MonsterType == MonsterType.BLOCK);
        int barriers = Barriers();
        Assert.Equal(
            (Kiln, 61001), Assert.Single(client.Take<ResInstanceInfoMessage>().Select(info => (info.modelID, info.taskRecord!.targetID))));

        client.Send(new ReqEnterInstanceMessage { modelID = Kiln, fightType = 1 });
        AssertTold(client, DungeonText.Busy);

        Clear(client, run, stages: 1);
        Assert.Equal((0, barriers / 2, 1), (run.StageIndex, Barriers(), Bag.Count(PlayerOf(client), 1400001)));
        Assert.Single(client.Take<ResInstanceInfoChangeMessage>(), change => change.process == 7);

        client.Send(new ReqNextStageMessage { id = run.Line.Id });
        client.Send(new ReqNextStageMessage { id = run.Line.Id });
        Assert.Equal(1, run.StageIndex);

        // A client that never asks holds nobody up.
        Clear(client, run, stages: 2);
        Server.Advance(30);
        Assert.Equal((2, 61051), (run.StageIndex, Assert.Single(run.Standing).ModelId));
    }

    [Fact]
    public void Nobody_steps_through_a_barrier_or_is_carried_past_it_until_its_stage_is_cleared()
    {
        const float Gate = 72;
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        bool Passes(BaseStatus status, float z)
        {
            Server.Execute($"teleport 610 96 {Gate - 1}");
            Server.Advance(1);
            var report = new AbsInfo
            {
                id = player.Id,
                status = (int)status,
                position = new() { x = 96, z = z },
                targetPosition = { new() { x = 96, z = Gate + 9 } },
            };
            client.Send(new ReqModifyMessage { absInfos = report });
            Server.Advance(1);
            return player.Position.Z > Gate;
        }

        Assert.Equal((false, false), (Passes(BaseStatus.Idle, Gate + 1), Passes(BaseStatus.Moving, Gate - 1)));
        Clear(client, run, stages: 1);
        Assert.Equal((true, true), (Passes(BaseStatus.Idle, Gate + 1), Passes(BaseStatus.Moving, Gate - 1)));
    }

    [Theory]
    [InlineData("answers")]
    [InlineData("is silent")]
    [InlineData("leaves")]
    public void The_result_waits_for_a_roll_and_who_leaves_meanwhile_has_won_and_has_thrown(string who)
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        Clear(client, run, stages: 3);
        Server.Get<RollFeature>().Offer([player], [new Amount(TowerTicket, 1)]);
        ResPushRollsMessage offer = Assert.Single(client.Take<ResPushRollsMessage>());
        Server.Advance(15);
        Assert.False(run.IsOver);

        if (who == "answers") client.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = offer.equip[0].id });
        if (who == "leaves") client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Server.Advance(who == "is silent" ? 10 : 1);
        Assert.Equal(who == "leaves" ? 0 : 1, client.Take<ResInstanceFinishMessage>().Count);
        Assert.Equal((3, who == "is silent" ? 0 : 1), (player.Character.Dungeons[Kiln].Stars, Bag.Count(player, TowerTicket)));
    }

    [Fact]
    public void A_defeat_throws_for_the_offers_that_its_result_covers()
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        Server.Get<RollFeature>().Offer([player], [new Amount(TowerTicket, 1)]);

        run.Finish(won: false);

        Assert.Equal(1, Bag.Count(player, TowerTicket));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, 3)]
    public void A_restart_inside_leads_home_and_after_the_last_blow_it_is_a_win(int stages, int stars)
    {
        HeadlessClient client = InTown(9);
        Clear(client, Enter(client, Kiln), stages);
        Restart();
        client = Return();
        Assert.Equal((600, 2, stars), (client.Map!.mapModelID, EntriesLeft(client, Kiln), PlayerOf(client).Character.Dungeons[Kiln].Stars));
    }

    [Theory]
    [InlineData("won")]
    [InlineData("fallen")]
    [InlineData("late")]
    [InlineData("left")]
    public void Every_ending_leads_out_once_to_where_the_player_came_from(string ending)
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        if (ending == "won") Clear(client, run);
        if (ending == "late") Server.Execute("clock +6m");
        for (int fall = 0; ending == "fallen" && fall < run.Dungeon.Lives; fall++)
        {
            Server.Get<ReviveFeature>().Revive(player);
            Server.Execute("die");
        }

        Server.Advance(1);
        Assert.Equal(
            ending == "left" ? [] : [ending == "won"], client.Take<ResInstanceFinishMessage>().Select(result => result.successful));
        Assert.False(player.IsDead);

        // The winner says nothing, and is sent out.
        if (ending == "won") Server.Advance(91);
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        client.LoadMap();
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        client.Send(new ReqQuitInstanceMessage());
        Server.Advance(1);

        Assert.Empty(client.Take<ResEnterMapMessage>());
        Assert.Equal((600, 100, 90, 2), (player.Line!.Map.Id, player.Position.X, player.Position.Z, EntriesLeft(client, Kiln)));
        Assert.True(run.Line.IsClosed);
    }

    [Theory]
    [InlineData(1001029, Tower, 1)]
    [InlineData(1001034, 1021, 3)]
    public void A_step_of_the_main_line_is_done_by_its_dungeon(int step, int dungeon, int stages)
    {
        HeadlessClient client = InTown(30);
        Server.Execute($"quest {step}");
        Server.Execute($"give {TowerTicket}");
        HeldQuest quest = PlayerOf(client).Character.Quests.Single(held => held.Id == step);
        quest.State = QuestState.Doing;

        DungeonRun run = Enter(client, dungeon);
        Clear(client, run, stages);
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Assert.Equal(QuestState.Done, quest.State);
    }

    [Fact]
    public void A_hundred_runs_leave_no_instance_behind()
    {
        HeadlessClient client = InTown(9);
        List<MapLine> lines = [];
        for (int i = 0; i < 100; i++)
        {
            PlayerOf(client).Character.Dungeons.Clear();
            DungeonRun run = Enter(client, Kiln);
            Clear(client, run, stages: i % 4);
            client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
            client.LoadMap();
            client.Discard();
            lines.Add(run.Line);
        }

        Server.Advance(1);
        Assert.All(lines, line => Assert.True(line is { IsClosed: true, Entities.Count: 0 }));
    }

    [Fact]
    public void A_reconnect_gets_the_tracker_or_the_result_again_and_a_restart_leads_home_and_nothing_is_paid_twice()
    {
        HeadlessClient first = InTown(9);
        DungeonRun run = Enter(first, Kiln);
        Clear(first, run, stages: 2);
        HeadlessClient client = Reconnect(first);
        LoadInstance(client);
        Assert.Equal(1, Assert.Single(client.Take<ResInstanceInfoMessage>()).count);

        Clear(client, run);
        Character character = PlayerOf(client);
        long cultivation = Bag.Count(character, ItemIds.Cultivation);
        Assert.NotNull(character.Draw);
        client = Reconnect(first);
        LoadInstance(client);
        Assert.Equal(
            (true, 0), Assert.Single(client.Take<ResInstanceFinishMessage>().Select(result => (result.successful, result.cardID))));
        Assert.Null(character.Draw);

        Restart();
        client = Return();
        Assert.Equal((600, 30, 2), (client.Map!.mapModelID, cultivation, EntriesLeft(client, Kiln)));
        Assert.Equal((cultivation, 3), (Bag.Count(PlayerOf(client), ItemIds.Cultivation), PlayerOf(client).Character.Dungeons[Kiln].Stars));
    }

    [Fact]
    public void The_first_card_is_free_the_next_cost_gems_and_none_is_turned_after_the_end()
    {
        HeadlessClient client = InTown(9);
        Clear(client, Enter(client, Kiln));
        long id = Assert.Single(client.Take<ResInstanceFinishMessage>()).cardID;
        Character character = PlayerOf(client);
        client.Send(new ReqCardsListMessage { id = id });
        List<string> pool = Assert.Single(client.Take<ResCardsListMessage>()).rewards;
        ResShowCardsMessage? Turn(long draw, int act = 0)
        {
            client.Send(new ReqClickCardMessage { id = draw, act = act });
            return client.Take<ResShowCardsMessage>().SingleOrDefault();
        }

        Assert.Null(Turn(id + 1));
        Assert.True(pool.Remove(Turn(id)!.gotReward));

        Bag.TryPay(character, new Amount(ItemIds.BoundGems, Bag.Count(character, ItemIds.BoundGems)));
        Assert.Equal((1, ""), Turn(id) is { } refused ? (refused.index, refused.gotReward) : default);

        Server.Execute($"give {ItemIds.BoundGems} 10");
        string second = Turn(id)!.gotReward;
        Assert.True(pool.Remove(second));
        Assert.Equal(
            Amount.Parse(second).Where(gain => gain.ItemId == ItemIds.BoundGems).Sum(gain => gain.Count),
            Bag.Count(character, ItemIds.BoundGems));

        Server.Execute($"give {ItemIds.BoundGems} 100");
        Assert.Null(Turn(id, act: 1));
        Assert.Null(Turn(id));
    }

    [Fact]
    public void Sweeping_needs_three_stars_a_ticket_and_an_entry_and_entries_can_be_bought_and_come_back_the_next_day()
    {
        HeadlessClient client = InTown(9);
        Character character = PlayerOf(client);
        DungeonRun slow = Enter(client, Kiln);
        Server.Execute("clock +3m");
        Clear(client, slow);
        Assert.Equal(2, Assert.Single(client.Take<ResInstanceFinishMessage>()).star);
        client.Send(new ReqQuitInstanceMessage { id = slow.Line.Id });
        client.LoadMap();
        Bag.TryPay(character, new Amount(SweepTicket, Bag.Count(character, SweepTicket)));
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
        AssertRefused(sweep, BagText.NotEnough);

        Server.Execute($"give {SweepTicket} 5");
        client.Send(sweep);
        client.Send(sweep);
        Assert.Equal([1, 1], client.Take<ResInstanceFinishMessage>().Select(result => result.fightType));
        Assert.Equal((3, false), (Bag.Count(character, SweepTicket), character.RedPoints[281]));
        AssertRefused(sweep, DungeonText.NoEntries);
        AssertRefused(new ReqEnterInstanceMessage { modelID = Kiln, fightType = 1 }, DungeonText.NoEntries);

        Server.Execute($"give {ItemIds.BoundGems} 100");
        long gems = Bag.Count(character, ItemIds.BoundGems);
        var buy = new ReqBuyInstanceCountMessage { modelID = Kiln };
        client.Send(buy);
        client.Send(buy);
        AssertRefused(buy, DungeonText.NoPurchases);
        Assert.Equal((2, gems - 40, true), (EntriesLeft(client, Kiln), Bag.Count(character, ItemIds.BoundGems), character.RedPoints[281]));

        Server.Execute("clock +1d");
        Assert.Equal(3, EntriesLeft(client, Kiln));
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
            return client.Take<ResInstanceInspireMessage>().Select(count => (count.currentInspire, count.coinInspire)).Last();
        }

        Assert.Equal((0, 0), Buy(costType: 0, times: 1));
        Assert.Equal((5, 5), Buy(costType: 2, times: 6));
        Assert.Equal((10, 5), Buy(costType: 1, times: 6));
        Server.Advance(9);
        Assert.Empty(run.Standing);
        Assert.Equal((1f, Sheet.Whole), (client.Take<ResInstanceInfoChangeMessage>()[^1].value2, PlayerOf(client).Sheet[Stat.ExpRate]));

        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Assert.Equal(0, PlayerOf(client).Sheet[Stat.ExpRate]);
    }

    [Fact]
    public void A_lost_trial_rests_and_one_that_is_left_after_its_last_blow_is_won()
    {
        HeadlessClient client = InTown(20);
        Player player = PlayerOf(client);
        Dungeons.Enter(5011, [player]);
        LoadInstance(client);
        Server.Execute("die");
        Assert.Equal(DungeonText.Resting, Dungeons.Refusal(player, 5011));
        Assert.True(client.Take<ResInstanceListByTypeMessage>()[^1].InstanceInfos[0].cdEndTime > Server.Now);

        Server.Advance(61);
        DungeonRun run = Dungeons.Enter(5011, [player])!;
        LoadInstance(client);
        Clear(client, run, stages: 1);
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Assert.Equal(3, player.Character.Dungeons[5011].Stars);
    }

    [Fact]
    public void The_tower_ranks_the_best_climb_also_of_one_who_leaves_and_the_days_ranking_starts_anew()
    {
        HeadlessClient client = InTown(25);
        Server.Execute($"give {TowerTicket} 2");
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
        Assert.Equal((3, 3, own.rank), (today.layer, today.score / 100_000, today.myRank));
        Assert.Equal(today.RankInfos.OrderByDescending(row => row.score), today.RankInfos);
        Assert.Equal((0, 55), (Bag.Count(PlayerOf(client), TowerTicket), Bag.Count(PlayerOf(client), 1489301)));

        Server.Execute("clock +1d");
        Restart();
        client = Return();
        Assert.Equal((0, 3), (Ranking(1).myRank, Ranking(2).layer));
    }
}
