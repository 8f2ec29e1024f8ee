/*
 * Fills a save with thousands of characters, times how long a server takes to start on it, and
 * then times its ticks while 20 clients play. Fill plays one character through a real server and
 * multiplies its record directly in the database; Run starts a second server on the same folder,
 * and Play drives that one tick by tick. The order matters, as the first server has to be closed
 * before its records are copied.
 */
using Kel.LocalServer;

namespace Kel.Benchmarks;

/// <summary>The local server after years: 10,000 characters in its save, of whom a few play.</summary>
public static class RosterBenchmark
{
    private const int Characters = 10_000;
    private const int Playing = 20;
    private const int Ticks = 1200;
    private const int TicksPerRound = 5;
    private const int Sword = 1301100;

    [Benchmark("roster")]
    public static void Run()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("kel-roster-");
        try
        {
            var options = new ServerOptions { DataFolder = folder.FullName, Driven = true, Log = _ => { } };
            Fill(options);

            // Once takes work without a result, so the started server leaves the lambda through
            // this variable.
            GameServer? started = null;
            Figures.Print($"start with {Characters:N0} characters", Figures.Once(() => started = GameServer.Start(options)), "ms");
            using GameServer server = started!;
            Play(server);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>One seasoned character, and all others after its likeness.</summary>
    private static void Fill(ServerOptions options)
    {
        long model;
        // The block disposes of client and server before the database is opened below, so the
        // copying doesn't run beside a live server.
        using (GameServer server = GameServer.Start(options))
        {
            using var client = HeadlessClient.InWorld(server, "老更夫甲");
            server.Execute("level 45");
            Character character = server.Roster.Find(client.RoleId)!;
            // Fills half of the free cells: with 60 free, 30 swords.
            server.Get<BagFeature>().Give(character, [new Amount(Sword, character.Bag.FreeCells / 2)], Reason.Console);
            model = client.RoleId;
        }

        using var database = new Database(options.DataFolder);
        // $1 is the id of the played character and $2 the number of copies. The recursive part
        // counts from 1 to 10,000, and each number is joined to the one template record. With the
        // template at id 500, the copies get ids 501 to 10,500 and user ids 1001 to 11,000, and
        // the template itself stays.
        database.Execute(
            """
            WITH RECURSIVE others(number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM others WHERE number < $2)
            INSERT INTO records
            SELECT 'character/' || ($1 + number), json_set(state, '$.Name', '过客' || number, '$.UserId', 1000 + number)
            FROM records, others WHERE key = 'character/' || $1
            """,
            model, Characters);
        // Raises the stored last id to 20,000. That lies past all copies as long as the template's
        // id is at most 10,000.
        database.Execute("UPDATE records SET state = json_object('Last', $1) WHERE key = 'CharacterIds'", 2 * Characters);
    }

    private static void Play(GameServer server)
    {
        HeadlessClient[] clients = [.. Enumerable.Range(1, Playing).Select(number => HeadlessClient.InWorld(server, $"看客{number}"))];
        // 300 ticks whose times are thrown away, so that the start of play doesn't count.
        for (int tick = 0; tick < Ticks / 4; tick++) Step(tick);

        List<double> ticks = [];
        List<double> rounds = [];
        for (int round = 0; round < Ticks / TicksPerRound; round++)
        {
            // The number of ticks so far is both the next tick's number and the place where this
            // round's times begin. It is a multiple of five, so the heartbeats fall on the first
            // tick of each round.
            int before = ticks.Count;
            for (int tick = 0; tick < TicksPerRound; tick++) ticks.Add(Step(before + tick));
            rounds.Add(ticks.Skip(before).Sum() / TicksPerRound);
        }

        // Every fifth tick saves, so that each round of five has its share.
        Figures.Print("median tick, saving included", rounds.Order().ElementAt(rounds.Count / 2), "ms", atMost: 2);
        Figures.Print("slowest tick", ticks.Max(), "ms", atMost: 15);
        foreach (HeadlessClient client in clients) client.Dispose();

        double Step(int tick)
        {
            // One character changes in each tick, the 20 taking turns, so that there is something
            // new to save.
            server.Get<BagFeature>().Give(server.Roster.Find(clients[tick % Playing].RoleId)!, [Amount.Money(1)], Reason.Console);
            // Only the advance is timed. The wait for the save to finish comes after it and is
            // left out.
            double time = Figures.Once(() => server.Advance(GameServer.TickSeconds));
            server.FinishSaving();
            foreach (HeadlessClient client in clients)
            {
                // Empties what the client has received, or it would pile up over the 1500 ticks.
                client.Discard();
                if (tick % TicksPerRound == 0) client.Send(new com.proto.Login_HeartBeatMessage());
            }

            return time;
        }
    }
}
