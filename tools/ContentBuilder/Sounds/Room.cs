using System.Runtime.Intrinsics;

namespace Kel.ContentBuilder.Sounds;

/// <summary>
/// The walls round the players: what they throw back is first scattered, and then goes round between
/// eight echoes that feed each other.
/// </summary>
internal sealed class Room
{
    public const float LongestEcho = 3.6f;

    private const float ShortestEcho = 0.4f;
    private const float Brightness = 0.62f;

    // Lengths without common factors, so that the echoes never pile up into a tone.
    private static readonly int[] Delays = [1249, 1543, 1871, 2203, 2543, 2903, 3271, 3659];
    private static readonly int[][] Scatters = [[211, 157, 563, 409], [223, 163, 541, 431]];

    private readonly Scatter[] _left = [.. Scatters[0].Select(delay => new Scatter(delay))];
    private readonly Scatter[] _right = [.. Scatters[1].Select(delay => new Scatter(delay))];
    private readonly float[][] _lines = [.. Delays.Select(delay => new float[delay])];
    private readonly int[] _at = new int[Delays.Length];
    private readonly Vector256<float> _kept;
    private readonly float _share;

    private Room(float size)
    {
        _share = size * 0.3f;
        _kept = Vector256.Create(
            [.. Delays.Select(delay => MathF.Pow(0.001f, delay / (float.Lerp(ShortestEcho, LongestEcho, size) * Studio.Rate)))]);
    }

    /// <param name="size">How much comes back, and for how long: 0 to 1.</param>
    public static void Fill(Vector2[] track, float size)
    {
        if (size > 0) new Room(size).Fill(track);
    }

    private void Fill(Vector2[] track)
    {
        Vector256<float> heard = default;
        Span<float> arriving = stackalloc float[Delays.Length];
        Span<float> leaving = stackalloc float[Delays.Length];
        Vector256<int> crossing = Vector256.Create(3, 4, 5, 6, 7, 0, 1, 2);
        foreach (ref Vector2 frame in track.AsSpan())
        {
            Vector2 fed = frame;
            foreach (Scatter scatter in _left) fed.X = scatter.Step(fed.X);
            foreach (Scatter scatter in _right) fed.Y = scatter.Step(fed.Y);

            // Each echo loses its highs on the way.
            for (int line = 0; line < arriving.Length; line++) arriving[line] = _lines[line][_at[line]];
            heard += (Vector256.Create<float>(arriving) * _kept - heard) * Brightness;

            Vector256<float> input = Vector256.Create(fed.X, fed.Y, fed.X, fed.Y, fed.X, fed.Y, fed.X, fed.Y)
                - Vector256.Create(Vector256.Sum(heard) * 2 / Delays.Length);
            (Vector256.Shuffle(heard, crossing) + input).CopyTo(leaving);
            for (int line = 0; line < leaving.Length; line++)
            {
                _lines[line][_at[line]] = leaving[line];
                if (++_at[line] == Delays[line]) _at[line] = 0;
            }

            frame += new Vector2(heard[0] - heard[2] + heard[4] - heard[6], heard[1] - heard[3] + heard[5] - heard[7]) * _share;
        }
    }

    /// <summary>Smears a sound over time, with all its frequencies as strong as before.</summary>
    private sealed class Scatter(int delay)
    {
        private const float Strength = 0.65f;

        private readonly float[] _line = new float[delay];
        private int _at;

        public float Step(float value)
        {
            float old = _line[_at];
            float held = value - old * Strength;
            _line[_at] = held;
            if (++_at == _line.Length) _at = 0;
            return old + held * Strength;
        }
    }
}
