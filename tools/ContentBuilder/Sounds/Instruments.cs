using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Kel.ContentBuilder.Sounds;

/// <summary>Makes a note's samples: from overtones that each fade at their own pace, and from filtered noise.</summary>
internal static class Instruments
{
    public const int Rate = 44100;

    private const float HighestTone = 17000;
    private const float VibratoHertz = 5.3f;

    // Pitch and level are worked out once a block. The first ones are short, for the sake of a clear attack.
    private const int ShortBlock = 32;
    private const int LongBlock = 128;
    private const int ShortBlocks = 32;

    public static float[] Play(Note note, Hiss hiss)
    {
        Timbre timbre = Timbres.Of(note.Instrument);
        var samples = new float[((int)((note.Length + timbre.Release) * Rate) + LongBlock) / LongBlock * LongBlock];
        Block[] blocks = Blocks(note, timbre, samples.Length, hiss);
        ReadOnlySpan<Resonance> body = timbre.Speaks ? Vowel(hiss) : timbre.Body;
        foreach (Overtone overtone in timbre.Overtones) AddOvertone(samples, blocks, overtone, body, note.Length);
        foreach (Band noise in timbre.Noises) AddNoise(samples, blocks, noise, note.Length, hiss);
        return samples;
    }

    private static Resonance[] Vowel(Hiss hiss) =>
        [new(hiss.OnScale(300, 800), 1, 0.35f), new(hiss.OnScale(850, 2300), 0.55f, 0.25f), new(2900, 0.2f, 0.3f)];

    private static Block[] Blocks(Note note, Timbre timbre, int count, Hiss hiss)
    {
        float attack = Math.Min(timbre.Attack, note.Length / 2), release = Math.Max(timbre.Release, attack >= note.Length / 2 ? attack : 0);
        float end = note.Length + timbre.Release;
        var blocks = new List<Block>();
        for (int at = 0; at < count; at += blocks[^1].Count)
        {
            int size = blocks.Count < ShortBlocks ? ShortBlock : LongBlock;
            float time = at / (float)Rate, after = (at + size) / (float)Rate;
            float sway = 1 + timbre.Vibrato * Ease(time / 0.7f - 0.15f) * MathF.Sin((time + note.At) * VibratoHertz * MathF.Tau);
            if (timbre.Roughness > 0) sway *= 1 + hiss.Between(-timbre.Roughness, timbre.Roughness);
            blocks.Add(new Block(at, Math.Min(size, count - at), after, HertzAt(note, time) * sway,
                note.Gain * Ease(after / attack) * Ease((end - after) / release)));
        }

        return [.. blocks];
    }

    private static void AddOvertone(float[] samples, Block[] blocks, Overtone overtone, ReadOnlySpan<Resonance> body, float length)
    {
        Span<Vector256<float>> lanes = MemoryMarshal.Cast<float, Vector256<float>>(samples.AsSpan());
        float phase = 0, gain = 0, fading = overtone.Fading / length + overtone.Decay;
        foreach (Block block in blocks)
        {
            float hertz = block.Hertz * overtone.Ratio;
            float before = gain;
            gain = hertz > HighestTone ? 0 : overtone.Gain * block.Gain * MathF.Exp(-fading * block.End) * Resonance.Sum(body, hertz);
            if (MathF.Abs(before) + MathF.Abs(gain) < 1e-5f)
            {
                if (block.Start > Rate / 10) return;
                continue;
            }

            // Eight samples at once, each time turned on by eight steps.
            float step = hertz / Rate * MathF.Tau;
            (Vector256<float> sine, Vector256<float> cosine) = Vector256.SinCos(Vector256.Create(phase) + Vector256<float>.Indices * step);
            (float turnSine, float turnCosine) = MathF.SinCos(step * Vector256<float>.Count);
            float rise = (gain - before) / block.Count;
            Vector256<float> level = Vector256.Create(before) + Vector256<float>.Indices * rise;
            foreach (ref Vector256<float> lane in lanes.Slice(block.Start / Vector256<float>.Count, block.Count / Vector256<float>.Count))
            {
                lane += sine * level;
                level += Vector256.Create(rise * Vector256<float>.Count);
                (sine, cosine) = (sine * turnCosine + cosine * turnSine, cosine * turnCosine - sine * turnSine);
            }

            phase = (phase + step * block.Count) % MathF.Tau;
        }
    }

    /// <summary>Noise through a band that follows the note's pitch, as loud however narrow it is.</summary>
    private static void AddNoise(float[] samples, Block[] blocks, Band noise, float length, Hiss hiss)
    {
        float first = 0, second = 0, gain = 0;
        foreach (Block block in blocks)
        {
            float hertz = Math.Clamp(noise.Ratio > 0 ? block.Hertz * noise.Ratio : noise.Hertz, 20, HighestTone);
            float width = MathF.Tan(MathF.PI * hertz / Rate);
            float share = 1 / (1 + width * (width + noise.Damping));
            float before = gain;
            gain = noise.Gain * block.Gain * MathF.Exp(-noise.Fading / length * block.End) * 0.2f * MathF.Sqrt(noise.Damping / width);
            if (before + gain < 1e-5f && block.Start > Rate / 10) return;

            float rise = (gain - before) / block.Count;
            foreach (ref float sample in samples.AsSpan(block.Start, block.Count))
            {
                float band = share * (first + width * (hiss.Next() * 2 - 1 - second));
                float low = second + width * band;
                (first, second) = (2 * band - first, 2 * low - second);
                sample += band * (before += rise);
            }
        }
    }

    private static float HertzAt(Note note, float time) =>
        note.Hertz == note.EndHertz ? note.Hertz : note.Hertz * MathF.Pow(note.EndHertz / note.Hertz, Math.Min(time / note.Length, 1));

    private static float Ease(float share) => share >= 1 ? 1 : share <= 0 ? 0 : share * share * (3 - 2 * share);

    /// <param name="End">In seconds from the note's start.</param>
    /// <param name="Gain">That of the note at the end of the block.</param>
    private readonly record struct Block(int Start, int Count, float End, float Hertz, float Gain);
}
