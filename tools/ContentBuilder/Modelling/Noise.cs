namespace Kel.ContentBuilder.Modelling;

/// <summary>
/// Value noise and its kin. The same arguments always give the same value; with a period, x and y tile.
/// </summary>
public static class Noise
{
    /// <summary>Smooth noise from 0 to 1 with features one unit wide.</summary>
    public static float At(float x, float y, float z = 0, int period = 0)
    {
        int i = (int)MathF.Floor(x);
        int j = (int)MathF.Floor(y);
        int k = (int)MathF.Floor(z);
        float u = Fade(x - i);
        float v = Fade(y - j);
        float w = Fade(z - k);
        int left = Wrap(i, period);
        int right = Wrap(i + 1, period);
        int low = Wrap(j, period);
        int high = Wrap(j + 1, period);
        return w == 0 ? Layer(k) : float.Lerp(Layer(k), Layer(k + 1), w);

        float Layer(int depth) => float.Lerp(
            float.Lerp(Hash(left, low, depth), Hash(right, low, depth), u),
            float.Lerp(Hash(left, high, depth), Hash(right, high, depth), u), v);
    }

    /// <summary>Layers of noise, each twice as fine and half as strong as the last; from 0 to 1.</summary>
    public static float Fbm(float x, float y, float z = 0, int octaves = 5, int period = 0)
    {
        float sum = 0, total = 0;
        for (int octave = 0; octave < octaves; octave++)
        {
            int fineness = 1 << octave;
            sum += At(x * fineness, y * fineness, z * fineness + octave * 17, period * fineness) / fineness;
            total += 1f / fineness;
        }
        return sum / total;
    }

    /// <summary>
    /// Distances to the two nearest of some scattered points, and a random value that belongs to the nearest.
    /// </summary>
    public static (float Nearest, float Second, float Id) Cells(float x, float y, int period = 0, int seed = 0) =>
        Cells(x, y, period, seed, out _);

    /// <inheritdoc cref="Cells(float, float, int, int)"/>
    /// <param name="toNearest">The way to the nearest point.</param>
    public static (float Nearest, float Second, float Id) Cells(float x, float y, int period, int seed, out Vector2 toNearest)
    {
        toNearest = default;
        int column = (int)MathF.Floor(x);
        int row = (int)MathF.Floor(y);
        float nearest = float.MaxValue;
        float second = float.MaxValue;
        float id = 0;
        for (int j = row - 1; j <= row + 1; j++)
        {
            for (int i = column - 1; i <= column + 1; i++)
            {
                int cellX = Wrap(i, period);
                int cellY = Wrap(j, period);
                var point = new Vector2(i + 0.15f + 0.7f * Hash(cellX, cellY, seed + 3), j + 0.15f + 0.7f * Hash(cellX, cellY, seed + 7));
                float distance = Vector2.Distance(point, new(x, y));
                if (distance < nearest)
                {
                    second = nearest;
                    nearest = distance;
                    id = Hash(cellX, cellY, seed + 11);
                    toNearest = point - new Vector2(x, y);
                }
                else second = MathF.Min(second, distance);
            }
        }
        return (nearest, second, id);
    }

    /// <summary>A random value from 0 to 1 for a point of the whole-numbered grid.</summary>
    public static float Hash(int x, int y = 0, int z = 0)
    {
        uint hash = (uint)(x * 374761393 + y * 668265263 + z * 1274126177);
        hash = (hash ^ hash >> 13) * 1274126177;
        return ((hash ^ hash >> 16) & 0xffffff) / 16777215f;
    }

    private static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    private static int Wrap(int value, int period) => period == 0 ? value : (value % period + period) % period;
}
