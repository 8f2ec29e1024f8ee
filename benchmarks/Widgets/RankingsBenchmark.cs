/*
 * Asks the server for the worship figures, waits until they and the background compiling are done,
 * and times the first opening of the worship window before the general window measurements. That
 * order keeps the first opening a true first.
 */
using com.proto;

namespace Kel.Benchmarks;

/// <summary>
/// The worship of the server's three strongest, whose figures arrive over several frames, and the
/// rankings, opened in the world.
/// </summary>
public static class RankingsBenchmark
{
    private const int FramesToSettle = 60;

    [Benchmark("rankings")]
    public static void Run() => LoneClient.Play(serverRunsFree: true, driven: false, play: static _ =>
    {
        ResAdoreInfoMessage? info = null;
        DelegateManager.OnResAdoreInfoMessage = message => info = message;
        MsgManager.Instance.SendReqGetAdoreInfoMessage();
        LoneClient.StepUntil(() => info is not null && GameApp.Precompiling.IsCompleted);
        // The result is dropped; the 60 frames only let the client settle.
        LongestFrame();

        double call = Figures.Once(() => UIManager.Instance.OpenWindow(UI_ID_ENUM.UIWorship, info));
        Figures.Print("UIWorship, longest frame of the first opening", call + LongestFrame(), "ms", atMost: 50);
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIWorship);

        WindowsBenchmark.Measure(UI_ID_ENUM.UIWorship, info);
        WindowsBenchmark.Measure(UI_ID_ENUM.UI_Rank);
        WindowsBenchmark.Measure(UI_ID_ENUM.UIBattleWar);
    });

    /// <summary>
    /// Sleeping a step before each frame lets real time pass for work in the background; only the
    /// frame itself is timed.
    /// </summary>
    private static double LongestFrame() => Enumerable.Range(0, FramesToSettle).Max(static _ =>
    {
        Thread.Sleep(TimeSpan.FromSeconds(FrameLoop.DrivenStep));
        return Figures.Once(static () => FrameLoop.Step());
    });
}
