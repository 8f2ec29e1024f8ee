/*
 * Two benchmarks play whole contests with a lone client whose server moves with the frames. One
 * follows a fifteen-against-fifteen battle from the queue to its final reckoning, the other counts
 * how many peak fights each occupation wins. Both begin with Prepare, which levels the role and
 * brings it to map 600, and close every contest with Leave, so that the next one starts from the
 * open world. Await does all the waiting: it steps frames until a condition holds, so the length
 * of its list gives game time and the entries give the cost of each frame.
 */
using com.proto;
using Kel.Game;

namespace Kel.Benchmarks;

/// <summary>The whole client fights by itself, as strong as the bots, under the driven clock.</summary>
public static partial class BattleBenchmark
{
    private const int Duels = 20;
    private const int FirstSkillButton = 100;
    private const int SkillButtons = 4;

    [Benchmark("battles")]
    public static void Run() => LoneClient.Play(serverRunsFree: false, static server =>
    {
        Prepare(server);
        FifteenAgainstFifteen();
    });

    [Benchmark("duels")]
    public static void Duel()
    {
        foreach (int job in (int[])[1, 2, 3]) LoneClient.Play(serverRunsFree: false, server => Duel(server, job), job);
    }

    private static void Duel(HostedServer server, int job)
    {
        Prepare(server);
        // Count runs the fights as it enumerates, one after another on the same role. The accepted
        // band below is 4 to 16 wins out of 20.
        int wins = Enumerable.Range(0, Duels).Count(_ => WinsPeakFight(server));
        Figures.Print($"duels: peak fights that occupation {job} wins of {Duels}", wins, "", atLeast: Duels / 5, atMost: Duels - Duels / 5);
    }

    private static void Prepare(HostedServer server)
    {
        foreach (string line in new[] { "level 40", "par", "teleport 600" }) server.Game.Execute(line);
        for (int button = 0; button < SkillButtons; button++) Robot.Play($"unlock {FirstSkillButton + button}");
        // The role was already in the world before this ran, so the map number is what shows that
        // the teleport has arrived.
        Await(static () => DirectEntry.IsInWorld && SceneManager.Instance.CurMapModelID == 600);
    }

    private static void FifteenAgainstFifteen()
    {
        MsgManager.Instance.ReqBattleGroundMappingMessage((int)BattleGroundType.FifteenVsFifteen, 1);
        // Only the number of frames is kept here; multiplied by the driven step it becomes seconds
        // of game time, whatever the processor needed.
        double waited = Await(static () => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIBattleGroundReady)).Count;
        MsgManager.Instance.ReqBattleGroundPrepareAndCancelMessage(1, BattleGroundManager.Instance.BattleGroundId);
        waited += Await(static () => DungeonManager.Instance.IsPlayerBattle).Count;
        Figures.Print("battles: from joining the queue alone to standing on the field", waited * FrameLoop.DrivenStep, "s", atMost: 15);

        List<double> frames = Await(static () => BattleGroundManager.Instance.ClearingInfo is not null);
        // Sorting loses the order of the frames but not their number, so the length of the battle
        // can still be read from the list.
        frames.Sort();
        Figures.Print("battles: length of fifteen against fifteen", frames.Count * FrameLoop.DrivenStep, "s");
        Figures.Print("battles: median frame, with the server's work", frames[frames.Count / 2], "ms", atMost: 2);
        Figures.Print("battles: mean frame, with the server's work", frames.Average(), "ms", atMost: 2);
        // Of 1000 sorted frames this takes index 990, which leaves nine behind it.
        Figures.Print("battles: frame that one in a hundred exceeds", frames[frames.Count * 99 / 100], "ms");
        Leave();
    }

    private static bool WinsPeakFight(HostedServer server)
    {
        // Neither the day's entries nor its experience are to matter.
        server.Game.Execute("clock +1d");
        server.Game.Execute("level 40");
        // Without this the wait below would end at once on the result of the fight before.
        DungeonManager.Instance.InstanceFinish = null;
        new ReqPeakFightMessage().Send();
        Await(static () => DungeonManager.Instance.InstanceFinish is not null);
        bool won = DungeonManager.Instance.InstanceFinish!.successful;
        Leave();
        return won;
    }

    private static void Leave()
    {
        MsgManager.Instance.SendLeaveInstance();
        Await(static () => DirectEntry.IsInWorld && DungeonManager.CurrentInstanceId == 0);
    }

    /// <returns>How long each frame took until then.</returns>
    private static List<double> Await(Func<bool> condition)
    {
        // Stays empty if the condition already holds, since it is checked before the first step.
        List<double> frames = [];
        while (!condition())
        {
            frames.Add(Figures.Once(static () => FrameLoop.Step()));
            if (frames.Count * FrameLoop.DrivenStep > 400) throw new TimeoutException("The client never got there.");
        }

        return frames;
    }
}
