/*
 * Tests the helpers for scene objects: showing by scale, layers handed down from a parent, joints,
 * delays, and states reached by shares. Each test builds its own small scene and, where a helper
 * works over time, advances it with Frames or Seconds before looking. The expected values are
 * chosen so that a skipped or a repeated step would show in them.
 */
namespace Kel.Tests;

public sealed class SceneHelperTests : EngineTest
{
    [Fact]
    public void Showing_and_hiding_by_scale_tells_of_real_changes_only()
    {
        string events = "";
        DelegateManager.OnEnable = _ => events += "+";
        DelegateManager.OnDisable = _ => events += "-";
        var target = new SceneObject("target") { LocalScale = new Vector3(2) };

        // The target is already visible at scale 2, so nothing is told and the scale stays.
        target.SetActiveScale(true);
        Assert.Equal(new Vector3(2), target.LocalScale);
        target.SetActiveScale(false);
        target.SetActiveScale(false);
        Assert.True(target.ActiveSelf);
        target.SetActive(false);
        // Also undoes SetActive(false). The scale comes back as one, not as the former 2, and the
        // two hides and one real show leave "-+".
        target.SetActiveScale(true);

        Assert.Equal(("-+", true, Vector3.One), (events, target.ActiveSelf, target.LocalScale));
    }

    [Fact]
    public void A_new_parent_gives_its_layer_to_all_that_is_active_and_not_exempt()
    {
        var child = new SceneObject("child");
        var exempt = new SceneObject("exempt", child) { Layer = Layers.Exempt };
        // An exempt object keeps its own layer but does not shield its children, so "below" must
        // still change.
        _ = new SceneObject("below", exempt) { Layer = Layers.Default };
        new SceneObject("inactive", child).SetActive(false);

        child.SetParentWithLayer(new SceneObject("parent") { Layer = Layers.UI });

        Assert.Equal(
            [("child", Layers.UI), ("below", Layers.UI), ("exempt", Layers.Exempt), ("inactive", Layers.Default)],
            child.GetChildren().Select(found => (found.Name, found.Layer)));
    }

    [Fact]
    public void A_joined_object_follows_at_its_height_until_the_joint_is_broken()
    {
        var rider = new SceneObject("rider") { LocalPosition = new Vector3(9, 1.5f, 9) };
        var horse = new SceneObject("horse");
        rider.Joint(horse);
        horse.Position = new Vector3(3, 1, 4);
        Frames();
        // The horse's height 1 and the rider's own 1.5 make 2.5, while the rider's 9s give way to
        // the horse's 3 and 4.
        Assert.Equal(new Vector3(3, 2.5f, 4), rider.Position);

        rider.BreakJoint();
        Frames();
        Assert.Equal(Vector3.Zero, rider.Position);
    }

    [Fact]
    public void Delays_come_in_later_frames_and_share_their_waits()
    {
        Delay delay = new SceneObject("late").Add<Delay>();
        bool called = false;
        // Even a delay of 0 waits for a later frame, hence the check right after the start.
        new SceneObject("host").Add<Destroy>().StartRoutine(Helper.DelayToInvokeDo(() => called = true, 0));
        Assert.False(called);

        Seconds(0.5f);
        Assert.Equal((true, false), (called, delay.Object.ActiveSelf));
        Seconds(2);
        // The host has gone by now, destroyed by its Destroy component, and the delayed object has
        // switched itself on.
        Assert.Same(delay.Object, Assert.Single(Stage.Roots));
        Assert.True(delay.Object.ActiveSelf);
        // Waits that differ by a millionth of a second share one cached object.
        Assert.Same(Yielders.WaitForSeconds(0.5f), Yielders.WaitForSeconds(0.500001f));
    }

    [Fact]
    public void A_state_is_reached_at_once_or_by_shares_that_add_up()
    {
        var states = new States();
        int reached = 0;
        states.AddListener(_ => reached++, 5);

        int After(int share)
        {
            states.SetState(5, share, null);
            return reached;
        }

        // 40 + 40 + 20 make 100 and reach the state once. Then 60 is too little, 150 suffices
        // alone for the second time, and the waiting 60 with the last 40 makes the third.
        Assert.Equal([0, 0, 1, 1, 2, 3], new[] { 40, 40, 20, 60, 150, 40 }.Select(After));
    }

    private sealed class States : StateBase;
}
