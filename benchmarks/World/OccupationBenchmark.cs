/*
 * Lets bots fight 96 rounds of each kind of battle and compares the points of every occupation
 * with the mean of all bots. Fight owns the loop: it readies the player, enters through the
 * delegate it was given, advances the server until the rules say the battle is over, and collects
 * the bots' results. No client frames are run; a headless client only sends the messages that a
 * player's client would. Match is the way in for the battles that need a queue.
 */
using com.proto;
using Kel.LocalServer;

namespace Kel.Benchmarks;

/// <summary>
/// Whom the crowded battles favour: bots of every occupation fight many of them, on the server alone.
/// </summary>
public static class OccupationBenchmark
{
    /// <summary>With a quarter of them, chance alone moves a figure by a tenth.</summary>
    private const int Battles = 96;
    private const float WholeField = 300;

    [Benchmark("occupations")]
    public static void Run()
    {
        Fight("camp battle", static (_, client) => client.Send(new ReqTransmitMessage { type = 10 }));
        Fight("TianYi", static (_, client) => client.Send(new ReqEnterBattleMessage { battleId = 12 }));
        Fight("melee", static (_, client) => client.Send(new ReqEnterBattleMessage { battleId = 13 }));
        foreach (int size in (int[])[3, 5, 15])
            Fight($"{size} against {size}", (server, client) => Match(server, client, size));
    }

    private static void Fight(string name, Action<GameServer, HeadlessClient> enter) => ServerBenchmark.WithServer(server =>
    {
        using var client = HeadlessClient.InWorld(server, "看客");
        LocalServer.Player player = server.Players[0];
        List<Combatant> bots = [];
        for (int round = 0; round < Battles; round++)
        {
            // All are open then, and each day brings new rounds.
            foreach (string line in new[] { "clock +1d", "clock 20:26", "level 40", "par", "camp 1" })
                server.Execute(line);
            // Match reads the first mapping answer it finds, so answers left from an earlier round
            // must be gone.
            client.Discard();
            enter(server, client);
            client.LoadMap();
            // The id comes from the map that LoadMap has just received, so the two calls cannot
            // change places.
            client.Send(new ReqLoadedInstanceMessage { id = client.Map!.instanceID });
            var battle = (BattleRules)player.Line!.Rules!;
            // The player fights too, but its own result is left out below, where only bots are
            // collected.
            player.Brain = new SkirmishBrain(WholeField);
            while (!battle.IsOver)
            {
                server.Advance(10);
                // Sent after every advance, as the client has no frame loop to do it; what the
                // server answered is dropped, or it would pile up over the battle.
                client.Send(new Login_HeartBeatMessage());
                client.Discard();
            }

            bots.AddRange(battle.Combatants.Where(static one => one.Role is Bot));
            client.Send(new ReqQuitInstanceMessage { id = battle.Line.Id });
            client.LoadMap();
        }

        // The mean is taken over bots, not over occupations, so a more numerous occupation weighs
        // more. With a mean of 100 points, an occupation averaging 110 gives 1.1 and passes, one
        // averaging 120 does not.
        double mean = bots.Average(static bot => bot.Points);
        foreach (IGrouping<int, Combatant> same in bots.GroupBy(static bot => bot.Character.Job).OrderBy(static same => same.Key))
        {
            Console.WriteLine(
                $"  {same.Count()} bots, kills {same.Average(static bot => bot.Kills):0.0}, deaths {same.Average(static bot => bot.Deaths):0.0}");
            Figures.Print(
                $"{name}: points of occupation {same.Key}, beside the mean",
                same.Average(static bot => bot.Points) / mean,
                "",
                atLeast: 0.85,
                atMost: 1.15);
        }
    });

    private static void Match(GameServer server, HeadlessClient client, int size)
    {
        client.Send(new ReqBattleGroundMappingMessage { battleGroundModelId = size, mappingState = 1 });
        // The server has to advance before its answer, with the id needed next, can be taken.
        server.Advance(5);
        client.Send(new ReqBattleGroundPrepareAndCancelMessage
        {
            battleGroundId = client.Take<ResBattleGroundMappingMessage>()[0].battleGroundId,
            prepareAndCancel = 1,
        });
        server.Advance(3);
    }
}
