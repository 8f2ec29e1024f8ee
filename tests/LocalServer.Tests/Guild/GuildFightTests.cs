/*
 * Plays out guild fights, over a boss in the guild's hall and over manors, against a server that
 * the test holds and can reach into. The constructor sets the hour and founds a guild that Ann
 * leads and Bo belongs to. Each test then sends client messages, moves time on with Server.Advance
 * and compares guild, bags and map lines. Where a message would not do, it places fighters, stills
 * bots or sets guild values directly. After a restart, requests go through the clients that Return
 * gives.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class GuildFightTests : GuildTest
{
    private const int FreeManor = 665;
    private const int HeldManor = 666;
    private const int Chest = 1230002;

    private static readonly Vector3 FlagPlace = new(96, 0, 78);

    public GuildFightTests()
    {
        Server.Execute("clock +1d");
        // The marches below need the wars for 665 and 666 open at this time, and 667 closed.
        Server.Execute("clock 04:10");
        FoundWithBo();
    }

    private ManorFeature Manors => Server.Get<ManorFeature>();

    [Fact]
    public void A_boss_is_paid_for_once_outlasts_a_restart_and_rewards_those_in_the_hall()
    {
        Server.Execute($"@甲一 give {ItemIds.Contribution} 100");
        // Neither this request, sent before the treasury is filled, nor the one for boss 2 with
        // 1000 in it may set Own.Boss.
        Summon(1);
        Own.Funds = 1000;
        Summon(2);
        Assert.Equal(0, Own.Boss);

        Summon(1);
        Ann.LoadMap();
        Summon(1);
        // Three requests for boss 1 were sent in all, but only one is paid for: 1000 - 100 funds
        // and 100 - 10 contribution.
        Assert.Equal((900, 90), (Own.Funds, Bag.Count(Of(Ann), ItemIds.Contribution)));
        Assert.True(Assert.Single(Bo.Take<ResUnionBossBtnMessage>()).isOpen);

        Restart();
        HeadlessClient ann = Return("甲一");
        HeadlessClient bo = Return("乙二");
        Ask(ann, UnionBase.CLICKBTN);
        ann.LoadMap();
        // The first click brought Ann to the hall where the boss stands. Clicked again from
        // inside, the button answers with the path to it.
        Ask(ann, UnionBase.CLICKBTN);
        Monster boss = PlayerOf(ann).Line!.Entities.OfType<Monster>().Single(static monster => monster.IsBoss);
        Assert.Equal(boss.Id, Assert.Single(ann.Take<ResFindPathMessage>()).monsterID);
        Slay(ann, monster => monster.IsBoss);
        // Bo is online but not in the hall, so the victory gives him no chest.
        Assert.Equal((0, 1, 0), (Own.Boss, Bag.Count(Of(Ann), Chest), Bag.Count(Of(Bo), Chest)));
        Assert.False(bo.Take<ResUnionBossBtnMessage>()[^1].isOpen);

        // The altar is free for another, but not for a third on one day.
        ann.Send(new ReqSummonBossMessage { id = 1, type = 1 });
        ann.LoadMap();
        // The boss slain before may still be among the entities, and Single in Slay would throw on
        // two matches.
        Slay(ann, monster => monster is { IsBoss: true, IsDead: false });
        ann.Discard();
        ann.Send(new ReqSummonBossMessage { id = 1, type = 1 });
        AssertTold(ann, GuildText.NoSummonsLeft);
        Assert.Equal((0, 2), (Own.Boss, Bag.Count(Of(Ann), Chest)));

        Ask(bo, UnionBase.INTOUNIONMAP);
        Assert.Same(PlayerOf(ann).Line, PlayerOf(bo).Line);
        // Being expelled also puts Bo out of the hall, not only out of the guild.
        ann.Send(new ReqExitUnionMessage { playerId = bo.RoleId });
        Assert.NotSame(PlayerOf(ann).Line, PlayerOf(bo).Line);

        // Sends through Ann's first connection, which is why the requests after the restart are
        // written out on the new client.
        void Summon(int boss) => Ann.Send(new ReqSummonBossMessage { id = boss, type = 1 });
    }

    [Fact]
    public void A_new_guild_brings_no_more_rewards_for_the_same_boss_on_one_day()
    {
        for (int victory = 1; victory <= 3; victory++)
        {
            Ask(Ann, UnionBase.INTOUNIONMAP);
            Ann.LoadMap();
            // Setting the boss and calling RewardVictory directly leaves out the summoning cost
            // and the fight, so only the counting of rewards is tested.
            Own.Boss = 1;
            Server.Get<GuildHallFeature>().RewardVictory(Own, PlayerOf(Ann).Line!);
            Ask(Ann, UnionBase.DISSOLVEUNION);
            Ann.LoadMap();
            // The number keeps the names apart. With the founding in the constructor Ann pays four
            // times 2000, which her 10000 covers.
            Ask(Ann, UnionBase.CREATEUNION, $"{Lodge}{victory}");
        }

        // Three victories in three guilds give two chests, so the count goes with the character
        // and is not reset by a new guild.
        Assert.Equal(2, Bag.Count(Of(Ann), Chest));
    }

    [Fact]
    public void A_manor_is_won_by_cutting_down_the_flag_and_keeping_ones_own_up()
    {
        March(HeldManor);
        // Without a brain the defenders stand still and can't disturb the steps that follow.
        foreach (Bot defender in PlayerOf(Ann).Line!.Entities.OfType<Bot>()) defender.Brain = null;
        Ann.Send(new ReqUnionBattleUseGoodsMessage());
        AssertTold(Ann, GuildText.FlagStands);

        Slay(Ann, monster => monster.MonsterType == MonsterType.FLAG);
        Ann.Send(new ReqUnionBattleUseGoodsMessage());
        Assert.Contains(Ann.Take<ResPopMessage>(), tip => tip.contentID == (int)GuildText.FlagTooFar);

        // Walking off breaks it off.
        Raise(Ann);
        // Three units away is too far to go on raising. The last map message after five seconds
        // must still name no owner.
        Server.Get<WorldFeature>().Place(PlayerOf(Ann), FlagPlace + new Vector3(3, 0, 0));
        Server.Advance(5);
        Assert.Equal(0, Ann.Take<ResUnionBattleMapinfoMessage>()[^1].uniondId);

        Raise(Ann);
        Server.Advance(40);
        Bo.Send(new ReqUnionBattleRewardsMessage { mapId = HeldManor });
        AssertTold(Bo, GuildText.NothingToClaim);
        // After 40 seconds the flag has not yet won anything; after 56 the manor is Ann's guild's,
        // its war is closed and the line has lost its rules.
        Server.Advance(16);
        Assert.Equal((Own.Id, 0, null), (Manors.ManorOf(HeldManor).Holder, Manors.WarEndsAt(HeldManor), PlayerOf(Ann).Line!.Rules));

        Restart();
        HeadlessClient bo = Return("乙二");
        bo.Send(new ReqUnionBattleRewardsMessage { mapId = HeldManor });
        // The second claim must add nothing: Bo ends with 20 contribution. His claim outlasts the
        // restart, while Ann holds her chest without having sent one.
        bo.Send(new ReqUnionBattleRewardsMessage { mapId = HeldManor });
        Assert.Equal((20, 1), (Bag.Count(Of(Bo), ItemIds.Contribution), Bag.Count(Of(Ann), Chest)));
    }

    [Fact]
    public void Nobody_raises_a_flag_while_connecting_again()
    {
        March(FreeManor);
        var war = (ManorRules)PlayerOf(Ann).Line!.Rules!;
        foreach (Bot bot in war.Line.Entities.OfType<Bot>()) bot.Brain = null;
        Raise(Ann);
        // The connection is replaced while the flag is still going up, which must break off the
        // raising.
        HeadlessClient ann = Reconnect(Ann);
        Server.Advance(5);
        Assert.Null(war.FlagOwner);

        ann.LoadMap();
        // The same five seconds are enough once the map is loaded, so the null above doesn't come
        // from too short a wait.
        Raise(ann);
        Server.Advance(5);
        Assert.Equal(Own, war.FlagOwner);
    }

    [Fact]
    public void Whoever_has_just_risen_can_be_struck_at_the_flag()
    {
        March(FreeManor);
        Player ann = PlayerOf(Ann);
        Bot[] bots = [.. ann.Line!.Entities.OfType<Bot>()];
        foreach (Bot bot in bots) bot.Brain = null;
        Server.Execute("@甲一 die");
        // Long enough for Ann to rise again. She goes to the flag at once, while any protection
        // after rising would still matter.
        Server.Advance(13);
        Assert.False(ann.IsDead);

        Raise(Ann);
        // The bots are of both sides, so an enemy has to be picked by the attack rule.
        Bot enemy = bots.First(bot => MayAttack(bot, ann));
        Server.Get<WorldFeature>().Place(enemy, FlagPlace + Vector3.UnitX);
        enemy.Brain = new BattleBrain(sight: 10);
        Server.Advance(3);
        Assert.True(ann.Hp < ann.MaxHp);
    }

    [Fact]
    public void A_flag_that_is_raised_as_the_hours_end_wins_nothing()
    {
        March(FreeManor);
        foreach (Bot bot in PlayerOf(Ann).Line!.Entities.OfType<Bot>()) bot.Brain = null;
        Server.Execute("clock 04:59");
        // Leaves about 15 seconds before five o'clock. The 20 seconds after the raising then run
        // past the end, too soon for the flag to have won.
        Server.Advance(45);
        Raise(Ann);
        Server.Advance(20);
        Assert.Equal((0, 0), (Manors.ManorOf(FreeManor).Holder, Bag.Count(Of(Ann), Chest)));
        Assert.Equal((int)GuildText.WarOver, Ann.Take<ResPopMessage>()[^1].contentID);
    }

    [Fact]
    public void Bots_take_a_flag_that_nobody_wants_and_the_war_stays_open()
    {
        March(FreeManor);
        Server.Advance(90);
        // The bots' win makes the first guild the holder but leaves an end time standing, whereas
        // a win by players sets it to 0.
        Assert.Equal(Guilds.All[0].Id, Manors.ManorOf(FreeManor).Holder);
        Assert.NotEqual(0, Manors.WarEndsAt(FreeManor));
    }

    [Fact]
    public void Two_guilds_of_players_fight_by_their_guilds_and_only_the_one_whose_flag_lasts_is_paid()
    {
        Bo.Send(new ReqExitUnionMessage());
        Ask(Bo, UnionBase.CREATEUNION, "对岸楼");
        March(FreeManor);
        March(FreeManor, Bo);
        Assert.True(PlayerOf(Ann).Position.FlatDistanceTo(PlayerOf(Bo).Position) > 25, "They arrive among each other.");
        Player ann = PlayerOf(Ann);
        Player bo = PlayerOf(Bo);
        // LeaveInstance takes the bot out of the line that is being read, so the list is copied
        // first.
        foreach (Bot bot in ann.Line!.Entities.OfType<Bot>().ToList()) Server.Get<WorldFeature>().LeaveInstance(bot);
        Assert.True(MayAttack(ann, bo) && MayAttack(bo, ann));

        // Told of one of these on a reconnect, a client would keep it after the war.
        Assert.DoesNotContain([ann.Side, bo.Side], side => side is 1 or 2);

        Raise(Ann);
        Raise(Bo);
        Server.Advance(30);
        // Both asked to raise, Ann first, and only one flag may stand. It is hers, so Bo alone may
        // strike it.
        Monster flag = ann.Line.Entities.OfType<Monster>().Single();
        Assert.Equal((false, true), (MayAttack(ann, flag), MayAttack(bo, flag)));

        Slay(Bo, monster => monster == flag);
        Raise(Bo);
        Server.Advance(30);
        Assert.Equal(0, Manors.ManorOf(FreeManor).Holder);
        // Bo's flag has won nothing after 30 seconds but has after 46. Ann's stood for part of her
        // 30 and earns her no chest.
        Server.Advance(16);
        Assert.Equal((Of(Bo).Guild!.Id, 0, 1), (Manors.ManorOf(FreeManor).Holder, Bag.Count(Of(Ann), Chest), Bag.Count(Of(Bo), Chest)));
        Assert.False(MayAttack(ann, bo), "They go on fighting for a manor that is won.");
    }

    [Fact]
    public void In_open_country_the_guild_mode_spares_members_only_while_they_are_members()
    {
        foreach (string name in new[] { "甲一", "乙二" }) Server.Execute($"@{name} teleport 602 100 100");
        Ann.LoadMap();
        Bo.LoadMap();
        Ann.Send(new ReqChangePKStateMessage { pkState = (int)PkMode.Guild });
        Assert.False(MayAttack(PlayerOf(Ann), PlayerOf(Bo)));

        Bo.Send(new ReqExitUnionMessage());
        // Ann's mode is unchanged; Bo's leaving alone makes him fair game.
        Assert.True(MayAttack(PlayerOf(Ann), PlayerOf(Bo)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bot_of_the_guild_in_the_players_team_comes_along_and_leaves_with_it(bool toWar)
    {
        Character mate = Server.Roster.Named("剪烛人")!;
        Ask(Ann, UnionBase.INVITE, mate.Name);
        Ann.Send(new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = mate.Id });
        // Gives the bot time to answer both the guild's and the team's invitation.
        Server.Advance(4);
        Assert.Equal((Own, true), (mate.Guild, mate.Team?.Players.Contains(PlayerOf(Ann))));

        // Bo keeps the place open throughout.
        foreach (HeadlessClient client in new[] { Bo, Ann })
        {
            // Checked before each client sets out. On the second round it shows that Bo's going
            // did not draw the bot along; only Ann's does.
            Assert.Null(mate.Role!.Line!.Rules);
            if (toWar) client.Send(new ReqUnionTransmitMessage { mapId = FreeManor });
            else Ask(client, UnionBase.INTOUNIONMAP);
            client.LoadMap();
            Server.Advance(2);
        }

        // In a war the bot gets another brain than the following one, in the hall it keeps
        // following; toWar stands for that difference.
        Assert.Equal(
            (PlayerOf(Bo).Line, PlayerOf(Ann).Side, toWar), (mate.Role!.Line, mate.Role.Side, mate.Role.Brain is not FollowingBrain));

        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Ann));
        Ann.LoadMap();
        Server.Advance(2);
        // Back outside, the bot must have dropped the side it fought on, or it would carry the war
        // into the open.
        Assert.Equal((PlayerOf(Ann).Line, 0), (mate.Role.Line, mate.Role.Side));
        Assert.IsType<FollowingBrain>(mate.Role.Brain);
    }

    [Fact]
    public void The_dead_set_out_for_neither_hall_nor_war()
    {
        Server.Execute("@甲一 die");
        Ann.Discard();
        Ask(Ann, UnionBase.INTOUNIONMAP);
        AssertTold(Ann, TravelText.Dead);
        Ann.Send(new ReqUnionTransmitMessage { mapId = FreeManor });
        AssertTold(Ann, TravelText.Dead);
    }

    [Fact]
    public void Some_manor_is_open_at_every_hour_and_a_closed_one_lets_nobody_in()
    {
        Ann.Send(new ReqUnionTransmitMessage { mapId = 667 });
        AssertTold(Ann, GuildText.NoWar);

        // Ten past each hour is looked at, from 05:10 round to 04:10.
        for (int hour = 0; hour < 24; hour++)
        {
            Server.Execute("clock +1h");
            Assert.Contains(
                Server.Tables["UnionFightTemplate"], row => Manors.WarEndsAt(row.Int("q_mapid")) > Server.Now);
        }
    }

    private bool MayAttack(Fighter attacker, Fighter victim) => Server.Get<PkFeature>().MayAttack(attacker, victim);

    private void March(int manor, HeadlessClient? client = null)
    {
        (client ??= Ann).Send(new ReqUnionTransmitMessage { mapId = manor });
        client.LoadMap();
    }

    private void Raise(HeadlessClient client)
    {
        // The place comes first, since a request from farther off is refused with FlagTooFar.
        Server.Get<WorldFeature>().Place(PlayerOf(client), FlagPlace);
        client.Send(new ReqUnionBattleUseGoodsMessage());
    }

    /// <summary>
    /// Deals the victim's whole health through Combat, so that the death counts as this player's.
    /// Exactly one monster must match, or Single throws.
    /// </summary>
    private void Slay(HeadlessClient client, Func<Monster, bool> isMeant)
    {
        Monster victim = PlayerOf(client).Line!.Entities.OfType<Monster>().Single(isMeant);
        Server.Get<Combat>().Hurt(PlayerOf(client), victim, victim.Hp);
    }
}
