/*
 * Tests how guides are started, queued, shown and ended. The constructor opens the guide window
 * for each test, and the tests then either trigger a guide through the manager or hand their own
 * steps to the window with one of the Play overloads. Both ways end in the window's current Step
 * and the manager's IsOnGuiding, which the tests read after clicks, key presses or the loss of a
 * target. An ordinary window such as UICommonGoto supplies the buttons that the steps point at.
 */
using com.proto;

namespace Kel.Tests;

public sealed class GuideTests : DialogTest
{
    private readonly WindowNoviceGuide _window;

    public GuideTests() => _window = Open<WindowNoviceGuide>(UI_ID_ENUM.UINoviceGuide);

    private static NoviceGuideManager Guide => NoviceGuideManager.Instance;

    [Fact]
    public void A_guide_runs_once_and_is_reported_but_the_repeated_one_runs_every_time()
    {
        Assert.Equal([true, false, false], new[]
        {
            Guide.TriggerNoviceGuide(9, 226),
            Guide.TriggerNoviceGuide(9, 226),
            Guide.TriggerNoviceGuide(9, 5),
        });
        // Accepted while 226 is still playing, but it has to wait: the current step stays with 226
        // until GuideOver, and only then does group 10000 begin.
        Assert.True(Guide.TriggerNoviceGuide(4, 1));
        Assert.Equal(226, _window.Step!.GroupId);

        _window.GuideOver();
        Assert.Equal(10000, _window.Step!.GroupId);
        _window.GuideOver();
        Assert.True(Guide.TriggerNoviceGuide(4, 1));

        // Two guides have ended by now, yet there is one report, for 226. The repeated group 10000
        // is not reported.
        AttributeChanged report = Assert.Single(Sent<ReqPersonAttributeChangeMessage>()).attr!;
        Assert.Equal((26, 226), (report.type, report.changevalue));
    }

    [Fact]
    public void Only_the_target_can_be_clicked_and_its_click_counts_though_it_closes_the_window()
    {
        UICommonGoto ways = Open<UICommonGoto>(UI_ID_ENUM.UICommonGoto, null, 1102001, 2);
        Play("UICommonGoto/Box/Frame/Btn_Close", "clickbg");
        // The middle of the screen is not the target, so a touch there must land on the shade.
        Assert.Equal("Shade", Touch.HitTest(Screen.DesignSize / 2)!.Parent!.Name);
        Assert.True(_window.OnKey(Key.Enter), "Enter would confirm what lies under the shade.");

        Click(ways, "Box/Frame/Btn_Close");
        // The click closes the window that holds the target. The guide must take this as the step
        // being done, not as a lost target, and go on to "clickbg".
        Assert.Equal((false, "clickbg"), (ways.Object.ActiveSelf, _window.Step!.OperatingTarget));
        Frames();
        Press(Key.Enter);
        Assert.False(Guide.IsOnGuiding);
    }

    [Fact]
    public void Escape_answers_the_question_for_which_a_guide_waits()
    {
        UICommonGoto ways = Open<UICommonGoto>(UI_ID_ENUM.UICommonGoto, null, 1102001, 2);
        Play("UICommonGoto/Box/Frame/Btn_Close", "clickbg");
        Box.ShowMessageTip("first?");
        Frames(2);
        Press(Key.Escape);
        // Escape goes to the message box alone. The window with the guide's target stays open.
        Assert.Equal((null, true), (Box.Current, ways.Object.ActiveSelf));
    }

    [Fact]
    public void A_target_that_goes_away_frees_the_screen_and_ends_the_guide()
    {
        UICommonGoto ways = Open<UICommonGoto>(UI_ID_ENUM.UICommonGoto, null, 1102001, 2);
        Play("Ways/Grid/Way0", "clickbg");
        ways.Close();
        // Two steps are checked: the shade stops catching touches within two frames, while the
        // guide itself is given up to four seconds to end.
        Frames(2);
        Assert.Null(Touch.HitTest(Screen.DesignSize / 2));

        Seconds(4);
        Assert.False(Guide.IsOnGuiding);
    }

    [Fact]
    public void A_guide_whose_window_an_interruption_closes_is_put_off_even_while_that_loads()
    {
        Ui.OpenWindow(UI_ID_ENUM.UICommonGoto, null, 1102001, 2);
        // Called before the window has finished loading. The second of waiting shows that it does
        // not appear afterwards.
        Ui.CloseFeatureWindows(static _ => true);
        Seconds(1);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UICommonGoto));

        Open<UICommonGoto>(UI_ID_ENUM.UICommonGoto, null, 1102001, 2);
        Play([new NoviceGuideGroupTemplate { GroupId = 226, OperatingTarget = "Ways/Grid/Way0" }]);
        Ui.CloseFeatureWindows(static _ => true);
        Assert.False(Guide.IsOnGuiding);

        // The guide was put off and not dropped, so Resume brings back the same group. That is why
        // this step, unlike most here, carries a GroupId.
        _window.Resume();
        Assert.Equal(226, _window.Step!.GroupId);
    }

    [Theory]
    [InlineData(UI_ID_ENUM.UILoading)]
    [InlineData(UI_ID_ENUM.UIWaitServer)]
    public void A_guide_outlasts_what_covers_its_target(UI_ID_ENUM cover)
    {
        Open<UICommonGoto>(UI_ID_ENUM.UICommonGoto, null, 1102001, 2);
        Ui.OpenWindow(cover);
        Play("Ways/Grid/Way0", "clickbg");
        // Longer than the four seconds after which a vanished target ends a guide, so a cover must
        // not count as a loss.
        Seconds(5);
        Ui.GetInstantiateWindow(cover)!.Close();
        Seconds(0.5f);

        Assert.True(_window.Find("Face/Mark").IsShown);
    }

    [Fact]
    public void A_step_whose_place_has_gone_with_the_map_ends_the_guide()
    {
        Play("", step =>
        {
            step.NeedMoveTarget = true;
            step.MoveTargetPos = "10,0,10";
        });
        // The place of the step exists in the scene as a single collider. Destroying it does what
        // a change of map would do.
        Assert.Single(Stage.FindAll<NoviceGuideCollider>()).Object.Destroy();
        Frames(3);
        Assert.False(Guide.IsOnGuiding);
    }

    [Fact]
    public void A_step_with_a_place_ends_on_arrival()
    {
        Play("", step =>
        {
            step.NeedMoveTarget = true;
            step.MoveTargetPos = "10,0,10";
        });
        // A step with a place and an empty target must not be ended by the rule for lost targets,
        // so the wait is longer than that rule needs.
        Seconds(5);
        Assert.True(Guide.IsOnGuiding);

        // Arrival needs no exact position: the player is half a unit off on two axes and 3 units
        // above the goal.
        Player.MainPlayer.Object.Position = new Vector3(10.5f, 3, 9.5f);
        Frames(2);
        Assert.False(Guide.IsOnGuiding);
    }

    /// <summary>
    /// Two steps, the first with the shade. The second lets a test see whether the guide went on or
    /// ended.
    /// </summary>
    private static void Play(string target, string then) =>
        Play([
            new NoviceGuideGroupTemplate { OperatingTarget = target, NeedBlock = true },
            new NoviceGuideGroupTemplate { OperatingTarget = then },
        ]);

    private static void Play(string target, Action<NoviceGuideGroupTemplate> prepare)
    {
        var step = new NoviceGuideGroupTemplate { OperatingTarget = target };
        prepare(step);
        Play([step]);
    }

    /// <summary>
    /// The other overloads end here. The half second lets the window find its target and show the
    /// step before the test acts.
    /// </summary>
    private static void Play(List<NoviceGuideGroupTemplate> steps)
    {
        WindowNoviceGuide.Instance!.Play(steps);
        Seconds(0.5f);
    }
}
