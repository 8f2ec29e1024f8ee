namespace Kel.Engine;

/// <summary>Sums the voices for a device that asks from its own thread, so that a slow frame is never heard.</summary>
internal sealed class Mixer
{
    public const int Rate = 48000;

    private const int MostVoices = 48;

    /// <summary>Like sounds that begin within this many seconds are heard as one.</summary>
    private const float Together = 0.05f;

    private readonly List<Voice> _voices = [];
    private readonly Lock _lock = new();

    /// <summary>None without a device: sources then only keep their time.</summary>
    public static Mixer? Current { get; set; }

    /// <summary>
    /// None when a crowd is already making more noise than anybody could tell apart, or when the same sound has just
    /// begun: ten equal waves add up to a bang. Loops always get through.
    /// </summary>
    /// <param name="loudness">The louder of the two ears' gains.</param>
    public Voice? Start(Recording recording, bool loops, float fadeSeconds, float loudness, float from = 0)
    {
        _ = recording.Samples;
        lock (_lock)
        {
            if (!loops && (_voices.Count >= MostVoices || HasJustBegun(recording, loudness))) return null;

            _voices.Add(new Voice(recording, loops, fadeSeconds, loudness, from));
            return _voices[^1];
        }
    }

    public void Steer(Voice voice, Vector2 gain, float pitch)
    {
        lock (_lock)
        {
            voice.Gain = gain;
            voice.Pitch = pitch;
        }
    }

    public void Mix(Span<Vector2> output)
    {
        output.Clear();
        lock (_lock)
        {
            for (int i = _voices.Count - 1; i >= 0; i--)
            {
                if (!_voices[i].MixInto(output)) _voices.RemoveAt(i);
            }
        }

        foreach (ref Vector2 frame in output) frame = new Vector2(Limit(frame.X), Limit(frame.Y));
    }

    private bool HasJustBegun(Recording recording, float loudness)
    {
        foreach (Voice voice in _voices)
        {
            if (voice.Recording != recording || voice.Released || voice.FirstLoudness < loudness) continue;
            if (voice.SecondsPlayed < Together) return true;
        }

        return false;
    }

    // Many loud voices are rounded off instead of clipped.
    private static float Limit(float sample)
    {
        const float Knee = 0.7f;
        float over = MathF.Abs(sample) - Knee;
        return over <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee)), sample);
    }
}
