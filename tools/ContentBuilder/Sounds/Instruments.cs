/*
 * Renders one note into an array of samples. Blocks first works out pitch and level for short
 * stretches of time; AddOvertones and AddNoise then add their sound into the same array, gliding
 * from one block's level to the next so that no steps are heard. All chance comes from the
 * caller's Hiss, so the order in which the methods draw from it is part of the sound: the same
 * seed and note give the same samples only while that order stays.
 */
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Kel.ContentBuilder.Sounds;

/// <summary>Makes a note's samples: from overtones that each fade at their own pace, and from filtered noise.</summary>
internal static class Instruments
{
    public const int Rate = 44100;

    /// <summary>
    /// Below half of Rate (22050), above which a tone would fold back as a false lower one.
    /// Overtones beyond it are muted, and noise bands are held under it.
    /// </summary>
    public const float HighestTone = 17000;
    private const float VibratoHertz = 5.4f;
    private const float DropSeconds = 0.035f;
    private const float Inaudible = 1e-4f;

    // Pitch and level are worked out once a block. The first ones are short, for the sake of a clear attack.
    private const int ShortBlock = 32;
    /// <summary>
    /// Array lengths are multiples of this, and the 32 short blocks fill 1024 samples, or four long
    /// ones. So each block is whole and holds an even number of eight-sample vectors, which AddTone
    /// relies on.
    /// </summary>
    private const int LongBlock = 256;
    private const int ShortBlocks = 32;

    public static float[] Play(Note note, Hiss hiss)
    {
        Timbre timbre = Timbres.Of(note.Instrument);
        // Rounds up to whole long blocks: 1.5 s are 66150 samples, which become 259 blocks or
        // 66304 samples.
        var samples = new float[((int)((note.Length + timbre.Release) * Rate) + LongBlock) / LongBlock * LongBlock];
        Block[] blocks = Blocks(note, timbre, samples.Length, hiss);
        Body? body = timbre.Speaks ? Vowel(hiss) : timbre.Body;
        AddOvertones(samples, blocks, timbre, body, note);
        foreach (Band noise in timbre.Noises) AddNoise(samples, blocks, noise, note.Length, hiss);
        return samples;
    }

    private static Body Vowel(Hiss hiss) =>
        new(new(hiss.OnScale(300, 800), 1, 0.35f), new(hiss.OnScale(850, 2300), 0.55f, 0.25f), new(2900, 0.2f, 0.3f));

    private static Block[] Blocks(Note note, Timbre timbre, int count, Hiss hiss)
    {
        float attack = Math.Min(timbre.Attack, note.Length / 2);
        // A note too short for its attack rises for half its length, and then takes at least as
        // long to fall. With an attack of 0.2 s, a note of 0.1 s rises for 0.05 s.
        float release = Math.Max(timbre.Release, attack >= note.Length / 2 ? attack : 0);
        float end = note.Length + timbre.Release;
        float pace = VibratoHertz * hiss.Between(0.92f, 1.08f);
        float phase = hiss.Next();
        var blocks = new List<Block>();
        for (int at = 0; at < count; at += blocks[^1].Count)
        {
            int size = blocks.Count < ShortBlocks ? ShortBlock : LongBlock;
            float time = at / (float)Rate;
            float after = (at + size) / (float)Rate;
            // Vibrato is absent for the first 0.12 s and reaches its full depth at 0.72 s.
            float hertz = HertzAt(note, timbre, time)
                * (1 + timbre.Vibrato * Ease(time / 0.6f - 0.2f) * MathF.Sin((time * pace + phase) * MathF.Tau));
            if (timbre.Roughness > 0) hertz *= 1 + hiss.Between(-timbre.Roughness, timbre.Roughness);
            // Taken at the block's end, since the level glides there from the previous block's.
            // Bloom lowers both ends of the note and leaves its middle; the Min keeps the sine
            // from turning negative in the padding.
            float shape = Ease(after / attack)
                * Ease((end - after) / release) * (1 - timbre.Bloom * (1 - MathF.Sin(MathF.PI * Math.Min(after / end, 1))));
            // The softer the moment, the more the upper overtones lose. With a brilliance of 0.5
            // and a shape of 0.09 this is about -1.15, so an overtone of ratio 3 keeps a tenth.
            // The 0.01 keeps the logarithm finite in silence.
            float dullness = timbre.Brilliance == 0 ? 0 : timbre.Brilliance * MathF.Log(shape + 0.01f);
            blocks.Add(new Block(at, Math.Min(size, count - at), after, hertz, timbre.Gain * note.Gain * shape, dullness));
        }

        return [.. blocks];
    }

    private static void AddOvertones(float[] samples, Block[] blocks, Timbre timbre, Body? body, Note note)
    {
        Span<Voice> voices = stackalloc Voice[timbre.Overtones.Length];
        for (int i = 0; i < voices.Length; i++)
        {
            Overtone overtone = timbre.Overtones[i];
            float damping = timbre.Damping == 0
                ? 0
                : timbre.Damping * MathF.Pow(note.Hertz * overtone.Ratio / 1000, 1.3f);
            // The first part is spread over the note's length, the other two count per second. A
            // Fading of 3 alone leaves about 5% at the note's end.
            voices[i].Fading = overtone.Fading / note.Length + overtone.Decay + damping;
        }

        // Block by block, so that the samples stay close to the processor.
        foreach (Block block in blocks)
        {
            Span<Vector256<float>> lanes = MemoryMarshal.Cast<float, Vector256<float>>(samples.AsSpan(block.Start, block.Count));
            for (int i = 0; i < voices.Length; i++)
            {
                Overtone overtone = timbre.Overtones[i];
                float hertz = block.Hertz * overtone.Ratio;
                float before = voices[i].Gain;
                float gain = hertz > HighestTone ? 0 : overtone.Gain * block.Gain
                    * MathF.Exp((overtone.Ratio - 1) * block.Dullness - voices[i].Fading * block.End) * (body?.GainAt(hertz) ?? 1);
                if (MathF.Abs(before) + MathF.Abs(gain) < Inaudible) continue;

                AddTone(lanes, voices[i].Phase, hertz / Rate * MathF.Tau, before, gain);
                voices[i].Gain = gain;
                // Moves on by exactly the samples written, so the next block continues the wave
                // without a click. Wrapping keeps the number small and the float precise.
                voices[i].Phase = (voices[i].Phase + hertz / Rate * MathF.Tau * block.Count) % MathF.Tau;
            }
        }
    }

    /// <summary>
    /// Sixteen samples at once, each time turned on by sixteen steps: two rows of eight, which needn't
    /// wait for each other.
    /// </summary>
    private static void AddTone(Span<Vector256<float>> lanes, float phase, float step, float from, float to)
    {
        const int Row = 8;
        (Vector256<float> sine, Vector256<float> cosine) = Vector256.SinCos(Vector256.Create(phase) + Vector256<float>.Indices * step);
        (float rowSine, float rowCosine) = MathF.SinCos(step * Row);
        Vector256<float> sine2 = sine * rowCosine + cosine * rowSine;
        Vector256<float> cosine2 = cosine * rowCosine - sine * rowSine;
        // Sine and cosine of twice a row's angle, by the double-angle formulas. The loop can so
        // turn both rows by multiplying instead of calling SinCos again.
        Vector256<float> bySine = Vector256.Create(2 * rowSine * rowCosine);
        Vector256<float> byCosine = Vector256.Create(1 - 2 * rowSine * rowSine);
        // The first sample gets "from" and the last stays one rise short of "to", which is where
        // the next block starts.
        float rise = (to - from) / (lanes.Length * Row);
        Vector256<float> level = Vector256.Create(from) + Vector256<float>.Indices * rise;
        Vector256<float> climb = Vector256.Create(rise * Row);
        for (int i = 0; i + 1 < lanes.Length; i += 2)
        {
            lanes[i] += sine * level;
            level += climb;
            lanes[i + 1] += sine2 * level;
            level += climb;
            (sine, cosine) = (sine * byCosine + cosine * bySine, cosine * byCosine - sine * bySine);
            (sine2, cosine2) = (sine2 * byCosine + cosine2 * bySine, cosine2 * byCosine - sine2 * bySine);
        }
    }

    /// <summary>Noise through a band that follows the note's pitch, as loud however narrow it is.</summary>
    private static void AddNoise(float[] samples, Block[] blocks, Band noise, float length, Hiss hiss)
    {
        // The two filter states and the gain carry over from block to block; starting them afresh
        // would click.
        float first = 0, second = 0, gain = 0;
        foreach (Block block in blocks)
        {
            float hertz = Math.Clamp(noise.Ratio > 0 ? block.Hertz * noise.Ratio : noise.Hertz, 20, HighestTone);
            float width = MathF.Tan(MathF.PI * hertz / Rate);
            float share = 1 / (1 + width * (width + noise.Damping));
            float before = gain;
            // A lower damping makes the filter ring louder, and a higher pitch lets more noise
            // through. The root cancels both.
            gain = noise.Gain * block.Gain * MathF.Exp(-noise.Fading / length * block.End) * 0.2f * MathF.Sqrt(noise.Damping / width);
            // Ends the band for the rest of the note, but not in the first tenth of a second, when
            // a slow attack may still be this quiet.
            if (before + gain < Inaudible && block.Start > Rate / 10) return;

            float rise = (gain - before) / block.Count;
            foreach (ref float sample in samples.AsSpan(block.Start, block.Count))
            {
                float band = share * (first + width * (hiss.Next() * 2 - 1 - second));
                float low = second + width * band;
                first = 2 * band - first;
                second = 2 * low - second;
                sample += band * (before += rise);
            }
        }
    }

    private static float HertzAt(Note note, Timbre timbre, float time)
    {
        // Glides by ratio, not by difference: from 200 to 800 Hz, the halfway point is 400. After
        // the note's length the end pitch holds through the release.
        float hertz = note.Hertz == note.EndHertz
            ? note.Hertz
            : note.Hertz * MathF.Pow(note.EndHertz / note.Hertz, Math.Min(time / note.Length, 1));
        if (timbre.Drop > 0) hertz *= 1 + timbre.Drop * MathF.Exp(-time / DropSeconds);
        // Starts at the From pitch and arrives at the note's own once Slide seconds have passed.
        return timbre.Slide > 0 && note.From > 0
            ? hertz * MathF.Pow(note.From / note.Hertz, 1 - Ease(time / timbre.Slide))
            : hertz;
    }

    /// <summary>
    /// Flat at both ends, so levels start and stop without a corner: 0.25 gives about 0.16. An
    /// attack of zero divides to infinity, which lands on 1.
    /// </summary>
    private static float Ease(float share) => share >= 1 ? 1 : share <= 0 ? 0 : share * share * (3 - 2 * share);

    /// <summary>An overtone while it sounds.</summary>
    private struct Voice
    {
        public float Phase;
        public float Gain;
        public float Fading;
    }

    /// <param name="End">In seconds from the note's start.</param>
    /// <param name="Gain">The note's gain at the end of the block.</param>
    /// <param name="Dullness">For each overtone, the logarithm of what it has less than the one below.</param>
    private readonly record struct Block(int Start, int Count, float End, float Hertz, float Gain, float Dullness);
}
