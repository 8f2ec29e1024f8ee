/*
 * Plays battleground matches from the queue to the pay-out, with headless clients talking to a
 * server that runs only when a test advances its time. A player queues, is sent a found match,
 * must accept it and then loads the map line whose Rules hold the battle. Find covers the queue
 * and Begin adds the acceptance and the arrival, so most tests start from one of them. Take
 * removes the messages it returns, so a later Take of the same type sees only what has come since.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class MatchTests : BattleTest
{
    private const int Ready = 1;
    private const int Declined = 2;

    public enum Trouble { Declines, KeepsSilent, LosesConnection, EntersDungeon }

    /// <summary>
    /// The size is the number of fighters on a side. With size 5 one player meets nine bots, ten
    /// distinct names are on the line, and the winners stop at 3 * 5 = 15 points.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(15)]
    public void A_lone_player_is_soon_among_bots_who_fight_the_match_to_its_end(int size)
    {
        HeadlessClient client = Veteran();
        Queue(client, size);
        Server.Advance(5);
        ResBattleGroundMappingMessage found = Assert.Single(client.Take<ResBattleGroundMappingMessage>());
        Answer(client, found, Ready);
        Server.Advance(3);
        LoadInstance(client);

        // Copied into an array now, because the line is empty of bots once the match has closed
        // and the last assertion still has to look at them.
        Role[] roles = [.. PlayerOf(client).Line!.Entities.OfType<Role>()];
        Assert.Equal(found.aBaseInfo.Concat(found.bBaseInfo).Select(record => record.id).Order(), roles.Select(role => role.Id).Order());
        Assert.Equal(
            (size, 2 * size, PkMode.All),
            (found.bBaseInfo.Count, roles.DistinctBy(role => role.Character.Name).Count(), PlayerOf(client).PkMode));

        var battle = (BattleRules)PlayerOf(client).Line!.Rules!;
        // 290 seconds stay below the 301 that another test here lets pass to end a level match by
        // time, so this one has to be decided by points.
        for (int second = 0; second < 290 && !battle.IsOver; second++) Pass(1, client);
        ResBattleGroundOverInfoHintMessage result = Assert.Single(client.Take<ResBattleGroundOverInfoHintMessage>());
        Assert.Equal(3 * size, Math.Max(result.aSideNum, result.bSideNum));
        // Side a scores when a fighter of side b dies and side b scores by its own kills, so the
        // rows of side b alone must account for both totals.
        Assert.Equal(
            (result.aSideNum, result.bSideNum),
            (result.bBaseInfo.Sum(row => row.bgDieCount), result.bBaseInfo.Sum(row => row.bgKillCount)));
        // A point is announced by one hint that names the fallen, so these hints add up to both
        // scores. Hints without a defender carry the score only and are left out.
        Assert.Equal(
            result.aSideNum + result.bSideNum, client.Take<ResBattleGroundIntegralHintMessage>().Count(hint => hint.defenderId != 0));

        Pass(45, client);
        AssertOutside(PlayerOf(client));
        Assert.All(roles.OfType<Bot>(), bot => Assert.Null(bot.Line));
    }

    /// <summary>
    /// Whatever keeps the second player from accepting, the first sees the same thing: a refusal in
    /// the other's name, the end of the check and an open queue button. KeepsSilent has no branch
    /// below, since doing nothing is its case.
    /// </summary>
    [Theory]
    [InlineData(Trouble.Declines)]
    [InlineData(Trouble.KeepsSilent)]
    [InlineData(Trouble.LosesConnection)]
    [InlineData(Trouble.EntersDungeon)]
    public void Whoever_fails_the_check_ends_it_for_all_and_is_barred_for_a_while(Trouble trouble)
    {
        HeadlessClient ann = Veteran("甲一");
        HeadlessClient bo = Veteran("乙二");
        ResBattleGroundMappingMessage found = Find(1, ann, bo);
        Answer(ann, found, Ready);
        if (trouble == Trouble.Declines) Answer(bo, found, Declined);
        if (trouble == Trouble.LosesConnection) bo.Dispose();
        if (trouble == Trouble.EntersDungeon) Server.Execute("@乙二 dungeon 1011");
        // Long enough for the check to run out by itself, which the silent player and the lost
        // connection depend on.
        Server.Advance(14);

        Assert.Contains(ann.Take<ResBattleGroundPrepareAndCancelMessage>(), answer =>
            (answer.playerId, answer.prepareAndCancel) == (bo.RoleId, Declined));
        Assert.Equal(1, ann.Take<ResBattleGroundMappingHintMessage>()[^1].cancelType);
        AssertOutside(PlayerOf(ann));
        Assert.Equal((int)MatchButton.Join, RecordOf(ann, 1).mappingIcon);

        if (trouble == Trouble.LosesConnection) (bo = Reconnect(bo)).LoadMap();
        Assert.False(bo.Take<ResBattleGroundMappingHintMessage>()[^1].state);
        // A late acceptance of the match that has been called off must not lift the bar.
        Answer(bo, found, Ready);
        // The failed match was of kind 1, and kind 3 is tried here, so the bar has to hold across
        // kinds. Two minutes later it must be over.
        Queue(bo, 3);
        Assert.Equal((int)MatchButton.Barred, RecordOf(bo, 3).mappingIcon);
        Server.Execute("clock +2m");
        Assert.Equal((int)MatchButton.Join, RecordOf(bo, 3).mappingIcon);
    }

    /// <summary>
    /// Losing the connection is not a refusal as long as the player returns before the check runs
    /// out. An acceptance given before the break still counts, so only the player who had not
    /// answered has to do so afterwards.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_connection_that_is_soon_back_costs_nobody_the_match(bool hasAccepted)
    {
        HeadlessClient ann = Veteran("甲一");
        HeadlessClient bo = Veteran("乙二");
        ResBattleGroundMappingMessage found = Find(1, ann, bo);
        if (hasAccepted) Answer(bo, found, Ready);
        bo.Dispose();
        Server.Advance(1);
        Answer(ann, found, Ready);
        (bo = Reconnect(bo)).LoadMap();
        // The first player accepted while the second was away, so the returning client has to be
        // told of that answer again.
        Assert.Contains(
            ann.RoleId, bo.Take<ResBattleGroundPrepareAndCancelMessage>().Select(answer => answer.playerId));

        // The client asks once more, since the answer may have been lost.
        found = Assert.Single(bo.Take<ResBattleGroundMappingMessage>());
        // The times are in milliseconds. One second has passed since the match was found, so at
        // least 1000 must be gone from the full time: the break does not start the countdown anew.
        Assert.InRange(found.cancelReadyTime, 1, Server.Get<MatchFeature>().Kinds[0].ReadyTime - 1000);
        if (!hasAccepted) Answer(bo, found, Ready);
        Server.Advance(1);
        Assert.IsType<MatchRules>(PlayerOf(bo).Line!.Rules);
        Assert.Same(PlayerOf(ann).Line, PlayerOf(bo).Line);
    }

    /// <summary>
    /// Level 27 is refused and 28 is let in. The ladder is no kind to queue for, and a battle map
    /// cannot be entered as if it were a dungeon.
    /// </summary>
    [Fact]
    public void The_queue_takes_nobody_who_cannot_go_and_lets_go_of_one_who_enters_a_dungeon()
    {
        HeadlessClient client = Veteran(level: 27);
        Queue(client, 1);
        AssertTold(client, DungeonText.LevelTooLow);
        Server.Execute("level 28");
        client.Discard();
        Queue(client, BattleKind.Ladder);
        AssertTold(client, BattleText.Unknown);
        client.Send(new ReqEnterInstanceMessage { modelID = 9011, fightType = 1 });
        AssertTold(client, DungeonText.Unknown);

        Queue(client, 1);
        Server.Execute("dungeon 1011");
        Server.Advance(20);
        Assert.Empty(client.Take<ResBattleGroundMappingMessage>());
        // One true for joining and one false for being taken out, so the refused attempts before
        // sent no hint that the queue was joined.
        Assert.Equal([true, false], client.Take<ResBattleGroundMappingHintMessage>().Select(hint => hint.state));
        // Entering a dungeon from the queue costs nothing, unlike entering one after a match has
        // been found, which bars the player.
        Assert.Equal(0, PlayerOf(client).Character.BarredUntil);
    }

    [Fact]
    public void A_kind_with_hours_has_a_queue_only_within_them()
    {
        // Seconds of the day: 43200 is 12:00:00 and 43261 is 12:01:01. Queueing at 12:01:00 is
        // therefore just in time, and the 6 seconds that follow run past the end, which empties
        // the queue.
        const string Noon = "[][][][][43200-43261]";
        ((string[])Server.Tables["CrossathleticsTemplate"].Values("q_startTime"))[0] = Noon;
        HeadlessClient client = Veteran();
        Server.Execute("clock 11:00");
        client.Discard();
        Queue(client, 1);
        AssertTold(client, BattleText.Closed);
        Assert.Equal(((int)MatchButton.Closed, Noon), (RecordOf(client, 1).mappingIcon, RecordOf(client, 1).startTime));

        Server.Execute("clock 12:01");
        Queue(client, 1);
        Server.Advance(6);
        Assert.Equal([true, false], client.Take<ResBattleGroundMappingHintMessage>().Select(hint => hint.state));
    }

    /// <summary>
    /// The deserter is ahead by two points when he goes, so the one who stays wins by staying and
    /// not by the score.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_deserter_loses_unpaid_and_the_one_who_stays_has_won(bool byConnection)
    {
        HeadlessClient ann = Veteran("甲一");
        HeadlessClient bo = Veteran("乙二");
        // Fetched while he is still connected, because his pay and his bar are checked after his
        // client may be gone.
        Character deserter = PlayerOf(bo);
        BattleRules battle = Begin(1, ann, bo);
        Fell(battle, battle.CombatantOf(PlayerOf(ann))!.Side, times: 2);
        if (byConnection) bo.Dispose();
        else Leave(bo);
        // Walking out ends the match within a second. A lost connection is first given time to
        // come back, so 95 seconds must pass before it counts as desertion.
        Pass(byConnection ? 95 : 1, ann);

        Assert.Single(ann.Take<ResBattleGroundOverInfoHintMessage>());
        Assert.Equal((40, 0, true), (Exploit(PlayerOf(ann)), Exploit(deserter), deserter.BarredUntil > Server.Now));
        Leave(ann);
    }

    [Fact]
    public void Team_mates_share_a_side_and_a_match_outlasts_one_who_deserts()
    {
        HeadlessClient[] clients = [Veteran("甲一", 40), Veteran("乙二", 36), Veteran("丙三", 32)];
        Player[] players = Array.ConvertAll(clients, PlayerOf);
        clients[0].Send(new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = clients[2].RoleId });
        clients[2].Send(new ReqClickInteractResultMessage { type = InteractType.InviteTeam, owner = clients[0].RoleId, result = true });
        BattleRules battle = Begin(3, clients);
        // The first and the third player are a team and land on side 0 together, although the
        // second queued between them.
        Assert.Equal([0, 1, 0], players.Select(player => battle.CombatantOf(player)!.Side));
        Assert.False(Server.Get<PkFeature>().MayAttack(players[0], players[2]));

        Leave(clients[2]);
        // Nine points, 3 * 3, end a match of this size. The winner gets 50, the loser 20, and the
        // deserter neither pay nor a result, although his side has won.
        Fell(battle, 1, times: 9);
        Assert.Equal([50, 20, 0], players.Select(player => Exploit(player)));
        Assert.Equal([1, 1, 0], clients.Select(client => client.Take<ResBattleGroundOverInfoHintMessage>().Count));
    }

    [Fact]
    public void The_wounded_get_no_medicine_and_the_risen_are_told_of_the_match_again()
    {
        const int Salve = 1211027;
        HeadlessClient client = Veteran();
        Server.Execute($"give {Salve} 5");
        BattleRules battle = Begin(1, client);
        // The wound gives the medicine a use, so the refusal comes from the rules of the battle
        // and not from full health.
        Server.Execute("hurt 50");
        client.Discard();
        client.Send(new ReqUseGoodBackpackMessage
        {
            gID = PlayerOf(client).Character.Bag.Items.First(item => item.ModelId == Salve).Id,
            useType = 1,
            count = 1,
        });
        AssertTold(client, BattleText.NoMedicine);

        Fell(battle, 0);
        // Six seconds cover the wait for rising. The client then gets the match information again,
        // with the point that its fall gave to side b.
        Server.Advance(6);
        Assert.Single(client.Take<ResInstanceInfoMessage>());
        Assert.Equal(1, client.Take<ResBattleGroundIntegralHintMessage>()[^1].bSideNum);
    }

    [Fact]
    public void A_reconnect_brings_score_and_result_back_and_pays_nothing_more()
    {
        HeadlessClient client = Veteran();
        BattleRules battle = Begin(1, client);
        // One fall on either side makes it 1 to 1, so the 301 seconds end the match in a draw.
        Fell(battle, 0);
        Fell(battle, 1);
        Pass(301, client);
        Server.Execute("drop");
        client = Reconnect(client);
        LoadInstance(client);

        Assert.Equal(1, Assert.Single(client.Take<ResBattleGroundIntegralHintMessage>()).bSideNum);
        Assert.Equal(
            (int)Outcome.Drawn, Assert.Single(client.Take<ResBattleGroundOverInfoHintMessage>()).aBaseInfo[0].isWin);
        Leave(client);
        // 25 is the pay for one draw. Sending the result again after the reconnect must not pay it
        // a second time, which would make 50.
        Assert.Equal(25, Exploit(PlayerOf(client)));
    }

    /// <summary>
    /// Two seconds before the break and four after it make the same six that rising takes without
    /// one, so a reconnect must neither shorten the wait nor start it anew.
    /// </summary>
    [Fact]
    public void A_reconnect_is_no_quicker_way_to_rise()
    {
        HeadlessClient client = Veteran();
        Fell(Begin(1, client), 0);
        Server.Advance(2);
        Server.Execute("drop");
        client = Reconnect(client);
        LoadInstance(client);
        Assert.True(PlayerOf(client).IsDead);

        // The client counts down in the hint, and takes it away at the end.
        List<int> told = [.. client.Waiting];
        // IndexOf gives -1 for a message that is missing, so this comparison alone would pass
        // without the hint. The two assertions after it make sure that both are there; they also
        // remove them, so the order has to be read first.
        Assert.True(told.IndexOf((int)Protos_Battle.ResBattleGroundBeatHint) < told.IndexOf((int)Protos_Fight.ResPersonDie));
        Assert.Single(client.Take<ResBattleGroundBeatHintMessage>());
        Assert.Single(client.Take<ResPersonDieMessage>());

        Server.Advance(4);
        Assert.False(PlayerOf(client).IsDead);
        Assert.Single(client.Take<ResPlayerReliveMessage>());
    }

    /// <summary>
    /// The server keeps running here, so the battle is the same object after the login. Only the
    /// client has lost what it knew of the sides.
    /// </summary>
    [Fact]
    public void A_new_login_goes_on_with_the_match_and_is_told_the_sides_again()
    {
        HeadlessClient client = Veteran();
        BattleRules battle = Begin(3, client);
        client = Return();
        Assert.Same(battle, PlayerOf(client).Line!.Rules);

        ResBattleGroundMappingMessage match = Assert.Single(client.Take<ResBattleGroundMappingMessage>());
        Assert.Equal((3, 3), (match.aBaseInfo.Count, match.bBaseInfo.Count));
    }

    [Fact]
    public void After_a_restart_of_the_server_the_match_is_gone_and_unpaid()
    {
        Fell(Begin(3, Veteran()), 1);
        Restart();
        Player player = PlayerOf(Return());
        Server.Advance(1);
        AssertOutside(player);
        Assert.Equal(0, Exploit(player));
    }

    /// <summary>
    /// Nine won matches fill the day. At the 40 that a win of this kind pays the one who stays in
    /// the deserter's test, they would bring 360, but the total stops at 300.
    /// </summary>
    [Fact]
    public void A_day_has_its_limit_of_exploit_and_each_chest_once()
    {
        Server.Execute("clock +1d");
        Server.Execute("clock 04:00");
        HeadlessClient client = Veteran();
        Assert.False(Claim().isGet);
        for (int match = 0; match < 9; match++)
        {
            Fell(Begin(1, client), 1, times: 3);
            Leave(client);
        }

        // Counted before the chest is opened. The second claim comes after a restart, so a rise of
        // exactly 1000 shows that the server remembers the first.
        long money = Bag.Count(PlayerOf(client), ItemIds.Money);
        Assert.True(Claim().isGet);
        Restart();
        client = Return();
        Claim();
        BattleGround record = RecordOf(client, 1);
        Assert.Equal((300, 9, 270), (Exploit(PlayerOf(client)), record.toDayVictoryCount, record.battleGroundNum));
        Assert.Equal(money + 1000, Bag.Count(PlayerOf(client), ItemIds.Money));

        // The first new day shuts the chests and mails those that were earned but not opened. No
        // match is played on the second, so it must add no letter.
        for (int day = 0; day < 2; day++) Server.Execute("clock +1d");
        Assert.All(RecordOf(client, 1).br, chest => Assert.False(chest.isOver || chest.isGet));

        // Two others had stayed shut.
        Assert.Equal([2, 2], Of(client).Mails.SelectMany(mail => mail.Attachments)
            .Where(item => item is { ModelId: 1400001 or 1400003, Bound: false }).Select(item => item.Count));

        BattleGroundRewards Claim()
        {
            client.Send(new ReqBattleGroundGetRewardsMessage { battleGroundModelId = 1, sessionNum = 3 });
            return Assert.Single(client.Take<ResBattleGroundGetRewardsMessage>()).br!;
        }
    }

    /// <summary>
    /// The size doubles as the model id of the battleground, so a kind such as the ladder can be
    /// passed here too.
    /// </summary>
    private static void Queue(HeadlessClient client, int size) =>
        client.Send(new ReqBattleGroundMappingMessage { battleGroundModelId = size, mappingState = 1 });

    private static void Answer(HeadlessClient client, ResBattleGroundMappingMessage found, int answer) =>
        client.Send(new ReqBattleGroundPrepareAndCancelMessage { battleGroundId = found.battleGroundId, prepareAndCancel = answer });

    /// <summary>
    /// Takes the found match from the first client only and leaves the other copies waiting. Its id
    /// serves for them all, since they are in the same match.
    /// </summary>
    private ResBattleGroundMappingMessage Find(int size, params HeadlessClient[] clients)
    {
        foreach (HeadlessClient client in clients) Queue(client, size);
        Server.Advance(5);
        return Assert.Single(clients[0].Take<ResBattleGroundMappingMessage>());
    }

    /// <summary>
    /// All clients must have accepted before the time advances, or the match would not start for
    /// them. The three seconds then let the server open it.
    /// </summary>
    private BattleRules Begin(int size, params HeadlessClient[] clients)
    {
        ResBattleGroundMappingMessage found = Find(size, clients);
        foreach (HeadlessClient client in clients) Answer(client, found, Ready);
        Server.Advance(3);
        return Arrive(clients);
    }
}
