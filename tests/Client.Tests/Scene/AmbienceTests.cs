/*
 * Checks that the scenes have sounds whose clips load, and that the water of a fountain is carried
 * by two voices that relieve each other. The listener is moved by hand, and time is run forward to
 * see which voice plays.
 */
namespace Kel.Tests;

public sealed class AmbienceTests : ClientTest
{
    private static readonly Vector3 WaterClock = new(128, 0, 128);

    /// <summary>
    /// The list is read from the shipped scenes folder, so a new scene is tested without a change
    /// here.
    /// </summary>
    public static TheoryData<string> Maps =>
        [.. Directory.EnumerateFiles(Path.Combine(PackageFolder.Shipped, "scenes")).Select(file => Path.GetFileNameWithoutExtension(file))];

    [Theory, MemberData(nameof(Maps))]
    public void Every_map_is_heard(string name)
    {
        LoadedScene scene = Scenes.Load(name)!;
        Assert.Contains(scene.Sounds, sound => sound.Gap == 0 && sound.Far == 0);
        Assert.Contains(scene.Sounds, sound => sound.Gap > 0);
        Assert.All(scene.Sounds.SelectMany(sound => sound.Clips).Distinct(), clip => Assert.NotNull(Assets.Load<AudioClip>(clip)));
    }

    [Fact]
    public void Water_never_pauses_near_a_fountain_and_rests_out_of_earshot()
    {
        StartClient();
        Scenes.Load("map600");
        Player.MainPlayer.ID = 7;
        SceneObject ears = SoundManager.Instance.GetListener()!.Object;
        // At 60 units from the fountain both voices must be silent, which the check three seconds
        // later confirms.
        ears.Position = WaterClock + new Vector3(60, 0, 0);
        SoundSource[] voices = [.. Stage.FindAll<Ambience>()
            .Where(ambience => ambience.Sound.Clips[0] == "amb_fountain_1")
            .Select(ambience => ambience.Get<SoundSource>()!)];
        Seconds(3);
        Assert.Equal([false, false], voices.Select(voice => voice.IsPlaying));

        ears.Position = WaterClock;
        Seconds(1);
        // Only one voice starts on arrival; the other has to join later, so that their clips do
        // not end together.
        Assert.Equal([true, false], voices.Select(voice => voice.IsPlaying));

        // Another account's login leaves the scene as it is.
        SoundManager.Instance.Clear();
        // The volume must still reach both voices after Clear, which shows that it has not cut
        // them off.
        SoundManager.Instance.SoundVolume = 0;
        Assert.All(voices, voice => Assert.Equal(0, voice.Audio.Volume));
        SoundManager.Instance.SoundVolume = 1;

        // Each clip dies away at its end, so the other has to be in its middle then.
        Seconds(8);
        // 200 steps of 0.1 seconds watch the voices for 20 seconds; at each step at least one must
        // be playing.
        for (int i = 0; i < 200; i++)
        {
            Seconds(0.1f);
            Assert.Contains(voices, voice => voice.IsPlaying);
        }
    }
}
