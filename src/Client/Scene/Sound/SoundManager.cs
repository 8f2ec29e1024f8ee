namespace Kel;

/// <summary>
/// Plays the one music track, flat sounds at the listener, and the sounds of objects at their places.
/// </summary>
public sealed partial class SoundManager : MonoSingleton<SoundManager>
{
    private const float MusicFadeSeconds = 1.5f;
    private const int ShortestName = 2;

    /// <summary>A story that leads to and fro between maps doesn't begin their tunes anew each time.</summary>
    private const double TuneRememberedSeconds = 300;

    // Whatever belongs to the player's own fight is heard in full.
    private const float FullLevelWithin = 12;
    private const float SilentBeyond = 30;

    private readonly HashSet<SoundSource> soundSources = [];

    /// <summary>How far each track was, and when, as it was left.</summary>
    private readonly Dictionary<string, (float Position, double Left)> _leftOff = [];

    /// <summary>PERF: a fight is full of the same few sounds, and to ask for each anew would make garbage.</summary>
    private readonly Dictionary<string, AudioClip> _heard = [];

    private float soundVolume = 1;
    private float musicVolume = 1;
    private string lastMusic = "";
    private int musicRequest;
    private SoundSource musicPlayer => field ??= Object.GetOrAdd<SoundSource>();
    private AudioListener? mListener;

    /// <summary>Reads as 0 while the player has switched sounds off.</summary>
    public float SoundVolume
    {
        get => LocalSetting.SysSetting.CloseMusic ? 0 : soundVolume;
        set
        {
            soundVolume = value;
            foreach (SoundSource source in soundSources)
            {
                if (source != musicPlayer) source.SetVolume(SoundVolume);
            }
        }
    }

    public float MusicVolume
    {
        get => musicVolume;
        set
        {
            musicVolume = value;
            musicPlayer.SetVolume(value);
        }
    }

    /// <summary>The track that is playing; empty after a stop.</summary>
    public string LastMusic => lastMusic;

    public override bool Init()
    {
        musicPlayer.FadeSeconds = MusicFadeSeconds;
        return base.Init();
    }

    public override void OnEnable() => Scenes.Loaded += Ambience.Furnish;

    public override void OnDisable() => Scenes.Loaded -= Ambience.Furnish;

    /// <summary>Fades over to the track, unless it is the one that plays.</summary>
    public void PlayMusic(string? name, bool loop = true)
    {
        if (!IsSoundName(name)) return;

        // Of several tracks on their way only the last one is still wanted.
        int request = ++musicRequest;
        if (name == lastMusic) return;

        AssetLoader.DestroyBundle(lastMusic);
        GetListener();
        Load(name, clip =>
        {
            if (request != musicRequest) return;

            RememberPosition();
            musicPlayer.SetVolume(musicVolume);
            musicPlayer.Play(clip, loop, PositionIn(name));
            lastMusic = name;
        });
    }

    public void StopMusic()
    {
        RememberPosition();
        AssetLoader.DestroyBundle(lastMusic);
        musicPlayer.Stop();
        lastMusic = "";
        musicRequest++;
    }

    /// <summary>Flat sounds that have begun play to their end.</summary>
    public void StopAllSound()
    {
        StopMusic();
        foreach (SoundSource source in soundSources) source.Stop();
    }

    public void Play2DSound(string? name) => LoadAndPlay(name, null, isMusic: false, loop: true);

    /// <summary>A flat sound of something in the world: the farther away that is, the quieter.</summary>
    public void Play2DSound(string? name, Vector3 origin)
    {
        float distance = GetListener() is { } ears ? Vector3.Distance(ears.Object.Position, origin) : 0;
        float loudness = 1 - Maths.InverseLerp(FullLevelWithin, SilentBeyond, distance);
        if (loudness > 0 && IsSoundName(name)) Load(name, clip => PlaySound(clip, loudness));
    }

    public void Stop2DSound()
    {
        if (IsListenerActive(mListener)) mListener!.Object.GetOrAdd<AudioSource>().Stop();
    }

    public void Play3DSound(string? name, SoundSource source, bool isMusic = false, bool loop = true)
    {
        if (source.TryPlay3DSound(name, loop)) return;

        if (isMusic) LoadAndPlay(name, source, isMusic, loop);
        else if (name is not null && _heard.TryGetValue(name, out AudioClip? clip) && clip.Exists()) Play(clip, source, isMusic, loop);
        else LoadAndKeep(name, source, loop);
    }

    /// <param name="source">None for a flat sound.</param>
    /// <param name="loop">Only music loops.</param>
    public void LoadAndPlay(string? name, SoundSource? source, bool isMusic, bool loop, Action<AudioClip>? onLoaded = null)
    {
        if (!IsSoundName(name)) return;

        Load(name, clip =>
        {
            Play(clip, source, isMusic, loop);
            onLoaded?.Invoke(clip);
        });
    }

    public void PlaySound(AudioClip? clip) => PlaySound(clip, loudness: 1);

    public void RegisterSoundSource(SoundSource source)
    {
        soundSources.Add(source);
        source.SetVolume(SoundVolume);
    }

    public void UnregisterSoundSource(SoundSource source) => soundSources.Remove(source);

    /// <summary>The listener sits on the local player once he is in the world, and until then on the camera.</summary>
    public AudioListener? GetListener()
    {
        SceneObject? ears = Player.MainPlayer.ID > 0 ? Player.MainPlayer.Object : null;
        if (mListener.Exists() && (ears is null || mListener.Object == ears)) return mListener;

        if (ears is not null) Camera.Main?.Get<AudioListener>()?.Enabled = false;
        ears ??= (Camera.Main ?? Stage.FindAll<Camera>().FirstOrDefault())?.Object;
        mListener = ears?.GetOrAdd<AudioListener>();
        mListener?.Enabled = true;
        return mListener;
    }

    /// <summary>Answers for the listener in use, which it looks for first.</summary>
    public bool IsListenerActive(AudioListener? listener) => GetListener() is { IsRunning: true };

    private static bool IsSoundName([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] string? name) =>
        name?.Length >= ShortestName;

    private static void Load(string name, Action<AudioClip> loaded)
    {
        if (ModelManager.Instance.Exists()) ModelManager.Instance.LoadSound(name, loaded);
        else Log.Warning($"LoadAndPlay failed. assetName {name}not found.");
    }

    private static AudioSource IdleSourceOn(SceneObject ears)
    {
        // The player's own voice has its own volume, and is cut short by his next sound.
        AudioSource? voice = ears.Get<SoundSource>()?.Audio;
        foreach (Component component in ears.Components)
        {
            if (component is AudioSource { IsPlaying: false } idle && idle != voice) return idle;
        }

        return ears.Add<AudioSource>();
    }

    private void LoadAndKeep(string? name, SoundSource source, bool loop) =>
        LoadAndPlay(name, source, isMusic: false, loop, clip => _heard[name!] = clip);

    private void RememberPosition()
    {
        if (lastMusic != "") _leftOff[lastMusic] = (musicPlayer.Audio.Position, Time.RealtimeSinceStart);
    }

    private float PositionIn(string track) =>
        _leftOff.TryGetValue(track, out var left) && Time.RealtimeSinceStart - left.Left < TuneRememberedSeconds ? left.Position : 0;

    private void PlaySound(AudioClip? clip, float loudness)
    {
        if (!clip.Exists() || !IsListenerActive(mListener)) return;

        AudioSource source = IdleSourceOn(mListener!.Object);
        source.Pitch = 1;
        source.PlayOneShot(clip, SoundVolume * loudness);
    }

    private void Play(AudioClip clip, SoundSource? source, bool isMusic, bool loop)
    {
        if (source is null) PlaySound(clip);
        if (!source.Exists()) return;

        GetListener();
        source.SetVolume(isMusic ? musicVolume : SoundVolume);
        if (isMusic) source.Play(clip, loop);
        else source.PlayOneShot(clip);
    }
}
