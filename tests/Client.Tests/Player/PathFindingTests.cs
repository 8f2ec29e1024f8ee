/*
 * Checks automatic walks within a map and through the doors between maps, and the shoe that
 * shortens them. An order given by RunTo or RunToUI lives as an AutoFindPath task in the player's
 * container, and IsOnHook is true while it is carried out. The tests disturb the walk with
 * outages, refusals, vanished targets or new orders, then wait for the task to go and check where
 * the player stands and that nothing stays paused. The route test needs no client and calls
 * MapRoute directly.
 */
using com.proto;
using kel.core;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class PathFindingTests : PlayerTest
{
    private const int Hermit = 60160;
    private const int Kiln = 610;

    private static AITaskContainer Tasks => Me.AiTaskContainer;

    /// <summary>
    /// A route leaves out the start and includes the goal: from 602 to 603, the first camp gets
    /// "601 603". No way, as for the second camp, and an unknown start both give an empty route.
    /// </summary>
    [Theory]
    [InlineData(600, 602, 0, "602")]
    [InlineData(602, 603, 1, "601 603")]
    [InlineData(602, 603, 2, "")]
    [InlineData(601, 610, 0, "")]
    [InlineData(999, 600, 0, "")]
    public void A_route_takes_only_the_doors_of_its_own_camp(int from, int to, int camp, string route)
    {
        TemplateDataAssets.LoadShipped();
        Assert.Equal(route, string.Join(' ', MapRoute.Find(from, to, camp)));
    }

    [Fact]
    public void An_escort_walks_through_the_doors_of_three_maps_up_to_its_target()
    {
        StartAt(Ferry, 89, 228);
        Me.Attribute.husongtask = 9001001;
        int arrivals = 0;
        Me.RunTo(Heath, new Vector3(204, 0, 172), () => arrivals++, Hermit);

        WaitForMap(Town);
        Seconds(2);
        // The order has survived the change of map, and the player is already walking on.
        Assert.True(Me.IsOnHook && Me.IsUnderWay);
        RunUntil(() => arrivals > 0, seconds: 120);
        // With a target given, the walk stops somewhat short of the place.
        Assert.InRange(Me.Position.DistanceXZ(new Vector3(204, 0, 172)), 0.5f, 3.5f);
        Assert.Equal((Heath, false, 0), (Me.MapModelID, Me.IsOnHook, Corrections));
    }

    [Fact]
    public void A_walk_that_comes_to_a_door_during_an_outage_goes_on_afterwards()
    {
        StartAt(Heath, 192, 30);
        Character character = Server.Players[0].Character;
        character.Quests.Add(new HeldQuest { Id = 9001001, State = QuestState.Done });
        Me.Attribute.husongtask = 9001001;
        Me.RunTo(Town, new Vector3(128, 0, 100));
        Seconds(0.5f);
        // The outage begins half a second into the walk, before the player reaches the door.
        // WaitForMap also asks for a live connection, so it passes only once the client is
        // connected again.
        Server.Execute("drop 12");
        WaitForMap(Town);
        RunUntil(static () => !Tasks.ContainsAiTask(AITaskType.AutoFindPath), seconds: 30);
        Assert.InRange(Me.Position.DistanceXZ(new Vector3(128, 0, 100)), 0, 1);
    }

    [Fact]
    public void A_walk_ends_when_a_distant_server_refuses_to_carry_the_player()
    {
        StartAt(Heath, 192, 60);
        // Only the server's character gets the quest here, whereas the test above also sets
        // husongtask on the client.
        Server.Players[0].Character.Quests.Add(new HeldQuest { Id = 9001001, State = QuestState.Done });
        Server.Execute("delay 1");
        Me.RunTo(Town, new Vector3(128, 0, 100));
        // The walk must give up by itself, within twice the time that the container is patient.
        RunUntil(static () => !Tasks.ContainsAiTask(AITaskType.AutoFindPath), seconds: 2 * AITaskContainer.Patience);
    }

    [Fact]
    public void The_world_map_and_the_doors_lead_from_each_open_map_to_every_other()
    {
        StartAt(Town, 128, 70);
        Server.Execute("level 30");
        Me.Attribute.husongtask = 9001001;
        // Each camp is paired with the hall that is closed to it and therefore left out of its
        // maps.
        foreach ((int camp, int closedHall) in new[] { (1, 604), (2, 603) })
        {
            Server.Execute($"camp {camp}");
            WorldMapTemplate[] scenes = [.. WorldMapTemplateData.Rows.Where(row =>
                row.q_worldmap_kind == WorldMapTemplate.Scene
                    && row.q_worldmap_id != closedHall
                    && Server.Get<WorldFeature>().FindMap(row.q_worldmap_id) is not null)];
            // Both directions are walked, so 3 maps would give 6 walks.
            foreach ((WorldMapTemplate from, WorldMapTemplate to) in scenes.SelectMany(
                from => scenes.Where(to => to != from).Select(to => (from, to))))
            {
                // The second camp has only its hall to add.
                if (camp == 2 && from.q_worldmap_id != 604 && to.q_worldmap_id != 604) continue;

                MsgManager.Instance.SendTransmitMessage(TransmitType.ToPoint, from.q_worldmap_trans);
                // Lets the transfer begin first, since WaitForMap would pass at once if the player
                // were already on that map.
                Seconds(0.5f);
                WaitForMap(from.q_worldmap_id);
                // The place hardly matters, because the walk is stopped as soon as the map is
                // reached.
                Me.RunTo(to.q_worldmap_id, Vector3.One);
                // Counts the seconds by hand so that a failure reaches the assertion below, which
                // names both maps and the place where the walk ended. Loading must be over too
                // before the next transfer.
                for (int second = 0; second < 200 && (Me.MapModelID != to.q_worldmap_id || Maps.IsLoadingScene); second++) Seconds(1);
                Assert.True(
                    Me.MapModelID == to.q_worldmap_id,
                    $"From {from.q_worldmap_id} to {to.q_worldmap_id}, the walk got no further than {Me.MapModelID} at {Me.Position}.");
                Tasks.StopAllAI();
            }
        }
    }

    [Fact]
    public void A_new_order_replaces_the_walk_and_the_stick_ends_it_by_the_second_frame()
    {
        StartAt(Town, 128, 70);
        Me.RunToUI(new Vector3(128, 0, 110));
        Seconds(1);
        Me.RunToUI(new Vector3(128, 0, 40));
        // The player started at 70 and the first order led to 110, so a destination below 70 can
        // only be the new one.
        Assert.True(Me.Agent!.Destination.Z < 70);

        Seconds(0.5f);
        Me.OnMove(Vector3.UnitX);
        // The stick may take effect on its second call, one frame later, but no later than that.
        Frames(1);
        Me.OnMove(Vector3.UnitX);
        Assert.False(Me.IsOnHook || Tasks.ContainsAiTask(AITaskType.AutoFindPath));
        // Picking things up goes on after the walk has ended.
        Assert.True(Tasks.ContainsAiTask(AITaskType.AutoPickUp));
    }

    [Fact]
    public void A_walk_that_leads_nowhere_ends_and_leaves_nothing_paused()
    {
        StartAt(Heath, 192, 40);
        (int Map, Vector3 Place)[] orders = [(Kiln, new(50, 0, 50)), (604, new(64, 0, 40)), (Heath, default), (Heath, new(250, 0, 56))];
        // The orders run one after another on the same player, so anything one leaves behind would
        // spoil the next. Kiln, for example, has no route from here.
        foreach ((int map, Vector3 place) in orders)
        {
            Me.RunTo(map, place);
            // Even a hopeless order is taken up first and ends only afterwards.
            Assert.True(Me.IsOnHook);
            RunUntil(() => !Tasks.ContainsAiTask(AITaskType.AutoFindPath), seconds: 25);
            Assert.False(Tasks.Pause || Me.IsOnHook);
            Assert.Equal(Heath, Me.MapModelID);
        }
    }

    [Fact]
    public void A_target_that_leaves_on_the_way_is_not_waited_for()
    {
        const int Toad = 380050;
        StartAt(Town, 128, 100);
        Server.Execute($"spawn-as npc {Toad}");
        Server.Execute($"teleport {Town} 128 70");
        Seconds(1);
        Me.RunTo(Town, new Vector3(128, 0, 90), TargetID: Toad);
        Seconds(1);
        // The target vanishes a second into the walk. The player must still go on to the place
        // given, at 90.
        Server.Execute("clear");

        RunUntil(() => !Me.IsOnHook, seconds: 10);
        Assert.InRange(Me.Position.Z, 87, 91);
    }

    [Fact]
    public void The_shoe_is_paid_once_and_a_refused_one_leaves_the_doors_alive()
    {
        StartAt(Heath, 192, 60);
        Server.Execute($"give {TeleportShoe.flyGoodID} 1");
        Seconds(0.2f);
        Me.RunToUI(new Vector3(192, 0, 300));
        TeleportShoe.Use();
        // The second use must neither cost a shoe nor carry the player again.
        TeleportShoe.Use();
        Seconds(1.6f);
        // The one correction is the shoe's own transfer, which reaches the client as the server
        // moving the player.
        Assert.Equal((300, 1, false), (MathF.Round(Me.Position.Z), Corrections, Me.IsOnHook));

        Server.Execute($"teleport {Heath} 192 40");
        Seconds(0.5f);
        Me.RunToUI(new Vector3(192, 0, 11));
        TeleportShoe.Use();
        // The only shoe is spent, so this use does not even begin.
        Assert.False(Me.isTransmiting);

        Server.Execute($"give {TeleportShoe.flyGoodID} 1");
        Seconds(0.2f);
        TeleportShoe.Use();
        // Takes the shoe away on the server after the client has begun to use it, so that the
        // server has to refuse.
        Server.Get<BagFeature>().TryPay(Server.Get<RoleFeature>().Players.Single().Character, new Amount(TeleportShoe.flyGoodID, 1));
        Seconds(1.5f);
        // The shoe has not carried the player to 11. The walk goes on by foot, and its door must
        // still lead to Town.
        Assert.True(Me.Position.Z > 25);
        WaitForMap(Town);

        // Nor does a fall before it carries.
        Server.Execute($"give {TeleportShoe.flyGoodID} 1");
        Seconds(0.5f);
        Me.RunToUI(new Vector3(128, 0, 100));
        TeleportShoe.Use();
        Assert.True(Me.isTransmiting);
        // The death comes while the transfer is pending and must clear the flag.
        Server.Execute("die");
        Seconds(1.5f);
        Assert.False(Me.isTransmiting);
    }

    [Fact]
    public void The_server_leads_to_a_target_and_only_the_finder_to_a_treasure()
    {
        StartAt(Heath, 192, 160);
        // Handed straight to the client's handler: the monster is remembered, but no walk begins.
        MsgManager.Instance.ResFindPathMessage(
            new ResFindPathMessage { type = 5, playerID = 1, monsterID = 7, mapModelID = Heath, position = new() { x = 192, z = 100 } });
        Assert.Equal((7, false), (Me.TreasureMonID, Me.IsOnHook));

        Server.Execute($"lead {Hermit}");
        RunUntil(() => Me.Position.DistanceXZ(new Vector3(204, 0, 172)) < 3.5f, seconds: 10);
    }
}
