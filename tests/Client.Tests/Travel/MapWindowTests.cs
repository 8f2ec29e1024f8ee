/*
 * Drives the map windows and two small displays of the main screen, the ping bars and the social
 * button, in a running world. StartAt or EnterWorld comes first, because the windows and delegates
 * used afterwards depend on a player who is in the world. Input is either posted as pointer events
 * or played by Robot as a script, and time has to pass with Seconds or Frames before the result is
 * read.
 */
namespace Kel.Tests;

public sealed class MapWindowTests : PlayerTest
{
    [Theory]
    [InlineData(1024, 512)]
    [InlineData(256, 256)]
    public void A_tap_on_the_scene_map_walks_to_that_place_whatever_the_size_of_the_picture(int width, int height)
    {
        StartAt(Heath, 192, 60);
        Maps.curtexture = new Texture(width, height, default(TextureFormat));
        UIMap map = Open<UIMap>(UI_ID_ENUM.UIMap);
        Seconds(0.5f);
        Picture picture = map.Find<Picture>("Texture_map");
        // The picture is fitted to a width of 512 and keeps its proportions: 1024 by 512 becomes
        // 512 by 256, and 256 by 256 becomes 512 by 512.
        Assert.Equal(new Vector2(512, 512f * height / width), picture.Size);

        // Half way up from the middle lies three quarters of the way north.
        Vector2 pointer = WidgetScreen.ToPointer(picture.Object.ToWorld(new Vector3(0, picture.Size.Y / 4, 0)));
        Input.Post(InputEvent.Press(pointer, PointerButton.Left));
        Input.Post(InputEvent.Release(pointer, PointerButton.Left));
        Frames(2);
        // The middle of the picture is x 192, and three quarters of the way north is z 288, which
        // fits a map of 384 by 384. The target may be off by 2.
        Assert.InRange(Me.Agent!.Destination.DistanceXZ(new Vector3(192, 0, 288)), 0, 2);
        // The flag must stand where the tap was, a quarter of the picture's height above the
        // middle.
        Assert.Equal(
            picture.Size.Y / 4, map.Find("Panel_flag/Sprite_flag/Sprite_target").LocalPosition.Y, tolerance: 3);
    }

    [Fact]
    public void The_list_names_each_kind_once_by_level_and_opens_one_group_at_a_time()
    {
        StartAt(Heath, 192, 60);
        Robot.Play("wait 0.5", "click UITopRight/*/Sprite_bg", "wait 0.5");
        SceneObject table = UIManager.Instance.GetInstantiateWindow(UI_ID_ENUM.UIMap)!.Find("Panel_target/ScrollView_flag/Table");
        SceneObject monsters = table.Children.Single(header => header.Find("Label_type")!.Get<Label>()!.Text == "怪物");
        string[] names = [.. monsters.Find("Sprite_list")!.Children.Select(entry => entry.Find("Label")!.Get<Label>()!.Text)];
        // Five different kinds are listed, from level 3 up to level 15.
        Assert.Equal((5, "萤蚋（3级）", "守堰龟（15级）"), (names.Length, names[0], names[^1]));

        // Clicking header 2 opens its group, header 0 opens its own, and a second click on header
        // 0 closes it. FindIndex stops at the first open group, so it is the final -1 that shows
        // group 2 to be closed as well.
        foreach ((int clicked, int open) in new[] { (2, 2), (0, 0), (0, -1) })
        {
            // The position is read anew for each click, so the pointer meets the header wherever
            // it lies by then.
            Vector2 pointer = WidgetScreen.ToPointer(table.Children[clicked].Position);
            Input.Post(InputEvent.Press(pointer, PointerButton.Left));
            Input.Post(InputEvent.Release(pointer, PointerButton.Left));
            Seconds(0.5f);
            Assert.Equal(open, table.Children.ToList().FindIndex(header => header.Find("Sprite_list").IsActiveSelf()));
        }

        // Changing the map must close the window, whose list belongs to the map left behind.
        Server.Execute($"teleport {Town}");
        WaitForMap(Town);
        Robot.Play("expect closed UIMap");
    }

    [Fact]
    public void The_scene_map_marks_the_others_of_the_team_where_they_are_now()
    {
        StartAt(Heath, 192, 60);
        long other = Watcher().RoleId;
        // The other player has to be known to this client before its object can be looked up and
        // moved.
        RunUntil(() => GameObjectManager.Instance.FindMapObject<RoleObject>(other) is not null);
        TeamManagerNew.Instance.uti = new UserTeamInfo
        {
            teamMember = { [Me.ID] = new RelationObject { id = Me.ID }, [other] = new RelationObject { id = other } },
        };
        RoleObject member = GameObjectManager.Instance.FindMapObject<RoleObject>(other)!;
        Vector3 arrival = member.Position;
        // Moved after its arrival and before the map opens, so that a marker placed from the old
        // position would lie nearer to arrival and fail.
        member.Position += new Vector3(20, 0, 0);
        UIMap map = Open<UIMap>(UI_ID_ENUM.UIMap);
        Seconds(0.5f);
        // The team has two members but only one marker is expected: the player's own entry gets
        // none.
        SceneObject marker = Assert.Single(map.Find("Panel_flag/Sprite_flag").Children, mark => mark.Name == "Item_Team");
        Assert.True(DistanceTo(member.Position) < DistanceTo(arrival));

        float DistanceTo(Vector3 place) => Vector3.Distance(map.GetVecByOldVec(place), marker.LocalPosition);
    }

    [Fact]
    public void The_world_map_locks_by_level_at_every_opening_and_asks_nothing_for_the_map_one_is_on()
    {
        StartAt(Town, 128, 70);
        Open<UIWorldMap>(UI_ID_ENUM.UI_World_Map);
        // Region 2 still says that it is not open yet. Region 1 is entered, where the map to click
        // is found.
        Robot.Play("wait 1", "expect text UI_World_Map/*/Item_Region_2/Label 尚未开放", "click UI_World_Map/*/Item_Region_1", "wait 1.5");
        Robot.Play("click UI_World_Map/*/Item_Scene_600", "wait 0.3", "expect closed UIMessageTip");
        // The first Escape leads back from the region to the world map, the second closes it. The
        // level is raised only then, so the lock must be worked out again when the window opens.
        Robot.Play(
            "key Escape", "wait 0.5", "expect open UI_World_Map", "key Escape",
            "expect closed UI_World_Map", "server \"level 15\"", "wait 1");

        Open<UIWorldMap>(UI_ID_ENUM.UI_World_Map);
        Robot.Play("wait 1", "expect hidden UI_World_Map/*/Item_Region_2/Label");
    }

    /// <summary>
    /// Three bars stay lit below 80, a negative time included, and none from 240 on. Between two
    /// bars and one, the cases fix no exact limit.
    /// </summary>
    [Theory]
    [InlineData(-5, 3)]
    [InlineData(79, 3)]
    [InlineData(80, 2)]
    [InlineData(239, 1)]
    [InlineData(240, 0)]
    public void The_ping_lights_its_bars(long milliseconds, int lit)
    {
        EnterWorld();
        DelegateManager.OnHeartBeatMessage!(milliseconds);
        SceneObject bars = Stage.FindAll<PingUI>().Single().Find("Ping");
        // A bar counts as lit when its colour is anything but this half grey.
        Assert.Equal(lit, bars.Children.Count(bar => bar.Get<Sprite>()!.Color != new Color(0.5f, 0.5f, 0.5f, 1)));
    }

    [Fact]
    public void The_social_button_counts_senders_and_yields_to_a_friends_request()
    {
        EnterWorld();
        UIBottom panel = WindowMain.Instance!.uiBottom!;
        (bool, bool, bool) Shown() => (Shows("tips"), Shows("tips/num"), Shows("tips/addSprite"));
        bool Shows(string path) => panel.Find($"funcBtn/socialBtn/{path}").IsActiveSelf();

        // The keys are senders and the values their messages: two senders with six messages give
        // "2".
        panel.UpdateChatTips(new() { [1] = 5, [2] = 1 });
        Assert.Equal(((true, true, false), "2"), (Shown(), TextOf(panel, "funcBtn/socialBtn/tips/num")));
        // The cache is only read on an update, so it is set before the call. With 260 set, the
        // sign for a request replaces the number.
        GameObjectManager.Instance.redPointDataCache[260] = true;
        panel.UpdateChatTips(null);
        Assert.Equal((true, false, true), Shown());

        // A friend logs in.
        DelegateManager.UpdateRelationList!(true);
        Assert.Equal((true, false, true), Shown());
        // Neither null nor an empty dictionary may clear the request; it goes when 260 is false
        // and the tips are updated again.
        panel.UpdateChatTips([]);
        Assert.Equal((true, false, true), Shown());
        GameObjectManager.Instance.redPointDataCache[260] = false;
        panel.UpdateChatTips(null);
        Assert.Equal((false, false, false), Shown());
    }
}
