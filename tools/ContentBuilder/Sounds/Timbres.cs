namespace Kel.ContentBuilder.Sounds;

public enum Instrument
{
    Zither, Flute, Fiddle, Pad, Bell, Chime, Gong, Wood, Drum, Tone, Cry, Wind, Burst,
    Bubble, Whistle, Talk, Growl, Screech, Plate, Clay,
}

/// <summary>How each instrument sounds.</summary>
internal static class Timbres
{
    private static readonly Dictionary<Instrument, Timbre> All = new()
    {
        // A string plucked near its end: the high overtones die first, and are a little sharp.
        [Instrument.Zither] = new()
        {
            Release = 0.15f,
            Vibrato = 0.002f,
            Noises = [new(0.25f, 5, 60)],
            Overtones = [.. Enumerable.Range(1, 12).Select(n =>
                new Overtone(n * (1 + 0.0002f * n * n), MathF.Sin(n * 0.5f) * 1.7f / MathF.Pow(n, 1.5f), 2.4f + n * 1.1f))],
        },
        [Instrument.Flute] = new()
        {
            Attack = 0.09f,
            Release = 0.16f,
            Vibrato = 0.005f,
            Noises = [new(0.12f, 2, 0.8f)],
            Overtones = [new(1, 0.8f, 0.3f), new(2, 0.2f, 0.6f), new(3, 0.09f, 0.9f), new(4, 0.02f, 1)],
        },
        [Instrument.Fiddle] = new()
        {
            Attack = 0.12f,
            Release = 0.14f,
            Vibrato = 0.007f,
            Noises = [new(0.03f, 5, 0)],
            Overtones = Harmonics(0.2f, 0.5f, 0.34f, 0.2f, 0.15f, 0.07f, 0.04f, 0.02f),
        },
        [Instrument.Pad] = new()
        {
            Attack = 1.4f,
            Release = 1.6f,
            Overtones = [new(1, 0.6f, 0), new(1.003f, 0.25f, 0), new(1.996f, 0.16f, 0), new(2.004f, 0.1f, 0), new(3.002f, 0.05f, 0)],
        },
        [Instrument.Bell] = new()
        {
            Overtones = [new(1, 0.8f, 4.5f), new(1.004f, 0.2f, 4), new(2, 0.25f, 7), new(3.01f, 0.1f, 11), new(4.2f, 0.06f, 18)],
        },
        [Instrument.Chime] = new() { Release = 0.03f, Overtones = [new(1, 0.8f, 5), new(2.76f, 0.3f, 9), new(5.4f, 0.12f, 16)] },
        [Instrument.Gong] = new()
        {
            Attack = 0.012f,
            Release = 0.2f,
            Noises = [new(0.3f, 6, 9)],
            Overtones = [new(1, 0.7f, 3.5f), new(1.012f, 0.3f, 3), new(1.52f, 0.3f, 4.5f), new(2.03f, 0.25f, 5), new(2.71f, 0.16f, 6), new(3.9f, 0.08f, 8)],
        },
        [Instrument.Wood] = new() { Attack = 0.001f, Release = 0.01f, Noises = [new(0.5f, 2.5f, 40)], Overtones = [new(1, 0.9f, 9), new(2.57f, 0.3f, 18)] },
        [Instrument.Drum] = new()
        {
            Release = 0.03f,
            Noises = [new(0.9f, 4, 26)],
            Overtones = [new(1, 1, 6), new(1.59f, 0.35f, 10), new(2.14f, 0.16f, 15)],
        },
        [Instrument.Tone] = new() { Attack = 0.01f, Release = 0.04f, Overtones = [new(1, 0.9f, 3), new(2, 0.1f, 5)] },
        [Instrument.Cry] = new()
        {
            Attack = 0.03f,
            Release = 0.08f,
            Vibrato = 0.02f,
            Noises = [new(0.3f, 4, 1.5f)],
            Overtones = Harmonics(2, 0.4f, 0.34f, 0.4f, 0.26f, 0.14f, 0.06f, 0.03f),
        },
        [Instrument.Wind] = new() { Attack = float.MaxValue, Release = 0, Noises = [new(2, 1, 0)] },
        [Instrument.Burst] = new() { Release = 0.02f, Noises = [new(2.5f, 1, 6)] },

        // Air that was pulled under water rings like a small bell, and higher as it rises.
        [Instrument.Bubble] = new() { Attack = 0.001f, Release = 0.005f, Overtones = [new(1, 1, 5)] },
        [Instrument.Whistle] = new() { Attack = float.MaxValue, Release = 0, Overtones = [new(1, 1, 0), new(2, 0.07f, 0), new(3, 0.02f, 0)] },
        [Instrument.Talk] = new()
        {
            Attack = 0.04f,
            Release = 0.05f,
            Speaks = true,
            Noises = [new(0.12f, 0, 2, 1.5f, 4200)],
            Overtones = [.. Enumerable.Range(1, 24).Select(n => new Overtone(n, 0.7f / n, 0.5f))],
        },
        [Instrument.Growl] = new()
        {
            Attack = 0.035f,
            Release = 0.09f,
            Roughness = 0.09f,
            Noises = [new(0.5f, 0, 1.2f, 1.2f, 900), new(0.16f, 0, 1.5f, 1, 3400)],
            Body = [new(430, 1, 0.6f), new(1050, 0.7f, 0.4f), new(2500, 0.4f, 0.5f)],
            Overtones = [.. Enumerable.Range(1, 36).Select(n => new Overtone(n, 0.8f / MathF.Pow(n, 0.7f), 1))],
        },
        [Instrument.Screech] = new()
        {
            Attack = 0.02f,
            Release = 0.06f,
            Roughness = 0.035f,
            Noises = [new(0.25f, 2.2f, 1, 0.6f)],
            Body = [new(1700, 0.7f, 0.5f), new(3300, 1, 0.5f)],
            Overtones = [.. Enumerable.Range(1, 12).Select(n => new Overtone(n, 0.6f / MathF.Sqrt(n), 1))],
        },

        // Sheet iron, whose tones stand in no simple relation.
        [Instrument.Plate] = new()
        {
            Release = 0.03f,
            Noises = [new(0.5f, 6, 40)],
            Overtones =
            [
                new(1, 0.5f, 4), new(1.47f, 0.4f, 5), new(2.09f, 0.4f, 5.5f), new(2.56f, 0.3f, 6.5f), new(3.39f, 0.3f, 7), new(4.08f, 0.22f, 9),
                new(5.12f, 0.2f, 10), new(6.71f, 0.16f, 12), new(8.93f, 0.12f, 15),
            ],
        },
        [Instrument.Clay] = new()
        {
            Attack = 0.001f,
            Release = 0.01f,
            Noises = [new(0.5f, 4, 30)],
            Overtones = [new(1, 0.8f, 7), new(2.32f, 0.45f, 9), new(3.87f, 0.3f, 12), new(6.15f, 0.16f, 16)],
        },
    };

    public static Timbre Of(Instrument instrument) => All[instrument];

    private static Overtone[] Harmonics(float fading, params float[] gains) => [.. gains.Select((gain, index) => new Overtone(index + 1, gain, fading))];
}
