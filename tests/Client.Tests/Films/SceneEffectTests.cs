/*
 * Checks effects that live in the scene: breaking objects, particles confined to a panel and a
 * sprite that follows a shoulder. Each test builds small objects, lets some time or frames pass
 * and reads positions, materials or existence. Where a panel is involved, two clones of one effect
 * are compared, so that a change made to shared material would show up on the clone that should
 * stay untouched.
 */
namespace Kel.Tests;

public sealed class SceneEffectTests : ClientTest
{
    public SceneEffectTests() => StartClient();

    [Fact]
    public void A_mesh_bursts_into_all_its_triangles_where_it_stands()
    {
        var place = new Vector3(5, 0, 3);
        // The jar gets its place and turn only from its parent, so chunks laid out by its local
        // position would end up near the origin, not at the shelf.
        var jar = new SceneObject("Jar", new SceneObject("Shelf") { Position = place, Rotation = Rotations.Yaw(90) });
        MeshRenderer whole = jar.Add<MeshRenderer>(renderer => renderer.Mesh = Shapes.Cube);
        FracController breaker = jar.Add<FracController>();
        breaker.Explode(place);
        breaker.SetFracturedObject();
        Seconds(0.5f);
        List<SceneObject> chunks = breaker.listGameObjects;
        // The count is checked as well, because TrueForAll also passes on an empty list.
        Assert.True(!whole.Enabled && chunks.Count > 1 && chunks.TrueForAll(chunk => Vector3.Distance(chunk.Position, place) < 1));
        // Equal sums of indices mean that no triangle was lost or doubled in the split.
        Assert.Equal(Shapes.Cube.Indices.Length, chunks.Sum(chunk => chunk.Get<MeshRenderer>()!.Mesh!.Indices.Length));

        breaker.Explode(place);
        // After the second Explode the chunks must still exist at 1.9 seconds, on average more
        // than 1 away, and be gone at 3.1.
        Seconds(1.9f);
        Assert.True(chunks.TrueForAll(chunk => chunk.Exists()) && chunks.Average(chunk => chunk.Position.DistanceXZ(place)) > 1);
        Seconds(1.2f);
        Assert.DoesNotContain(chunks, chunk => chunk.Exists());
    }

    [Fact]
    public void A_jar_is_swapped_for_its_shards_which_go_soon()
    {
        FracController breaker = new SceneObject("Stand").Add<FracController>(added =>
        {
            added.TYPE = FracController.ByEffect;
            added.SouceObj = new SceneObject("Jar");
        });
        breaker.Explode(default);
        RunUntil(() => breaker.ExpEffect.Exists());
        // The jar is only switched off, not destroyed, whereas the shards are destroyed within the
        // next 0.7 seconds.
        Assert.False(breaker.SouceObj!.ActiveSelf);
        Seconds(0.7f);
        Assert.False(breaker.ExpEffect.Exists());
    }

    [Fact]
    public void Queue_bounds_and_pause_reach_only_the_effect_that_carries_them()
    {
        var holder = new SceneObject("Panel", UIManager.Instance.GetUIRoot()) { LocalPosition = new Vector3(100, 0, 0) };
        holder.Add<ClipPanel>(panel => panel.BaseRegion = new Vector4(0, 0, 400, 300));
        SceneObject template = Assets.Load<SceneObject>("fx_6001")!;
        ParticleEmitter own = template.Clone(holder).GetBelow<ParticleEmitter>()!;
        // Cloned outside the panel from the same template, to show that nothing done to the first
        // clone reaches it.
        ParticleEmitter other = template.Clone().GetBelow<ParticleEmitter>()!;
        holder.Add<ParticleClip>(clip => clip.minXOff = 10);
        holder.Add<UIEffect>();
        holder.Add<PauseParticleSystem>(pause => pause.PauseDelay = 0.2f);
        Seconds(1.6f);

        // The region is 400 by 300 around x = 100, so its left edge is 100 - 200 = -100, and the
        // offset of 10 makes that -90. Its top edge is 150.
        Assert.Equal(
            (3300, -90f, 150f, true),
            (own.SharedMaterial!.RenderQueue, own.SharedMaterial.GetFloat("_MinX"), own.SharedMaterial.GetFloat("_MaxY"), own.IsPaused));
        Assert.False(other.SharedMaterial!.RenderQueue == 3300 || other.IsPaused);
    }

    [Fact]
    public void A_sprite_catches_up_turns_about_and_hovers()
    {
        var shoulder = new SceneObject("Shoulder");
        FlySprite sprite = new SceneObject("Sprite").Add<FlySprite>();
        sprite.Init(Player.MainPlayer, shoulder, id: 1);
        // Shoulder and player move only after Init, so the sprite starts out of place and facing
        // the old way.
        shoulder.Position = new Vector3(10, 0, 0);
        Player.MainPlayer.Object.Rotation = Rotations.Yaw(180);
        Frames(2);
        // After two frames it must still be on its way, which rules out a jump straight to the
        // goal.
        Assert.True(sprite.Object.Position.X < 1 && sprite.Object.Forward.Z > 0);

        Seconds(4);
        // A forward Z below -0.99 means turned to within about eight degrees of the player's new
        // direction.
        Assert.True(Vector3.Distance(sprite.Object.Position, shoulder.Position) < 1 && sprite.Object.Forward.Z < -0.99f);
    }

    [Fact]
    public void A_clipper_cuts_only_its_own_effect_and_only_while_it_is_on()
    {
        var holder = new SceneObject("Panel", UIManager.Instance.GetUIRoot()) { LocalPosition = new Vector3(100, 0, 0) };
        holder.Add<ClipPanel>(panel =>
        {
            panel.Clip = Clipping.Soft;
            panel.BaseRegion = new Vector4(0, 0, 400, 300);
        });
        SceneObject template = Assets.Load<SceneObject>("fx_6001")!;
        SceneObject cut = template.Clone();
        SceneObject other = template.Clone();
        ParticleSystemClipper clipper = holder.Add<ParticleSystemClipper>();

        // The effect is not a child of the panel; it is cut only because it is handed over here.
        clipper.Clip(cut);
        Material material = cut.GetBelow<ParticleEmitter>()!.SharedMaterial!;
        // The area runs left, bottom, right, top: 100 - 200, 0 - 150, 100 + 200 and 0 + 150.
        Assert.Equal(
            (new Vector4(-100, -150, 300, 150), 1f), (material.GetVector("_Area"), material.GetFloat("_IsClip")));
        Assert.NotSame(material, other.GetBelow<ParticleEmitter>()!.SharedMaterial);
        clipper.Enabled = false;
        // Read without letting a frame pass, so switching the clipper off must reset the material
        // at once.
        Assert.Equal(0, material.GetFloat("_IsClip"));
    }
}
