/*
 * Follows the client's way into a map, and what becomes of it when a second entry, a logout, a cut
 * line or a kick gets in between. Most tests begin with EnterWorld and then cause trouble, either
 * with commands to the local server or by handing a message straight to Hub, which leaves the
 * server out of it. The number of frames run in between chooses the step of the load that is hit.
 * AssertArrives and AssertEndsAtLogin describe the two proper endings, and both let more time pass
 * so that late effects show.
 */
using com.proto;
using kel.core;
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>The real client against the local server, which is made to misbehave.</summary>
public sealed class MapEntryTests : RegistryTest
{
    private const int Ferry = 3800;
    private const int Town = 600;
    private const int Heath = 601;

    /// <summary>
    /// The tested client as the server sees it. It is looked up afresh at each use, and the tests
    /// let this client enter before any HeadlessClient, so that it is the first in the list.
    /// </summary>
    private LocalServer.Player OnServer => Server.Get<RoleFeature>().Players[0];

    [Fact]
    public void The_first_lists_are_asked_for_once_and_a_new_map_keeps_nothing_of_the_old_one()
    {
        int bags = 0;
        StartConnected();
        // Registered before the entry begins, so that no list is missed.
        NetManager.On<ResBackpackListMessage>(_ => bags++);
        DirectEntry.Begin("提灯");
        AssertArrives(Ferry);
        // The player is left out because it is carried over to the next map, while everything else
        // must be destroyed.
        MapObject[] onFerry = [.. Registry.Objects.Where(built => built is not Player)];
        Assert.Contains(onFerry, built => built is NPC { DisName: "葛伯" });

        Server.Execute($"teleport {Town}");
        AssertArrives(Town);
        // The count covers both entries, so a list asked for anew on the second map would raise
        // it.
        Assert.Equal(2, bags);
        Assert.All(onFerry, built => Assert.True(built.IsDestroyed));
    }

    [Fact]
    public void An_entry_that_crosses_the_logout_is_dropped()
    {
        EnterWorld();
        Server.Execute($"teleport {Town}");
        // No frame runs between the teleport and the logout, so the entry is still open when the
        // client leaves. Five seconds later neither the scene nor the main window may have come up
        // after all.
        App.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: false);
        Seconds(5);
        Assert.True(SceneManager.Instance.IsLoginScene);
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMain));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(8)]
    [InlineData(16)]
    public void The_newest_of_two_entries_wins(int framesBetween)
    {
        EnterWorld();
        Server.Execute($"teleport {Town}");
        // With 0 the client gets both entries before it has run a frame. The larger numbers let
        // the first load get further before the second replaces it.
        Frames(framesBetween);
        Server.Execute($"teleport {Heath}");
        AssertArrives(Heath);
    }

    [Fact]
    public void A_connection_that_is_cut_at_any_step_of_a_load_ends_in_the_world()
    {
        EnterWorld();
        for (int frames = 0; frames < 24; frames += 3)
        {
            // The frames go 0, 3, 6 up to 21, so even and odd take turns: Town, Ferry, Town and so
            // on. Each teleport therefore leads away from the map reached in the round before and
            // causes a real load.
            int map = frames % 2 == 0 ? Town : Ferry;
            Server.Execute($"teleport {map}");
            Frames(frames);
            Server.Execute("drop");
            // Leaves time for the lost connection to be made again before the arrival is checked.
            Seconds(4);
            AssertArrives(map);
        }
    }

    [Theory]
    [InlineData("kick", 0)]
    [InlineData("kick", 4)]
    [InlineData("error 103", 12)]
    public void Being_thrown_out_during_a_load_ends_on_the_login_page(string trouble, int frames)
    {
        EnterWorld();
        Server.Execute($"teleport {Town}");
        Frames(frames);
        Server.Execute(trouble);
        AssertEndsAtLogin();
    }

    [Fact]
    public void An_unknown_map_ends_on_the_login_page()
    {
        EnterWorld();
        // Sent through the server's player, so that it takes the same way as a genuine entry.
        // There is no map model with this number to load.
        OnServer.Send(new ResEnterMapMessage { mapID = 5, mapModelID = 424242 });
        AssertEndsAtLogin();
    }

    [Fact]
    public void Nothing_is_built_before_its_ground_is_there()
    {
        EnterWorld();
        // Handed to the client directly, so the server still has the player on the old map and
        // sends nothing of its own for this entry.
        Hub.ResEnterMapMessage(
            new ResEnterMapMessage { mapID = 5, mapModelID = Town, position = new Vector3(128, 0, 60).ToProtoVector3() });
        com.proto.MapObject early = Thing(1);
        early.absInfo!.position = new Vector3(128, 9, 70).ToProtoVector3();
        // Announced while the map is still loading, when there is no ground yet to put the object
        // on.
        Announce(early);

        RunUntil(() => Built(1) is not null);
        // Read as soon as the object exists, since a later correction of its height would hide
        // that it was built too early. The expected place is worked out only once the new map is
        // in, because OnGround needs its ground.
        Vector3 builtAt = Built(1)!.Position;
        RunUntil(() => DirectEntry.IsInWorld);
        Assert.Equal(new Vector3(128, 9, 70).OnGround(), builtAt);
    }

    [Fact]
    public void A_mirror_instance_is_entered_and_left_without_a_load_unless_the_way_leads_to_another_map()
    {
        EnterWorld();
        Vector3 place = Player.MainPlayer.Position;
        // The first round turns the present map into its mirror, the second turns it back into an
        // ordinary one of type 1.
        SunLight sun = Stage.FindWithTag(SunLight.Tag)!.Get<SunLight>()!;
        foreach (MapType type in (MapType[])[MapType.MirrorInstance, (MapType)1])
        {
            bool isMirror = type == MapType.MirrorInstance;
            Hub.ResEnterMapMessage(new ResEnterMapMessage { mapID = 5, mapModelID = Ferry, mapType = (int)type, noRide = isMirror });
            // No frame has run since the message, so being in the world here proves that nothing
            // was loaded.
            Assert.True(DirectEntry.IsInWorld);
            Assert.Equal(isMirror, SceneManager.Instance.CurMapNoRide);
            Assert.Equal(
                ((int)type, Ferry), (SceneManager.Instance.msgScene.mapType, SceneManager.Instance.CurMapModelID));
            // The objects of the map are gone on each change, while the player stays where it was.
            Assert.Equal(place, Assert.IsType<Player>(Assert.Single(Registry.Objects)).Position);
            Assert.Equal(type == MapType.MirrorInstance, sun.IsNight);
        }

        // Back into the mirror, this time to leave it for another map, which does need a load.
        Hub.ResEnterMapMessage(new ResEnterMapMessage { mapID = 5, mapModelID = Ferry, mapType = (int)MapType.MirrorInstance });
        Server.Execute($"teleport {Town}");
        AssertArrives(Town);

        // A game that has been started anew inside one has no scene yet.
        Registry.mainPlayerFristInscene = false;
        Hub.ResEnterMapMessage(new ResEnterMapMessage { mapID = 9, mapModelID = Town, mapType = (int)MapType.MirrorInstance, instanceID = 9 });
        RunUntil(() => DirectEntry.IsInWorld);
        Assert.False(DungeonManager.IsOutside);
        Hub.ResEnterMapMessage(new ResEnterMapMessage { mapID = 5, mapModelID = Town });
        Assert.True(DungeonManager.IsOutside);
    }

    [Fact]
    public void Whoever_travels_from_a_mirror_to_a_far_place_of_the_same_map_arrives_there()
    {
        EnterWorld();
        Player me = Player.MainPlayer;
        Hub.ResEnterMapMessage(new ResEnterMapMessage { mapID = 5, mapModelID = Ferry, mapType = (int)MapType.MirrorInstance });
        // The farthest point of the map is chosen, so that a player who is simply left standing
        // cannot pass the check.
        Vector3 there = Server.Get<WorldFeature>().FindMap(Ferry)!.Points.Select(point => point.Position).MaxBy(place => place.DistanceXZ(me.Position));
        Hub.ResEnterMapMessage(new ResEnterMapMessage { mapID = 5, mapModelID = Ferry, position = there.ToProtoVector3() });
        // Checked without running a frame: the message itself moves the player.
        Assert.Equal(0, me.Position.DistanceXZ(there), 0.1);
    }

    [Fact]
    public void A_move_report_is_sent_only_when_it_differs_by_a_tenth_from_the_last()
    {
        EnterWorld();
        using HeadlessClient watcher = HeadlessClient.InWorld(Server, "看客");
        Seconds(1);
        // Throws away what the watcher received while both were entering, so that only the reports
        // below are counted.
        watcher.Discard();

        // Whole numbers, so that the steps below alone decide the tenths.
        Vector3 place = Vector3.Round(Player.MainPlayer.Position);
        // Rounded to tenths these are 0.3, 0.3 and 0.4. The second is held back as equal to the
        // first, and the third is sent although it lies only 0.05 from it.
        foreach (float step in (float[])[0.31f, 0.34f, 0.36f])
        {
            Hub.SendMoveMessage(place + Vector3.UnitZ * step, 359.9f, place, 0, OnServer.Id);
        }

        Frames();
        AbsInfo[] seen = [.. watcher
            .Take<ResMapObjectSyncMessage>()
            .SelectMany(sync => sync.absInfos)
            .Where(record => record.id == OnServer.Id)];
        // Two records for three calls. The direction 359.9 arrives cut down to 359, not rounded up
        // to 360.
        Assert.Equal([359, 359], seen.Select(record => record.direction));
    }

    [Fact]
    public void Another_player_is_seen_to_set_off_at_once_and_to_run_evenly()
    {
        EnterWorld();
        using HeadlessClient runner = HeadlessClient.InWorld(Server, "远客");
        Seconds(2);
        MapObject seen = Built(runner.RoleId)!;
        Vector3 start = seen.Position;

        // The goal is 8 away, so that the runner is still on its way through all 60 frames below;
        // the step that reaches the goal would be shorter.
        runner.Move(start, (int)BaseStatus.Moving, start + Vector3.UnitZ * 8);
        RunUntil(() => seen.Position != start, seconds: 0.2f);
        for (int frame = 0; frame < 60; frame++)
        {
            Vector3 before = seen.Position;
            Frames();
            // Speed is in thousandths of a unit per second, so 5000 would mean 5 units a second,
            // times the length of one frame.
            Assert.Equal(seen.Speed / 1000f * FrameLoop.DrivenStep, before.DistanceXZ(seen.Position), tolerance: 0.01f);
        }
    }

    [Fact]
    public void A_door_refuses_too_low_a_level_and_otherwise_leads_on()
    {
        EnterWorld();
        MapTemplateData.GetTemplate(Town)!.s_min_level = 30;
        // This place is at the door to Town. The player is below level 30, so it gets only a tip
        // that names the level.
        Server.Execute($"teleport {Ferry} 89 240");
        Seconds(1);
        Assert.Contains(UINormalTips.Instance!.Shown, tip => tip.Contains("30"));

        // Steps away from the door, so that it is entered a second time once the level is high
        // enough.
        Server.Execute($"teleport {Ferry} 89 230");
        Server.Execute("level 30");
        Seconds(1);
        Server.Execute($"teleport {Ferry} 89 240");
        AssertArrives(Town);
    }

    [Fact]
    public void A_block_closes_the_ground_of_its_size_while_it_stands()
    {
        EnterWorld();
        Vector3 middle = Player.MainPlayer.Position + Vector3.UnitZ * 5;
        com.proto.MapObject snapshot = Thing(1, MonsterType.BLOCK);
        snapshot.absInfo!.position = middle.ToProtoVector3();
        // The first target position carries the block's size, here 4 by 4 on the ground, so a
        // point 1 beside the middle lies within it.
        snapshot.absInfo.targetPosition.Add(new Vector3(4, 1, 4).ToProtoVector3());
        Build<Block>(snapshot);
        Assert.False(Navigation.Mesh!.IsWalkable(middle + Vector3.UnitX));

        // Taking the block away must open the same ground again.
        Exit(1);
        Assert.True(Navigation.Mesh.IsWalkable(middle + Vector3.UnitX));
    }

    /// <summary>
    /// The wait gives an abandoned load the time to finish, so that anything it still opens or
    /// builds is caught. Hidden monsters are counted too.
    /// </summary>
    private static void AssertEndsAtLogin()
    {
        Seconds(5);
        Assert.True(IsAtLogin && SceneManager.Instance is { IsLoginScene: true, IsLoadingScene: false });
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMain) || UIManager.Instance.isActiveWindow(UI_ID_ENUM.UILoading));
        Assert.Empty(Stage.FindAll<MonsterObject>(includeInactive: true));
    }

    /// <summary>Both sides agree on the map, the place and all the monsters, and nothing covers the game.</summary>
    private void AssertArrives(int map)
    {
        // The map is part of the condition because right after a teleport the client may still be
        // in the world of the old one.
        RunUntil(() => DirectEntry.IsInWorld && SceneManager.Instance.CurMapModelID == map);
        // Lets the server hear that the map is loaded, and late objects arrive, before the two
        // sides are compared.
        Seconds(2.5f);

        Assert.Equal((map, true, $"map{map}"), (OnServer.Line!.Map.Id, OnServer.HasLoadedMap, SceneManager.Instance.CurrentScene));
        Assert.Equal(0, OnServer.Position.DistanceXZ(Built(OnServer.Id)!.Position), tolerance: 0.1f);
        // Sorted, because the two sides need not list their monsters in the same order. A monster
        // that is missing or left over on either side fails the check.
        Assert.Equal(
            OnServer.Line.Entities.OfType<LocalServer.Monster>().Select(monster => monster.Id).Order(),
            Registry.Snapshots.Where(snapshot => snapshot.type == (int)ObType.Monster).Select(snapshot => snapshot.id).Order());
        // The map must have a door, which holds for the maps used here.
        Assert.NotNull(Registry.GetrMapObject<Door>());
        Assert.True(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMain) && !UIManager.Instance.isActiveWindow(UI_ID_ENUM.UILoading));
    }
}
