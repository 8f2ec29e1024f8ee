using com.proto;
using Kel.LocalServer;

namespace Kel.Benchmarks;

/// <summary>
/// How soon and how evenly one player sees another run, on the real clock and over real sockets. A process has room for
/// one whole client, so that plays the runner first and the onlooker second, and the two halves of the way are added.
/// </summary>
public static class SightBenchmark
{
    private const int Rounds = 10;
    private const int FramesPerSecond = 60;
    private const int Running = (int)PersonBaseStatus.MOVE_PATROL;

    // By how many frames each report of a long run is late, as on an uneven line.
    private static readonly int[] Delays = [0, 5, 1, 6, 0];

    [Benchmark("sight")]
    public static void Run() => LoneClient.Play(serverRunsFree: true, static server =>
    {
        using HeadlessClient other = Join(server.Game);
        LoneClient.StepUntil(() => GameObjectManager.Instance.FindMapObject<RoleObject>(other.RoleId)?.MainModel is not null);
        RoleObject seen = GameObjectManager.Instance.FindMapObject<RoleObject>(other.RoleId)!;

        double outward = Enumerable.Range(0, Rounds).Max(round => KeyToReport(other, round % 2 == 0 ? Key.W : Key.S));
        double inward = Enumerable.Range(0, Rounds).Max(round => ReportToSight(other, seen, round % 2 == 0 ? 1 : -1));
        Figures.Print("sight: from the key to the other's socket, at worst", outward, "ms");
        Figures.Print("sight: from the other's report to its first step, at worst", inward, "ms");
        Figures.Print("sight: the whole way", outward + inward, "ms", atMost: 200);
        Figures.Print("sight: the most uneven step, with reports up to 0.1 s late", Unevenness(other, seen) * 100, "%", atMost: 25);
    });

    // A server that runs free checks a password on the side, and answers later.
    private static HeadlessClient Join(GameServer server)
    {
        var other = new HeadlessClient(server);
        other.LogIn("onlooker", register: true);
        LoneClient.StepUntil(() => other.Account is not null || other.Take<Login_ResTokenLoginMessage>().Count > 0);
        other.Send(new ReqSelectServerMessage { serverID = HeadlessClient.FirstServer });
        other.Send(new ReqCreateCharacterMessage { name = "同行", job = 1, sex = RoleRules.Male });
        other.LoadMap();
        return other;
    }

    private static double KeyToReport(HeadlessClient other, Key key)
    {
        Rest();
        other.Discard();
        Input.Post(InputEvent.KeyDown(key));
        double time = Figures.Once(() => LoneClient.StepUntil(
            () =>
                other.Take<ResMapObjectSyncMessage>().SelectMany(sync => sync.absInfos).Any(record => record.id == Player.MainPlayer.ID)));
        Input.Post(InputEvent.KeyUp(key));
        return time;
    }

    private static double ReportToSight(HeadlessClient other, RoleObject seen, float metres)
    {
        Rest();
        Vector3 start = seen.Position;
        return Figures.Once(() =>
        {
            other.Move(start, Running, start + Vector3.UnitZ * metres);
            LoneClient.StepUntil(() => seen.Position != start);
        });
    }

    /// <summary>
    /// The largest share by which a frame's step differs from the even one, in a run that is aimed anew every second.
    /// </summary>
    private static float Unevenness(HeadlessClient other, RoleObject seen)
    {
        Rest();
        Vector3 start = seen.Position;
        Vector3 ahead = Vector3.UnitZ * WorldMeasures.MetresPerSecond(seen.Speed);
        float worst = 0;
        for (int frame = 0; frame < Delays.Length * FramesPerSecond; frame++)
        {
            (int second, int within) = Math.DivRem(frame, FramesPerSecond);
            if (within == Delays[second]) other.Move(start + ahead * second, Running, start + ahead * (second + 2));

            Vector3 before = seen.Position;
            LoneClient.Step();
            if (before != start)
                worst = Math.Max(worst, Math.Abs((seen.Position.Z - before.Z) * FramesPerSecond / ahead.Z - 1));
        }

        return seen.Position == start ? 1 : worst;
    }

    private static void Rest()
    {
        for (int frame = 0; frame < FramesPerSecond / 2; frame++) LoneClient.Step();
    }
}
