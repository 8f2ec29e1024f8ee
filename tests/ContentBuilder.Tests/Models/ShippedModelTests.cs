/*
 * Loads the built models by name through the engine's assets and checks their triangle counts,
 * body points, states and motion. Tests that need a pose play a state on the Animator and step the
 * FrameLoop before they read any transform. The recipes of the repository tell which names exist
 * and of what kind they are. The test of the feet shapes its model from the recipe instead,
 * because it needs the frames and the stride of the clip.
 */
using Kel.ContentBuilder.Models;
using Kel.Engine;

namespace Kel.ContentBuilder.Tests.Models;

/// <summary>The built models, seen as the game sees them.</summary>
public sealed class ShippedModelTests : IDisposable
{
    private const string Ribs = "Bip001/Bip001_Pelvis/Bip001_Spine/Bip001_Spine1", Weapon = "Bip001/Bip001_Prop1";

    /// <summary>
    /// Read once for the whole class; if the recipes can't be read, all tests here fail, not just
    /// those that use them.
    /// </summary>
    private static readonly Recipe[] Recipes =
        [.. new RecipeBook(new ContentSources(Repository.Root!, new([])).Files("Models", "*.model")).Recipes];

    public ShippedModelTests()
    {
        // The frame loop is shared state, so it is reset before each test as well as after it.
        FrameLoop.Reset();
        Renderer.Start(null);
    }

    public void Dispose() => FrameLoop.Reset();

    [Fact]
    public void Every_occupation_and_sex_has_three_colour_sets_within_the_triangle_budget()
    {
        // Five jobs, two sexes and three colour sets give 30 names, from m_110 to m_522.
        var players =
            from job in Enumerable.Range(1, 5)
            from sex in (int[])[1, 2]
            from colours in (int[])[0, 1, 2]
            select $"m_{job}{sex}{colours}";

        Assert.All(players, name => Assert.InRange(Skin(Load(name)).Mesh!.Indices.Length / 3, 6000, 12000));
    }

    [Fact]
    public void Whatever_lives_has_its_states_its_body_points_and_its_simpler_versions()
    {
        Assert.All(Of(RecipeKind.Person, RecipeKind.Creature), recipe =>
        {
            var model = Load(recipe.Name);
            Assert.All(
                ActionStates.Of(recipe.Kind), state => Assert.True(model.Get<Animator>()!.HasState(state), state));
            Assert.InRange(Skin(model).FarMesh!.Indices.Length / 3, 300, 1000);
            // The middle mesh may have at most seven tenths of the full one's indices: 30000 allow
            // 21000.
            Assert.InRange(Skin(model).MiddleMesh!.Indices.Length, 1, Skin(model).Mesh!.Indices.Length * 7 / 10);
            Assert.True(Skin(model).MiddleMesh!.Vertices == Skin(model).Mesh!.Vertices, "The middle mesh has vertices of its own.");
            Assert.NotNull(Skin(model).Blob);

            float HeightOf(string text) => model.FindContaining(text)!.Position.Y;
            Assert.Equal(0, HeightOf("Down"), .001f);
            // Medium must be at least .4 high and .3 below Up, so Up can't be lower than .7.
            Assert.InRange(HeightOf("Medium"), .4f, HeightOf("Up") - .3f);
            Assert.InRange(HeightOf("01_Head"), .4f, HeightOf("Up"));
            // Leaves only the check of this recipe; creatures needn't have the bones below.
            if (recipe.Kind != RecipeKind.Person) return;

            // The neck must be found at two places, below Spine2 and directly below Spine1.
            string[] paths = [Weapon, $"{Ribs}/Bip001_Spine2/wings", $"{Ribs}/Bip001_Spine2/Bip001_Neck", $"{Ribs}/Bip001_Neck"];
            Assert.All(paths, path => Assert.NotNull(model.Find(path)));
        });
    }

    [Theory]
    [InlineData("moves_sword_f", "Toe")]
    [InlineData("m_10005", "Leg")]
    [InlineData("m_12001", "HindL")]
    public void A_foot_that_treads_goes_back_as_evenly_as_the_ground(string name, string foot)
    {
        var model = ModelStep.Shape(Recipes.Single(recipe => recipe.Name == name));
        var run = model.Clips.Single(clip => clip.Name == "run");
        // Several bones may have the text in their name; the last of them is taken.
        int bone = model.Skeleton!.Bones.Index().Last(entry => entry.Item.Name.Contains(foot)).Index;
        // Resolve turns the pose of each frame into places within the model, since a bone's own
        // pose is only relative to its parent.
        float[] strides = [.. Footprints.StridesOf([.. run.Frames.Select(pose => model.Skeleton.Resolve(pose)[bone].Translation)])];

        Assert.InRange(strides.Length, 3, run.Frames.Count / 2);
        // With a stride of .1, the foot may go back between .08 and .105.
        Assert.All(strides, stride => Assert.InRange(stride, run.Stride * .8f, run.Stride * 1.05f));
    }

    [Theory]
    [InlineData("m_110", "01_R_Hand")]
    [InlineData("m_420", "01_L_Hand")]
    [InlineData("m_1002", "01_R_Hand")]
    public void The_weapon_stays_in_the_hand_and_a_rider_has_both_free(string name, string hand)
    {
        var model = Load(name);
        foreach (string state in ActionStates.OfPeople.Except(["mup"]))
        {
            bool rides = state is "mstand" or "mrun" or "mstand2" or "mrun2";
            foreach (float time in (float[])[0, .5f, 1])
            {
                model.Get<Animator>()!.Play(state, time);
                // Play alone doesn't move the bones; the step brings them into the pose that is
                // measured next.
                FrameLoop.Step();
                float gap = Vector3.Distance(model.Find(Weapon)!.Position, model.FindContaining(hand)!.Position);
                // The comparison binds tighter than the equality: riding demands a gap above .15,
                // any other state one of at most .15. A gap of .2 thus passes in mrun and fails in
                // run.
                Assert.True(rides == gap > .15f, $"{state} at {time}: {gap:F2} apart");
            }
        }
    }

    [Fact]
    public void A_bow_bends_while_it_is_drawn_and_is_straight_again_in_any_other_state()
    {
        var model = Load("m_410");
        // The bend is read from the scale of the weapon bone along z, where 1 is straight.
        float DepthIn(string state, float time)
        {
            model.Get<Animator>()!.Play(state, time);
            FrameLoop.Step();
            return model.Find(Weapon)!.LocalScale.Z;
        }

        Assert.InRange(DepthIn("attack5", .4f), 2, 2.6f);
        // Uses the same model right after the drawn bow, so a bend that stayed behind would be
        // seen.
        Assert.Equal(1, DepthIn("run", 0), .01f);
    }

    /// <summary>Stills don't show a limb that flips or a loop that jerks.</summary>
    [Fact]
    public void No_bone_jumps_and_loops_close()
    {
        var libraries = Of(RecipeKind.Moves, RecipeKind.Creature, RecipeKind.Wings, RecipeKind.Thing);
        // Rotations lie frame after frame, so with 20 bones, bone 3 has the values 3, 23, 43 and
        // so on. A bone may turn 50 degrees between frames in a loop and 100 in other clips, and
        // the first and last frames of a loop must be less than 2 degrees apart. The condition is
        // negated so that a seam that is not a number is a fault too. Clips need two frames or
        // more, as Max fails on an empty sequence.
        var faults =
            from recipe in libraries
            from clip in Load(recipe.Name).Get<Animator>()!.Set.States.Values.Select(state => state.Clip).Distinct()
            from bone in clip.Rotations.Bones.Index()
            let turns = clip.Rotations.Values.Where((_, i) => i % clip.Rotations.Bones.Length == bone.Index).ToArray()
            let step = turns.Zip(turns.Skip(1), Modelling.Turn.Angle).Max()
            let seam = clip.Loops ? Modelling.Turn.Angle(turns[0], turns[^1]) : 0
            where !(step <= (clip.Loops ? 50 : 100) && seam < 2)
            select $"{recipe.Name} {clip.Name} {bone.Item}: {step:F0} degrees in a frame, {seam:F0} at the seam";

        string report = string.Join('\n', faults);
        Assert.True(report == "", report);
    }

    private static IEnumerable<Recipe> Of(params RecipeKind[] kinds) =>
        Recipes.Where(recipe => kinds.Contains(recipe.Kind));

    /// <summary>
    /// Tests play states on a clone, not on the loaded asset itself.
    /// </summary>
    private static SceneObject Load(string name) => Assets.Load<SceneObject>(name)!.Clone();

    private static ModelRenderer Skin(SceneObject model) => model.Find("skin")!.Get<SkinnedMeshRenderer>()!;
}
