/*
 * Checks which sounds are heard, through which source and for how long, by playing them through
 * SoundManager and stepping the client. The constructor puts the main camera in place before the
 * client starts. Music plays on the manager's own AudioSource, while flat sounds use sources below
 * the camera until the main player has entered the world. Two tests play nothing and check that
 * clips named by the data tables can be loaded.
 */
namespace Kel.Tests;

public sealed class SoundTests : ClientTest
{
    private readonly SceneObject _camera;

    public SoundTests()
    {
        _camera = new SceneObject("Camera") { Tag = Camera.MainTag };
        _camera.Add<Camera>();
        StartClient();
    }

    private static SoundManager Sounds => SoundManager.Instance;

    private static AudioSource Music => Sounds.Get<AudioSource>()!;

    [Fact]
    public void The_track_asked_for_last_plays_and_is_not_restarted()
    {
        Sounds.PlayMusic("theme1");
        RunUntil(() => Music.IsPlaying);
        Sounds.StopAllSound();

        // The second is in its pool already, and so arrives first.
        Sounds.PlayMusic("bgm_town");
        Sounds.PlayMusic("theme1");
        Seconds(1);
        // The clip for bgm_town comes in after theme1 but was asked for earlier, so it must not
        // take over.
        AudioClip playing = Music.Clip!;
        Assert.Equal(("theme1", true, true), (playing.Name, Music.Loop, Music.FadeSeconds > 0));

        // Here theme1 is playing already. Asking for it again must cancel the change to bgm_ferry
        // and leave the running clip alone.
        Sounds.PlayMusic("bgm_ferry");
        Sounds.PlayMusic("theme1");
        Seconds(1);
        Assert.Same(playing, Music.Clip);

        // The track is still on its way when the music is stopped, and must not start once it
        // arrives.
        Sounds.PlayMusic("bgm_heath");
        Sounds.StopMusic();
        Seconds(1);
        Assert.False(Music.IsPlaying);
    }

    [Fact]
    public void A_track_that_returns_soon_goes_on_where_it_was_left()
    {
        Sounds.PlayMusic("bgm_heath");
        Seconds(20);
        // Three seconds into a fresh track the position is about 3, below 15. The heath track was
        // left near 20, so it passes 15 only if it goes on from there.
        foreach ((string track, bool goesOn) in new[] { ("bgm_town", false), ("bgm_heath", true) })
        {
            Sounds.StopAllSound();
            Sounds.PlayMusic(track);
            Seconds(3);
            Assert.Equal(goesOn, Music.Position > 15);
        }
    }

    [Fact]
    public void Flat_sounds_share_the_listeners_idle_sources_and_follow_the_player_into_the_world()
    {
        for (int round = 0; round < 2; round++)
        {
            // Two blasts at once need two sources, while the name x adds none and logs no fault.
            // In the second round the first two sources are idle again, and the count must stay at
            // two.
            foreach (string name in new[] { "snd_blast", "snd_blast", "x" }) Sounds.Play2DSound(name);
            Seconds(0.2f);
            Assert.Equal([true, true], _camera.GetAllBelow<AudioSource>().Select(source => source.IsPlaying));
            Seconds(5);
        }

        // From here on the main player counts as being in the world, and the listener is expected
        // on its object instead of the camera.
        Player.MainPlayer.ID = 7;
        Sounds.Play2DSound("snd_blast");
        Seconds(0.2f);
        Assert.Same(Player.MainPlayer.Object, AudioListener.Current!.Object);
        Assert.Empty(Logged.Faults);
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(40, false)]
    public void What_happens_in_the_world_is_heard_flat_and_only_from_near_by(float distance, bool isHeard)
    {
        Sounds.Play2DSound("snd_blast", _camera.Position + Vector3.UnitX * distance);
        Seconds(0.2f);
        // The sound is looked for on the listener's own sources, not at the place it came from;
        // distance only decides whether it plays at all.
        Assert.Equal(isHeard, _camera.GetAllBelow<AudioSource>().Any(source => source.IsPlaying));
    }

    /// <summary>
    /// Other kinds of monster are left out, so their rows may name no clip.
    /// </summary>
    [Fact]
    public void Every_monster_is_heard_when_it_is_struck_and_when_it_falls() =>
        Assert.All(MonsterTemplateData.Rows.Where(row => (MonsterType)row.q_type is MonsterType.MONSTER or MonsterType.BOSS), row =>
        {
            Assert.NotNull(Assets.Load<AudioClip>(row.q_underfire_soundid));
            Assert.NotNull(Assets.Load<AudioClip>(row.q_die_soundid));
        });

    [Fact]
    public void Every_mount_and_every_ground_has_its_steps()
    {
        Assert.All(MountTemplateData.Rows, row => Assert.NotNull(Assets.Load<AudioClip>($"snd_{row.q_ID}_step")));
        Assert.All(
            Footsteps.Sounds.SelectMany(sounds => sounds), sound => Assert.NotNull(Assets.Load<AudioClip>(sound)));
    }

    [Fact]
    public void A_source_keeps_its_interval_and_switching_sounds_off_spares_the_music()
    {
        // The source's interval of 5 must win over the 1 given with the sound itself.
        SoundSource npc = new SceneObject("Npc").Add<SoundSource>(source => source.interval = 5);
        npc.randomSounds = [new SoundProperty { name = "snd_hit", is3D = true, interval = 1 }];
        RunUntil(() => npc.IsPlaying, seconds: 1);
        // The first sound is waited out, because the interval is counted from its end and not from
        // its start.
        RunUntil(() => !npc.IsPlaying);
        double silentSince = Time.RealtimeSinceStart;
        RunUntil(() => npc.IsPlaying);
        Assert.InRange(Time.RealtimeSinceStart - silentSince, 4.9, 5.2);

        // Despite its name, this setting silences the other sources. The music keeps its volume
        // and still follows Sounds.Volume.
        LocalSetting.SysSetting.CloseMusic = true;
        Sounds.Volume = 0.5f;
        Assert.Equal((0, 0.5f), (npc.Get<AudioSource>()!.Volume, Music.Volume));

        // Changed while sounds are off, the volume must take effect as soon as they are switched
        // on again.
        LocalSetting.SysSetting.Volume = 0.25f;
        LocalSetting.SysSetting.CloseMusic = false;
        Assert.Equal(0.25f, npc.Get<AudioSource>()!.Volume);
    }
}
