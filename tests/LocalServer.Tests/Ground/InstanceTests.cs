using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class InstanceTests : GroundTest
{
    private const int Heath = 601;

    [Fact]
    public void An_instance_is_private_tells_its_rules_and_closes_behind_its_last_player()
    {
        var (client, me) = Pauper();
        var rules = new Diary();
        MapLine instance = World.OpenInstance(Heath, rules)!;
        Bot bot = Server.Get<BotFeature>().Residents.First(bot => bot.Character.MapId == WorldFeature.TownMap);
        bot.Brain = null;
        World.Enter(bot, instance);
        World.Enter(me.Player!, instance);
        ResEnterMapMessage entry = client.LoadMap();
        Assert.Equal((Heath, instance.Id, 1011), (entry.mapModelID, entry.instanceID, entry.instanceModelID));
        Assert.NotEqual(instance.Id, World.OpenInstance(Heath, new Diary())!.Id);
        Assert.Equal([me.Id, bot.Id], client.Take<ResMapObjectEnterMapMessage>().Single().mapObjects.Select(role => role.id));

        client.Send(new ReqChangLineMessage { lineId = 2 });
        AssertTold(client, TravelText.NoSuchLine);

        var combat = Server.Get<Combat>();
        Assert.Equal([5, bot.MaxHp - 5, 0], new[] { 5, long.MaxValue, 5 }.Select(damage => combat.Hurt(me.Player, bot, damage)).ToList());
        Assert.Equal([new Killed(me.Player, bot)], Probe.Heard);
        Assert.Equal(75060, client.Take<ResMapObjectSyncMessage>().Last().absInfos.Single().status);

        // A second instance keeps the way back of the first.
        World.Enter(me.Player!, World.OpenInstance(Heath, new Diary())!);
        client.LoadMap();
        Server.Advance(0.1);
        client.Send(new ReqQuitInstanceMessage());
        entry = client.LoadMap();
        Assert.Equal((WorldFeature.TownMap, 0, new Vector3(60, 0, 100)), (entry.mapModelID, entry.instanceID, entry.position!.ToPoint()));
        Assert.Equal(["opened", "loaded", "killed", "left 提灯", $"left {bot.Character.Name}", "closed"], rules.Lines);
        Assert.Equal((WorldFeature.TownMap, false), (bot.Line!.Map.Id, bot.IsDead));
        Assert.IsType<StrollingBrain>(bot.Brain);
    }

    [Fact]
    public void After_a_restart_a_player_stands_where_it_went_in()
    {
        var (client, me) = Pauper();
        World.Enter(me.Player!, World.OpenInstance(Heath, new Diary())!);
        client.LoadMap();
        Server.Advance(2);
        Restart();

        ResEnterMapMessage entry = Return().Map!;
        Assert.Equal((WorldFeature.TownMap, new Vector3(60, 0, 100)), (entry.mapModelID, entry.position!.ToPoint()));
    }

    [Theory]
    [InlineData(80, true)]
    [InlineData(RoleFeature.LingerMilliseconds / 1000 + 5, false)]
    public void Who_was_cut_off_and_logs_in_anew_goes_on_in_the_instance_while_it_is_held(int secondsAway, bool goesOn)
    {
        HeadlessClient client = InWorld();
        MapLine instance = World.OpenInstance(Heath, new Diary())!;
        World.Enter(PlayerOf(client), instance);
        client.LoadMap();
        client.Dispose();
        Server.Advance(secondsAway);

        HeadlessClient back = Return();
        Assert.Equal(goesOn ? instance : null, PlayerOf(back).Line is { Rules: not null } line ? line : null);
        Assert.Equal(!goesOn, instance.IsClosed);
        Assert.Single(Server.Get<RoleFeature>().Players);
    }

    [Fact]
    public void An_instance_waits_a_while_for_its_first_player()
    {
        MapLine instance = World.OpenInstance(Heath, new Diary())!;
        Server.Advance(100);
        Assert.False(instance.IsClosed);
        Server.Advance(30);
        Assert.True(instance.IsClosed);
    }

    private sealed class Diary : InstanceRules
    {
        public List<string> Lines { get; } = [];

        public override int DungeonId => 1011;

        public override void OnOpened() => Lines.Add("opened");

        public override void OnLoaded(Player player) => Lines.Add("loaded");

        public override void OnKilled(Killed killed) => Lines.Add("killed");

        public override void OnLeft(Role role) => Lines.Add($"left {role.Character.Name}");

        public override void OnClosed() => Lines.Add("closed");
    }
}
