/*
 * Plays the timed battles that many players share, from the request to enter through the fighting
 * to the payment and the way out. A test makes a Fighter, lets it Enter, which asks, loads the
 * instance and returns the battle's rules, and then scores with Slay, which goes straight to the
 * combat service. Results are read from the messages the client received and from the bag. The
 * constructor sets the clock to 20:26 first, because entry depends on the time of day.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class OpenBattleTests : ServerTest
{
    private const int Camps = 0;
    private const int TianYi = 12;
    private const int Melee = 13;

    public OpenBattleTests() => Server.Execute("clock 20:26");

    /// <summary>
    /// Each row spoils one condition for a fighter who could otherwise enter, and names the answer
    /// expected. The two clock rows differ in kind: 21:05 lies outside the opening hours, while
    /// 1410 seconds after 20:26 is 20:49:30, when the battle is still on but too near its end to
    /// join.
    /// </summary>
    [Theory]
    [InlineData(Camps, "level 14", OpenBattleText.LevelTooLow)]
    [InlineData(Camps, "camp 0", OpenBattleText.NoCamp)]
    [InlineData(TianYi, "clock 21:05", OpenBattleText.Closed)]
    [InlineData(TianYi, "clock +1410s", OpenBattleText.Closing)]
    [InlineData(Melee, "dungeon 1011", OpenBattleText.Busy)]
    [InlineData(Melee, "die", TravelText.Dead)]
    [InlineData(14, "who", TravelText.CannotTravelThere)]
    public void The_way_in_is_refused_with_a_reason(int battle, string stage, object reason)
    {
        HeadlessClient client = Fighter();
        Server.Execute(stage);
        // Some stages, such as the dungeon, move the player to another map. That has to be loaded
        // before the request, or the refusal could come from the loading instead of the condition
        // under test.
        if (!PlayerOf(client).HasLoadedMap) client.LoadMap();
        client.Discard();
        Ask(client, battle);
        AssertTold(client, (Enum)reason);
        Assert.IsNotType<BattleRules>(PlayerOf(client).Line!.Rules, exactMatch: false);
    }

    [Fact]
    public void Players_meet_in_one_camp_battle_where_bots_make_way_and_each_is_paid_once()
    {
        HeadlessClient dawn = Fighter();
        HeadlessClient dusk = Fighter("暮客", camp: 2);
        BattleRules battle = Enter(dawn, Camps);
        Assert.Same(battle, Enter(dusk, Camps));
        // Those who have left stay in the list of combatants, so they are filtered out before
        // counting. Six a side with two players inside means that bots gave up their places.
        Assert.Equal(
            [6, 6], battle.Combatants.Where(one => !one.HasLeft).CountBy(one => one.Side).Select(side => side.Value));
        Assert.Equal(PkMode.Camp, PlayerOf(dawn).PkMode);

        Role helper = battle.Combatants.First(one => one is { Role: Bot, Side: 0 }).Role;
        Server.Get<Combat>().Hurt(helper, PlayerOf(dusk), 1);
        Slay(dawn, PlayerOf(dusk));
        // The side's total of 14 is 4 more than dawn's own 10, so points that dawn didn't earn
        // alone reach the side as well.
        Assert.Equal(
            (14, 10),
            (dusk.Take<ResFactionBattleIntegralMessage>()[^1].aIntegral, dawn.Take<ResFactionBattleMeIntegralMessage>()[^1].integral));

        // The balance is taken before the end, so that the later checks can tell one payment of 90
        // + 50 = 140 from a second one.
        long before = Exploit(dawn);
        Finish();
        ResFactionBattleOverMessage result = Assert.Single(dawn.Take<ResFactionBattleOverMessage>());
        Assert.Equal((12, "提灯", 1400003), (result.infos.Count, result.infos[0].pname, result.infos[0].goodsid));
        Assert.Equal((before + 90 + 50, 0), (Exploit(dawn), Exploit(dusk)));
        Assert.Equal(1, PlayerOf(dawn).Character.Activities[1031].Times);

        // Whoever has been paid is offered the next hour's round.
        Server.Advance(GameServer.TickSeconds);
        ActivityInfo offered = Assert.Single(dawn.Take<ResActivityListByTypeMessage>()[^1].activityInfos);
        Assert.Equal((1031, $"[][][][][{21 * 3600}-{21 * 3600 + 45 * 60}]"), (offered.modelID, offered.timeLimit));

        // A reconnect shows the result again, and pays nothing.
        dawn.Dispose();
        dawn = Reconnect(dawn);
        Load(dawn);
        Assert.Single(dawn.Take<ResFactionBattleOverMessage>());
        Assert.Empty(dawn.Take<ResFactionBattleInfoMessage>());

        // The stay after the end has to be over by now; 21 seconds is one more than the 20,000
        // milliseconds of countdown that the TianYi test reads.
        Server.Advance(21);
        AssertOutside(dawn);
        AssertOutside(dusk);
        Assert.Equal(before + 140, Exploit(dawn));

        Restart();
        dawn = Return();
        dawn.Discard();
        Ask(dawn, Camps);
        AssertTold(dawn, OpenBattleText.AlreadyFought);
        // The other player got nothing from the first round and is let in again, while the paid
        // one has to wait for the next hour.
        Enter(Return("暮客"), Camps);
        Server.Execute("clock +1h");
        Enter(dawn, Camps);
    }

    [Theory]
    [InlineData(Camps, 50)]
    [InlineData(TianYi, 40)]
    [InlineData(Melee, 60)]
    public void Who_leaves_before_the_end_is_paid_as_the_last_and_who_logs_out_may_come_again(int kind, int last)
    {
        HeadlessClient leaver = Fighter();
        Server.Execute("guild 灯会");
        // The leaver starts from the guild's map, not from 600. AssertOutside still expects 600
        // afterwards, so the way out doesn't lead back into the guild's map.
        leaver.Send(new ReqUnionBaseMessage { baseType = UnionBase.INTOUNIONMAP });
        leaver.LoadMap();
        HeadlessClient absent = Fighter("留客");
        BattleRules battle = Enter(leaver, kind);
        Assert.NotEqual(0, PlayerOf(leaver).Side);
        Enter(absent, kind);
        // Both get a kill first. The leaver is nevertheless paid only the lowest amount, which
        // shows that points are forfeited by leaving.
        foreach (HeadlessClient client in new[] { leaver, absent })
            Slay(client, battle.Combatants.First(one => one is { Role: { IsDead: false } and Bot, Side: not 0, HasLeft: false }).Role);

        long before = Exploit(leaver);
        leaver.Send(new ReqTransmitMessage { type = TransmitType.OutOfMap });
        AssertOutside(leaver);
        Assert.Equal(before + last, Exploit(leaver));
        leaver.Discard();
        Ask(leaver, kind);
        AssertTold(leaver, OpenBattleText.AlreadyFought);

        before = Exploit(absent);
        Restart();
        absent = Return("留客");
        Assert.Equal(before, Exploit(absent));
        Enter(absent, kind);
    }

    [Fact]
    public void TianYi_ends_when_somebody_is_through_the_last_stage()
    {
        HeadlessClient client = Fighter();
        BattleRules battle = Enter(client, TianYi);
        // The entry at index 1 has to be somebody other than the client, who would otherwise be
        // killing itself.
        Role victim = battle.Combatants[1].Role;
        for (int kill = 0; kill < 25; kill++)
        {
            Assert.False(battle.IsOver);
            // A dead victim has no health left to take, so it is revived before each kill. The 25
            // kills give 500 points, 20 apiece, and carry the player through 5 stages; the check
            // at the top of the loop proves that 24 aren't enough.
            Server.Get<ReviveFeature>().Revive(victim);
            Slay(client, victim);
        }

        ResBattleTyPointMessage last = client.Take<ResBattleTyPointMessage>()[^1];
        Assert.Equal((500, Server.Now + 20_000, 80 + 5 * 15), (last.battlePoint, last.CountDown, Exploit(client)));
        ResInstanceFinishMessage result = Assert.Single(client.Take<ResInstanceFinishMessage>());
        Assert.Equal((1, 5, "提灯,500"), (result.tianTiRankNum, result.plies, result.rankInfo[0]));
    }

    [Fact]
    public void The_melee_ranks_by_damage_and_ends_with_the_beast()
    {
        HeadlessClient client = Fighter();
        BattleRules battle = Enter(client, Melee);
        Assert.Empty(Assert.Single(client.Take<ResBattleLDPointMessage>()).rankingInfos);

        Server.Advance(8.2);
        Monster beast = Assert.Single(battle.Line.Entities.OfType<Monster>());
        // Read before the blow, which takes all of it; the same number must come back as the
        // player's points.
        long damage = beast.Hp;
        Slay(client, beast);
        Server.Advance(GameServer.TickSeconds);
        ResBattleLDPointMessage last = client.Take<ResBattleLDPointMessage>()[^1];
        Assert.Equal(
            (damage, "提灯", 8, true), (last.battlePoint, last.rankingInfos[0].playerName, last.rankingInfos.Count, last.CountDown > 0));
        Assert.Equal((120, 1), (Exploit(client), Bag.Count(PlayerOf(client), 1400002)));
    }

    [Theory]
    [InlineData(Camps, 240)]
    [InlineData(TianYi, 100)]
    [InlineData(Melee, 60)]
    public void Left_to_the_bots_a_battle_lasts_a_good_while_and_most_of_them_score(int kind, int leastSeconds)
    {
        HeadlessClient client = Fighter();
        BattleRules battle = Enter(client, kind);
        int seconds = 0;
        for (; !battle.IsOver; seconds++)
        {
            Server.Advance(1);
            client.Send(new ReqRankInfoMessage());
            client.Discard();
        }

        // Loading has already run the battle for two ticks before the counting starts, hence the
        // one second of slack at the lower end.
        Assert.InRange(seconds, leastSeconds - 1, 301);
        // The client only stands there, so it can be one of the two that are allowed to have no
        // points.
        Assert.True(battle.Combatants.Count(one => one.Points > 0) >= battle.Combatants.Count - 2);
    }

    [Fact]
    public void A_transfer_leads_to_a_manor_only_during_its_war()
    {
        HeadlessClient client = Fighter();
        Server.Execute("guild 灯会");
        client.Discard();
        // Both requests are alike except for the map, so the refusal of 665 and the passage to 667
        // depend on the place alone.
        client.Send(new ReqTransmitMessage { type = 11, mapModelID = 665 });
        AssertTold(client, GuildText.NoWar);
        client.Send(new ReqTransmitMessage { type = 11, mapModelID = 667 });
        Assert.Equal(667, client.LoadMap().mapModelID);
    }

    /// <summary>
    /// The camp battle is entered by a transfer message, the others by a battle message that
    /// carries their number.
    /// </summary>
    private static void Ask(HeadlessClient client, int battle) =>
        client.Send(battle == Camps
            ? new ReqTransmitMessage { type = 10 }
            : new ReqEnterBattleMessage { battleType = 2, battleId = battle });

    private HeadlessClient Fighter(string name = "提灯", int camp = 1)
    {
        HeadlessClient client = At(600, 128, 60, name);
        foreach (string line in new[] { "level 30", "par", $"camp {camp}" }) Server.Execute(line);
        return client;
    }

    private BattleRules Enter(HeadlessClient client, int battle)
    {
        Ask(client, battle);
        Load(client);
        // An inexact match accepts the subclasses of BattleRules. The instance is returned so that
        // a test can check whether two players share it.
        return Assert.IsType<BattleRules>(PlayerOf(client).Line!.Rules, exactMatch: false);
    }

    /// <summary>
    /// The two ticks after loading let the server place the player and send the first standings
    /// before a test looks at them.
    /// </summary>
    private void Load(HeadlessClient client)
    {
        LoadInstance(client);
        Server.Advance(2 * GameServer.TickSeconds);
    }

    private void Slay(HeadlessClient client, Fighter victim) =>
        Server.Get<Combat>().Hurt(PlayerOf(client), victim, victim.Hp);

    private void Finish()
    {
        Server.Execute("clock +5m");
        Server.Advance(GameServer.TickSeconds);
    }

    private long Exploit(HeadlessClient client) => Bag.Count(PlayerOf(client), ItemIds.Exploit);

    private void AssertOutside(HeadlessClient client)
    {
        // The map has to be loaded first, since leaving a battle is a change of map. 600 is where
        // Fighter puts its players.
        client.LoadMap();
        Player player = PlayerOf(client);
        Assert.Equal((600, PkMode.Peace, 0, false), (player.Line!.Map.Id, player.PkMode, player.Side, player.IsDead));
    }
}
