using System.Diagnostics;
using com.proto;
using Kel.LocalServer;

namespace Kel.Benchmarks;

/// <summary>
/// The local server with 40 clients among 300 moving objects and 50 saved characters: how long a tick
/// holds up an answer, and the answer itself.
/// </summary>
public static class ServerBenchmark
{
    // No more, so that all of it fits into a minute for which a shared machine is kept quiet.
    private const int Ticks = 1500;
    private const int SettlingTicks = 50;
    private const int TicksPerHeartbeat = 5;
    private const int Clients = 40;
    private const int SavedCharacters = 50;
    private const int Sword = 1301100;
    private static readonly TimeSpan RealTime = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan SettlingTime = TimeSpan.FromSeconds(3);

    // Quicker heartbeats would be cut off as a flood.
    private static readonly TimeSpan PauseBetweenRounds = TimeSpan.FromMilliseconds(30);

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

        Settle(server);
        Visiting(server);
        HeadlessClient[] clients = [.. Enumerable.Range(1, Clients).Select(number => HeadlessClient.InWorld(server, $"看客{number}"))];
        server.Execute("bots 200");
        server.Execute("spawn 60101 100");

        // As after a restart, when all come back at once.
        Figures.Print(
            $"slowest tick while 300 objects come into {Clients} views",
            Enumerable.Range(0, SettlingTicks).Max(_ => Figures.Once(() => server.Advance(GameServer.TickSeconds))),
            "ms",
            atMost: 15);

        List<double> ticks = [];
        List<double> writes = [];
        for (int tick = 0; tick < Ticks; tick++)
        {
            ChangeEverybody(server);
            ticks.Add(Figures.Once(() => server.Advance(GameServer.TickSeconds)));

            // At a server's real pace the disk has half a second for this.
            writes.Add(Figures.Once(server.FinishSaving));
            foreach (HeadlessClient client in clients)
            {
                client.Discard();
                if (tick % TicksPerHeartbeat == 0) client.Send(new Login_HeartBeatMessage());
            }
        }

        Figures.Print("median tick", ticks.Order().ElementAt(ticks.Count / 2), "ms", atMost: 2);
        Figures.Print("mean tick", ticks.Average(), "ms", atMost: 2);
        Figures.Print("median tick with a save", ticks.Order().ElementAt(ticks.Count * 90 / 100), "ms");

        // A single tick shows any pause of a busy machine. If only the slowest ones miss, measure again on a quiet one.
        Figures.Print("slowest tick", ticks.Max(), "ms", atMost: 15);
        Figures.Print("slowest write beside the game", writes.Max(), "ms", atMost: 500);

        Answering(server, clients);
        Fighting(server, clients);
        foreach (HeadlessClient client in clients) client.Dispose();
    });

    /// <summary>
    /// Lets the server run at its real pace until the runtime has optimised what it does all the time, above all its
    /// saves. Ticks without a pause would measure its first second only.
    /// </summary>
    private static void Settle(GameServer server)
    {
        for (var settling = Stopwatch.StartNew(); settling.Elapsed < SettlingTime;)
        {
            server.Advance(GameServer.TickSeconds);
            Thread.Sleep(GameServer.TickMilliseconds);
        }
    }

    /// <summary>Somebody is the first on every map, a while after the server has started.</summary>
    private static void Visiting(GameServer server)
    {
        server.Get<WorldFeature>().ReadMapsAhead().Wait();
        using var client = HeadlessClient.InWorld(server, "游人");
        server.Advance(GameServer.TickSeconds);
        List<(double Milliseconds, int Map)> steps = [];
        foreach (int map in server.Tables["srv_Point"].Select(point => point.Int("map")).Distinct())
        {
            if (map == client.Map!.mapModelID) continue;

            steps.Add((Figures.Once(() => server.Execute($"teleport {map}")), map));
            steps.Add((Figures.Once(() => client.LoadMap()), map));
            steps.Add((Figures.Once(() => server.Advance(GameServer.TickSeconds)), map));
        }

        (double slowest, int where) = steps.Max();
        Figures.Print($"slowest step of a first visit (to map {where})", slowest, "ms", atMost: 15);
    }

    /// <summary>The worst case for saving.</summary>
    private static void ChangeEverybody(GameServer server)
    {
        foreach (Character character in server.Roster.All)
            server.Get<BagFeature>().Give(character, [Amount.Money(1)], Reason.Console);
    }

    /// <summary>What clients wait for while the server runs at its real pace, with its saves.</summary>
    private static void Answering(GameServer server, HeadlessClient[] clients)
    {
        List<double> answers = [];
        var clock = Stopwatch.StartNew();
        KeepChanging();
        Task running = Task.Run(() =>
        {
            TimeSpan played = TimeSpan.Zero;
            while (played < RealTime)
            {
                Thread.Sleep(GameServer.TickMilliseconds / 10);
                TimeSpan now = clock.Elapsed;
                server.Advance((now - played).TotalSeconds);
                played = now;
            }
        });
        while (!running.IsCompleted)
        {
            foreach (HeadlessClient client in clients)
            {
                answers.Add(Figures.Once(() => client.Send(new Login_HeartBeatMessage())));
                client.Discard();
            }
            Thread.Sleep(PauseBetweenRounds);
        }

        Figures.Print("slowest answer in 20 seconds", answers.Max(), "ms", atMost: 50);

        void KeepChanging()
        {
            ChangeEverybody(server);
            if (clock.Elapsed < RealTime) server.After(GameServer.TickMilliseconds, KeepChanging);
        }
    }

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

        Figures.Print(
            "blows seen with 100 fighting", blows / (Ticks * GameServer.TickSeconds), "a second", atLeast: 25);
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
