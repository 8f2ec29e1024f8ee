/*
 * Plays sounds through a mixer that the tests drive by hand: it moves on as they ask for output,
 * and they judge the last pair of samples they get. The hum that several tests play is one second
 * at a constant level of about 0.5, so that pair reads directly as loudness, left and right. Other
 * tests cover playing without a mixer, the loops of shipped music and damaged files.
 */
namespace Kel.Engine.Tests;

public sealed class SoundTests : EngineTest
{
    private const int Compared = 500;

    private readonly Mixer _mixer = Mixer.Current = new Mixer();

    public override void Dispose()
    {
        Mixer.Current = null;
        base.Dispose();
    }

    [Theory]
    [InlineData(0, 4, 0.5f, 0.5f)]
    [InlineData(10, 0, 0.1f, 0.25f)]
    [InlineData(0, 15, 0, 0)]
    public async Task A_sound_in_the_world_falls_evenly_and_comes_from_its_side(float x, float z, float left, float right)
    {
        new SceneObject("Ear").Add<AudioListener>();
        AudioSource source = new SceneObject("Bell") { Position = new Vector3(x, 0, z) }.Add<AudioSource>(bell => bell.SpatialBlend = 1);
        source.PlayOneShot(await Ready(Hum()));

        // At 4 units ahead the hum's 0.5 arrives whole on both sides, at 10 to the right it is
        // halved there and weaker on the left, and at 15 nothing remains.
        Assert.True(Vector2.Distance(new Vector2(left, right), Listen(0.1f)[^1]) < 0.001f);
    }

    [Fact]
    public async Task Ten_like_sounds_at_once_are_as_loud_as_one()
    {
        AudioSource source = new SceneObject("Bells").Add<AudioSource>(bells => bells.Volume = 0.5f);
        AudioClip hum = await Ready(Hum());
        for (int i = 0; i < 10; i++) source.PlayOneShot(hum);
        Assert.Equal(0.25f, Listen(0.1f)[^1].X, 0.01f);

        // One that follows is heard as well.
        source.PlayOneShot(hum);
        // This quieter copy starts together with the one before it and adds nothing: 0.25 from the
        // ten plus 0.25 makes 0.5, where its own 0.05 would lead to 0.55.
        source.PlayOneShot(hum, 0.2f);
        Assert.Equal(0.5f, Listen(0.1f)[^1].X, 0.01f);
    }

    [Fact]
    public async Task Music_swells_loops_and_dies_away_after_its_clip_is_destroyed()
    {
        AudioSource source = new SceneObject("Music").Add<AudioSource>(music =>
        {
            music.Loop = true;
            music.FadeSeconds = 1;
        });
        source.Clip = await Ready(Hum());
        source.Play();
        // Half of the one-second fade has passed, so the level is half of 0.5.
        Assert.Equal(0.25f, Listen(0.5f)[^1].X, 0.01f);
        Assert.Equal(0.5f, Listen(3)[^1].X, 0.01f);

        source.Stop();
        // Half a second later the fade-out is still under way, so the mixer must go on sounding
        // samples whose clip is gone.
        source.Clip.DestroyNow();
        Assert.Equal(0.25f, Listen(0.5f)[^1].X, 0.01f);
        Assert.Equal(default, Listen(1)[^1]);
    }

    [Fact]
    public void Music_that_has_run_for_a_day_goes_on_as_soon_as_that_stretch_is_unpacked()
    {
        const int Rate = 8000;
        const int Seconds = 10;
        using var isAwaited = new ManualResetEventSlim();
        using var isUnpacked = new ManualResetEventSlim();
        short[] samples = [.. Enumerable.Repeat(short.MaxValue, Seconds * Rate)];
        AudioSource source = new SceneObject("Music").Add<AudioSource>(music => music.Loop = true);
        var recording = new Recording("long", samples.Length, 1, Rate, report =>
        {
            // Two of the ten seconds are handed over, then unpacking blocks. It has to run on
            // another thread than the test, which waits for the signal before it mixes.
            report(samples, 2 * Rate);
            isAwaited.Set();
            isUnpacked.Wait();
            return samples;
        });
        source.Clip = new AudioClip(recording);

        // Second 86401 of a loop of 10 is second 1, within the 2 seconds already reported.
        source.Play(from: 24 * 60 * 60 + 1);
        isAwaited.Wait();
        Assert.NotEqual(default, Listen(0.1f)[^1]);
        isUnpacked.Set();
        // The events are disposed when the test returns, so the unpacking must have left its wait
        // by then.
        SpinWait.SpinUntil(() => recording.Samples.IsCompleted);
    }

    [Fact]
    public void Without_a_device_a_sound_still_takes_its_time()
    {
        Mixer.Current = null;
        AudioSource source = new SceneObject("Bell").Add<AudioSource>();
        source.PlayOneShot(Hum());

        // The hum lasts 1 second: it still plays after 0.9 and has ended after 1.1.
        Seconds(0.9f);
        Assert.True(source.IsPlaying);
        Seconds(0.2f);
        Assert.False(source.IsPlaying);
    }

    [Theory]
    [InlineData("theme1")]
    [InlineData("bgm_ferry")]
    [InlineData("bgm_town")]
    [InlineData("bgm_heath")]
    public async Task Shipped_music_loops_without_a_click(string name)
    {
        Recording music = Assets.Load<AudioClip>(name)!.Recording;
        short[] samples = await music.Samples;
        // Keeps the index below from falling under zero.
        Assert.True(music.LoopStart > Compared);

        // What leads up to the loop's start is what its end sounds like.
        double level = 0, difference = 0;
        for (int back = 1; back <= 2 * Compared; back++)
        {
            // Math.Abs throws for the lowest short, hence the cast; the subtraction below is done
            // in int anyway. Two channels alternate, so 1000 samples are 500 moments.
            level += Math.Abs((int)samples[^back]);
            difference += Math.Abs(samples[^back] - samples[2 * music.LoopStart - back]);
        }

        Assert.InRange(difference / level, 0, 0.25);
    }

    [Theory]
    [InlineData("noise.wav")]
    [InlineData("noise.ogg")]
    public void A_broken_sound_is_none_and_a_line_in_the_log(string entry)
    {
        Assert.Null(
            AssetPackage.FromBytes("noise", PackageFile.Pack([new(entry, [.. "RIFF????WAVEfmt ????"u8])]))!.Load<AudioClip>("noise"));
        Assert.Contains(entry, Assert.Single(Logged.Faults));
    }

    private static AudioClip Hum() =>
        AudioClip.FromSamples("hum", [.. Enumerable.Repeat((short)(short.MaxValue / 2), 8000)], 1, 8000);

    private static async Task<AudioClip> Ready(AudioClip clip)
    {
        await clip.Recording.Samples;
        return clip;
    }

    private Vector2[] Listen(float seconds)
    {
        Frames();
        var output = new Vector2[(int)(seconds * Mixer.Rate)];
        _mixer.Mix(output);
        return output;
    }
}
