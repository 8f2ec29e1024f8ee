namespace Kel.Engine;

/// <summary>Sums the voices for a device that asks from its own thread, so that a slow frame is never heard.</summary>
internal sealed class Mixer
{
    public const int Rate = 48000;

    private const int MostVoices = 48;

    private readonly List<Voice> _voices = [];
    private readonly Lock _lock = new();

    /// <summary>None without a device: sources then only keep their time.</summary>
    public static Mixer? Current { get; set; }

    /// <summary>None when a crowd is already making more noise than anybody could tell apart; loops always get through.</summary>
    public Voice? Start(Recording recording, bool loops, float fadeSeconds)
    {
        _ = recording.Samples;
        lock (_lock)
        {
            if (_voices.Count >= MostVoices && !loops) return null;
            _voices.Add(new Voice(recording, loops, fadeSeconds));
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

    // Many loud voices are rounded off instead of clipped.
    private static float Limit(float sample)
    {
        const float Knee = 0.7f;
        float over = MathF.Abs(sample) - Knee;
        return over <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(over / (1 - Knee)), sample);
    }
}
