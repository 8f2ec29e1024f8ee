namespace Kel.Engine;

/// <summary>
/// Plays its own clip and any number of one-shots, in real time, until it is switched off. Without a
/// device only the clocks run.
/// </summary>
public sealed class AudioSource : Component
{
    // How much of a sound from straight left or right the other ear loses.
    private const float Separation = 0.6f;

    private static readonly List<AudioSource> Sounding = [];
    private static readonly Random Tuner = new(1);

    // PERF: with room from the start, so that the first sound makes no garbage.
    private readonly List<Playing> _playing = new(capacity: 4);

    static AudioSource() => FrameLoop.Add(FramePhase.Sound, StepAll);

    public AudioClip? Clip { get; set; }

    /// <summary>Read by <see cref="Play"/>.</summary>
    public bool Loop { get; set; }

    public float Volume { get; set => field = Maths.Clamp01(value); } = 1;

    public float Pitch { get; set => field = Math.Clamp(value, 0.1f, 4); } = 1;

    /// <summary>
    /// The share by which the pitch of a one-shot may differ each time, so that one doesn't hear how often it returns.
    /// </summary>
    public float PitchSpread { get; set; }

    /// <summary>0 is heard alike everywhere, 1 comes from its object's place.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Up to here a 3D sound is at its full level, and from here it falls evenly.</summary>
    public float MinDistance { get; set; } = 5;

    /// <summary>Here a 3D sound has fallen silent.</summary>
    public float MaxDistance { get; set; } = 15;

    /// <summary>How long its own clip takes to swell, and to die away after a stop: for music.</summary>
    public float FadeSeconds { get; set; }

    /// <summary>The source plays its own clip or a one-shot.</summary>
    public bool IsPlaying => _playing.Count > 0;

    /// <summary>How far its own clip is. In a loop it only grows, and can be given back to <see cref="Play"/>.</summary>
    public float Position { get; private set; }

    /// <summary>Starts its own clip.</summary>
    /// <param name="from">The second with which it begins.</param>
    public void Play(float from = 0)
    {
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            if (!_playing[i].IsOneShot) End(i);
        }

        Position = from;
        Begin(Clip, 1, isOneShot: false);
    }

    /// <summary>Plays a clip once, beside whatever is playing.</summary>
    public void PlayOneShot(AudioClip? clip, float volume = 1) => Begin(clip, volume, isOneShot: true);

    public void Stop()
    {
        while (IsPlaying) End(0);
    }

    public override void OnDisable() => Stop();

    private static void StepAll()
    {
        for (int i = Sounding.Count - 1; i >= 0; i--) Sounding[i].Step();
    }

    private void Begin(AudioClip? clip, float volume, bool isOneShot)
    {
        if (!clip.Exists() || !IsRunning) return;

        bool loops = Loop && !isOneShot;
        Vector2 gain = Gain() * volume;
        bool audible = !isOneShot || gain != default;
        Voice? voice = audible
            ? Mixer.Current?.Start(
                clip.Recording, loops, isOneShot ? 0 : FadeSeconds, Math.Max(gain.X, gain.Y), isOneShot ? 0 : Position)
            : null;
        if (!IsPlaying) Sounding.Add(this);
        float tune = isOneShot ? 1 + PitchSpread * (2 * Tuner.NextSingle() - 1) : 1;
        _playing.Add(new Playing(voice, volume, tune, isOneShot, loops ? float.PositiveInfinity : clip.Length - (isOneShot ? 0 : Position)));
    }

    private void End(int index, bool release = true)
    {
        if (release) _playing[index].Voice?.Released = true;
        _playing.RemoveAt(index);
        if (!IsPlaying) Sounding.Remove(this);
    }

    private void Step()
    {
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            Playing playing = _playing[i];
            if (playing.Voice is not null)
                Mixer.Current?.Steer(playing.Voice, Gain() * playing.Volume, Pitch * playing.Tune);
            float passed = Time.UnscaledDeltaTime * Pitch * playing.Tune;
            if (!playing.IsOneShot) Position += passed;
            _playing[i] = playing with { SecondsLeft = playing.SecondsLeft - passed };

            // The device runs a little behind the clock, and finishes the voice by itself.
            if (_playing[i].SecondsLeft <= 0) End(i, release: false);
        }
    }

    private Vector2 Gain()
    {
        if (SpatialBlend <= 0) return new Vector2(Volume);
        if (AudioListener.Current is not { } listener) return new Vector2(Volume * (1 - SpatialBlend));

        // Left and right are those of the screen, whichever way the listener's body is turned.
        Vector3 offset = Object.Position - listener.Object.Position;
        float side =
            Vector3.Dot(offset, (Camera.Main?.Object ?? listener.Object).Right) / Math.Max(offset.Length(), Math.Max(MinDistance, 1));
        Vector2 ears = Vector2.One - Vector2.Max(new Vector2(side, -side), default) * Separation;
        return Vector2.Lerp(Vector2.One, ears * (1 - Maths.InverseLerp(MinDistance, MaxDistance, offset.Length())), SpatialBlend) * Volume;
    }

    private readonly record struct Playing(Voice? Voice, float Volume, float Tune, bool IsOneShot, float SecondsLeft);
}
