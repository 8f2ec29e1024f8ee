/*
 * Counts draws and triangles of whole frames to check batching, culling, levels of detail and
 * allocation. The constructor puts a camera at height 1 and z = -10, which sees towards larger z,
 * and loads a template that the tests clone. Draw runs a frame and returns the Renderer's
 * statistics; tests take such a count first and compare a later one with it, so sky and grading
 * drop out. Two tests work on geometry alone: the opening before the subject and the ray through a
 * point of the screen.
 */
namespace Kel.Engine.Tests;

/// <summary>What is drawn and in how many draws, counted by the null device.</summary>
public sealed class DrawingTests : EngineTest
{
    private readonly Camera _camera;
    private readonly SceneObject _template;

    public DrawingTests()
    {
        _camera = new SceneObject("Camera") { Position = new Vector3(0, 1, -10) }.Add<Camera>();
        _template = SampleModel.Load();
    }

    [Fact]
    public void A_wide_floor_far_below_the_eye_stays_whole()
    {
        var floor = new Mesh("Floor", [new MeshVertex { Position = new(-7, 0, -7) }, new MeshVertex { Position = new(7, 0, 7) }], []);
        var copy = new MeshInstance(Matrix4x4.CreateScale(3), Vector4.One);
        // Scaled by 3 the floor reaches 21 to each side, 29.7 to its corners, so a sphere of 30
        // holds it. The eye is 14.2 from the centre and inside that sphere, though 9 above the
        // floor. A tint whose W is still 1 means no cut.
        new Opening(Eye: new Vector3(0, 9, -11), Subject: new Vector3(0, 1.6f, 0), Radius: 2.2f).Cut(ref copy, floor, radius: 30);
        Assert.Equal(1, copy.Tint.W);
    }

    [Fact]
    public void Copies_share_their_draws_until_a_material_really_differs()
    {
        SceneObject[] models = [.. Enumerable.Range(0, 10).Select(_ => _template.Clone())];
        DrawStatistics together = Draw();
        // Material gives this model its own copy, yet a colour alone must not split the shared
        // draws.
        Material own = models[0].GetBelow<ModelRenderer>()!.Material!;
        own.Color = Color.Red;
        Assert.Equal(together, Draw());

        // A value other than the colour does split them: body, ink line and shadow of this one
        // model need 3 draws more, with the same triangles.
        own.SetFloat("_Shine", 4);
        Assert.Equal(together with { Draws = together.Draws + 3 }, Draw());
        // The shared material still has the 3 from the model's file.
        Assert.Equal(3, models[1].GetBelow<ModelRenderer>()!.SharedMaterial!.GetFloat("_Shine"));
    }

    // Near: body, ink line and shadow, one triangle each. Far, and at the fastest quality: the body and a blob of two.
    [Theory]
    [InlineData("near", 3)]
    [InlineData("far", 3, 2)]
    [InlineData("fastest quality", 3, 2)]
    [InlineData("behind", 0, 0)]
    [InlineData("scale 0", 0, 0)]
    [InlineData("other layer", 0, 0)]
    public void A_model_costs_what_its_place_calls_for(string situation, int triangles, int draws = 3)
    {
        if (situation == "fastest quality") RenderQuality.Current = RenderQuality.Low;
        DrawStatistics empty = Draw();
        SceneObject model = _template.Clone();
        // "far" is 35 from the camera, beyond the sample's farDistance of 20. The camera looks the
        // other way from "behind".
        model.Position = new Vector3(0, 0, situation switch { "far" => 25, "behind" => -90, _ => 0 });
        if (situation == "scale 0") model.LocalScale = Vector3.Zero;
        if (situation == "other layer") _camera.CullingMask = Layers.Mask(Layers.UI);

        Assert.Equal(new DrawStatistics(empty.Draws + draws, empty.Triangles + triangles), Draw());
    }

    [Fact]
    public void In_a_crowd_only_the_nearest_and_the_main_player_keep_their_detail()
    {
        // The five stand 10 to 14 in front of the camera, all within the outline distance of 15,
        // so only the limit of two detailed models decides.
        RenderQuality.Current = RenderQuality.Low with { DetailedModels = 2, OutlineDistance = 15 };
        SceneObject[] row = [.. Enumerable.Range(0, 5).Select(_ => _template.Clone())];
        foreach ((int i, SceneObject model) in row.Index()) model.Position = new Vector3(0, 0, i);

        Assert.Equal(2, InkLines());
        // The last one is the furthest away and gets its ink line only through its layer, on top
        // of the two nearest.
        row[^1].SetLayerBelow(Layers.MainPlayer);
        Assert.Equal(3, InkLines());

        // Besides them: one triangle each for sky and grading, and three for each body with its blob.
        long InkLines() => Draw().Triangles - 2 - row.Length * 3;
    }

    [Theory]
    [InlineData("near", 12)]
    [InlineData("further", 6)]
    [InlineData("further, at another quality", 12)]
    [InlineData("distant", 1)]
    public void A_model_has_as_many_triangles_as_its_distance_and_the_quality_call_for(string situation, int triangles)
    {
        // Takes the first triangles of the cube, so the count drawn tells which mesh was chosen:
        // 12 full, 6 middle, 1 far.
        Mesh Part(int count) =>
            Shapes.Cube.WithTriangles("Part", [.. Shapes.Cube.Indices[..(count * 3)]], [new MeshPart(0, count * 3)]);

        float fullUntil = situation.EndsWith("quality") ? RenderQuality.Medium.FullMeshDistance : 12;
        RenderQuality.Current = RenderQuality.Low with { DistanceScale = 1, LevelSight = 1, FullMeshDistance = fullUntil };
        // Counted after the quality is set, so that both counts are made under the same one.
        long empty = Draw().Triangles;
        // From the camera these are 10, 15 and 30. With full meshes up to 12, the first is whole
        // and the second gets the middle mesh, unless the medium quality's longer reach applies.
        float place = situation switch { "near" => 0, "distant" => 20, _ => 5 };
        new SceneObject("Cube") { Position = new Vector3(0, 1, place) }.Add<MeshRenderer>(cube =>
        {
            cube.Mesh = Shapes.Cube;
            cube.MiddleMesh = Part(6);
            cube.FarMesh = Part(1);
            cube.SharedMaterial = new Material(ShaderLibrary.Lit);
        });

        Assert.Equal(triangles, Draw().Triangles - empty);
    }

    [Fact]
    public void Scenery_is_one_draw_of_the_copies_in_sight()
    {
        DrawStatistics empty = Draw();
        // The copies stand at z = -995 to 995, 10 apart. Those at -5 to 85 are 5 to 95 before the
        // camera, which makes 10; the next, at 95, is 105 away.
        MeshInstance[] row = [.. Enumerable.Range(-100, 200).Select(i => new MeshInstance(Matrix4x4.CreateTranslation(0, 1, i * 10 + 5)))];
        new SceneObject("Row").Add<Scenery>().Add(Shapes.Cube, [new(ShaderLibrary.Lit)], row, drawDistance: 100, castsShadows: false);

        Assert.Equal(new DrawStatistics(empty.Draws + 1, empty.Triangles + 10 * 12), Draw());
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(-60, 0)]
    public void Wide_flat_scenery_is_culled_by_its_box(float z, int draws)
    {
        DrawStatistics empty = Draw();
        // At z = -60 the floor ends at -15, behind the camera at -10. A sphere round it would
        // reach about 64 from its centre, past the camera, and would keep it.
        var floor = new MeshInstance(Matrix4x4.CreateScale(90, 1, 90) * Matrix4x4.CreateTranslation(0, 0, z));
        new SceneObject("Floor").Add<Scenery>().Add(Shapes.Cube, [new(ShaderLibrary.Lit)], [floor], castsShadows: false);

        Assert.Equal(empty.Draws + draws, Draw().Draws);
    }

    [Fact]
    public void A_moving_crowd_makes_no_garbage()
    {
        Animator[] crowd = [.. Enumerable.Range(0, 40).Select(i => _template.Clone().Get<Animator>()!)];
        foreach ((int i, Animator animator) in crowd.Index()) animator.Object.Position = new Vector3(0, 0, i);

        // The first run fills buffers and caches; only the second is measured. The counter covers
        // this thread alone.
        Run();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Run()
        {
            for (int frame = 0; frame < 400; frame++)
            {
                // 400 frames give each of the 40 animators ten fades. 40 isn't a multiple of 3, so
                // each gets both states, and fades start while others are still running.
                crowd[frame % crowd.Length].CrossFade(frame % 3 == 0 ? "raise" : "stand", 0.4f);
                Frames();
            }
        }
    }

    [Theory]
    [InlineData(false, 1280, 720)]
    [InlineData(false, 900, 1000)]
    [InlineData(true, 2560, 1080)]
    public void The_ray_through_a_points_place_on_the_screen_meets_it(bool orthographic, int width, int height)
    {
        Screen.SetSize(width, height);
        _camera.Orthographic = orthographic;
        _camera.Object.Euler = new Vector3(10, 5, 0);
        var point = new Vector3(3, 2, 4);

        Vector3 onScreen = _camera.WorldToScreenPoint(point);
        Ray ray = _camera.ScreenPointToRay(onScreen.AsVector2());
        // These are units of the screen, not pixels: the point is right of and above 640, 360 at
        // every size here. Z above 0 means before the camera.
        Assert.True(onScreen is { X: > 640, Y: > 360, Z: > 0 });
        // Follows the ray for the point's distance from the ray's own origin, which holds for both
        // projections, and has to end at the point.
        Assert.Equal(0, Vector3.Distance(point, ray.At(Vector3.Distance(ray.Origin, point))), 0.001f);
    }

    private static DrawStatistics Draw()
    {
        // The statistics belong to the last frame, so one must run first.
        Frames();
        return Renderer.Statistics;
    }
}
