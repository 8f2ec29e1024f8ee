/*
 * Holds the recipe of tones and noises from which the notes of each instrument are made. The table
 * is filled once, when the class is first used, and Of then hands out its entries. Instruments
 * whose overtones follow a rule get them from String, Bowed or Harmonics, or from a formula in
 * place; bells, skins, wood and metal list theirs by hand, because their ratios aren't whole
 * numbers. String gives tones that die at a pace per second, however long the note, while Bowed
 * and Harmonics give tones whose fading is stretched over the length of the note.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>
/// Every value needs an entry in the table of Timbres. The compiler doesn't check this: a value
/// without one builds, and fails with a KeyNotFoundException only when Of is first asked for it.
/// The reverse slip is silent, for the table is filled through its indexer, so that an instrument
/// entered twice keeps the later entry and loses the earlier without an error. Add the value here
/// and its timbre there together.
/// </summary>
public enum Instrument
{
    /// <summary>
    /// The numbers follow from the position: Zither is 0 and so the default of an unset field, Lute
    /// is 13 and Bubble is 24. The table looks values up by themselves and doesn't care for their
    /// order, but a value put in the middle renumbers all behind it, which matters wherever the
    /// number rather than the name is kept. One added at the end moves none.
    /// </summary>
    Zither, Flute, Fiddle, Pad, Bell, Chime, Gong, Wood, Drum, Tone, Cry, Wind, Burst,
    Lute, Dulcimer, Xiao, Strings, Cello, Horn, Reeds, Choir, Taiko, Cymbal, Shaker,
    Bubble, Whistle, Talk, Hum, Growl, Screech, Plate, Clay,
}

/// <summary>How each instrument sounds.</summary>
internal static class Timbres
{
    /// <summary>
    /// Mind the order of the bare numbers: an Overtone begins with its ratio and then its gain, a
    /// Band with its gain and then its ratio. So new(0.5f, 0, 60, 1, 5200) is noise of gain 0.5
    /// fixed at 5200 Hz, and new(0.3f, 3, 50) lies at three times the note's pitch. Stiffness and
    /// the place of the blow shape what String returns: the Zither's tenth overtone has the ratio
    /// 10 * sqrt(1.012), about 10.06, and its seventh is almost silent, as sin(0.98 * pi) is about
    /// 0.06. The Dulcimer's second string is 1.0011 times as high, which at 440 Hz beats about once
    /// in two seconds.
    /// </summary>
    private static readonly Dictionary<Instrument, Timbre> All = new()
    {
        // Strings, plucked near their end: high overtones are a little sharp, and die first.
        [Instrument.Zither] = new()
        {
            Gain = 0.95f,
            Release = 0.25f,
            Vibrato = 0.0025f,
            Damping = 1.5f,
            Noises = [new(0.5f, 0, 60, 1, 5200), new(0.3f, 3, 50)],
            Overtones = String(count: 34, struckAt: 0.14f, stiffness: 0.00012f, dullness: 0.95f, decay: 0.7f),
        },
        [Instrument.Lute] = new()
        {
            Gain = 1.38f,
            Release = 0.12f,
            Vibrato = 0.004f,
            Damping = 3.4f,
            Noises = [new(0.6f, 0, 70, 1, 4200), new(0.4f, 3, 50)],
            Overtones = String(count: 30, struckAt: 0.11f, stiffness: 0.00006f, dullness: 0.8f, decay: 1.9f),
        },

        // Struck with bamboo, and with two strings for each note.
        [Instrument.Dulcimer] = new()
        {
            Gain = 0.8f,
            Attack = 0.001f,
            Release = 0.3f,
            Damping = 1.1f,
            Noises = [new(0.8f, 0, 90, 1, 6500)],
            Overtones =
            [
                .. String(count: 26, struckAt: 0.09f, stiffness: 0.00025f, dullness: 1.05f, decay: 1.1f),
                .. String(count: 14, struckAt: 0.09f, stiffness: 0.00025f, dullness: 1.1f, decay: 1f)
                    .Select(tone => tone with { Ratio = tone.Ratio * 1.0011f }),
            ],
        },
        [Instrument.Flute] = new()
        {
            Bloom = 0.3f,
            Brilliance = 0.05f,
            Gain = 0.53f,
            Attack = 0.055f,
            Release = 0.1f,
            Vibrato = 0.006f,
            Slide = 0.05f,
            Body = new(new(900, 0.6f, 1.4f), new(4200, 0.7f, 0.7f), new(7500, 0.35f, 0.5f)),
            Noises = [new(0.1f, 2, 0.3f, 0.5f), new(0.1f, 0, 0.2f, 1.4f, 7600), new(0.5f, 0, 25, 1.2f, 5200)],
            Overtones = Harmonics(0.2f, 1, 0.5f, 0.36f, 0.2f, 0.17f, 0.11f, 0.09f, 0.06f, 0.05f, 0.04f, 0.03f, 0.02f, 0.02f),
        },
        [Instrument.Xiao] = new()
        {
            Bloom = 0.35f,
            Brilliance = 0.06f,
            Gain = 0.5f,
            Attack = 0.1f,
            Release = 0.16f,
            Vibrato = 0.007f,
            Slide = 0.08f,
            Noises = [new(0.22f, 1, 0.2f, 0.35f), new(0.13f, 0, 0.3f, 1.5f, 5200), new(0.3f, 0, 14, 1.2f, 2600)],
            Overtones = Harmonics(0.15f, 1, 0.28f, 0.2f, 0.07f, 0.05f, 0.03f, 0.015f, 0.01f),
        },
        [Instrument.Fiddle] = new()
        {
            Bloom = 0.35f,
            Brilliance = 0.05f,
            Gain = 0.52f,
            Attack = 0.09f,
            Release = 0.12f,
            Vibrato = 0.0085f,
            Slide = 0.1f,
            Body = new(new(430, 0.5f, 0.5f), new(980, 1, 0.5f), new(2300, 0.7f, 0.5f), new(3600, 0.7f, 0.45f), new(6200, 0.35f, 0.6f)),
            Noises = [new(0.08f, 0, 0, 1, 3400), new(0.05f, 0, 0, 1, 8200)],
            Overtones = Bowed(count: 34, dullness: 1.12f),
        },
        [Instrument.Strings] = new()
        {
            Bloom = 0.3f,
            Brilliance = 0.04f,
            Gain = 0.65f,
            Attack = 0.28f,
            Release = 0.45f,
            Vibrato = 0.005f,
            Slide = 0.12f,
            Body = new(new(300, 0.6f, 0.9f), new(1100, 0.6f, 1), new(3000, 0.6f, 0.8f), new(7000, 0.4f, 0.8f)),
            Noises = [new(0.05f, 0, 0, 1.3f, 5200)],
            Overtones = Bowed(count: 32, dullness: 1.25f),
        },

        [Instrument.Cello] = new()
        {
            Brilliance = 0.03f,
            Gain = 0.6f,
            Attack = 0.03f,
            Release = 0.12f,
            Body = new(new(240, 0.8f, 0.7f), new(620, 0.7f, 0.7f), new(2100, 0.5f, 0.8f), new(4500, 0.3f, 0.8f)),
            Noises = [new(0.2f, 0, 8, 1.2f, 2600), new(0.05f, 0, 0, 1.2f, 5600)],
            Overtones = Bowed(count: 40, dullness: 0.95f, fading: 0.9f),
        },
        [Instrument.Horn] = new()
        {
            Bloom = 0.25f,
            Brilliance = 0.07f,
            Gain = 0.6f,
            Attack = 0.06f,
            Release = 0.14f,
            Vibrato = 0.002f,
            Slide = 0.04f,
            Body = new(new(480, 1, 0.9f), new(1250, 0.8f, 0.8f), new(3200, 0.35f, 0.8f)),
            Noises = [new(0.06f, 0, 2, 1.4f, 3800)],
            Overtones = Bowed(count: 26, dullness: 0.9f, fading: 0.2f),
        },

        // Free reeds in bamboo pipes, blown as chords.
        [Instrument.Reeds] = new()
        {
            Bloom = 0.15f,
            Brilliance = 0.03f,
            Gain = 0.75f,
            Attack = 0.07f,
            Release = 0.1f,
            Body = new(new(700, 0.6f, 0.9f), new(2600, 1, 0.7f), new(5200, 0.6f, 0.6f)),
            Noises = [new(0.04f, 0, 0, 1.4f, 6000)],
            Overtones = Bowed(count: 26, dullness: 1.2f),
        },
        [Instrument.Choir] = new()
        {
            Bloom = 0.3f,
            Brilliance = 0.05f,
            Gain = 0.68f,
            Attack = 0.22f,
            Release = 0.35f,
            Vibrato = 0.008f,
            Slide = 0.12f,
            Body = new(new(740, 1, 0.35f), new(1180, 0.7f, 0.28f), new(2850, 0.4f, 0.22f), new(3800, 0.25f, 0.25f)),
            Noises = [new(0.1f, 0, 0.2f, 1.5f, 5600)],
            Overtones = Bowed(count: 30, dullness: 0.8f),
        },
        [Instrument.Pad] = new()
        {
            Gain = 0.8f,
            Attack = 1.2f,
            Release = 1.6f,
            Noises = [new(0.05f, 4, 0, 0.6f)],
            Overtones =
            [
                new(1, 0.6f, 0), new(1.003f, 0.3f, 0), new(1.996f, 0.24f, 0), new(2.004f, 0.16f, 0),
                new(3.002f, 0.12f, 0), new(4.01f, 0.08f, 0),
                new(5.99f, 0.05f, 0), new(8.02f, 0.03f, 0),
            ],
        },
        [Instrument.Bell] = new()
        {
            Gain = 1.4f,
            Release = 0.15f,
            Noises = [new(0.25f, 0, 90, 1, 7000)],
            Overtones =
            [
                new(1, 0.8f, 3), new(1.004f, 0.25f, 3), new(2, 0.35f, 4.5f), new(2.41f, 0.16f, 6), new(3.01f, 0.22f, 6.5f),
                new(4.2f, 0.16f, 9), new(5.43f, 0.12f, 11),
                new(6.8f, 0.08f, 14), new(8.2f, 0.05f, 17),
            ],
        },
        [Instrument.Chime] = new()
        {
            Gain = 1.45f,
            Release = 0.05f,
            Overtones = [new(1, 0.8f, 5), new(1.006f, 0.2f, 4), new(2.76f, 0.35f, 8), new(5.4f, 0.18f, 13), new(8.93f, 0.08f, 18)],
        },
        [Instrument.Gong] = new()
        {
            Gain = 1.5f,
            Attack = 0.012f,
            Release = 0.4f,
            Noises = [new(0.25f, 6, 5), new(0.12f, 0, 4, 1.5f, 5000)],
            Overtones =
            [
                new(1, 0.7f, 3.5f), new(1.012f, 0.3f, 3), new(1.52f, 0.3f, 4.5f),
                new(2.03f, 0.28f, 5), new(2.71f, 0.2f, 6), new(3.9f, 0.15f, 8), new(5.33f, 0.12f, 9),
                new(7.1f, 0.1f, 10), new(9.4f, 0.08f, 11), new(13.2f, 0.06f, 12),
            ],
        },

        // Skins are tauter while they are struck in.
        [Instrument.Taiko] = new()
        {
            Gain = 1.6f,
            Release = 0.05f,
            Drop = 0.6f,
            Noises = [new(1.6f, 0, 40, 1.2f, 1700), new(0.9f, 0, 60, 1.2f, 5200)],
            Overtones = [new(1, 1, 5), new(1.59f, 0.5f, 8), new(2.14f, 0.3f, 11), new(2.65f, 0.2f, 14), new(3.6f, 0.12f, 18)],
        },
        [Instrument.Cymbal] = new()
        {
            Gain = 3,
            Attack = 0.003f,
            Release = 0.1f,
            Noises = [new(0.9f, 0, 5, 1, 9500), new(0.7f, 0, 7, 0.8f, 5600)],
            Overtones = [new(1, 0.05f, 5), new(1.37f, 0.05f, 5), new(1.83f, 0.05f, 6), new(2.47f, 0.05f, 6), new(3.31f, 0.04f, 6)],
        },
        [Instrument.Shaker] = new() { Gain = 4, Attack = 0.018f, Release = 0.03f, Noises = [new(1, 0, 4, 0.9f, 8800)] },
        [Instrument.Wood] = new()
        {
            Attack = 0.001f,
            Release = 0.01f,
            Noises = [new(0.5f, 2.5f, 40)],
            Overtones = [new(1, 0.9f, 9), new(2.57f, 0.3f, 18)],
        },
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
        [Instrument.Whistle] = new()
        {
            Attack = float.MaxValue,
            Release = 0,
            Overtones = [new(1, 1, 0), new(2, 0.07f, 0), new(3, 0.02f, 0)],
        },
        [Instrument.Talk] = new()
        {
            Attack = 0.04f,
            Release = 0.05f,
            Speaks = true,
            Noises = [new(0.12f, 0, 2, 1.5f, 4200)],
            Overtones = [.. Enumerable.Range(1, 24).Select(n => new Overtone(n, 0.7f / n, 0.5f))],
        },
        [Instrument.Hum] = new()
        {
            Attack = 0.06f,
            Release = 0.12f,
            Vibrato = 0.004f,
            Slide = 0.08f,
            Bloom = 0.4f,
            Body = new(new(270, 1, 0.5f), new(1050, 0.16f, 0.4f), new(2300, 0.07f, 0.4f)),
            Noises = [new(0.04f, 0, 0.5f, 1.4f, 1900)],
            Overtones = Bowed(count: 16, dullness: 1.1f),
        },
        [Instrument.Growl] = new()
        {
            Brilliance = 0.02f,
            Attack = 0.035f,
            Release = 0.09f,
            Roughness = 0.09f,
            Noises = [new(0.5f, 0, 1.2f, 1.2f, 900), new(0.16f, 0, 1.5f, 1, 3400)],
            Body = new(new(430, 1, 0.6f), new(1050, 0.7f, 0.4f), new(2500, 0.4f, 0.5f)),
            Overtones = [.. Enumerable.Range(1, 36).Select(n => new Overtone(n, 0.8f / MathF.Pow(n, 0.7f), 1))],
        },
        [Instrument.Screech] = new()
        {
            Attack = 0.02f,
            Release = 0.06f,
            Roughness = 0.035f,
            Noises = [new(0.25f, 2.2f, 1, 0.6f)],
            Body = new(new(1700, 0.7f, 0.5f), new(3300, 1, 0.5f)),
            Overtones = [.. Enumerable.Range(1, 12).Select(n => new Overtone(n, 0.6f / MathF.Sqrt(n), 1))],
        },

        // Sheet iron, whose tones stand in no simple relation.
        [Instrument.Plate] = new()
        {
            Release = 0.03f,
            Noises = [new(0.5f, 6, 40)],
            Overtones =
            [
                new(1, 0.5f, 4), new(1.47f, 0.4f, 5), new(2.09f, 0.4f, 5.5f), new(2.56f, 0.3f, 6.5f), new(3.39f, 0.3f, 7),
                new(4.08f, 0.22f, 9),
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

    /// <summary>
    /// Returns the entry itself and no copy, so all callers share it. Its properties can't be set
    /// later, but the elements of its arrays can, and a change there would alter every later note
    /// of the instrument. For a variant use "with", and give it new arrays too, since the copy
    /// would still point to the old ones. What an entry leaves out has the default of Timbre: the
    /// Drum has an Attack of 0.002 seconds and a Gain of 1, and the Shaker, which is nothing but
    /// noise, has an empty array of overtones rather than null.
    /// </summary>
    public static Timbre Of(Instrument instrument) => All[instrument];

    /// <param name="struckAt">The share of the string's length: overtones that have a node there are missing.</param>
    private static Overtone[] String(int count, float struckAt, float stiffness, float dullness, float decay) =>
        [.. Enumerable.Range(1, count).Select(n =>
            new Overtone(
                n * MathF.Sqrt(1 + stiffness * n * n), MathF.Sin(n * MathF.PI * struckAt) * 1.6f / MathF.Pow(n, dullness), 0, decay))];

    /// <summary>
    /// Overtones at whole multiples of the pitch, each weaker than the one before by a power of its
    /// number; a greater dullness takes more from the high ones. With a dullness of 1.25, as for
    /// Strings, the first has a gain of 0.8, the second about 0.34 and the fourth about 0.14.
    /// Without fading they stay level for the whole note, as long as a bow or breath drives them;
    /// the Cello's 0.9 lets them fall to e to the minus 0.9, about 0.41, by its end. Decay stays 0.
    /// </summary>
    private static Overtone[] Bowed(int count, float dullness, float fading = 0) =>
        [.. Enumerable.Range(1, count).Select(n => new Overtone(n, 0.8f / MathF.Pow(n, dullness), fading))];

    /// <summary>
    /// The first argument is the fading, and only those after it are gains, which is easy to
    /// misread as all are plain numbers. Harmonics(2, 0.4f, 0.34f, ...) for the Cry gives its
    /// fundamental a gain of 0.4 and the tone at twice the pitch 0.34, and all of them fall to e to
    /// the minus 2, about 0.14, by the end of the note. The position of a gain decides its ratio,
    /// so to leave out a harmonic write 0 in its place; taking the number away would shift all that
    /// follow down by one.
    /// </summary>
    private static Overtone[] Harmonics(float fading, params float[] gains) =>
        [.. gains.Select((gain, index) => new Overtone(index + 1, gain, fading))];
}
