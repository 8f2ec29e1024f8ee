using com.proto;
using Kel.LocalServer;

namespace Kel.Benchmarks;

/// <summary>The local server with four clients among 300 moving objects: how long a tick holds up an answer, and the answer itself.</summary>
public static class ServerBenchmark
{
    private const int TicksPerHeartbeat = 5;

    [Benchmark("server")]
    public static void Run() => WithServer(server =>
    {
        HeadlessClient[] clients = [.. Enumerable.Range(1, 4).Select(number => HeadlessClient.InWorld(server, $"看客{number}"))];
        server.Execute("bots 200");
        server.Execute("spawn 60101 100");

        List<double> ticks = [];
        List<double> answers = [];
        for (int tick = 0; tick < 3000; tick++)
        {
            ticks.Add(Figures.Once(() => server.Advance(GameServer.TickSeconds)));
            foreach (HeadlessClient client in clients) client.Discard();
            if (tick % TicksPerHeartbeat != 0) continue;

            foreach (HeadlessClient client in clients) answers.Add(Figures.Once(() => client.Send(new Login_HeartBeatMessage())));
        }

        Figures.Print("median tick", ticks.Order().ElementAt(ticks.Count / 2), "ms");
        Figures.Print("slowest tick and slowest answer together", ticks.Max() + answers.Max(), "ms", atMost: 50);
        foreach (HeadlessClient client in clients) client.Dispose();
    });

    /// <summary>Runs the work on a driven server with a data folder of its own.</summary>
    internal static void WithServer(Action<GameServer> work)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("kel-server-");
        try
        {
            using var server = GameServer.Start(new ServerOptions { DataFolder = folder.FullName, Driven = true, Log = _ => { } });
            work(server);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
