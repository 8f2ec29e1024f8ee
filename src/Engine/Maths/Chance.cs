namespace Kel.Engine;

/// <summary>The main thread's random numbers. A driven run seeds them, and so repeats itself.</summary>
public static class Chance
{
    private static Random _source = new();

    /// <summary>From 0 to 1.</summary>
    public static float Value => _source.NextSingle();

    public static void Seed(int seed) => _source = new Random(seed);

    /// <summary>From the first up to, but without, the second; the first where nothing lies between.</summary>
    public static int Range(int from, int below) => below > from ? _source.Next(from, below) : from;

    public static float Range(float from, float to) => from + (to - from) * Value;
}
