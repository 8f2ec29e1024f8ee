/*
 * Drives quests from end to end: the main line, daily rings, escorts, chapters, catching and
 * gathering. The constructor brings one client into the world, and the tests then act on it
 * through messages and console commands, and on the quest service directly where a real fight
 * would only cost time. GoTo and Touch walk to an NPC and fetch its menu, and Answer sends a
 * choice back. Client, Me and Quests are looked up anew on each use, because restarts and
 * reconnects replace what stands behind them.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class QuestTests : ServerTest
{
    private const int Herbalist = 60063;
    private const int Groom = 60064;
    private const int Hermit = 60160;
    private const int Herb = 60180;

    public QuestTests() => Client = InWorld();

    // The base class keeps and closes every client.
    private HeadlessClient Client { get; set; }

    /// <summary>
    /// Found through the roster and not through the connection, so it also works while the player
    /// is logged out. A Character kept in a local would be stale after a restart.
    /// </summary>
    private Character Me => Server.Roster.Find(Client.RoleId)!;

    private QuestFeature Quests => Server.Get<QuestFeature>();

    private long Money => Bag.Count(Me, ItemIds.Money);

    [Fact]
    public void Whoever_holds_a_quest_that_the_tables_no_longer_have_enters_without_it()
    {
        // Id 9 stands for a quest without a table row; it is put in first so that loading has to
        // get past it to reach the rest.
        Me.Quests.Insert(0, new HeldQuest { Id = 9, State = QuestState.Doing, Objectives = [] });
        Restart();
        Client = Return("提灯");
        Assert.DoesNotContain(Me.Quests, held => held.Id == 9);
    }

    [Fact]
    public void A_step_is_accepted_and_paid_once_and_only_through_the_menu_that_was_sent()
    {
        Server.Execute("quest 1001006");
        Monster npc = GoTo(Herbalist);
        // This choice is made up and no menu was sent, so the quest must stay Offered although the
        // id is right and the NPC is near.
        Answer(new MenuChoice { type = 1, modelID = 1001006 });
        Assert.Equal(QuestState.Offered, Held(1001006).State);

        MenuChoice accept = Touch(npc);
        Answer(accept);
        // Three things that must change nothing follow the acceptance: giving up a main step,
        // killing the wrong monster, and sending the same choice again. The five right kills have
        // to survive them.
        Client.Send(new ReqTaskGiveUpMessage { taskModelID = 1001006 });
        Quests.Count(Me, Goal.Kill, 60101, 5);
        Quests.Count(Me, Goal.Kill, 60102);
        Answer(accept);
        Assert.Equal((QuestState.Doing, 5), (Held(1001006).State, Held(1001006).Objectives[0].Reached));

        Restart();
        Client = Return("提灯");
        Quests.Count(Me, Goal.Kill, 60101);
        MenuChoice handIn = Touch(GoTo(Herbalist));
        // The hand-in choice is genuine but is answered from another NPC's place. Being refused
        // there must not use up the quest, which is handed in properly right after.
        GoTo(60067);
        Answer(handIn);
        AssertTold(Client, NpcText.TooFar);

        long before = Money;
        handIn = Touch(GoTo(Herbalist));
        Answer(handIn);
        Answer(handIn);
        // The choice was sent twice, so 220 means one payment; a second would make it 440.
        Assert.Equal(100 + 40 * 3, Money - before);

        // The next step is listed, but not added before it is accepted: that would unlock its functions.
        ResTaskChangeMessage[] changes = [.. Client.Take<ResTaskChangeMessage>()];
        Assert.Equal(1001006, changes.SelectMany(change => change.finishTaskIDs).Single());
        Assert.All(changes, change => Assert.Null(change.addTaskInfos));
        Assert.Equal(1001007, Client.Take<ResTaskCanAcceptListMessage>().Single().taskInfos.Single().modelID);
    }

    [Fact]
    public void A_function_whose_announcement_was_cut_short_is_open_and_no_longer_previewed()
    {
        const int Mounts = 1, Forge = 2;
        Server.Execute("quest 1001011");
        Assert.Equal(0, Me.FunctionOrder);

        Restart();
        Client = Return("提灯");
        // Intersecting with both ids checks two things at once: Mounts is open, and Forge hasn't
        // been opened along with it.
        Assert.Equal([Mounts], Me.OpenedFunctions.Intersect([Mounts, Forge]));
        Assert.Equal(4, Me.FunctionOrder);
    }

    [Fact]
    public void What_opens_with_the_end_of_a_step_is_open_for_whoever_lost_the_word_of_it()
    {
        const int Gems = 4, Resolving = 1601;
        Server.Execute("quest 1001023");
        // Coming back while the step is merely held must not open anything; this is the
        // counterpart to the second return, after the step has been completed.
        ComeBack();
        Assert.DoesNotContain(Resolving, Me.OpenedFunctions);

        Quests.CompleteThrough(Me.Player!, 1001023);
        ComeBack();
        Assert.Equal([Gems, Resolving], Me.OpenedFunctions.Intersect([Gems, Resolving]).Order());

        void ComeBack()
        {
            Restart();
            Client = Return("提灯");
        }
    }

    [Fact]
    public void The_main_line_runs_to_its_end_and_every_quest_leads_somewhere()
    {
        Server.Execute("level 60");
        // Dividing an id by 1000 gives its line, so 1001001 to 1001044 all yield 1001 and make 44
        // finished steps.
        Quests.CompleteThrough(Me.Player!, 1001044);
        Assert.Equal(44, Me.FinishedQuests.Count(id => id / 1000 == 1001));

        Client.Send(new ReqTaskCanAcceptListMessage());
        IEnumerable<TaskInfo> told = Client.Take<ResTaskChangeMessage>().Select(change => change.addTaskInfos).OfType<TaskInfo>()
            .Concat(Client.Take<ResTaskCanAcceptListMessage>().SelectMany(list => list.taskInfos));
        // Quests in state 3 or above are left out, as are those that open a function; the others
        // need a map to lead the player to.
        Assert.All(told.Where(quest => quest is { function: "", taskRecord.state: < 3 }),
            quest => Assert.True(quest.taskRecord!.targetMapID != 0, $"{quest.modelID} has no target"));
    }

    [Fact]
    public void Gathering_takes_its_time()
    {
        Server.Execute("quest 1001007");
        Answer(Touch(GoTo(Herbalist)));
        Monster herb = GoTo(Herb);
        Client.Send(new ReqMapObjectClickMessage { mapObjectID = herb.Id });
        MenuChoice? bar = Client.Take<ResProgressBarMessage>().Single().menuChoice;

        // One wait brings one herb, however often and however early it is answered.
        foreach ((float seconds, int reached) in new[] { (0f, 0), (1.5f, 1), (0f, 1) })
        {
            Server.Advance(seconds);
            Client.Send(new ReqMenuChoiceMessage { MenuChoice = bar });
            Assert.Equal(reached, Held(1001007).Objectives[0].Reached);
        }
    }

    [Fact]
    public void Twenty_rings_a_day_and_their_reward_once()
    {
        // The prerequisite has to be recorded before the level changes, since the level command is
        // what makes the server look for quests to hand out.
        Me.FinishedQuests.Add(3002000);
        Server.Execute("level 20");
        for (int ring = 3002001; ring <= 3002020; ring++)
        {
            // Finishing a ring before its kills and claiming the day's reward before the twentieth
            // are tried in each round and must leave the count alone. For 3002001 it is still 0 at
            // the check below.
            Ring(type: 3, ring);
            Ring(type: 2, 0);
            Assert.Equal(ring - 3002001, Me.RingsDone);
            Quests.Count(Me, Goal.Kill, Held(ring).Objectives[0].Key, 99);
            Ring(type: 3, ring);
            // Sent a second time for the ring just finished; if it counted, the next round's check
            // of RingsDone would fail.
            Ring(type: 3, ring);
        }

        long Gems() => Bag.Count(Me, ItemIds.BoundGems);
        long before = Gems();
        Ring(type: 2, 0);
        Ring(type: 2, 0);
        // Two claims were sent, yet the gems grow by 20 only once.
        Assert.Equal((20, 20), (Me.RingsDone, Gems() - before));

        Server.Execute("clock +1d");
        Server.Advance(2);
        Assert.Equal(QuestState.Doing, Held(3002001).State);

        Client.Discard();
        Ring(type: 1, 10);
        AssertTold(Client, QuestText.NeedsVip);
    }

    [Fact]
    public void A_vip_pays_for_each_ring_that_is_left_and_the_main_line_counts_rings_done_before_it()
    {
        BagFeature bag = Bag;
        Server.Execute("vip 1");
        Client.Discard();
        Me.FinishedQuests.Add(3002000);
        Server.Execute("level 20");
        Server.Execute("give 1102001 5");
        Ring(type: 0, 3002001);
        Client.Send(new ReqBindGoldDifiMessage { useGold = true, isRecord = true });
        Ring(type: 0, 3002001);
        Ring(type: 4, 3002001);
        Ring(type: 1, 10);
        // Of five items one is left, too few for type 1 to finish another ring.
        Assert.Equal((1, 1), (Me.RingsDone, bag.Count(Me, 1102001)));

        Server.Execute("give 1102001 40");
        Ring(type: 1, 10);
        Ring(type: 1, 10);
        // The 40 new items make 41. The 19 rings that are left cost 2 each, 38 together, which
        // leaves 3; the repeated request finds nothing more to pay for.
        Assert.Equal((20, 3), (Me.RingsDone, bag.Count(Me, 1102001)));

        Server.Execute("quest 1001015");
        Answer(Touch(GoTo(60061)));
        // The step is Done as soon as it is accepted, because the rings of earlier in the day are
        // counted for it.
        Assert.Equal(QuestState.Done, Held(1001015).State);
    }

    [Fact]
    public void An_escort_is_handed_in_only_at_its_end_and_three_make_a_day()
    {
        Server.Execute("level 18");
        for (int run = 0; run < 3; run++)
        {
            GoTo(Groom);
            Client.Send(new ReqHuSongAcceptMessage { taskId = 9001001 });
            // An attempt to hand in at the starting point, which must leave the escort running.
            Answer(new MenuChoice { modelID = 9001001 });
            Assert.Equal(9001001, Me.Role!.Describe().husongtask);

            long before = Money;
            // The first run is given up, so its hand-in pays nothing. It still uses up one of the
            // day's three, which is why the fourth request is refused after only two paid runs.
            if (run == 0) Client.Send(new ReqTaskGiveUpMessage { taskModelID = 9001001 });
            GoTo(Hermit);
            Answer(new MenuChoice { modelID = 9001001 });
            Assert.Equal((0, run > 0), (Me.Role!.Describe().husongtask, Money > before));
        }

        GoTo(Groom);
        Client.Send(new ReqHuSongAcceptMessage { taskId = 9001001 });
        AssertTold(Client, QuestText.NoEscortsLeft);
    }

    [Fact]
    public void The_main_lines_escort_can_be_given_up_at_will_and_its_step_leads_to_where_one_ends()
    {
        const int Step = 1001022, Escort = 9001001;
        Server.Execute("level 18");
        Server.Execute($"quest {Step}");
        // The day's three escorts are booked as used, so what follows is possible only because the
        // main step asks for one.
        Me.Escorts.Add(Server.Calendar, 3);
        Answer(Touch(GoTo(Groom)));
        for (int run = 0; run < 2; run++)
        {
            Client.Send(new ReqHuSongAcceptMessage { taskId = Escort });
            Assert.Equal(Hermit, LastRecord().targetID);
            Client.Send(new ReqTaskGiveUpMessage { taskModelID = Escort });
            // Giving up returns the escort: the count is 2 after each round and doesn't climb, and
            // the step points back to the groom.
            Assert.Equal((Groom, 2), (LastRecord().targetID, Client.Take<ResHuSongInfoMessage>()[^1].infos.Single().husongCount));
        }

        Client.Send(new ReqHuSongAcceptMessage { taskId = Escort });
        GoTo(Hermit);
        Answer(new MenuChoice { modelID = Escort });
        Assert.Equal((QuestState.Done, 3), (Held(Step).State, Client.Take<ResHuSongInfoMessage>()[^1].infos.Single().husongCount));

        // Take hands out messages and removes them, so each call sees only what has arrived since
        // the previous one.
        TaskRecord LastRecord() =>
            Client.Take<ResTaskChangeMessage>().SelectMany(static change => change.taskRecord).Last(static record => record.modelID == Step);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_ring_that_is_done_is_paid_at_midnight_also_to_whoever_is_away(bool isAway)
    {
        Me.FinishedQuests.Add(3002000);
        Server.Execute("level 20");
        // Brings the player near the next level, so that the ring's payment at midnight can also
        // be seen in the level.
        Server.Execute("exp 2249");
        Server.Raise(new Deed(Me, Goal.Quests, (int)QuestKind.Daily));
        Quests.Count(Me, Goal.Kill, Held(3002001).Objectives[0].Key, 99);
        if (isAway) Client.Send(new Login_ReqLoginOutGameMessage());
        long before = Money;
        // Two midnights pass, and the ring done on the first day must be paid at just one of them.
        for (int day = 0; day < 2; day++)
        {
            Server.Execute("clock +1d");
            Server.Advance(2);
        }

        // The payment is worked out for level 20, although the player is 21 afterwards: (100 +
        // 800) * 12 / 60 = 180.
        Assert.Equal((21, (100 + 40 * 20) * 12 / 60), (Me.Level, Money - before));
        if (isAway) Client = Return();
        Assert.Equal((QuestState.Doing, 0), (Held(3002001).State, Me.RingsDone));

        // What was done on the day before isn't offered as missed.
        Assert.Equal([19, 19], Me.Recovery.Missed.Where(static missed => missed is { Activity: 1102, Times: > 1 }).Select(static missed => missed.Times));
    }

    [Fact]
    public void Whoever_was_cut_off_at_midnight_has_the_new_days_escorts_and_rings()
    {
        Server.Execute("clock 23:59");
        Server.Advance(1);
        // Set after the clock has reached 23:59, so that both belong to the old day. Two minutes
        // later it is 00:01, and the reconnect must report them as cleared.
        Me.Escorts.Add(Server.Calendar, 3);
        Me.HasRingsReward = true;
        Client.Dispose();
        Server.Execute("clock +2m");
        Server.Advance(1);
        Client = Reconnect(Client);
        Assert.Equal(0, Client.Take<ResHuSongInfoMessage>().Last().infos.Single().husongCount);
        Assert.False(Client.Take<ResIsReceRewardMessage>().Last().isReceReward);
    }

    [Fact]
    public void An_escort_begins_at_its_npc_and_goes_on_foot()
    {
        Server.Execute("level 18");
        GoTo(Hermit);
        Client.Discard();
        Client.Send(new ReqHuSongAcceptMessage { taskId = 9001001 });
        AssertTold(Client, NpcText.TooFar);

        GoTo(Groom);
        Client.Send(new ReqHuSongAcceptMessage { taskId = 9001001 });
        // With the shoe in the bag a refusal can't be due to its absence. The message below
        // likewise carries a map, a position and a target, so that each way of travelling has what
        // it may need.
        Server.Execute($"give {TravelFeature.Shoe}");
        Client.Discard();
        foreach (int way in (int[])[3, 4, 7, 9])
        {
            Client.Send(new ReqTransmitMessage { type = way, mapModelID = 601, targetPosition = new() { x = 200, z = 210 }, tiId = Server.Roster.Bots.First().Id });
            AssertTold(Client, QuestText.NotWhileEscorting);
        }
    }

    [Fact]
    public void A_chapters_quest_pays_once_and_every_claim_is_answered()
    {
        Server.Execute("level 30");
        Quests.Count(Me, Goal.Kill, 60101, 3);
        long before = Money;
        foreach (int id in new[] { 8001002, 8001001, 8001001, 8002001, 7 })
            Client.Send(new ReqClickSectionAwardMessage { taskID = id });
        // The answers keep the order of the requests: 8001002 isn't done (2), 8001001 is paid (4)
        // and answered alike the second time, 8002001 isn't done, and the unknown 7 gets an answer
        // without a quest.
        Assert.Equal([2, 4, 4, 2, null], Client.Take<ResClickSectionAwardMessage>().Select(answer => answer.taskInfo?.taskRecord?.state));
        // Whole-number division: 1300 / 3 = 433, paid once for the two claims of 8001001.
        Assert.Equal((100 + 40 * 30) / 3, Money - before);
    }

    [Fact]
    public void What_was_given_up_is_offered_again_when_the_log_asks_and_not_by_a_reconnect()
    {
        const int CampQuest = 5001001;
        Me.Faction = 1;
        Me.FinishedQuests.Add(1001019);
        Server.Execute("level 16");
        // Set directly to skip the acceptance; giving up needs a quest that is under way.
        Held(CampQuest).State = QuestState.Doing;
        Client.Send(new ReqTaskGiveUpMessage { taskModelID = CampQuest });
        Client.Dispose();
        Client = Reconnect(Client);
        Assert.DoesNotContain(Client.Take<ResTaskListMessage>().Single().taskInfos, static quest => quest.modelID == CampQuest);

        Client.Send(new ReqTaskCanAcceptListMessage());
        Assert.Contains(Client.Take<ResTaskCanAcceptListMessage>().Single().taskInfos, static quest => quest.modelID == CampQuest);
    }

    [Fact]
    public void A_chapters_quest_that_is_done_too_early_is_announced_at_its_level()
    {
        const int Dot = 190, Serpent = 60250;
        Server.Execute("level 30");
        Me.FinishedQuests.UnionWith([3002000, 8001000, 8001001, 8001002, 8001003]);
        // The quests of the first chapter are marked as finished above, so they must not be held
        // any longer when the next level command hands out those of the second.
        Me.Quests.RemoveAll(static held => held.Id / 1000 == 8001);
        Server.Execute("level 31");
        Assert.Equal(0, Held(8002002).Objectives[0].Reached);

        Quests.Count(Me, Goal.Kill, Serpent);
        // The goal is met at level 31, but the red dot has to wait until the level is high enough,
        // which it is at 36.
        Assert.False(Me.RedPoints.GetValueOrDefault(Dot));

        Server.Execute("level 36");
        Assert.True(Me.RedPoints.GetValueOrDefault(Dot));
    }

    [Fact]
    public void The_watchmen_count_only_in_the_mirror_which_fades_after_them()
    {
        const int Watchman = 60202;
        Server.Execute("level 60");
        Server.Execute("quest 1001030");
        Answer(Touch(GoTo(60260)));
        Combat combat = Server.Get<Combat>();
        // A watchman killed on the ordinary map gives no progress, only a hint.
        combat.Hurt(Me.Role, GoTo(Watchman), int.MaxValue);
        AssertTold(Client, QuestText.CountsInMirror);
        Assert.Equal(0, Held(1001030).Objectives[0].Reached);

        Client.Send(new ReqTriggerSFunctionMessage { modelID = 1001030 });
        Assert.Equal(9, Client.LoadMap().mapType);
        // Copied into a list before the fight, so that the loop doesn't walk the line's entities
        // while the blows change them.
        List<Monster> watchmen = [.. Me.Role!.Line!.Entities.OfType<Monster>()];
        Server.Get<WorldFeature>().Place(Me.Role, watchmen[^1].Position);
        Vector3 place = Me.Role.Position;
        foreach (Monster monster in watchmen) combat.Hurt(Me.Role, monster, int.MaxValue);

        // Nobody is thrown back out of a jump.
        Server.Advance(1.5);
        Client.Move(place, (int)BaseStatus.TakeOff, Vector3.UnitX);
        Server.Advance(1);
        // The mirror is still there 2.5 seconds after the last kill because the player is in the
        // air. Half a second after landing it is gone, and the player stands on the same spot.
        Assert.NotNull(Me.Role.Line!.Rules);
        Client.Move(place, (int)BaseStatus.Landing, Vector3.UnitX);
        Server.Advance(0.5);
        Assert.Equal((QuestState.Done, null, place), (Held(1001030).State, Me.Role.Line!.Rules, Me.Role.Position));
    }

    [Fact]
    public void What_is_to_be_caught_comes_to_after_the_fight_and_can_be_taken_once()
    {
        const int Jar = 60104, Catching = 2002001;
        Server.Execute("level 12");
        Server.Execute("quest 1001015");
        Client.Send(new ReqMapObjectClickMessage { mapObjectID = GoTo(60067).Id });
        // The NPC has more than one thing to offer here, so the row is picked by its id; Touch
        // would fail, as it expects a single choice.
        Client.Send(new ReqMenuChoiceMessage
        {
            MenuChoice = Client.Take<ResMapObjectMenuMessage>().Single().menuChoices.Find(row => row.modelID == Catching),
        });
        Answer(Client.Take<ResMapObjectMenuMessage>().Single().menuChoices.Single());
        GoTo(Jar);
        // Kills one living jar and returns how many dazed ones are there two seconds later, which
        // is time enough for a beaten one to come to.
        int Beat()
        {
            Monster jar = Me.Role!.Line!.Entities
                .OfType<Monster>()
                .First(monster => monster is { ModelId: Jar, MonsterType: MonsterType.MONSTER, IsDead: false });
            Server.Get<WorldFeature>().Place(Me.Role, jar.Position);
            Server.Get<Combat>().Hurt(Me.Role, jar, int.MaxValue);
            Server.Advance(2);
            return Dazed().Count();
        }

        IEnumerable<Monster> Dazed() =>
            Me.Role!.Line!.Entities.OfType<Monster>().Where(monster => monster.MonsterType == MonsterType.WEAK);

        Assert.Equal(1, Beat());
        // A dazed monster takes no damage, so it can't be killed before it is caught.
        Assert.Equal(0, Server.Get<Combat>().Hurt(Me.Role, Dazed().Single(), 99));
        long id = Dazed().Single().Id;
        // Clicked twice under the same id, yet only one catch counts and the monster is gone.
        for (int i = 0; i < 2; i++) Client.Send(new ReqMapObjectClickMessage { mapObjectID = id });
        Assert.Equal((1, 0), (Held(Catching).Objectives[0].Reached, Dazed().Count()));

        Quests.Count(Me, Goal.Catch, Jar, 2);
        // With the goal reached, a beaten jar no longer comes to.
        Assert.Equal((QuestState.Done, 0), (Held(Catching).State, Beat()));
    }

    [Fact]
    public void The_first_nights_round_counts_also_if_it_was_walked_before_its_step()
    {
        const int Step = 1001015;
        Server.Execute("level 20");
        // Marks the round as walked before the step is even offered; the step must then be Done on
        // acceptance.
        Me.FinishedQuests.Add(3002000);
        Server.Execute($"quest {Step}");
        Answer(Touch(GoTo(60061)));
        Assert.Equal(QuestState.Done, Held(Step).State);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_node_of_the_realm_counts_whether_it_is_lit_before_its_step_or_in_it(bool isEarly)
    {
        Server.Execute("level 14");
        Server.Execute("quest 1001018");
        // Collecting comes first in both cases; only the raising moves from before the acceptance
        // to after it.
        Client.Send(new ReqRealmUpMessage { type = RealmFeature.Collect });
        if (isEarly) Client.Send(new ReqRealmUpMessage { type = RealmFeature.Raise });
        Answer(Touch(GoTo(60066)));
        if (!isEarly) Client.Send(new ReqRealmUpMessage { type = RealmFeature.Raise });
        Assert.Equal(QuestState.Done, Held(1001018).State);
    }

    /// <summary>
    /// Single throws when the quest is missing or held twice, so each use also checks that it is
    /// held exactly once.
    /// </summary>
    private HeldQuest Held(int id) => Me.Quests.Single(held => held.Id == id);

    private void Answer(MenuChoice choice) => Client.Send(new ReqTaskMenuClickMessage { menuChoice = choice });

    private void Ring(int type, int task) => Client.Send(new ReqFastTaskMessage { type = type, task = task });

    /// <summary>
    /// Takes the place from the first spawn row with this id, and loads the map only if the
    /// teleport has changed it. Messages received so far are thrown away at the end, so whatever a
    /// test wants to read must be taken before this call.
    /// </summary>
    private Monster GoTo(int modelId)
    {
        var spawn = Server.Tables["srv_Spawn"].First(row => row.Int("id") == modelId);
        Server.Execute($"teleport {spawn.Int("map")} {spawn.Point("point").X} {spawn.Point("point").Z}");
        if (!Me.Player!.HasLoadedMap) Client.LoadMap();
        Client.Discard();
        return Me.Role!.Line!.Entities.OfType<Monster>().First(monster => monster.ModelId == modelId);
    }

    /// <summary>
    /// Expects exactly one menu with exactly one choice, and fails if the NPC offers nothing or
    /// more.
    /// </summary>
    private MenuChoice Touch(Monster npc)
    {
        Client.Send(new ReqMapObjectClickMessage { mapObjectID = npc.Id });
        return Client.Take<ResMapObjectMenuMessage>().Single().menuChoices.Single();
    }
}
