/*
 * Sends one player through three kinds of battle, two rounds each, and reports the mean place and
 * the median frame. Each round sets the server's clock and the level, enters, fights until the
 * server's rules say it is over, and waits for the return to map 600 before the next one starts.
 * Await supplies the frame times, of which only those of the battle itself are kept.
 */
using com.proto;
using Kel.Game;

namespace Kel.Benchmarks;

// The camp battle, TianYi and the melee: the frames, and the places that a player of the expected strength takes.
public static partial class BattleBenchmark
{
    private const int Rounds = 2;

    [Benchmark("open-battles")]
    public static void Open() => LoneClient.Play(serverRunsFree: false, FightOpenBattles);

    private static void FightOpenBattles(HostedServer server)
    {
        Prepare(server);
        server.Game.Execute("camp 1");
        Measure("TianYi", static () => new ReqEnterBattleMessage { battleId = (int)BattleGroundType.TianYi }.Send());
        Measure("melee", static () => new ReqEnterBattleMessage { battleId = (int)BattleGroundType.LuanDou }.Send());
        Measure("camp battle", static () => MsgManager.Instance.SendTransmitMessage(TransmitType.BattleWar));

        void Measure(string name, Action enter)
        {
            (List<double> frames, List<int> places) = ([], []);
            for (int round = 0; round < Rounds; round++)
            {
                // All three are open then, and each day brings new rounds.
                foreach (string line in new[] { "clock +1d", "clock 20:26", "level 40" }) server.Game.Execute(line);
                enter();
                // Being in the world isn't enough, as the player already is before entering; the
                // map also has to be another than 600.
                Await(static () => DirectEntry.IsInWorld && SceneManager.Instance.CurMapModelID != 600);
                LocalServer.Player player = server.Game.Players[0];
                // The rules are held from here on, so the result can be read from them once the
                // battle is over.
                var battle = (LocalServer.BattleRules)player.Line!.Rules!;
                frames.AddRange(Await(() =>
                {
                    if (!battle.IsOver && name != "TianYi") KeepFighting();
                    return battle.IsOver;
                }));
                int points = battle.CombatantOf(player)!.Points;
                // Counts those with strictly more points, so equals share a place: 90, 70 and 70
                // points give the places 1, 2 and 2.
                places.Add(1 + battle.Combatants.Count(other => other.Points > points));
                Await(static () => DirectEntry.IsInWorld && SceneManager.Instance.CurMapModelID == 600);
                Robot.Play("close windows");
            }

            // The frames of both rounds are sorted together, so a longer battle weighs more in the
            // median.
            frames.Sort();
            Figures.Print($"{name}: mean place", places.Average(), "");
            Figures.Print($"{name}: median frame, with the server's work", frames[frames.Count / 2], "ms", atMost: 2);
        }
    }

    /// <summary>Switches the automatic fight on, also after a death. TianYi's panel does that by itself.</summary>
    private static void KeepFighting()
    {
        Player player = Player.MainPlayer;
        // Called again and again during the battle, so it acts only when needed: a dead player is
        // left alone until alive again.
        if (player is { IsAlive: true, IsAutoFight: false }) player.SetAutoFight(AutoState.Fight);
    }
}
