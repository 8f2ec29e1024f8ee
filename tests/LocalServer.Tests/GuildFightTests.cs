/*
 * Tests what a guild fights for: the boss in its hall and the manors with their flags. The
 * constructor moves the clock to a time of war and founds the guild of Ann and Bo. Tests then
 * march, raise and slay through the helpers at the end, let time run with Server.Advance and read
 * the outcome from the guild, the manor and the bags. After a restart they speak through newly
 * returned clients.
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
        // The wars for both manors used below must be open at this time.
        Server.Execute("clock 04:10");
        FoundWithBo();
    }

    private ManorFeature Manors => Server.Get<ManorFeature>();

    [Fact]
    public void A_boss_is_paid_for_once_outlasts_a_restart_and_rewards_those_in_the_hall()
    {
        Server.Execute($"@甲一 give {ItemIds.Contribution} 100");
        Summon(1);
        Own.Funds = 1000;
        Summon(2);
        // An empty treasury stops the first request, and boss 2 is refused even with 1000 in it.
        Assert.Equal(0, Own.Boss);

        Summon(1);
        Ann.LoadMap();
        Summon(1);
        // The repeated request costs nothing more: 100 funds and 10 contribution are gone, once.
        Assert.Equal((900, 90), (Own.Funds, Bag.Count(Of(Ann), ItemIds.Contribution)));
        Assert.True(Assert.Single(Bo.Take<ResUnionBossBtnMessage>()).isOpen);

        Restart();
        (HeadlessClient ann, HeadlessClient bo) = (Return("甲一"), Return("乙二"));
        // The boss is still there after the restart, and the button takes Ann back to it.
        Ask(ann, UnionBase.CLICKBTN);
        ann.LoadMap();
        Slay(ann, monster => monster.IsBoss);
        // Only Ann was in the hall when the boss fell, so Bo gets no chest.
        Assert.Equal((0, 1, 0), (Own.Boss, Bag.Count(Of(Ann), Chest), Bag.Count(Of(Bo), Chest)));
        Assert.False(bo.Take<ResUnionBossBtnMessage>()[^1].isOpen);

        Ask(bo, UnionBase.INTOUNIONMAP);
        Assert.Same(PlayerOf(ann).Line, PlayerOf(bo).Line);
        ann.Send(new ReqExitUnionMessage { playerId = bo.RoleId });
        // Expelled from the guild, Bo has to leave its hall as well.
        Assert.NotSame(PlayerOf(ann).Line, PlayerOf(bo).Line);

        void Summon(int boss) => Ann.Send(new ReqSummonBossMessage { id = boss, type = 1 });
    }

    [Fact]
    public void A_manor_is_won_by_cutting_down_the_flag_and_keeping_ones_own_up()
    {
        March(HeldManor);
        // Stills the defenders, who would otherwise fight back while the flag is cut down.
        foreach (Bot defender in PlayerOf(Ann).Line!.Entities.OfType<Bot>()) defender.Brain = null;
        Ann.Send(new ReqUnionBattleUseGoodsMessage());
        AssertTold(Ann, GuildText.FlagStands);

        Slay(Ann, monster => monster.MonsterType == MonsterType.FLAG);
        Ann.Send(new ReqUnionBattleUseGoodsMessage());
        // With the old flag gone, distance is the only thing still in the way.
        Assert.Contains(Ann.Take<ResPopMessage>(), tip => tip.contentID == (int)GuildText.FlagTooFar);

        // Walking off breaks it off.
        Raise();
        Server.Get<WorldFeature>().Place(PlayerOf(Ann), FlagPlace + new Vector3(3, 0, 0));
        Server.Advance(5);
        Assert.Equal(0, Ann.Take<ResUnionBattleMapinfoMessage>()[^1].uniondId);

        Raise();
        Server.Advance(40);
        Bo.Send(new ReqUnionBattleRewardsMessage { mapId = HeldManor });
        AssertTold(Bo, GuildText.NothingToClaim);
        // 40 seconds were too few; 56 win the manor, close the war and remove the rules from the
        // line.
        Server.Advance(16);
        Assert.Equal((Own.Id, 0, null), (Manors.ManorOf(HeldManor).Holder, Manors.WarEndsAt(HeldManor), PlayerOf(Ann).Line!.Rules));

        Restart();
        HeadlessClient bo = Return("乙二");
        bo.Send(new ReqUnionBattleRewardsMessage { mapId = HeldManor });
        bo.Send(new ReqUnionBattleRewardsMessage { mapId = HeldManor });
        // Two claims bring Bo the 20 contribution only once.
        Assert.Equal((20, 1), (Bag.Count(Of(Bo), ItemIds.Contribution), Bag.Count(Of(Ann), Chest)));

        void Raise()
        {
            Server.Get<WorldFeature>().Place(PlayerOf(Ann), FlagPlace);
            Ann.Send(new ReqUnionBattleUseGoodsMessage());
        }
    }

    [Fact]
    public void Bots_take_a_flag_that_nobody_wants_and_the_war_stays_open()
    {
        March(FreeManor);
        Server.Advance(90);
        Assert.Equal(Guilds.All[0].Id, Manors.ManorOf(FreeManor).Holder);
        // A manor taken by bots can still be fought for, so its war keeps an end time.
        Assert.NotEqual(0, Manors.WarEndsAt(FreeManor));
    }

    [Fact]
    public void Some_manor_is_open_at_every_hour_and_a_closed_one_lets_nobody_in()
    {
        Ann.Send(new ReqUnionTransmitMessage { mapId = 667 });
        AssertTold(Ann, GuildText.NoWar);

        for (int hour = 0; hour < 24; hour++)
        {
            Server.Execute("clock +1h");
            Assert.Contains(Server.Tables["UnionFightTemplate"], row => Manors.WarEndsAt(row.Int("q_mapid")) > Server.Now);
        }
    }

    private void March(int manor)
    {
        Ann.Send(new ReqUnionTransmitMessage { mapId = manor });
        Ann.LoadMap();
    }

    /// <summary>
    /// Exactly one monster must match. It loses all its health to the player, who counts as the
    /// slayer.
    /// </summary>
    private void Slay(HeadlessClient client, Func<Monster, bool> isMeant)
    {
        Monster victim = PlayerOf(client).Line!.Entities.OfType<Monster>().Single(isMeant);
        Server.Get<Combat>().Hurt(PlayerOf(client), victim, victim.Hp);
    }
}
