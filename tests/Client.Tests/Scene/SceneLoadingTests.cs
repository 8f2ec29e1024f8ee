/*
 * Breaks into map loads at step after step and checks that the client still ends in a whole state.
 * The tests share one pattern: start an entry, run to a chosen point with RunTo, interrupt it by a
 * teleport, logout or lost connection, then judge the end with AssertPlayable or AssertAtLogin.
 * One client lives through the rounds of a loop, so whatever a round leaves behind meets the next
 * one. The last three tests leave the loop out: they cover a map that cannot be loaded, a change
 * of line within one scene, and the progress bar.
 */
using com.proto;
using kel.core;
using Kel.Game;

namespace Kel.Tests;

/// <summary>
/// Whatever breaks into the way onto a map, at whichever step, the client ends in the world or on the login page.
/// </summary>
public sealed class SceneLoadingTests : PlayerTest
{
    /// <summary>
    /// Together with the -1 in front this gives fifteen rounds, -1 to 13. Raising it lengthens each
    /// looping test by a whole entry per step.
    /// </summary>
    private const int ArrivalSteps = 14;

    private static bool ShowsLoadingScreen => WindowLoading.Instance!.Object.ActiveSelf;

    /// <summary>Each frame of the arrival, and -1 for the load before it.</summary>
    private static IEnumerable<int> Steps => Enumerable.Range(-1, ArrivalSteps + 1);

    [Fact]
    public void Of_two_map_entries_the_newer_wins()
    {
        EnterWorld();
        foreach (int step in Steps)
        {
            // From the second round on the player stands on the ferry map, so this command starts
            // a real change of map again.
            Server.Execute("teleport 600");
            RunTo(step, "map600");
            Server.Execute("teleport 3800 89 200");
            Frames(2);

            AssertPlayable(Ferry);
            // Holds only because AssertPlayable puts the player back after its trial walk; the 200
            // is the z of the second teleport.
            Assert.Equal(200, Me.Position.Z, tolerance: 0.1f);
            Assert.Equal(2, Maps.SceneModelList.Count);
            Assert.Null(Stage.Find("safe_600"));
        }
    }

    [Fact]
    public void A_return_to_the_login_leaves_nothing_of_the_world_and_the_next_role_enters()
    {
        StartConnected();
        foreach (int step in Steps)
        {
            // The step is added to a character code, so step -1 gives 甲 and the following steps
            // the characters after it. No name comes twice within the loop.
            DirectEntry.Begin($"提灯{(char)('甲' + step + 1)}");
            RunTo(step, "map3800");
            App.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: false);
            AssertAtLogin();
        }

        DirectEntry.Begin("归来");
        AssertPlayable(Ferry);
        // The name tells the new role from those whose entries were broken off in the loop.
        Assert.Equal("归来", Me.DisName);
    }

    [Fact]
    public void A_connection_cut_on_the_way_in_from_the_login_ends_in_the_world()
    {
        StartConnected();
        foreach (int step in Steps)
        {
            DirectEntry.Begin($"提灯{(char)('甲' + step + 1)}");
            RunTo(step, "map3800");
            Server.Execute("drop");
            // Gives the client time to notice the cut and connect again; AssertPlayable then waits
            // for the map itself.
            Seconds(4);
            AssertPlayable(Ferry);

            App.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: false);
            AssertAtLogin();
        }
    }

    [Fact]
    public void A_connection_cut_between_two_maps_ends_on_the_second()
    {
        EnterWorld();
        foreach (int step in Steps)
        {
            // Picks the map the player is not on, so the rounds go to and fro and each one loads a
            // different scene from the one it leaves.
            int map = Me.MapModelID == Ferry ? Town : Ferry;
            Server.Execute(map == Town ? "teleport 600 128 110" : "teleport 3800 89 200");
            RunTo(step, $"map{map}");
            Server.Execute("drop");
            Seconds(4);
            AssertPlayable(map);
        }
    }

    [Fact]
    public void A_connection_that_stays_away_on_the_way_in_ends_on_the_login_page()
    {
        StartConnected();
        foreach (int step in Steps)
        {
            DirectEntry.Begin($"提灯{(char)('甲' + step + 1)}");
            RunTo(step, "map3800");
            Server.Execute("drop 100");
            Robot.Play("wait open UIMessageTip 100", "wait 0.5", "click UIMessageTip/Box/btn_ok");
            AssertAtLogin();
            // The next round begins with an entry and needs a connection, so the loop waits here
            // for the server to be back. The bound is longer than the 100 given to the drop.
            RunUntil(() => NetManager.IsConnect, seconds: 110);
        }
    }

    [Theory]
    [InlineData(999_999)]
    [InlineData(665)]
    public void A_map_without_row_or_scene_ends_on_the_login_page_with_a_word(int map)
    {
        Logged.Allow("map699");
        EnterWorld();
        // Row 665 exists but now points to a scene that cannot be loaded, which is why a log entry
        // about map699 is allowed beforehand. The other case, 999999, fails on the missing row.
        MapTemplateData.GetTemplate(665)!.MAPRESOURCE = 699;
        Maps.LoadScene(new MapInfoEnter { MapModelID = map });

        AssertAtLogin();
        Assert.Equal(LanguageTemplateData.GetString(1100501), WindowMessageTips.Instance!.Current?.Text);
    }

    [Fact]
    public void A_change_of_line_in_mid_run_keeps_the_scene_and_has_its_safe_zone_once()
    {
        StartAt(Town, 128, 60);
        LoadedScene? scene = Scenes.Active;
        // Walking off first means that the change of line arrives while the player is away from
        // the starting point.
        Robot.Play("walk 128 100", "wait 1");
        new ReqChangLineMessage { lineId = 2 }.Send();
        Frames(2);
        Assert.False(ShowsLoadingScreen);

        AssertPlayable(Town);
        // Compares the instance and not the name, since a reload of the same map would pass a
        // check by name.
        Assert.Same(scene, Scenes.Active);
        Assert.Equal((2, "bgm_town"), (Maps.mapLine, SoundManager.Instance.LastMusic));
        Assert.Equal("safe_600", Assert.Single(Stage.Find("SafeAreas")!.Children).Name);
        // One child under SafeAreas is not enough: a second root of that name would escape the
        // check above, so the roots are counted too.
        Assert.Single(Stage.Roots, root => root.Name == "SafeAreas");
    }

    [Fact]
    public void The_loading_bar_never_goes_back_and_begins_anew_each_time()
    {
        StartClient();
        WindowLoading screen = WindowLoading.Instance!;
        Slider bar = screen.Find<Slider>("bottom/Slider_Plan");

        screen.Open();
        // The reports run in order as the sequence is read: 0.3 shows 0.3, 0.2 is lower and leaves
        // 0.3 standing, 0.5 moves the bar on.
        Assert.Equal([0.3f, 0.3f, 0.5f], new[] { 0.3f, 0.2f, 0.5f }.Select(Report));
        // Nothing more is reported during these frames, yet the bar has to reach its end by
        // itself.
        Frames(600);
        Assert.Equal(1, bar.Value);

        screen.Close();
        screen.Open();
        Assert.Equal(0, bar.Value);
        Assert.NotEmpty(TextOf(screen, "bottom/Label_Tips"));

        float Report(float progress)
        {
            Maps.SetProgress(0, progress);
            return bar.Value;
        }
    }

    /// <summary>
    /// Stops at a point of the load. Step -1 returns as soon as the map manager names the new
    /// scene; step 0 waits until that scene is active, and a step of 5 lets five more frames pass.
    /// </summary>
    private static void RunTo(int step, string scene)
    {
        RunUntil(() => Maps.CurrentScene == scene);
        if (step < 0) return;

        RunUntil(() => Scenes.Active?.Name == scene);
        Frames(step);
    }

    private static void AssertAtLogin()
    {
        RunUntil(() => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UILogin));
        // A load that was broken off could still finish late, so a second goes by before the state
        // is judged.
        Seconds(1);
        Assert.Equal(SceneManager.LoginScene, Scenes.Active!.Name, ignoreCase: true);
        Assert.False(ShowsLoadingScreen || Maps.IsLoadingScene || UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMain));
        Assert.Null(Camera.Main!.Get<CameraDirector>());
        Assert.Equal("theme1", SoundManager.Instance.LastMusic);
        // Objects resting in the pool must have given up their ID; one with an ID other than 0
        // still belongs to the world that was left.
        Assert.DoesNotContain(PoolManager.Instance.RootObject.GetAllBelow<Kel.MapObject>(), left => left.ID != 0);
        Assert.Empty(Maps.SceneModelList);
    }

    private void AssertPlayable(int map)
    {
        WaitForMap(map);
        Seconds(1);
        Assert.Equal($"map{map}", Scenes.Active!.Name);
        Assert.False(ShowsLoadingScreen);
        Assert.True(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMain) && WindowMain.Instance!.Object.IsShown);
        Assert.NotEmpty(GameObjectManager.Instance.GetMapObjects<NPC>(_ => true));
        Assert.True(Me.MainModel is { ActiveInHierarchy: true });

        // The trial walk shows that input, movement and the link to the server work: a short press
        // must move the player more than one unit, and the server's place must agree within 0.1.
        Vector3 start = Me.Position;
        Robot.Play("key S 0.3", "wait 0.2");
        Assert.True(start.DistanceXZ(Me.Position) > 1);
        Assert.Equal(0, PlaceOnServer.DistanceXZ(Me.Position), tolerance: 0.1f);
        // Callers compare the place of arrival afterwards, so the walk must leave no trace in it.
        Me.Position = start;
    }
}
