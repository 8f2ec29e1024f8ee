namespace Kel.ContentBuilder.Sounds;

public enum Instrument { Zither, Flute, Fiddle, Pad, Bell, Chime, Gong, Wood, Drum, Tone, Cry, Wind, Burst }

/// <summary>Makes a note's samples: from overtones that each fade at their own pace, and from filtered noise.</summary>
internal static class Instruments
{
    public const int Rate = 44100;

    public static float[] Play(Note note, Random random)
    {
        Timbre timbre = TimbreOf(note.Instrument);
        var samples = new float[(int)((note.Length + timbre.Release) * Rate)];
        float[] turns = Turns(note, timbre.Vibrato, samples.Length);
        foreach (Overtone overtone in timbre.Overtones.Where(overtone => overtone.Ratio * note.Hertz < Rate * 0.35f))
        {
            AddOvertone(samples, turns, overtone, note.Length);
        }

        if (timbre.Breath.Gain > 0) AddNoise(samples, note, timbre.Breath, random);

        float attack = Math.Min(timbre.Attack, note.Length / 2), end = samples.Length / (float)Rate;
        float release = Math.Max(timbre.Release, Math.Min(timbre.Attack, note.Length / 2));
        for (int i = 0; i < samples.Length; i++)
        {
            float time = i / (float)Rate;
            samples[i] *= note.Gain * Ease(time / attack) * Ease((end - time) / release);
        }

        return samples;
    }

    private static Timbre TimbreOf(Instrument instrument) => instrument switch
    {
        // A string plucked near its end: the high overtones die first, and are a little sharp.
        Instrument.Zither => new(0.003f, 0.15f, Vibrato: 0.002f, new(0.25f, 5, 60), [.. Enumerable.Range(1, 12).Select(n =>
            new Overtone(n * (1 + 0.0002f * n * n), MathF.Sin(n * 0.5f) * 1.7f / MathF.Pow(n, 1.5f), 2.4f + n * 1.1f))]),
        Instrument.Flute => new(0.09f, 0.16f, Vibrato: 0.005f, new(0.12f, 2, 0.8f),
            [new(1, 0.8f, 0.3f), new(2, 0.2f, 0.6f), new(3, 0.09f, 0.9f), new(4, 0.02f, 1)]),
        Instrument.Fiddle => new(0.12f, 0.14f, Vibrato: 0.007f, new(0.03f, 5, 0),
            Harmonics(0.2f, 0.5f, 0.34f, 0.2f, 0.15f, 0.07f, 0.04f, 0.02f)),
        Instrument.Pad => new(1.4f, 1.6f, Vibrato: 0, default,
            [new(1, 0.6f, 0), new(1.003f, 0.25f, 0), new(1.996f, 0.16f, 0), new(2.004f, 0.1f, 0), new(3.002f, 0.05f, 0)]),
        Instrument.Bell => new(0.002f, 0.05f, Vibrato: 0, default,
            [new(1, 0.8f, 4.5f), new(1.004f, 0.2f, 4), new(2, 0.25f, 7), new(3.01f, 0.1f, 11), new(4.2f, 0.06f, 18)]),
        Instrument.Chime => new(0.001f, 0.03f, Vibrato: 0, default, [new(1, 0.8f, 5), new(2.76f, 0.3f, 9), new(5.4f, 0.12f, 16)]),
        Instrument.Gong => new(0.012f, 0.2f, Vibrato: 0, new(0.3f, 6, 9),
            [new(1, 0.7f, 3.5f), new(1.012f, 0.3f, 3), new(1.52f, 0.3f, 4.5f), new(2.03f, 0.25f, 5), new(2.71f, 0.16f, 6), new(3.9f, 0.08f, 8)]),
        Instrument.Wood => new(0.001f, 0.01f, Vibrato: 0, new(0.5f, 2.5f, 40), [new(1, 0.9f, 9), new(2.57f, 0.3f, 18)]),
        Instrument.Drum => new(0.002f, 0.03f, Vibrato: 0, new(0.9f, 4, 26),
            [new(1, 1, 6), new(1.59f, 0.35f, 10), new(2.14f, 0.16f, 15)]),
        Instrument.Tone => new(0.01f, 0.04f, Vibrato: 0, default, [new(1, 0.9f, 3), new(2, 0.1f, 5)]),
        Instrument.Cry => new(0.03f, 0.08f, Vibrato: 0.02f, new(0.3f, 4, 1.5f),
            Harmonics(2, 0.4f, 0.34f, 0.4f, 0.26f, 0.14f, 0.06f, 0.03f)),
        Instrument.Wind => new(float.MaxValue, 0, Vibrato: 0, new(2, 1, 0), []),
        _ => new(0.002f, 0.02f, Vibrato: 0, new(2.5f, 1, 6), []),
    };

    private static Overtone[] Harmonics(float fading, params float[] gains) => [.. gains.Select((gain, index) => new Overtone(index + 1, gain, fading))];

    /// <summary>How far the fundamental turns with each sample. A player lets the vibrato in only once the note stands.</summary>
    private static float[] Turns(Note note, float vibrato, int count)
    {
        var turns = new float[count];
        for (int i = 0; i < count; i++)
        {
            float time = i / (float)Rate;
            turns[i] = HertzAt(note, time) / Rate * (1 + vibrato * Ease(time / 0.6f) * MathF.Sin(time * 5.2f * MathF.Tau));
        }

        return turns;
    }

    private static void AddOvertone(float[] samples, float[] turns, Overtone overtone, float length)
    {
        (float phase, float gain, float kept) = (0, overtone.Gain, MathF.Exp(-overtone.Fading / (length * Rate)));
        for (int i = 0; i < samples.Length && MathF.Abs(gain) > 1e-4f; i++, gain *= kept)
        {
            phase += turns[i] * overtone.Ratio;
            phase -= (int)phase;
            samples[i] += gain * MathF.Sin(phase * MathF.Tau);
        }
    }

    /// <summary>Noise through a band that follows the note's pitch.</summary>
    private static void AddNoise(float[] samples, Note note, Band breath, Random random)
    {
        (float low, float band, float gain, float kept) = (0, 0, breath.Gain, MathF.Exp(-breath.Fading / (note.Length * Rate)));
        for (int i = 0; i < samples.Length && gain > 1e-4f; i++, gain *= kept)
        {
            // The filter rings out of control near a sixth of the rate; and a narrow band passes less, which is made up for.
            float width = Math.Min(HertzAt(note, i / (float)Rate) * breath.Ratio / Rate, 0.14f) * MathF.Tau;
            low += width * band;
            band += width * (random.NextSingle() * 2 - 1 - low - 0.8f * band);
            samples[i] += gain * band * 0.25f / MathF.Sqrt(width);
        }
    }

    private static float HertzAt(Note note, float time) =>
        note.Hertz == note.EndHertz ? note.Hertz : note.Hertz * MathF.Pow(note.EndHertz / note.Hertz, Math.Min(time / note.Length, 1));

    private static float Ease(float share) => share >= 1 ? 1 : share * share * (3 - 2 * share);

    /// <param name="Fading">By the end of the note it has fallen to e to the minus this.</param>
    private readonly record struct Overtone(float Ratio, float Gain, float Fading);

    private readonly record struct Band(float Gain, float Ratio, float Fading);

    private sealed record Timbre(float Attack, float Release, float Vibrato, Band Breath, Overtone[] Overtones);
}
