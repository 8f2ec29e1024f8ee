namespace Kel.ContentBuilder.Sounds;

/// <summary>
/// How loud people find a recording, in LUFS: measured through the ear's curve, without its silent stretches.
/// </summary>
public static class Loudness
{
    private const float Silence = -70;
    private const float QuietBelowMean = 10;

    public static float Of(ReadOnlySpan<Vector2> frames)
    {
        // Blocks of 0.4 seconds, of which each begins a quarter later than the last.
        float[] powers = Powers(frames, Studio.Rate / 10);
        float[] blocks = powers.Length < 4
            ? [powers.Average()]
            : [.. Enumerable.Range(0, powers.Length - 3).Select(i => powers.AsSpan(i, 4).ToArray().Average())];
        float[] heard = [.. blocks.Where(power => ToUnits(power) > Silence)];
        if (heard.Length == 0) return Silence;

        float gate = ToUnits(heard.Average()) - QuietBelowMean;
        return ToUnits(heard.Where(power => ToUnits(power) > gate).Average());
    }

    private static float ToUnits(float power) => -0.691f + 10 * MathF.Log10(power + 1e-12f);

    private static float[] Powers(ReadOnlySpan<Vector2> frames, int step)
    {
        var powers = new float[Math.Max(frames.Length / step, 1)];

        // The head lifts the treble; deep tones count for less.
        var head = new Filter(1.5308412f, -2.6509795f, 1.1690791f, -1.6636551f, 0.7125954f);
        var ear = new Filter(1, -2, 1, -1.9891696f, 0.9891991f);
        for (int i = 0; i < Math.Min(powers.Length * step, frames.Length); i++)
        {
            Vector2 weighted = ear.Step(head.Step(frames[i]));
            powers[i / step] += weighted.LengthSquared() / step;
        }

        return powers;
    }

    private struct Filter(float b0, float b1, float b2, float a1, float a2)
    {
        private Vector2 _first;
        private Vector2 _second;

        public Vector2 Step(Vector2 value)
        {
            Vector2 result = value * b0 + _first;
            _first = value * b1 - result * a1 + _second;
            _second = value * b2 - result * a2;
            return result;
        }
    }
}
