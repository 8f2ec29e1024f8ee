/*
 * Checks tweens declared in markup and motions started by code, by letting a known time pass and
 * comparing where they have got to.
 */
namespace Kel.Engine.Tests;

public sealed class TweenTests : WidgetTest
{
    [Theory]
    [InlineData("", 0.25f, 25)]
    [InlineData("delay='0.5'", 0.75f, 25)]
    [InlineData("ease='InQuad'", 0.5f, 25)]
    [InlineData("", 3, 100)]
    [InlineData("mode='Loop'", 1.25f, 25)]
    [InlineData("mode='PingPong'", 1.25f, 75)]
    public void A_tween_of_a_template_plays_by_itself(string attributes, float seconds, float x)
    {
        Open($"<Node name='N'><Add class='TweenPosition' to='100,0' {attributes}/></Node>");
        // Open has already run one frame, so that step is taken off. Over one second to x = 100,
        // InQuad at 0.5 gives 0.5 * 0.5 * 100 = 25, and PingPong at 1.25 is a quarter of the way
        // back, at 75.
        Seconds(seconds - FrameLoop.DrivenStep);
        Assert.Equal(x, Window.Find("N")!.LocalPosition.X, 0.1f);
    }

    [Fact]
    public void A_click_plays_forth_and_back_and_a_single_callback_fires_once()
    {
        Open("""
            <Box name='B' size='50,50'><Add class='PlayTween' target='../Fold'/></Box>
            <Node name='Fold' hidden='true'><Add class='TweenScale' from='0' to='1' duration='0.2' enabled='false'/></Node>
            """);
        (int always, int once) = (0, 0);
        At<Tween>("Fold").Finished = () => always++;
        At<Tween>("Fold").FinishedOnce = () => once++;
        Robot.Play("click W/B", "wait 1", "expect shown W/Fold", "click W/B", "wait 1", "expect hidden W/Fold");
        // The second click plays backwards and hides the target, which finishes the tween again,
        // but FinishedOnce was used up by the first.
        Assert.Equal((2, 1), (always, once));
    }

    [Fact]
    public void Motions_pause_end_exactly_and_die_with_their_target()
    {
        long number = 0;
        var doomed = new SceneObject("Doomed");
        // A double can't hold this goal, so the last step has to set the exact number instead of a
        // computed one.
        Motions.Number(() => number, value => number = value, long.MaxValue - 1, 1).BoundTo(this);
        Motions.Move(doomed, Vector3.One, 1).Then(() => Assert.Fail("its target is gone"));
        Seconds(0.5f);
        doomed.Destroy();
        Motions.Pause(this);
        long paused = number;
        Seconds(2);
        Assert.Equal(paused, number);

        Motions.Resume(this);
        // 0.5 and 0.6 seconds exceed the duration of 1, as the pause doesn't count.
        Seconds(0.6f);
        Assert.Equal(long.MaxValue - 1, number);
    }
}
