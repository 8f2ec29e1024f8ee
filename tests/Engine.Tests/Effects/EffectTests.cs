/*
 * Checks particle emitters and trails by stepping simulated time and counting what is alive. The
 * first test follows one emitter through delay, emission, pause, end and restart. The second runs
 * loaded effects for 1200 frames and watches draws and allocations, and the third moves an object
 * and lets its trail run out.
 */
namespace Kel.Engine.Tests;

public sealed class EffectTests : EngineTest
{
    [Fact]
    public void An_emitter_waits_emits_outlives_its_round_and_restarts_when_switched_on()
    {
        var effect = new SceneObject("Effect");
        ParticleEmitter emitter = new SceneObject("Sparks", effect).Add<ParticleEmitter>(sparks =>
            sparks.Recipe = new ParticleRecipe { Delay = 0.5f, Duration = 1, Count = 5, Rate = 10, Life = new Spread(2, 2) });

        Seconds(0.4f);
        Assert.Equal((0, true), (emitter.LiveCount, emitter.IsPlaying));
        Seconds(1.5f);
        // At 1.9 s emission has run from 0.5 to 1.5 s: 5 at the start plus 10 a second make 15.
        // The first of them dies at 2.5 s.
        Assert.Equal(15, emitter.LiveCount);

        emitter.IsPaused = true;
        Seconds(5);
        Assert.False(ParticleEmitter.AllStopped(effect));
        emitter.IsPaused = false;
        // The pause does not count, so the emitter's clock now reads 3.5 s, when particles born at
        // 1.5 s have lived their 2 s.
        Seconds(1.6f);
        Assert.True(ParticleEmitter.AllStopped(effect));

        effect.SetActive(false);
        effect.SetActive(true);
        Seconds(0.55f);
        // The delay starts anew. By 0.55 s the burst of 5 and the first particle of the steady
        // rate are out.
        Assert.Equal(6, emitter.LiveCount);
    }

    [Fact]
    public void A_looping_ring_never_flickers_and_many_effects_take_one_draw_and_no_garbage()
    {
        new SceneObject("Camera") { Position = new Vector3(0, 1, -10) }.Add<Camera>();
        Frames();
        int emptyDraws = Renderer.Statistics.Draws;
        ParticleEmitter ring = Assets.Load<SceneObject>("fx_2005")!.Clone().GetBelow<ParticleEmitter>()!;
        SceneObject missile = Assets.Load<SceneObject>("fx_fire_missile")!.Clone();

        long allocated = 0;
        for (int frame = 0; frame < 1200; frame++)
        {
            // Counting starts at frame 900, so whatever is allocated while the effects warm up is
            // left out. The failure message is built only when needed and adds nothing to the
            // count.
            if (frame == 900) allocated = GC.GetAllocatedBytesForCurrentThread();
            missile.Position = new Vector3(MathF.Sin(frame * 0.1f), 1, 0);
            Frames();
            if (ring.LiveCount != 1) Assert.Fail($"{ring.LiveCount} rings in frame {frame}");
        }

        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());
        // Ring and missile together may add a single draw to those of the empty scene.
        Assert.Equal(emptyDraws + 1, Renderer.Statistics.Draws);
    }

    [Fact]
    public void A_trail_follows_its_object_and_fades_when_that_rests()
    {
        TrailRenderer trail = new SceneObject("Sword").Add<TrailRenderer>();
        // Frames runs after each move, so every one of the ten positions gets its frame and leaves
        // a mark.
        for (int i = 0; i < 10; i++, Frames()) trail.Object.Position += Vector3.UnitX;
        Assert.Equal(10, trail.MarkCount);

        Seconds(trail.Seconds);
        Assert.InRange(trail.MarkCount, 0, 1);
    }
}
