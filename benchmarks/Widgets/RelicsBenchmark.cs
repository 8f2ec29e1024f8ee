/*
 * Equips a role through server commands, then times its artifact, weapon and rune windows and the
 * clicks on the rune page. Prepare has to come first, as it supplies the goods that the windows
 * show. TimeWindow leaves its window open, and the clicks rely on that: the rune window is opened
 * last, and its page is looked up right after. The idle frame, measured before any of these
 * windows opens, serves as the baseline.
 */
using Kel.Game;

namespace Kel.Benchmarks;

/// <summary>
/// The windows of a role with 200 runes, 30 magic weapons and wings; each time is that of a call and the
/// frame after it.
/// </summary>
public static class RelicsBenchmark
{
    private const int Rounds = 101;
    private const double FrameLimit = 16;

    private static UIManager Windows => UIManager.Instance;

    [Benchmark("relics")]
    public static void Run() => LoneClient.Play(serverRunsFree: false, static server =>
    {
        // A driven game skips what a real one does during the login.
        Task.WaitAll(GameApp.Precompiling, WidgetScreen.WarmUp());
        Prepare(server);
        Timing idle = Figures.Measure(static () => FrameLoop.Step());
        TimeWindow("artifacts", idle, UI_ID_ENUM.UI_Artifact, 1, EArtifactUIType.EAUT_Artifact);
        TimeWindow("30 magic weapons", idle, UI_ID_ENUM.UI_Weapon);
        TimeWindow("200 runes", idle, UI_ID_ENUM.UIRune, RuneUiType.RESOLVE);

        UIRuneResolve page = UIRuneMain.Instance!.Find<UIRuneResolve>("RuneResolve");
        int redraws = 0, clicks = 0;
        RuneManager.OnResolveSelectedChange += () => redraws++;
        foreach ((string what, string path) in new[]
        {
            ("a rune", "ResolveSV/Grid/RuneItem"),
            ("the filter of all 200", "FilterGrid/Btn_Filter"),
        })
        {
            SceneObject clicked = page.Find(path);
            Timing click = Figures.Measure(() =>
            {
                // Counted inside the measured action, so the ratio of redraws to clicks holds
                // however often Measure calls it.
                clicks++;
                page._OnClick(clicked.Name, clicked);
                FrameLoop.Step();
            }, Rounds);
            Figures.Print($"a click on {what}", click.Median, "ms", atMost: FrameLimit, baseline: idle.Median);
        }

        // Both limits are 1: a click without a redraw fails as much as one that redraws twice.
        Figures.Print("redraws for each click", (double)redraws / clicks, "", atMost: 1, atLeast: 1);
    });

    private static void Prepare(HostedServer server)
    {
        GameApp.Account.SelectPlayer!.functionValue.AddRange(FunctionLimitTemplateData.Rows.Select(static function => function.functionID));
        foreach (string line in (string[])["level 30", "give 2302001 200", "give 1904001 30", "give 1451001 9"])
            server.Game.Execute(line);
        // Waits for the goods of the last command, by which time the earlier ones have been
        // carried out too.
        LoneClient.StepUntil(static () => Player.MainPlayer.GetGoodsNum(1451001) > 0);
        MsgManager.Instance.ReqArtifactOperMessage(
            type: 1, DataManager.Instance.GetArtifactData(1)!.q_id, costId: 0, dataType: 1);
        // The pause lets the answers of the server arrive first, so that an exhibition window they
        // bring up is closed here and doesn't disturb the measurements.
        Rest();
        Windows.CloseWindow(UI_ID_ENUM.UI_Exhibition);
    }

    /// <summary>Leaves it open.</summary>
    private static void TimeWindow(string what, Timing idle, UI_ID_ENUM id, params object[] args)
    {
        double cold = Open();
        // The 101 sorted times have their median at index 50, with 50 on either side.
        double[] cached = [.. Enumerable.Range(0, Rounds).Select(_ => Open()).Order()];
        // The window stays open through the pause, so the garbage measured below is that of a
        // frame in which it has come to rest.
        Rest();
        Figures.Print($"{what}, first opening", cold, "ms", atMost: 50);
        Figures.Print($"{what}, later openings", cached[Rounds / 2], "ms", atMost: 5, baseline: idle.Median);
        Figures.Print(
            $"{what}, garbage of a quiet frame", Figures.Measure(static () => FrameLoop.Step()).Bytes, "bytes", baseline: idle.Bytes);

        double Open()
        {
            // Closing and the frame after it stay outside the timing. The loop below steps at
            // least once, so even a window that is ready at once is charged for one frame.
            Windows.CloseWindow(id, showLastWindow: false);
            FrameLoop.Step();
            return Figures.Once(() =>
            {
                Windows.OpenWindow(id, args);
                do
                {
                    FrameLoop.Step();
                }
                while (Windows.IsLoadingWindows);
            });
        }
    }

    private static void Rest()
    {
        // Three seconds of game time, counted in steps and not on the clock.
        for (float waited = 0; waited < 3; waited += FrameLoop.DrivenStep) FrameLoop.Step();
    }
}
