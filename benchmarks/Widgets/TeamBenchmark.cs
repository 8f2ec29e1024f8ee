/*
 * Gives the client a made-up team of five players, one for each model, and measures the two team
 * windows with it.
 */
using com.proto;

namespace Kel.Benchmarks;

/// <summary>The team centre with five figures, and the ready check.</summary>
public static class TeamBenchmark
{
    private static readonly int[] Models = [110, 212, 311, 20120, 20222];

    [Benchmark("team")]
    public static void Run() => WindowsBenchmark.InClient(() =>
    {
        var team = new ResTeamInfoMessage { id = Models[0], maxNum = UserTeamInfo.UsualSize };
        // The job is the hundreds digit of the model: 212 gives 2 and 20120 gives 1.
        team.playerSnaps.AddRange(Models.Select(model =>
            new PlayerSnap { id = model, name = $"{model}", modelId = model, job = model / 100 % 10, level = 20, isOnline = true }));
        TeamManagerNew.Instance.UserTeamInfoChange(team);
        WindowsBenchmark.Measure(UI_ID_ENUM.UI_Team_Center_Two);
        WindowsBenchmark.Measure(UI_ID_ENUM.UI_Team_Center_Thr);
    });
}
