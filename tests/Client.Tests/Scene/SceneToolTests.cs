/*
 * Tests the scene browser with its walking character, and the movie player, on objects built by
 * hand instead of through the game's own windows. The browser test drives the scene list and the
 * walker together, the movie test follows the cover over the screen through time, and the last one
 * checks the direction index by itself.
 */
namespace Kel.Tests;

public sealed class SceneToolTests : ClientTest
{
    // Two frames of half a second each.
    private const string TinyMovie =
        "R0lGODlhAQABAPAAAP8AAAAAACH5BAAyAAAAIf8LTkVUU0NBUEUyLjADAQAAACwAAAAAAQABAAACAkQBACH5BAAyAA"
        + "AALAAAAAABAAEAgAAA/wAAAAICRAEAOw==";

    [Fact]
    public void The_browser_goes_round_its_scenes_and_its_character_runs_in_them()
    {
        // The label and both buttons are put under the panel by name before the browser component
        // is added, and its list and player are set in the callback of Add.
        var panel = new SceneObject("Browser", WidgetScreen.Root);
        new SceneObject("SceneName", panel).Add<Label>();
        _ = new SceneObject("beforScene", panel);
        _ = new SceneObject("nextScene", panel);
        SceneObject walker = new SceneObject("Walker").Add<CharactorRoundScene>().Object;
        ChangeSceneUI browser = panel.Add<ChangeSceneUI>(created =>
        {
            created.player = walker;
            created.mapList =
            [
                new SMapInfo("map3800", "渡口", new Vector3(89, 0, 166)),
                new SMapInfo("map600", "小镇", new Vector3(128, 0, 60)),
            ];
        });
        Frames();
        Assert.Equal("渡口", TextOf(browser, "SceneName"));

        // Going back from the first of two entries wraps round to the last, map600; going on from
        // there wraps to map3800.
        browser.BeforeScene(null);
        Robot.Play("key W 2");
        Assert.Equal("map600", Scenes.Active!.Name);
        // The entry starts the walker at z 60, so two seconds of W must carry it 6 to 12 units
        // along z.
        Assert.InRange(walker.Position.Z, 66, 72);
        Assert.InRange(Vector3.Distance(Camera.Main!.Object.Position, walker.Position), 10, 20);

        browser.NextScene(null);
        Assert.Equal("map3800", Scenes.Active.Name);
    }

    [Fact]
    public void A_movie_covers_the_screen_until_it_has_ended_whatever_is_pressed()
    {
        StartClient();
        File.WriteAllBytes(Folder["tiny.gif"], Convert.FromBase64String(TinyMovie));
        MoviePlay player = new SceneObject("Projector").Add<MoviePlay>(created => created.Folder = Folder.Path);

        player.StartMovie("tiny.gif");
        // The movie lasts one second. At 0.8 it must still cover the corner in spite of the tap,
        // and the 0.3 seconds below take it past its end.
        Robot.Play("tap 640 360", "wait 0.8");
        Assert.Equal("Movie", Touch.HitTest(new Vector2(5, 5))?.Name);

        Seconds(0.3f);
        // A file that is not there must leave a fault in the log and no cover on the screen.
        player.StartMovie("missing.gif");
        Frames(2);
        Assert.Null(Touch.HitTest(new Vector2(5, 5)));
        Logged.AssertFault("missing.gif");
    }

    /// <summary>
    /// The index counts steps of 45 degrees from +x towards +z, rounded to the nearest. (0.2, 1)
    /// lies at about 79 degrees and gives 2; (1, -0.1) lies just below +x and gives 0, not 8. No
    /// movement gives -1.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(0.2f, 1, 2)]
    [InlineData(-1, -0.1f, 4)]
    [InlineData(-1, -0.9f, 5)]
    [InlineData(1, -0.1f, 0)]
    [InlineData(1, -1, 7)]
    [InlineData(0, 0, -1)]
    public void The_browsing_character_knows_eight_directions(float x, float z, int expected)
    {
        CharactorRoundScene.GetDirection(new Vector3(x, 0, z), out int index);
        Assert.Equal(expected, index);
    }
}
