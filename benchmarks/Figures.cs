using System.Diagnostics;

namespace Kel.Benchmarks;

/// <summary>Marks a public static method without arguments as the benchmark of that name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BenchmarkAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Times of repeated work in milliseconds, and the bytes that one round allocates on this thread.</summary>
public readonly record struct Timing(double Median, double Worst, double Bytes);

/// <summary>Measures and prints, one line for each figure.</summary>
public static class Figures
{
    private static readonly TimeSpan WarmUp = TimeSpan.FromSeconds(2);

    public static bool AllReached { get; private set; } = true;

    /// <summary>Repeats the work until the runtime has optimised it, then measures the rounds.</summary>
    public static Timing Measure(Action work, int rounds = 600)
    {
        for (var warming = Stopwatch.StartNew(); warming.Elapsed < WarmUp;) work();

        var times = new double[rounds];
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < rounds; i++) times[i] = Once(work);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;

        Array.Sort(times);
        return new Timing(times[rounds / 2], times[^1], allocated / (double)rounds);
    }

    /// <summary>The milliseconds of one cold run.</summary>
    public static double Once(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Prints a figure beside its baseline and its bound; a missed bound makes the exit code 1.</summary>
    public static void Print(string what, double value, string unit, double? atMost = null, double? atLeast = null, double? baseline = null)
    {
        bool reached = !(value > atMost || value < atLeast);
        AllReached &= reached;
        Console.WriteLine($"{what}: {value:0.###} {unit}"
            + (baseline is null ? "" : $", baseline {baseline:0.###}")
            + (atMost is null ? "" : $", at most {atMost}")
            + (atLeast is null ? "" : $", at least {atLeast}")
            + (reached ? "" : "  MISSED"));
    }
}
