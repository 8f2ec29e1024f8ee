/*
 * Checks the parts that belong to a model in the scene: bind points, held weapons, blob and
 * projected shadows, sprite sheets, trails, flip books and recorded poses. Some tests build a
 * whole character through Person, which waits until the main model is there. Others put a single
 * component on a bare scene object, step a few frames and read the result back from the component.
 */
namespace Kel.Tests;

public sealed class ModelPartTests : ClientTest
{
    public ModelPartTests() => StartClient();

    [Theory]
    [InlineData(1, "Bip001_Spine2")]
    [InlineData(4, "Bip001_Neck")]
    [InlineData(5, "Bip001_Neck")]
    [InlineData(6, null)]
    public void A_players_model_has_every_bind_point(int job, string? shoulder)
    {
        // Jobs 1, 4 and 5 give models 110, 410 and 510, and job 6 shares 510 with job 5. Since
        // only job 6 has no shoulder, the bind point must come from the job and not from the model
        // alone.
        AnimalObject owner = Person(job, Math.Min(job, 5) * 100 + 10);
        BodyPoint body = owner.BodyPoint!;
        Assert.Equal(
            ("Up", "Bip001_Prop1", shoulder), (body.Up!.Name, body.BindWeaponPoint!.Name, body.CurBindShoulder?.Name));
        // The range takes a count, so the added one brings in BindPoints.Weapon itself.
        Assert.All(
            Enumerable.Range(0, BindPoints.Weapon + 1), point => Assert.True(owner.HasBindPos(point), $"{point}"));
    }

    [Fact]
    public void A_weapon_that_is_worn_again_shows_again_in_the_hand()
    {
        AnimalObject owner = Person(1, 110);
        // The steps are put on, take off, put on the same one again, and swap for another. The
        // third step takes a weapon that has been given back, and the last must clear 2100 from
        // the hand before 2101 counts as the only one held.
        foreach (int weapon in new[] { 2100, 0, 2100, 2101 })
        {
            owner.SetWeaponModelID(weapon);
            Seconds(0.5f);
            IEnumerable<string> held = owner.GetBindPos(BindPoints.Weapon).GetAllBelow<PoolObject>().Select(model => model.Name);
            Assert.Equal(weapon == 0 ? [] : [$"m_{weapon}"], held);
        }

        Assert.False(PoolManager.Instance.GetPool("m_2100")!.DestroyOnChangeScene);
    }

    [Fact]
    public void A_blob_is_switched_only_in_a_build_with_blobs_or_by_force()
    {
        SceneObject model = Person(1, 110).MainModel!;
        SceneObject blob = model.FindBelow("shadow")!;
        // Hidden first, so that a show request which is wrongly obeyed would be noticed: the blob
        // would come on again.
        ShadowManager.SetLowShadow(model, show: false);
        App.IsUseLowShadow = false;
        ShadowManager.SetLowShadow(model, show: true);
        Assert.False(blob.ActiveSelf);

        ShadowManager.SetLowShadow(model, show: true, forceSet: true);
        Assert.True(blob.ActiveSelf);
    }

    [Fact]
    public void A_plain_body_has_a_top_for_its_name_and_no_blob_beside_projected_shadows()
    {
        // Set before the model is asked for, so that it already holds when the model arrives and
        // its blob is dealt with.
        App.IsUseLowShadow = false;
        BeautyObject escorted = new SceneObject("Escorted").Add<BeautyObject>();
        escorted.SetModelID(110);
        RunUntil(() => escorted.MainModel is not null);
        Assert.Equal("Up", escorted.GetBindPos(BindPoints.Up).Name);
        Assert.False(escorted.MainModel!.FindBelow("shadow")!.ActiveSelf);
    }

    [Fact]
    public void Projected_shadows_follow_the_quality_and_release_their_old_picture()
    {
        new SceneObject("Camera") { Tag = Camera.MainTag, Position = new Vector3(5, 6, 7) }.Add<Camera>();
        MobileFastShadow shadows = new SceneObject("Shadows").Add<MobileFastShadow>();
        Camera camera = shadows.Get<Camera>()!;
        // Kept from before the change of quality, to prove below that the old texture is destroyed
        // and not merely replaced.
        RenderTexture first = camera.Target!;
        shadows.SetQualitySettings(QualityLevel.Fast);
        Assert.False(camera.IsRunning);

        shadows.SetQualitySettings(QualityLevel.Fantastic);
        Frames();
        Assert.Equal((true, 1024, true), (first.IsDestroyed, camera.Target!.Width, camera.Sees(Layers.Monster)));
        // The point 20 ahead of the shadow camera is the main camera's place, so the shadow camera
        // stands 20 back along its own view.
        Assert.True(shadows.Object.ToWorld(new Vector3(0, 0, 20)).IsNear(new Vector3(5, 6, 7)));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    public void A_sprite_sheet_shows_each_frame_once_and_starts_over(int side)
    {
        MeshRenderer sheet = new SceneObject("Sheet").Add<MeshRenderer>(quad => quad.SharedMaterial = new Material(ShaderLibrary.Lit));
        sheet.Object.Add<UV>(player =>
        {
            player.countX = side;
            player.countY = side;
            player.scrollSpeed = 1000;
        }).ReStart();
        List<int> cells = [];
        // One round more than there are cells, to see the sheet start over. Frames runs after the
        // body, so the first reading is the state right after ReStart, which must already be cell
        // 0.
        for (int i = 0; i <= side * side; i++, Frames())
        {
            Vector4 window = Vector4.Round(sheet.Material!.GetVector("_MainTex_ST") * side);
            // Z is the column and W the row counted from the bottom, so the row is turned round to
            // number cells from the top left. With a side of 3, column 1 in the top row (W = 2)
            // gives 1 + 0 * 3 = 1, and column 0 in the middle row (W = 1) gives 3. Rounding
            // removes the error that thirds leave behind.
            cells.Add((int)(window.Z + (side - 1 - window.W) * side));
        }

        Assert.Equal([.. Enumerable.Range(0, side * side), 0], cells);
    }

    [Fact]
    public void A_trail_that_is_switched_off_during_its_reset_keeps_its_length()
    {
        TrailRenderer trail = new SceneObject("Trail").Add<TrailRenderer>(made => made.Seconds = 2);
        trail.Object.Add<TrailRendererHelper>();
        // The helper holds the length at 0 while it resets. Switched off and on in the middle of
        // that, it must still remember the 2 and not take the passing 0 for the trail's own
        // length.
        trail.Object.SetActive(false);
        trail.Object.SetActive(true);
        Assert.Equal(0, trail.Seconds);

        Frames(2);
        Assert.Equal(2, trail.Seconds);
    }

    [Fact]
    public void A_flip_book_ends_once_on_its_last_picture_and_a_parked_model_gets_its_pose_back()
    {
        var model = new SceneObject("Model");
        var bone = new SceneObject("Bone", model) { LocalPosition = Vector3.UnitY };
        // The bone already has its pose when the recorder is added. Switching the model off later
        // brings that pose back.
        model.Add<RecordModelInfo>();
        Picture picture = bone.Add<Picture>();
        AnimationFrame book = bone.Add<AnimationFrame>(made =>
        {
            made.textures = [Texture.White, Texture.Missing];
            made.AutoPlay = true;
        });
        int ends = 0;
        book.SetEndEvent(() => ends++);
        Seconds(1);
        // With only two pictures the book is through well within the second, and it must neither
        // end twice nor turn back to the first picture.
        Assert.Equal((1, Texture.Missing), (ends, picture.Image));

        bone.LocalPosition = Vector3.Zero;
        model.SetActive(false);
        Assert.Equal(Vector3.UnitY, bone.LocalPosition);
    }

    /// <summary>
    /// Builds a character and waits for its main model. The job is set before the model is asked
    /// for, because the bind points found on the model depend on it.
    /// </summary>
    private static AnimalObject Person(int job, int modelID)
    {
        AnimalObject owner = new SceneObject("Owner").Add<AnimalObject>();
        owner.Job = job;
        owner.SetModelID(modelID);
        RunUntil(() => owner.MainModel is not null);
        return owner;
    }
}
