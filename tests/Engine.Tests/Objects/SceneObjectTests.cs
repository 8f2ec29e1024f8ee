/*
 * Checks the life of scene objects: hooks, switching off, cloning, parenting, scene changes and
 * messages. Witness writes down each hook as a word, and TakeHeard returns the words and forgets
 * them, so each assertion sees what came since the last one. Some effects are due at once and
 * others after a frame, and the tests check for them on the matching side of a Frames call.
 */
using System.Collections;

namespace Kel.Engine.Tests;

public sealed class SceneObjectTests : EngineTest
{
    [Fact]
    public void Hooks_come_in_their_order()
    {
        var parent = new SceneObject("Parent");
        Witness witness = new SceneObject("Child", parent).Add<Witness>();
        Assert.Equal("create enable", witness.TakeHeard());

        Frames();
        Assert.Equal("start update late", witness.TakeHeard());

        parent.SetActive(false);
        parent.SetActive(true);
        // A scale of zero calls no hook, so the words below come from the two SetActive calls
        // alone.
        parent.LocalScale = default;
        Assert.Equal("disable enable", witness.TakeHeard());

        witness.Object.Destroy();
        // The parent lets go of the child at once, but the last hooks are read only after a frame
        // has passed.
        Assert.Equal(0, parent.ChildCount);
        Frames();
        Assert.Equal("disable destroy", witness.TakeHeard());
        Assert.False(witness.Exists());
    }

    [Theory]
    [InlineData("scale", "update timer routine late")]
    [InlineData("component", "timer routine")]
    [InlineData("object", "timer")]
    public void The_three_kinds_of_off_stop_different_things(string kind, string stillRunning)
    {
        Witness witness = new SceneObject("Thing").Add<Witness>();
        witness.StartRoutine(witness.Forever());
        // Delay and interval are both one driven step, so the timer is due in each frame.
        witness.StartTimer("tick", () => witness.Hear("timer"), FrameLoop.DrivenStep, FrameLoop.DrivenStep);
        Frames();

        if (kind == "scale") witness.Object.LocalScale = default;
        else if (kind == "component") witness.Enabled = false;
        else witness.Object.SetActive(false);
        // Drops the words from the first frame and from the switching itself, leaving those of the
        // next frame.
        witness.TakeHeard();
        Frames();

        Assert.Equal(stillRunning, witness.TakeHeard());
    }

    [Fact]
    public void A_hook_that_throws_is_reported_and_harms_nobody_else()
    {
        // The faulty object is created first. The action throws before Witness can note its
        // update, and the other witness must still get its own.
        new SceneObject("Bad").Add<Witness>().OnUpdate = () => throw new InvalidOperationException();
        Witness other = new SceneObject("Good").Add<Witness>();
        Frames();

        Assert.Contains("update", other.TakeHeard());
        Assert.Contains("Witness on Bad", Assert.Single(Logged.Faults));
        Caught.Clear();
    }

    [Fact]
    public void A_clone_refers_to_its_own_parts_and_shares_no_list()
    {
        // Nothing in the template hears a hook. Its witness stays silent, while the copy hears
        // create and enable.
        SceneObject template = SceneObject.CreateTemplate("Cell");
        var outside = new SceneObject("Outside");
        Witness original = template.Add<Witness>(witness => witness.Parts = [new SceneObject("Icon", template), outside]);

        Witness copy = template.Clone().Get<Witness>()!;

        // The icon lies inside the cloned branch, so the copy points to its own one. The outside
        // object is kept as it is. The slash at the end of the path must do no harm.
        Assert.Equal([copy.Find("Icon/"), outside], copy.Parts);
        Assert.NotSame(original.Parts, copy.Parts);
        Assert.Equal(("", "create enable"), (original.TakeHeard(), copy.TakeHeard()));
    }

    [Fact]
    public void A_new_row_is_like_the_template_and_not_like_the_row_that_has_been_used()
    {
        SceneObject template = SceneObject.CreateTemplate("Window");
        var list = new SceneObject("List", template);
        new SceneObject("Row", list).Add<Witness>(witness => witness.Parts = [new SceneObject("Icon", witness.Object), list]);
        SceneObject used = template.Clone().Find("List/Row")!;
        // The used row is spoilt in three ways: name, scale and a missing icon. None of them may
        // show in the new row.
        used.Name = "Row_7";
        used.LocalScale = default;
        used.Children[0].DestroyNow();

        // Cloning twice shows that a fresh clone still knows its template and can itself be cloned
        // afresh.
        SceneObject added = used.CloneAfresh(used.Parent).CloneAfresh(used.Parent);

        Assert.Equal(("Row", Vector3.One), (added.Name, added.LocalScale));
        // The reference to the list must lead to the list of this window, not to the one in the
        // template.
        Assert.Equal([added.Find("Icon")!, used.Parent!], added.Get<Witness>()!.Parts);
    }

    [Fact]
    public void Reparenting_keeps_the_place_in_the_world_and_refuses_a_ring()
    {
        Logged.Allow("can't hang under");
        var cart = new SceneObject("Cart") { Position = new Vector3(5, 0, 0), Rotation = Rotations.Yaw(90), LocalScale = new Vector3(2) };
        var box = new SceneObject("Box") { Position = new Vector3(9, 0, 0) };

        // The box is 4 metres ahead of the cart, whose forward points along x after the yaw. Scale
        // 2 halves that, giving a local position of (0, 0, 2).
        box.SetParent(cart);
        // The box already hangs under the cart, so this must be refused. The message it logs has
        // been allowed above.
        cart.SetParent(box);

        Assert.True(box.LocalPosition.IsNear(new Vector3(0, 0, 2)));
        Assert.True(box.WorldScale.IsNear(Vector3.One));
        Assert.Null(cart.Parent);
    }

    [Fact]
    public void A_new_scene_spares_survivors_and_a_new_layer_spares_exempt_branches()
    {
        var kept = new SceneObject("Kept") { SurvivesSceneChange = true };
        // The layer of Shadow is set before Leaf is hung under it, and Leaf, given none of its
        // own, is expected to have the same one.
        var exempt = new SceneObject("Leaf", new SceneObject("Shadow", kept) { Layer = Layers.Exempt });
        var body = new SceneObject("Body", kept);
        var lost = new SceneObject("Lost");

        kept.SetLayerBelow(Layers.Player);
        Stage.ClearScene();

        Assert.Equal((Layers.Player, Layers.Exempt), (body.Layer, exempt.Layer));
        // The path may begin at Shadow although that is not a root.
        Assert.Same(exempt, Stage.Find("Shadow/Leaf"));
        Assert.False(lost.Exists());
    }

    [Fact]
    public void A_message_by_name_reaches_those_who_have_the_method()
    {
        Witness witness = new SceneObject("Thing").Add<Witness>();

        Assert.True(witness.Object.Send(nameof(Witness.Hear), "hello"));
        Assert.False(witness.Object.Send("Nobody"));
        Assert.EndsWith("hello", witness.TakeHeard());
    }

    /// <summary>
    /// Records its hooks in order. Parts is there to show what cloning does with references.
    /// </summary>
    private sealed class Witness : Component
    {
        public List<SceneObject> Parts = [];
        public Action? OnUpdate;

        private readonly List<string> _heard = [];

        public void Hear(string word) => _heard.Add(word);

        public string TakeHeard()
        {
            string heard = string.Join(' ', _heard);
            _heard.Clear();
            return heard;
        }

        public IEnumerator Forever()
        {
            // The word comes with each resumption, not with the first run up to the yield.
            for (; ; Hear("routine")) yield return null;
        }

        public override void OnCreate() => Hear("create");

        public override void OnEnable() => Hear("enable");

        public override void Start() => Hear("start");

        public override void Update()
        {
            // Called before the word is noted, so an action that throws leaves no "update" behind.
            OnUpdate?.Invoke();
            Hear("update");
        }

        public override void LateUpdate() => Hear("late");

        public override void OnDisable() => Hear("disable");

        public override void OnDestroy() => Hear("destroy");
    }
}
