namespace Kel.ContentBuilder.Sounds;

/// <summary>What the notes of an instrument are made of.</summary>
internal sealed record Timbre
{
    /// <summary>Seconds in which a note swells; a longer one than the note makes it swell to its middle.</summary>
    public float Attack { get; init; } = 0.002f;

    /// <summary>Seconds by which a note outlasts its length.</summary>
    public float Release { get; init; } = 0.05f;

    /// <summary>The share of the pitch by which it sways, once the note stands.</summary>
    public float Vibrato { get; init; }

    /// <summary>How much a held note grows to its middle and wanes again, from 0 to 1.</summary>
    public float Bloom { get; init; }

    /// <summary>How much brighter it is where it is louder, as are all that are blown or bowed.</summary>
    public float Brilliance { get; init; }

    /// <summary>Seconds in which it slides from the note before into this one.</summary>
    public float Slide { get; init; }

    /// <summary>The share of the pitch by which a skin is higher just after the blow.</summary>
    public float Drop { get; init; }

    /// <summary>How fast a tone of 1000 Hz dies away by itself; higher ones go faster.</summary>
    public float Damping { get; init; }

    /// <summary>Makes all instruments equally loud.</summary>
    public float Gain { get; init; } = 1;

    /// <summary>The share of the pitch by which it jitters, as in an angry throat.</summary>
    public float Roughness { get; init; }

    public Overtone[] Overtones { get; init; } = [];

    public Band[] Noises { get; init; } = [];

    /// <summary>Which frequencies the instrument's body carries; none for all alike.</summary>
    public Body? Body { get; init; }

    /// <summary>Each note has a vowel of its own.</summary>
    public bool Speaks { get; init; }
}

/// <summary>One of the tones within a note.</summary>
/// <param name="Fading">By the end of the note it has fallen to e to the minus this.</param>
/// <param name="Decay">The same for each second, however long the note.</param>
internal readonly record struct Overtone(float Ratio, float Gain, float Fading, float Decay = 0);

/// <summary>Noise round a frequency.</summary>
/// <param name="Ratio">Of that frequency to the note's; 0 for a fixed one.</param>
/// <param name="Damping">From 0.1, almost a tone, to 2, very wide.</param>
internal readonly record struct Band(float Gain, float Ratio, float Fading, float Damping = 0.8f, float Hertz = 0);

/// <param name="Width">In octaves, to where half of the gain is left.</param>
internal readonly record struct Resonance(float Hertz, float Gain, float Width);

/// <summary>An instrument's body or a mouth, which carries some frequencies better than others.</summary>
internal sealed class Body
{
    private const float Step = 25;
    private const float Least = 0.05f;

    private readonly float[] _gains;

    public Body(params Resonance[] peaks)
    {
        _gains = new float[(int)(Instruments.HighestTone / Step) + 2];
        for (int i = 0; i < _gains.Length; i++)
        {
            _gains[i] = Least;
            foreach (Resonance peak in peaks)
            {
                float octaves = MathF.Log2((i + 0.5f) * Step / peak.Hertz) / peak.Width;
                _gains[i] += peak.Gain / (1 + octaves * octaves);
            }
        }
    }

    public float GainAt(float hertz)
    {
        float place = hertz / Step;
        int index = (int)place;
        return _gains[index] + (_gains[index + 1] - _gains[index]) * (place - index);
    }
}
