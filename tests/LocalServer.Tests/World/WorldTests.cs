/*
 * Tests what a client is told about the world: entering a map, objects coming into view and
 * leaving it, doors, travel and lines. Clients are placed with At or InWorld, console commands or
 * requests change the world, and Server.Advance lets the ticks run that send the news. Entered,
 * Changes and Left then collect the messages of one kind each. After a change of map, LoadMap has
 * to follow before the objects there are sent.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class WorldTests : ServerTest
{
    private const int Ferry = 3800;
    private const int Town = 600;
    private const int Heath = 601;

    [Fact]
    public void A_new_role_gets_its_data_then_the_ferry_and_only_after_loading_its_objects()
    {
        HeadlessClient client = InLobby();
        client.Discard();
        client.Send(new ReqCreateCharacterMessage { name = "提灯", job = 2, sex = RoleRules.Female });
        Server.Advance(1);
        client.Send(new Login_HeartBeatMessage());
        int[] inOrder = [250102, 202101, 200102, 303105, 100201];
        // 303101 is let through the filter but is missing from the expected list, so the test
        // fails if that message comes before the map is loaded. The comparison also demands that
        // each listed id comes once and in this order.
        Assert.Equal(inOrder, client.Waiting.Where(inOrder.Append(303101).Contains));

        List<HotKey> buttons = client.Take<ResPlayerInfoMessage>().Single().playerAttribute!.hotKey;
        HashSet<int> learned = [.. client.Take<ResLearnedSkillMessage>().Single().skillList.Select(skill => skill.skillID)];
        Assert.Equal(20001, buttons.Single(button => button.key == 0).value);
        // The first argument is the larger set: each button must hold a skill that has been
        // learned.
        Assert.Subset(learned, buttons.Select(button => button.value).ToHashSet());

        ResEnterMapMessage entry = client.LoadMap();
        ResMapObjectEnterMapMessage batch = client.Take<ResMapObjectEnterMapMessage>().Single();
        // mapModelID names the kind of map, while mapID names one copy of it; the batch must
        // belong to the copy that was entered.
        Assert.Equal((Ferry, entry.mapID), (entry.mapModelID, batch.mapID));
        Assert.Contains(batch.mapObjects, snapshot => snapshot.id == client.RoleId);
        Assert.Contains(
            batch.mapObjects, snapshot => snapshot is { monsterType: (int)MonsterType.NPC, person.sceneID: 380060 });
        Assert.Contains(
            batch.mapObjects, snapshot => snapshot is { monsterType: (int)MonsterType.DOOR, absInfo.type: 1 });

        // Reporting the same load a second time must not send the objects again.
        client.Send(new ReqLoadFinishMessage { mapModelID = Ferry });
        Assert.Empty(client.Take<ResMapObjectEnterMapMessage>());
    }

    [Fact]
    public void Roles_enter_and_leave_the_view_while_monsters_are_shown_and_hidden()
    {
        HeadlessClient other = At(Heath, 20, 20, "远客");
        HeadlessClient client = At(Heath, 20, 300);
        Server.Execute("@远客 spawn 60101");
        Server.Advance(0.1);
        // The monster is spawned beside the other role, 280 units away. It is announced even so,
        // but as hidden; the role at that distance is not announced.
        MapObject monster = Entered(client).Single(snapshot => snapshot.type == (int)ObjectKind.Monster);
        Assert.Equal((int)Visibility.Hidden, monster.absInfo!.type);

        Server.Execute($"teleport {Heath} 20 40");
        Server.Advance(0.1);
        Assert.Contains(Entered(client), snapshot => snapshot.id == other.RoleId);
        // Coming near, the monster needs no second entry, only a change to type 1 that now carries
        // its hp and speed. Going away again gives a change to type 2, where the role gives an
        // exit.
        Assert.Contains(Changes(client), info => info.id == monster.id && info is { type: 1, hp: > 0, speed: > 0 });

        Server.Execute($"teleport {Heath} 20 300");
        Server.Advance(0.1);
        Assert.Contains(other.RoleId, Left(client));
        Assert.Contains(Changes(client), info => info.id == monster.id && info.type == 2);
    }

    [Fact]
    public void Whoever_comes_upon_a_boss_is_told_whose_it_has_become_meanwhile()
    {
        const int Tortoise = 60150;
        HeadlessClient hunter = At(Heath, 20, 20, "远客");
        HeadlessClient client = At(Heath, 20, 300);
        Server.Execute($"@远客 spawn {Tortoise}");
        Server.Advance(0.1);
        Monster boss = PlayerOf(hunter).Line!.Entities.OfType<Monster>().Last(monster => monster.ModelId == Tortoise);
        // One point of damage is enough to make the hunter the owner. It is dealt while the client
        // is still far off, so the name has to be told when the boss comes into view.
        Server.Get<Combat>().Hurt(PlayerOf(hunter), boss, 1);

        Server.Execute($"teleport {Heath} 20 40");
        Server.Advance(0.1);
        Assert.Contains(
            client.Take<ResPersonAttributeChangeMessage>().Where(news => news.personId == boss.Id).SelectMany(news => news.ability),
            change => change is { type: (int)AttributeCode.OwnerName, value: "远客" });
    }

    [Fact]
    public void A_crowd_comes_into_view_within_a_few_ticks_not_all_in_one()
    {
        HeadlessClient client = At(Heath, 20, 20);
        Server.Advance(0.1);
        // Drops what the client has already been shown, so that only the crowd is counted.
        client.Discard();
        for (int group = 0; group < 3; group++) Server.Execute("spawn 60101 100");

        List<int> arrivals = [];
        for (int tick = 0; tick < 3; tick++)
        {
            Server.Advance(0.1);
            arrivals.Add(Entered(client).Count);
        }

        // The first tick fills its quota, the second brings all the rest and the third nothing. A
        // quota of 200, for instance, would give 200, 100, 0; one below 150 would need a third
        // tick and break the expectation.
        Assert.Equal([Introductions.PerTick, 300 - Introductions.PerTick, 0], arrivals);
    }

    [Fact]
    public void A_role_without_a_connection_is_shown_offline_and_later_leaves()
    {
        HeadlessClient other = At(Town, 60, 100, "远客");
        HeadlessClient client = At(Town, 60, 104);
        other.Dispose();
        Server.Advance(1);
        Assert.Equal(2, Changes(client).Single(info => info.id == other.RoleId).onlineType);

        // Together with the second that has already passed, this goes beyond the time for which a
        // role without a connection lingers.
        Server.Advance(RoleFeature.LingerMilliseconds / 1000 + 1);
        Assert.Contains(other.RoleId, Left(client));
    }

    [Fact]
    public void The_dead_leave_through_no_door()
    {
        HeadlessClient client = InWorld();
        Player player = PlayerOf(client);
        Server.Execute("level 10");
        // One unit from the door and at level 10, the same door opens in the next test, so death
        // alone is what stops the player here.
        Server.Get<WorldFeature>().Place(player, Door(player, 380090).Position - Vector3.UnitZ);
        Server.Execute("die");
        Touch(client, 380090);
        Assert.Equal((true, WorldFeature.NewcomerMap), (player.IsDead, player.Line!.Map.Id));
    }

    [Fact]
    public void Doors_work_from_close_by_and_lead_before_the_door_back()
    {
        HeadlessClient client = InWorld();
        Touch(client, 380090);
        AssertTold(client, TravelText.DoorTooFar);

        Server.Execute("level 10");
        // A chain: each door is looked up in the line where the previous one has led, so the order
        // can't change. Town is entered twice, at z 60 and z 235, as the place of arrival depends
        // on the door and not on the map.
        foreach ((int door, int map, float z) in new[] { (380090, Town, 60f), (60090, Heath, 22f), (60190, Town, 235f) })
        {
            Player player = PlayerOf(client);
            Server.Get<WorldFeature>().Place(player, Door(player, door).Position - Vector3.UnitZ);
            Touch(client, door);
            ResEnterMapMessage entry = client.LoadMap();
            Assert.Equal((map, z), (entry.mapModelID, entry.position!.z));
        }
    }

    [Fact]
    public void Travel_goes_to_transmit_points_only()
    {
        HeadlessClient client = At(Heath, 50, 50);
        client.Send(new ReqTransmitMessage { type = 4, mapModelID = Town, targetPosition = new() { x = 200, z = 200 } });
        AssertTold(client, TravelText.CannotTravelThere);

        TransmitPoint spawn = Server.Get<WorldFeature>().FindMap(Town)!.Spawn;
        client.Send(new ReqTransmitMessage { type = 9, mapModelID = spawn.Id });
        // For type 9, mapModelID carries the id of a transmit point. The request is sent twice
        // before the map is loaded, and only one entry may follow.
        client.Send(new ReqTransmitMessage { type = 9, mapModelID = spawn.Id });
        Assert.Equal(spawn.Position, client.Take<ResEnterMapMessage>().Single().position!.ToPoint());
    }

    [Fact]
    public void Another_line_is_another_copy_of_the_same_place()
    {
        HeadlessClient other = At(Town, 60, 100, "远客");
        HeadlessClient client = At(Town, 60, 104);
        ResEnterMapMessage before = client.Map!;
        client.Send(new ReqChangLineMessage { lineId = 99 });
        AssertTold(client, TravelText.NoSuchLine);

        client.Send(new ReqChangLineMessage { lineId = 2 });
        ResEnterMapMessage after = client.LoadMap();
        Server.Advance(0.1);
        // Same map and same place, z 104, but a different mapID, so neither player sees the other
        // any longer.
        Assert.Equal((Town, 2, 104), (after.mapModelID, after.mapLine, after.position!.z));
        Assert.NotEqual(before.mapID, after.mapID);
        Assert.DoesNotContain(Entered(client), snapshot => snapshot.id == other.RoleId);
        Assert.Contains(client.RoleId, Left(other));

        client.Send(new ReqChangLineMessage { lineId = 1 });
        AssertTold(client, TravelText.LineChangedTooSoon);
    }

    [Theory]
    [InlineData(Ferry)]
    [InlineData(Town)]
    [InlineData(Heath)]
    public void On_the_shipped_ground_all_is_within_reach_and_the_crowd_lives_without_crossing_walls(int mapId)
    {
        // Replaces the server of the base class with one that runs on the shipped data, because
        // the ground itself is under test.
        Server.Dispose();
        Server = GameServer.Start(new ServerOptions { DataFolder = Folder["server"], Driven = true });
        MapInfo map = Server.Get<WorldFeature>().FindMap(mapId)!;
        Assert.All(map.Points, point => Assert.True(map.Mesh.IsWalkable(point.Position), $"transmit point {point.Id}"));
        // A way from the spawn must exist to each entity; standing on walkable ground isn't
        // enough, as that could be an island.
        Assert.All(map.Lines[0].Entities, entity => Assert.NotNull(map.FindWay(map.Spawn.Position, entity.Position)));

        HeadlessClient client = At(mapId, 0, 0);
        Server.Execute("bots 200");
        Server.Execute("spawn 60101 100");
        var walked = new HashSet<Entity>();
        for (int tick = 0; tick < 400; tick++)
        {
            Server.Advance(GameServer.TickSeconds);
            walked.UnionWith(map.Lines[0].Entities.Where(entity => entity.Path.Count > 0));
            // Looked at after each tick, so that a step off the ground is caught even if the
            // entity returns later.
            Assert.DoesNotContain(map.Lines[0].Entities, entity => !map.TryStand(entity.Position, out _, within: 0.1f));
        }

        // 300 stands for the 200 bots and 100 monsters added above. An entity counts once, if it
        // had a path left after any of the 400 ticks.
        Assert.True(walked.Count >= 300, $"only {walked.Count} have walked");

        // Somebody says something at least once a minute.
        Server.Advance(20);
        Assert.NotEmpty(client.Take<Chat_ResChatMessage>());
    }

    /// <summary>
    /// Doors are Monster objects too, found by model id in the player's present line. Single throws
    /// unless there is exactly one.
    /// </summary>
    private static Monster Door(Player player, int id) =>
        player.Line!.Entities.OfType<Monster>().Single(monster => monster.ModelId == id);

    /// <summary>
    /// Take removes what it returns, so a second call gives only what has come since; the count per
    /// tick above relies on that. Messages of other kinds stay waiting.
    /// </summary>
    private static List<MapObject> Entered(HeadlessClient client) =>
        [.. client.Take<ResMapObjectEnterMapMessage>().SelectMany(batch => batch.mapObjects)];

    private static List<AbsInfo> Changes(HeadlessClient client) =>
        [.. client.Take<ResMapObjectSyncMessage>().SelectMany(sync => sync.absInfos)];

    private static List<long> Left(HeadlessClient client) =>
        [.. client.Take<ResMapObjectExitMapMessage>().SelectMany(exit => exit.exitInfos).Select(info => info.id)];

    /// <summary>
    /// The click names the door by its object id in this line, not by its model id.
    /// </summary>
    private void Touch(HeadlessClient client, int door) =>
        client.Send(new ReqMapObjectClickMessage { type = (int)MonsterType.DOOR, mapObjectID = Door(PlayerOf(client), door).Id });
}
