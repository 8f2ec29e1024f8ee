using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class FeatureTests : GroundTest
{
    [Fact]
    public void Listeners_hear_in_their_order_though_one_fails()
    {
        var knocked = new Knocked([]);
        Server.Raise(knocked);
        Assert.Equal(["first", "last"], knocked.Heard);
        Assert.Contains("a deaf listener", Assert.Single(Logged.Faults));
    }

    [Fact]
    public void Listeners_can_be_told_one_order_at_a_time()
    {
        var knocked = new Knocked([]);
        var listeners = new Listeners([Probe], static (_, _) => { });
        Assert.Equal(
            [(Order.First, 1), (Order.Normal, 1), (Order.Last, 2)],
            listeners.TellInSteps(knocked).Select(order => (order, knocked.Heard.Count)));
    }

    [Fact]
    public void A_handler_that_throws_costs_that_request_alone()
    {
        var (client, _) = Pauper();
        Probe.Handler = _ => throw new InvalidOperationException();
        client.SendBytes([
            .. Frame.Encode(new ReqLoadPlayerDataMessage { type1 = ProbeFeature.Request }),
            .. Frame.Encode(new ReqLoadPlayerDataMessage { type1 = (int)DataGroup.WorldLevel })]);

        Assert.Equal(ErrorCode.ServerFault, Refusal(client));
        Assert.Single(client.Take<ResWorldLevelMessage>());
        Assert.Single(Logged.Faults);
    }

    [Fact]
    public void A_key_has_one_handler()
    {
        Assert.Equal(
            [false, true, true, true, false],
            Enumerable.Range(ProbeFeature.FirstSubType - 1, 5).Select(key => Server.HandlerOf<ItemUse>(key) is not null));
        Assert.Null(Server.HandlerOf<NpcCall>(ProbeFeature.FirstSubType));

        var options = new ServerOptions
        {
            DataFolder = Folder["other"],
            Driven = true,
            MoreFeatures = [typeof(ProbeFeature), typeof(Rival)],
        };
        Assert.Contains(
            "Rival.OnRequest and ProbeFeature.OnRequest",
            Assert.Throws<InvalidOperationException>(() => GameServer.Start(options)).Message);
    }

    [Fact]
    public void A_draw_in_one_feature_changes_no_other_features_dice()
    {
        int expected = Bag.Dice.Next();
        Restart();
        Assert.NotEqual(expected, Probe.Dice.Next());
        Assert.Equal(expected, Bag.Dice.Next());
    }

    [Fact]
    public void A_change_of_strength_does_not_heal_and_only_lasting_ones_count_as_power()
    {
        var (client, me) = Pauper();
        Player player = me.Player!;
        long power = me.Power;
        long maxHp = player.MaxHp;
        int speed = player.Speed;
        player.Hp = 10;
        Probe.Gains[me.Id] = "400_100,401_7_9,402_50";
        Probe.SpeedRate = 5000;
        Server.Get<AttributeFeature>().Recalculate(me, SheetReason.Star);

        ResPlayerAttributeMessage told = client.Take<ResPlayerAttributeMessage>().Single();
        Assert.Equal((11, 10, maxHp + 100, speed * 3 / 2), (told.reason, told.ability!.hp, told.ability.maxHp, told.ability.speed));
        Assert.Equal(power + 10 + 14, told.ability.fight);

        player.Hp = player.MaxHp;
        Probe.Gains[me.Id] = "";
        Server.Get<AttributeFeature>().Recalculate(me);
        HeadlessClient other = InWorld("看客");
        Server.Execute("teleport 600 60 101");
        other.LoadMap();
        PlayerAttribute seen = other.Take<ResMapObjectEnterMapMessage>().Last().mapObjects.Single(role => role.id == me.Id).person!;
        Assert.Equal((maxHp, 77), (seen.hp, seen.intimacy));
    }

    [Fact]
    public void Experience_carries_over_several_levels_and_stops_at_the_last()
    {
        var (client, me) = Pauper();
        Server.Execute("level 1");
        client.Discard();
        Probe.Heard.Clear();
        Server.Execute($"exp {84 + 126 + 5}");
        Assert.Equal((3, 5), (me.Level, client.Take<ResPlayerExpChangeMessage>().Single().currentExp));
        Assert.Equal(
            [10, 8, 1], client.Take<ResPersonAttributeChangeMessage>()[0].ability.Select(change => change.type));
        Assert.Equal([new LevelGained(me, 1)], Probe.Heard);

        Server.Execute("exp 2000000000000");
        Assert.Equal(Server.Get<LevelFeature>().MaxLevel, me.Level);
        Assert.Equal(Server.Tables["RoleLevelTemplate"].Find("q_Level", me.Level)!.Value.Long("q_Experience"), me.Exp);

        client.Discard();
        Server.Execute("exp 5000");
        Assert.Empty(client.Take<ResPlayerExpChangeMessage>());
    }

    private sealed class Rival : Feature
    {
        [Handles(SessionState.Playing, Type = ProbeFeature.Request)]
        private void OnRequest(Player player, ReqLoadPlayerDataMessage request) { }
    }
}
