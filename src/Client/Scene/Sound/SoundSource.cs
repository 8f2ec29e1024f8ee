namespace Kel;

/// <summary>The voice of an object. With a list of ambient sounds it plays one of them whenever it may.</summary>
public sealed class SoundSource : Component
{
    private const float FullLevelWithin = 5;
    private const float SilentBeyond = 15;
    private const float LongestLoad = 1;
    private const float PitchSpread = 0.05f;

    public bool enablePlayVoice = true;
    public List<SoundProperty>? randomSounds;

    /// <summary>The least number of seconds from the end of one clip to the next.</summary>
    public float interval;

    private SoundProperty? curSoundProperty;
    private AudioSource audioSource = null!; // bound in OnCreate
    private double lastPlayTime = double.NegativeInfinity;

    // A clip needs some frames to arrive. Asked for again meanwhile, it would sound twice.
    private double _awaitedUntil;

    public bool CanPlay => interval <= 0 || lastPlayTime + interval <= Time.RealtimeSinceStart;

    public bool IsPlaying => audioSource.IsPlaying;

    /// <summary>How long a clip given to <see cref="Play"/> takes to swell and to die away.</summary>
    public float FadeSeconds
    {
        get => audioSource.FadeSeconds;
        set => audioSource.FadeSeconds = value;
    }

    internal AudioSource Audio => audioSource;

    public override void OnCreate()
    {
        // The sources on the listener's object play the flat sounds.
        audioSource = Get<AudioListener>() is null ? Object.GetOrAdd<AudioSource>() : Object.Add<AudioSource>();
        audioSource.MinDistance = FullLevelWithin;
        audioSource.MaxDistance = SilentBeyond;
        audioSource.PitchSpread = PitchSpread;
        if (SoundManager.Instance.Exists()) SoundManager.Instance.RegisterSoundSource(this);
    }

    public override void OnDestroy()
    {
        Stop();
        if (SoundManager.Instance.Exists()) SoundManager.Instance.UnregisterSoundSource(this);
    }

    public override void Update()
    {
        if (randomSounds is not { Count: > 0 } || IsPlaying) return;

        float now = (float)Time.RealtimeSinceStart;
        if (now < _awaitedUntil) return;

        if (curSoundProperty is null || curSoundProperty.startTime < now)
        {
            curSoundProperty = Helper.Random(randomSounds)!;
            curSoundProperty.startTime = now + curSoundProperty.interval;
        }

        if (curSoundProperty.startTime <= now) return;

        if (curSoundProperty.is3D) PlayAmbient(curSoundProperty, now);
        else Play2DSound(curSoundProperty.name);
        curSoundProperty.startTime = 0;
    }

    public void Play3DSound(string? name, bool isMusic = false)
    {
        if (CanPlay) SoundManager.Instance.Play3DSound(name, this, isMusic, loop: true);
    }

    /// <summary>The sound is heard through the listener, and leaves this source idle.</summary>
    public void Play2DSound(string? name)
    {
        if (!CanPlay) return;

        Stop();
        if (!TryPlay2DSound(name)) SoundManager.Instance.Play2DSound(name);
    }

    /// <returns>Whether nothing is left to do; otherwise the source is ready for the clip.</returns>
    public bool TryPlay3DSound(string? name, bool loop) => !Prepare(spatialBlend: 1);

    /// <inheritdoc cref="TryPlay3DSound"/>
    public bool TryPlay2DSound(string? name) => !Prepare(spatialBlend: 0);

    /// <param name="from">The second of the clip with which it begins.</param>
    public void Play(AudioClip clip, bool loop, float from = 0)
    {
        if (!Begin(clip)) return;

        audioSource.Clip = clip;
        audioSource.Loop = loop;
        audioSource.Play(from);
    }

    public void PlayOneShot(AudioClip clip)
    {
        if (Begin(clip)) audioSource.PlayOneShot(clip);
    }

    /// <summary>Ends and destroys a clip that was given to <see cref="Play"/>; one-shots alone play on.</summary>
    public void Stop()
    {
        if (audioSource.Clip is not { } clip) return;

        audioSource.Stop();
        audioSource.Clip = null;
        clip.DestroyNow();
    }

    public void SetVolume(float volume) => audioSource.Volume = volume;

    private void PlayAmbient(SoundProperty sound, float now)
    {
        if (!CanPlay || !enablePlayVoice) return;

        // PERF: asking the pool each time would make garbage.
        if (sound.Clip.Exists())
        {
            if (!TryPlay3DSound(sound.name, loop: false)) PlayOneShot(sound.Clip);
            return;
        }

        _awaitedUntil = now + LongestLoad;
        Play3DSound(sound.name, sound.isMusic);
    }

    private bool Prepare(float spatialBlend)
    {
        if (!enablePlayVoice) return false;

        Stop();
        audioSource.SpatialBlend = spatialBlend;
        return true;
    }

    private bool Begin(AudioClip clip)
    {
        if (!enablePlayVoice) return false;

        Stop();
        _awaitedUntil = 0;
        lastPlayTime = Time.RealtimeSinceStart + clip.Length;
        return true;
    }
}
