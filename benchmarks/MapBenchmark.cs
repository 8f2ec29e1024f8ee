/*
 * Enters the world as a player of a server it starts itself, then sends the player through three
 * maps and prints how long each change takes. Run goes through the maps in four rounds: the first
 * supplies the baseline, and the slowest of the later three is the figure. The game moves only
 * when FrameLoop.Step is called, so each wait is a loop that steps frames until its condition
 * holds. EnterWorld has to finish before Enter, which counts on a player who is already in the
 * world.
 */
using kel.core;
using Kel.Game;

namespace Kel.Benchmarks;

public static class MapBenchmark
{
    private const int Rounds = 3;
    private const double FrameMilliseconds = 1000.0 / 60;
    private static readonly int[] Maps = [600, 601, 3800];

    /// <summary>From the server's order until the player has the controls, without drawing; no frame counts as shorter than at 60 a second.</summary>
    [Benchmark("maps")]
    public static void Run()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("kel-maps-");
        try
        {
            HostedServer server = EnterWorld(folder.FullName);
            // The list is filled before anything is printed. Each round ends on 3800 and the next
            // begins with 600, so a repeated entry is a real change of map.
            double[][] rounds = [.. Enumerable.Range(0, Rounds + 1).Select(_ => Array.ConvertAll(Maps, map => Enter(server, map)))];
            foreach ((int index, int map) in Maps.Index())
            {
                double slowest = rounds.Skip(1).Max(round => round[index]);
                Figures.Print($"maps: entering {map} again (baseline: in the first round)", slowest, "ms", atMost: 2000, baseline: rounds[0][index]);
            }
        }
        finally
        {
            FrameLoop.Reset();
            folder.Delete(recursive: true);
        }
    }

    private static HostedServer EnterWorld(string folder)
    {
        FrameLoop.Reset();
        Device.DataFolder = folder;
        Renderer.Start(null);
        var server = new HostedServer(Path.Combine(folder, "server"));
        GameApp app = GameApp.Launch(static app => app.SkipsResourceCheck = true);
        while (app.GameState != GameState.Inited || UIManager.Instance.IsLoadingWindows) FrameLoop.Step();

        NetManager.Connect("127.0.0.1", server.Game.GameEndPoint.Port);
        while (!NetManager.IsConnect) FrameLoop.Step();

        DirectEntry.Begin("提灯");
        while (!DirectEntry.IsInWorld) FrameLoop.Step();
        return server;
    }

    private static double Enter(HostedServer server, int map)
    {
        server.Game.Execute($"teleport {map}");
        double total = 0;
        // Right after the order the player can still be in the old map, so being in a world is not
        // enough and the map's id has to match too.
        while (!DirectEntry.IsInWorld || SceneManager.Instance.CurMapModelID != map)
        {
            // A step of 3 ms counts as 16.7, one of 40 ms as 40.
            total += Math.Max(Figures.Once(static () => FrameLoop.Step()), FrameMilliseconds);
        }

        return total;
    }
}
