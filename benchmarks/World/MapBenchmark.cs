/*
 * Times how long the client takes to enter each of three maps, over four rounds on one client and
 * server. The first round meets the maps afresh and serves as the baseline; the slowest of the
 * later rounds is the figure that must stay within the limit.
 */
using Kel.Game;

namespace Kel.Benchmarks;

public static class MapBenchmark
{
    private const int Rounds = 3;
    private const double FrameMilliseconds = 1000.0 / 60;
    private static readonly int[] Maps = [600, 601, 3800];

    /// <summary>
    /// From the server's order until the player has the controls, without drawing; no frame counts as
    /// shorter than at 60 a second.
    /// </summary>
    [Benchmark("maps")]
    public static void Run() => LoneClient.Play(serverRunsFree: false, static server =>
    {
        // The spread runs every round here, before anything is printed.
        double[][] rounds = [.. Enumerable.Range(0, Rounds + 1).Select(_ => Array.ConvertAll(Maps, map => Enter(server, map)))];
        foreach ((int index, int map) in Maps.Index())
        {
            double slowest = rounds.Skip(1).Max(round => round[index]);
            Figures.Print(
                $"maps: entering {map} again (baseline: in the first round)", slowest, "ms", atMost: 2000, baseline: rounds[0][index]);
        }
    });

    private static double Enter(HostedServer server, int map)
    {
        server.Game.Execute($"teleport {map}");
        double total = 0;
        while (!DirectEntry.IsInWorld || SceneManager.Instance.CurMapModelID != map)
        {
            // A frame of 3 ms counts as 16.7 ms, one of 40 ms as 40.
            total += Math.Max(Figures.Once(static () => FrameLoop.Step()), FrameMilliseconds);
        }

        return total;
    }
}
