/*
 * Gives noise that depends on nothing but position and seed. Smooth blends hashed values at the
 * four surrounding whole-number points, and Rough sums several such layers. Between is separate:
 * it scales the next draw of a caller's Random to a range.
 */
namespace Kel.ContentBuilder.Interface;

/// <summary>Repeatable irregularity between 0 and 1: the same seed draws the same picture.</summary>
internal static class Grain
{
    public static double Smooth(double x, double y, int seed)
    {
        // Floor, unlike a plain cast, also rounds down below zero: -0.3 lies in column -1 at 0.7
        // across, so there is no seam at the origin.
        int column = (int)Math.Floor(x);
        int row = (int)Math.Floor(y);
        double across = Ease(x - column);
        double upper = double.Lerp(Hash(column, row, seed), Hash(column + 1, row, seed), across);
        double lower = double.Lerp(Hash(column, row + 1, seed), Hash(column + 1, row + 1, seed), across);
        return double.Lerp(upper, lower, Ease(y - row));
    }

    /// <summary>Smooth noise with ever finer detail laid over it.</summary>
    public static double Rough(double x, double y, int seed, int octaves = 4)
    {
        double sum = 0;
        double total = 0;
        for (int i = 0; i < octaves; i++)
        {
            // Each layer is about twice as fine and half as strong. Dividing by the total weight
            // keeps the result between 0 and 1.
            double frequency = Math.Pow(2.03, i);
            sum += Smooth(x * frequency, y * frequency, seed + i) / frequency;
            total += 1 / frequency;
        }
        return sum / total;
    }

    public static double Between(this Random random, double least, double most) =>
        double.Lerp(least, most, random.NextDouble());

    /// <summary>
    /// The slope is zero at both ends, which hides the edges between cells.
    /// </summary>
    private static double Ease(double t) => t * t * (3 - 2 * t);

    private static double Hash(int x, int y, int seed)
    {
        // The products are meant to overflow and wrap, so this needs unchecked arithmetic.
        uint hash = (uint)(x * 374761393 + y * 668265263 + seed * 974634777);
        hash = (hash ^ (hash >> 13)) * 1274126177;
        return (hash ^ (hash >> 16)) / (double)uint.MaxValue;
    }
}
