using com.proto;
using Kel.LocalServer;

namespace Kel.Benchmarks;

/// <summary>
/// The local server with four clients among 300 moving objects and 50 saved characters: how long a tick holds up an answer,
/// and the answer itself.
/// </summary>
public static class ServerBenchmark
{
    private const int Ticks = 3000;
    private const int TicksPerHeartbeat = 5;
    private const int SavedCharacters = 50;
    private const int Sword = 1301100;

    /// <summary>Searches among 10,000 lots, as a client waits for them.</summary>
    [Benchmark("auction")]
    public static void Auction() => WithServer(server =>
    {
        using var client = HeadlessClient.InWorld(server, "看客");
        int[] kinds = [.. server.Tables["GoodsTemplate"].Where(row => row.Int("q_auctionType") != 0).Select(row => row.Int("q_id"))];
        var dice = new Random(1);
        for (int lot = 0; lot < 10_000; lot++)
            server.Get<AuctionFeature>().PutUp(
                server.Roster.Bots.First(), server.Get<BagFeature>().Make(new Amount(dice.Pick(kinds), 1))[0], dice.Next(2, 900));

        Figures.Print("saving them all, once", Figures.Once(() => server.Advance(1.1)), "ms");
        List<double> searches = [];
        for (int search = 0; search < 100; search++)
        {
            var request = new ReqAuctionsMessage
            {
                auctionTypeId = 1000,
                sortType = search % 7,
                page = dice.Next(500),
                keyword = search % 2 == 0 ? "" : "照水",
            };

            // The best of three, or a busy machine's pauses would be measured.
            searches.Add(Enumerable.Range(0, search == 0 ? 1 : 3).Min(_ => Figures.Once(() => client.Send(request))));
            client.Discard();
        }

        Figures.Print("first search", searches[0], "ms");
        Figures.Print("median search", searches.Order().ElementAt(searches.Count / 2), "ms", atMost: 20);
        Figures.Print("slowest later search, best of three", searches.Skip(1).Max(), "ms", atMost: 20);
        Figures.Print(
            "slowest tick, with a save",
            Enumerable.Range(0, 30).Max(_ => Figures.Once(() => server.Advance(GameServer.TickSeconds))),
            "ms");
    });

    [Benchmark("server")]
    public static void Run() => WithServer(server =>
    {
        var bag = server.Get<BagFeature>();
        for (int number = 0; number < SavedCharacters; number++)
        {
            using var client = HeadlessClient.InWorld(server, $"过客{number}");
            Character character = server.Roster.Find(client.RoleId)!;
            bag.Give(character, [new Amount(Sword, character.Bag.FreeCells)], Reason.Console);
            client.Send(new Login_ReqLoginOutGameMessage());
        }

        HeadlessClient[] clients = [.. Enumerable.Range(1, 4).Select(number => HeadlessClient.InWorld(server, $"看客{number}"))];
        server.Execute("bots 200");
        server.Execute("spawn 60101 100");

        List<double> ticks = [];
        List<double> answers = [];
        for (int tick = 0; tick < Ticks; tick++)
        {
            // The worst case for saving: everybody has changed.
            foreach (Character character in server.Roster.All) bag.Give(character, [Amount.Money(1)], Reason.Console);
            ticks.Add(Figures.Once(() => server.Advance(GameServer.TickSeconds)));
            foreach (HeadlessClient client in clients) client.Discard();
            if (tick % TicksPerHeartbeat != 0) continue;

            foreach (HeadlessClient client in clients) answers.Add(Figures.Once(() => client.Send(new Login_HeartBeatMessage())));
        }

        Figures.Print("median tick", ticks.Order().ElementAt(ticks.Count / 2), "ms", atMost: 2);
        Figures.Print("mean tick", ticks.Average(), "ms", atMost: 2);
        Figures.Print("median tick with a save", ticks.Order().ElementAt(ticks.Count * 95 / 100), "ms");

        // A single tick shows any pause of a busy machine. If only the last figure misses, measure again on a quiet one.
        Figures.Print("tick that one in a hundred exceeds", ticks.Order().ElementAt(ticks.Count * 99 / 100), "ms");
        Figures.Print("slowest tick and slowest answer together", ticks.Max() + answers.Max(), "ms", atMost: 50);

        Fighting(server, clients);
        foreach (HeadlessClient client in clients) client.Dispose();
    });

    private static void Fighting(GameServer server, HeadlessClient[] clients)
    {
        server.Execute("brawl 100");
        var ticks = new double[Ticks];
        int blows = 0;
        for (int tick = 0; tick < Ticks; tick++)
        {
            ticks[tick] = Figures.Once(() => server.Advance(GameServer.TickSeconds));
            blows += clients[0].Take<ResSkillHurtResultMessage>().Count;
            foreach (HeadlessClient client in clients)
            {
                client.Discard();
                if (tick % TicksPerHeartbeat == 0) client.Send(new Login_HeartBeatMessage());
            }
        }

        Figures.Print("blows seen with 100 fighting", blows / (Ticks * GameServer.TickSeconds), "a second", atLeast: 25);
        Figures.Print("median tick with 100 fighting", ticks.Order().ElementAt(Ticks / 2), "ms", atMost: 3);
    }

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
