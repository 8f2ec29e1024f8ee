/*
 * Follows runs from a refused entry to the way out, in wins, defeats, early exits, reconnects and
 * restarts. Most tests enter the kiln with one player of level 9, clear some of its three stages
 * with Clear and then check the result message, the bag and the saved progress. Time is moved by
 * hand, because the result, the rolls and the sending out each wait for a while. Two rules return
 * throughout: an entry is spent once, and a reward is paid once.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed partial class DungeonTests : DungeonTest
{
    /// <summary>
    /// Each case lacks one thing only, so its reason is clear. 5011 is a real dungeon that the
    /// trial test enters through the feature, but this request does not lead there and answers as
    /// it does for 77.
    /// </summary>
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
        // A refused player still stands on an ordinary line, one without the rules of a run.
        Assert.Null(PlayerOf(client).Line!.Rules);
    }

    [Theory]
    [InlineData(1001012, Kiln)]
    [InlineData(1001017, 2011)]
    [InlineData(1001027, 3005)]
    [InlineData(1001029, Tower)]
    [InlineData(1001034, 1021)]
    public void The_entry_that_the_main_line_asks_for_is_never_used_up(int step, int id)
    {
        HeadlessClient client = InTown(30);
        Character character = PlayerOf(client);
        Dungeon dungeon = Dungeons.Find(id)!;
        // Uses up the entries of the day first, so that whatever is left later can only come from
        // the quest.
        for (int i = 0; i < dungeon.Entries; i++) Dungeons.UseEntry(character, dungeon);
        Server.Execute($"quest {step}");
        // Holding the step is not enough; the extra entry appears only once its state is Doing.
        Assert.Equal(0, EntriesLeft(client, id));

        character.Quests.Single(held => held.Id == step).State = QuestState.Doing;
        // Three uses in a row, and the one entry is there each time, since nothing is deducted
        // while the step is being done.
        for (int i = 0; i < 3; i++)
        {
            Assert.Equal((1, true), (EntriesLeft(client, id), Dungeons.Refusal(PlayerOf(client), id) is null));
            Dungeons.UseEntry(character, dungeon);
        }

        // The tower's red dot knows that no ticket is needed then.
        Assert.Equal(id == Tower, character.RedPoints.GetValueOrDefault(285));

        // What is bought besides is not swallowed by what was given.
        Server.Get<QuestFeature>().Count(character, dungeon.Goal, id);
        // Reaching the goal ends the gift, and the count falls back to what the day allows, which
        // is nothing.
        Assert.Equal(0, EntriesLeft(client, id));
        character.ProgressIn(dungeon).Bought.Add(Server.Calendar);
        Assert.Equal(1, EntriesLeft(client, id));
    }

    [Fact]
    public void A_stage_opens_its_barrier_pays_once_and_goes_on_only_when_it_has_ended()
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        // Barriers are monsters of their own type on the line, so opening one shows as a smaller
        // count.
        int Barriers() =>
            run.Line.Entities.OfType<Monster>().Count(monster => monster.MonsterType == MonsterType.BLOCK);
        int barriers = Barriers();
        Assert.Equal(
            (Kiln, 61001), Assert.Single(client.Take<ResInstanceInfoMessage>().Select(info => (info.modelID, info.taskRecord!.targetID))));

        client.Send(new ReqEnterInstanceMessage { modelID = Kiln, fightType = 1 });
        AssertTold(client, DungeonText.Busy);

        Clear(client, run, stages: 1);
        // The stage index stays at 0 although the stage is cleared, since nobody has asked for the
        // next one. Half of the barriers are gone, and the payment has come once.
        Assert.Equal((0, barriers / 2, 1), (run.StageIndex, Barriers(), Bag.Count(PlayerOf(client), 1400001)));
        Assert.Single(client.Take<ResInstanceInfoChangeMessage>(), change => change.process == 7);

        client.Send(new ReqNextStageMessage { id = run.Line.Id });
        // The first request starts the second stage; the repeated one finds that stage unfinished
        // and must not skip it.
        client.Send(new ReqNextStageMessage { id = run.Line.Id });
        Assert.Equal(1, run.StageIndex);

        // A client that never asks holds nobody up.
        Clear(client, run, stages: 2);
        // No request is sent after the second stage, and within these 30 seconds the third opens
        // by itself.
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
        // Starts each try one step before the gate, sends a single report of movement and tells
        // whether the player stands behind the gate a second later.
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

        // Two ways to cheat: an idle player who claims to be at 73 already, and a moving one who
        // truly reports 71 but heads for 81, through the barrier at 72.
        Assert.Equal((false, false), (Passes(BaseStatus.Idle, Gate + 1), Passes(BaseStatus.Moving, Gate - 1)));
        Clear(client, run, stages: 1);
        Assert.Equal((true, true), (Passes(BaseStatus.Idle, Gate + 1), Passes(BaseStatus.Moving, Gate - 1)));
    }

    [Theory]
    [InlineData("answers")]
    [InlineData("is silent")]
    [InlineData("leaves")]
    public void The_result_waits_for_a_roll_and_who_leaves_or_does_not_answer_has_thrown(string who)
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        Clear(client, run, stages: 3);
        // Offered only after the last blow, so it is the roll alone that keeps the run open from
        // here on.
        Server.Get<RollFeature>().Offer([player], [new Amount(TowerTicket, 1)]);
        ResPushRollsMessage offer = Assert.Single(client.Take<ResPushRollsMessage>());
        // Without a roll the result would have come by now.
        Pass(15, client);
        Assert.False(run.IsOver);

        if (who == "answers") client.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = offer.equip[0].id });
        if (who == "leaves") client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        // An answer settles the matter within a second; silence lasts until the roll runs out and
        // throws for the player.
        Server.Advance(who == "answers" ? 1 : 10);
        // Whoever leaves sees no result message, but the stars and the ticket checked next are
        // theirs all the same.
        Assert.Equal(who == "leaves" ? 0 : 1, client.Take<ResInstanceFinishMessage>().Count);
        Assert.Equal((3, 1), (player.Character.Dungeons[Kiln].Stars, Bag.Count(player, TowerTicket)));
    }

    [Fact]
    public void The_result_does_not_wait_for_the_throw_of_somebody_who_has_left()
    {
        HeadlessClient client = InTown(9);
        // This player never enters the run, yet has a share in the offer below.
        Player gone = PlayerOf(InTown(9, "先走"));
        DungeonRun run = Enter(client, Kiln);
        Clear(client, run, stages: 3);
        Server.Get<RollFeature>().Offer([PlayerOf(client), gone], [new Amount(TowerTicket, 1)]);
        ResPushRollsMessage offer = Assert.Single(client.Take<ResPushRollsMessage>());
        Pass(15, client);
        Assert.False(run.IsOver);

        client.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = offer.equip[0].id });
        Server.Advance(1);
        // The other throw is still open, but only those inside are waited for.
        Assert.True(run.IsOver);
    }

    /// <summary>
    /// Null leaves the chest alone, 3 opens it early, and 11.5 opens it just before the result is
    /// due.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData(3f)]
    [InlineData(11.5f)]
    public void What_the_kiln_may_give_besides_comes_once_from_its_chest_or_with_the_result(float? touchedAfter)
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        Clear(client, run, stages: 3);
        int before = Gear();
        if (touchedAfter is { } seconds)
        {
            // In the latest case 11.5 + 1.5 = 13 seconds go by before the chest is open, and the
            // run must still not be over, though 13 seconds are enough to end it when nobody
            // touches the chest.
            Server.Advance(seconds);
            Monster chest = Assert.Single(run.Line.Entities.OfType<Monster>(), static thing => thing.ModelId == 61080);
            Server.Execute($"teleport 610 {chest.Position.X:0} {chest.Position.Z:0}");
            client.Send(new ReqMapObjectClickMessage { mapObjectID = chest.Id });
            Server.Advance(1.5f);
            // Opening takes two steps: the click starts a progress bar, and its choice has to be
            // sent back when the time is up.
            client.Send(new ReqMenuChoiceMessage { MenuChoice = Assert.Single(client.Take<ResProgressBarMessage>()).menuChoice });
            Assert.False(run.IsOver);
        }

        Server.Advance(13);
        Assert.Single(client.Take<ResInstanceFinishMessage>());
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        Server.Advance(1);
        // Exactly one piece more in all three cases: none would mean that it was lost, two that
        // both chest and result had paid.
        Assert.Equal(before + 1, Gear());

        // With what still lies on the ground.
        int Gear() => player.Character.Bag.Items.Select(static item => item.ModelId)
            .Concat(run.Line.Entities.OfType<Drop>().Select(static drop => drop.Amount.ItemId))
            .Count(id => Bag.RowOf(id)!.Value.Int("s_type") == 3);
    }

    [Fact]
    public void A_defeat_throws_for_the_offers_that_its_result_covers()
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        Server.Get<RollFeature>().Offer([player], [new Amount(TowerTicket, 1)]);

        // Ends the run while the offer is still open and unanswered; as the only one to throw, the
        // player has to win the ticket.
        run.Finish(won: false);
        Server.Advance(30);

        Assert.Equal(1, Bag.Count(player, TowerTicket));
    }

    [Fact]
    public void Who_leaves_after_the_last_blow_is_given_the_free_card_as_after_the_result()
    {
        HeadlessClient client = InTown(9);
        DungeonRun run = Enter(client, Kiln);
        Player player = PlayerOf(client);
        Clear(client, run, stages: 3);
        // Clears the ground, so that loot cannot be mistaken for the card.
        foreach (Drop drop in run.Line.Entities.OfType<Drop>().ToArray()) run.Line.Remove(drop);
        Amount[] cards = run.Dungeon.Cards;
        long[] before = Held();

        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });

        // Beside what every win brings.
        long[] gained = [.. Held().Zip(before, (now, then) => now - then)
            .Zip(cards, (gain, card) => gain - run.Dungeon.Reward.Where(sure => sure.ItemId == card.ItemId).Sum(sure => sure.Count))];
        // Relies on each card naming a different item, since two cards with the same one would
        // both show a gain.
        int drawn = Assert.Single(Enumerable.Range(0, cards.Length), index => gained[index] != 0);
        Assert.Equal(cards[drawn].Count, gained[drawn]);

        long[] Held() => Array.ConvertAll(cards, card => Bag.Count(player, card.ItemId));
    }

    /// <summary>
    /// After one stage the run is lost without a star, after all three it counts as won. The entry
    /// is spent in both cases.
    /// </summary>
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

    [Fact]
    public void A_run_that_ends_with_the_server_is_given_back_but_not_to_whoever_has_quit_first()
    {
        HeadlessClient[] clients = [InTown(30), HeadlessClient.InWorld(Server, "拾星")];
        Server.Execute("@拾星 level 30");
        foreach (HeadlessClient client in clients)
        {
            Bag.Give(PlayerOf(client), [new Amount(TowerTicket, 1)], Reason.Console);
            Clear(client, Enter(client, Tower), stages: client == clients[1] ? 1 : 0);
        }

        HeadlessClient inspired = HeadlessClient.InWorld(Server, "听雨");
        Server.Execute("@听雨 level 30");
        Bag.Give(PlayerOf(inspired), [Amount.Money(1000)], Reason.Console);
        Enter(inspired, 3011);
        inspired.Send(new ReqInstanceInspireMessage { costType = 2 });
        // Makes sure that the money was really spent, otherwise finding 1000 after the restart
        // would prove nothing.
        Assert.NotEqual(1000, Bag.Count(Of(inspired), ItemIds.Money));

        // The first quits before the server does, and the second plays on till then.
        Restart();
        // The first has lost the ticket and must rest. The second has its ticket back and need not
        // rest, although it had cleared a floor.
        Assert.Equal(
            [(0, true), (1, false)],
            clients.Select(client => (Bag.Count(Of(client), TowerTicket), Of(client).Dungeons[Tower].RestsUntil > 0)));
        Assert.Equal(1000, Bag.Count(Of(inspired), ItemIds.Money));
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
        // Revives at the start of each round and not at its end, so each death costs a life and
        // the last one uses up the last.
        for (int fall = 0; ending == "fallen" && fall < run.Dungeon.Lives; fall++)
        {
            Server.Get<ReviveFeature>().Revive(player);
            Server.Execute("die");
        }

        Server.Advance(1);
        // Whoever simply leaves has had no result by now; the others have had one each, and only
        // the winner's is a success.
        Assert.Equal(
            ending == "left" ? [] : [ending == "won"], client.Take<ResInstanceFinishMessage>().Select(result => result.successful));
        // The end of the run sets a fallen player on his feet again, so nobody is sent home dead.
        Assert.False(player.IsDead);

        // The winner says nothing, and is sent out.
        if (ending == "won") Server.Advance(91);
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        client.LoadMap();
        // By now the player is back in town. Neither the repeated request nor one without an id
        // may move him again, which the missing map message below confirms.
        client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
        client.Send(new ReqQuitInstanceMessage());
        Server.Advance(1);

        Assert.Empty(client.Take<ResEnterMapMessage>());
        Assert.Equal(
            (600, 100, 90, 2), (player.Line!.Map.Id, player.Position.X, player.Position.Z, EntriesLeft(client, Kiln)));
        Assert.True(run.Line.IsClosed);
    }

    [Fact]
    public void Each_of_a_party_is_paid_and_it_loses_a_life_only_when_all_of_it_lie_there()
    {
        HeadlessClient[] clients = [InTown(30), InTown(30, "拾星")];
        Player[] party = Array.ConvertAll(clients, PlayerOf);
        DungeonRun run = Dungeons.Enter(2011, party)!;
        foreach (HeadlessClient client in clients) LoadInstance(client);
        Clear(clients[0], run, stages: 1);
        Assert.All(clients, client => Assert.Equal((2, 1), (EntriesLeft(client, 2011), Bag.Count(Of(client), 1400001))));

        // In the first round one player falls as often as there are lives while the other stands,
        // and the run goes on. In the second both fall just as often, and it ends.
        foreach (Player[] fallen in (Player[][])[party[..1], party])
        {
            for (int fall = 0; fall < run.Dungeon.Lives; fall++)
            {
                foreach (Player player in party) Server.Get<ReviveFeature>().Revive(player);
                foreach (Player player in fallen) Server.Get<Combat>().Hurt(null, player, player.Hp);
            }

            // Compares references: the slice is a new array, so this is true only for the round in
            // which the whole party fell.
            Assert.Equal(fallen == party, run.IsOver);
        }

        Assert.All(clients, client => Assert.Single(client.Take<ResInstanceFinishMessage>()));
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
        // Set by hand, since the console command does not leave the step in this state, and
        // progress counts only while it is being done.
        quest.State = QuestState.Doing;

        DungeonRun run = Enter(client, dungeon);
        Clear(client, run, stages);
        // Leaves right after the stages asked for, so the step must be done without a result
        // having been awaited.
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
            // Wipes the progress and with it the entries used, which would otherwise be gone after
            // three runs.
            PlayerOf(client).Character.Dungeons.Clear();
            DungeonRun run = Enter(client, Kiln);
            // Goes round from 0 to 3 stages, so 25 runs each are left untouched, after one stage,
            // after two, and after the last blow.
            Clear(client, run, stages: i % 4);
            client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
            client.LoadMap();
            client.Discard();
            lines.Add(run.Line);
        }

        Server.Advance(1);
        // The lines are held by the list, so each can still be asked whether it has closed and let
        // go of all it contained.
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
        // Two stages are cleared, but the third has not been asked for, so the tracker is sent
        // again with 1.
        Assert.Equal(1, Assert.Single(client.Take<ResInstanceInfoMessage>()).count);

        Clear(client, run);
        Character character = PlayerOf(client);
        // Noted before the second reconnect and the restart, either of which might pay the reward
        // again.
        long cultivation = Bag.Count(character, ItemIds.Cultivation);
        Assert.NotNull(character.Draw);
        client = Reconnect(first);
        LoadInstance(client);
        // The result comes again as a success but with card id 0, and the open draw is gone: it
        // does not outlive the connection.
        Assert.Equal(
            (true, 0), Assert.Single(client.Take<ResInstanceFinishMessage>().Select(result => (result.successful, result.cardID))));
        Assert.Contains(client.Take<ResInstanceListByTypeMessage>(), static list => list.InstanceInfos is [{ modelID: Kiln }]);
        Assert.Null(character.Draw);

        Restart();
        client = Return();
        Assert.Equal((600, 30, 2), (client.Map!.mapModelID, cultivation, EntriesLeft(client, Kiln)));
        Assert.Equal((cultivation, 3), (Bag.Count(PlayerOf(client), ItemIds.Cultivation), PlayerOf(client).Character.Dungeons[Kiln].Stars));

        // A worse run takes nothing away.
        DungeonProgress own = Of(client).Dungeons[Kiln];
        int best = own.BestTime;
        run = Enter(client, Kiln);
        // The same delay that costs a star elsewhere; stars and best time must both keep the
        // values of the better run.
        Server.Execute("clock +3m");
        Clear(client, run);
        Assert.Equal((3, best), (own.Stars, own.BestTime));
    }
}
