/*
 * Measures text formatting and two passes over the function buttons in a launched game that has
 * finished loading its windows. MeasureText runs one formatter at a time, with values that keep
 * changing and with a few that repeat, and reports time and garbage for each call. MeasurePasses
 * then fills the scene with 6000 widgets, replaces the function and red point tables by generated
 * ones that match its own buttons, and times both passes. It comes last, so the texts are measured
 * without its scene and tables.
 */
using com.proto;

namespace Kel.Benchmarks;

/// <summary>What windows call in every frame, and the passes over all buttons.</summary>
public static class TextsBenchmark
{
    private const int Calls = 1000;
    private const int Windows = 12;
    private const int ObjectsPerWindow = 500;

    [Benchmark("texts")]
    public static void Run()
    {
        FrameLoop.Reset();
        Renderer.Start(null);
        GameApp app = GameApp.Launch(static app => app.SkipsResourceCheck = true);
        while (app.GameState != GameState.Inited || UIManager.Instance.IsLoadingWindows) FrameLoop.Step();

        Helper helper = Helper.Instance;
        string[] names = [.. Enumerable.Range(0, 5000).Select(number => $"守灯人{number}")];
        MeasureText("countdown", value => helper.CheckCoolTime(value));
        MeasureText("time left", value => helper.SetLastTimeShowFormat(value * 60L));
        // The long factor matters: 100,000 times 100,000,000 is 10^13, far beyond an int.
        MeasureText("money", value => helper.SetNummberFormat(value * 100_000_000L));
        MeasureText("item count", value => helper.GetStringByModelAndNum(0, value * 10_000_000L));
        MeasureText("coloured name", value => Helper.ColorTextByQuality(3, Markup.Escape(names[value % names.Length])));
        MeasurePasses();
    }

    private static void MeasureText(string what, Func<int, string> format)
    {
        int next = 100_000;
        var texts = new string[Calls];
        // Values run from 100,000 to 199,999 and then start over, so one comes back only after
        // 100,000 calls, which is 100 rounds. A formatter that remembers a few recent results
        // gains nothing here.
        Timing changing = Figures.Measure(() => Fill(_ => next = 100_000 + (next + 1) % 100_000), rounds: 200);
        // Only 50 different values, each used 20 times in a round, so a formatter that keeps its
        // results can answer without allocating.
        Timing steady = Figures.Measure(() => Fill(static call => 100_000 + call % 50), rounds: 200);

        // The same strings once more, and nothing else.
        Fill(static call => 150_000 + call);
        // Copying the 1000 finished texts allocates just what the results themselves need. That
        // amount is taken off below, so only the formatter's extra garbage is held against it.
        double results = Figures.Measure(() => Array.ForEach(texts, static text => GC.KeepAlive(new string(text))), rounds: 1).Bytes;
        Figures.Print($"{what}, new value", changing.Median * 1e6 / Calls, "ns");
        // The excess is spread over the calls and rounded down: 900 stray bytes in a round count
        // as 0 for each call, 1000 bytes as 1, which breaks the limit.
        Figures.Print($"{what}, new value, garbage beside the result", Math.Max(0, Math.Floor((changing.Bytes - results) / Calls)),
            "bytes", atMost: 0);
        Figures.Print($"{what}, same value, garbage", steady.Bytes / Calls, "bytes", atMost: 0);

        void Fill(Func<int, int> value)
        {
            for (int call = 0; call < Calls; call++) texts[call] = format(value(call));
        }
    }

    // Every function gets a button, among a dozen large windows.
    private static void MeasurePasses()
    {
        SceneObject[] windows =
            [.. Enumerable.Range(0, Windows).Select(_ => new SceneObject("Window", UIManager.Instance.GetLayerRoot(UILayer.Second)))];
        for (int i = 0; i < Windows * ObjectsPerWindow; i++) _ = new SceneObject($"Widget{i}", windows[i % Windows]);

        FunctionLimitTemplate[] functions = FunctionLimitTemplateData.Rows;
        SceneObject[] buttons = [.. functions.Select((function, i) => new SceneObject($"Btn_{function.functionID}", windows[i % Windows]))];
        var import = new tavo.core.TemplateDataSet();
        import.LoadDataWithString(typeof(FunctionLimitTemplate),
            Table("functionID,BtnName", functions.Select(row => $"{row.functionID},Btn_{row.functionID}")));
        import.LoadDataWithString(typeof(RedPointTemplate),
            Table("btnName,serBtnId,functionId", functions.Select(row => $"Btn_{row.functionID},1,{row.functionID}")));
        kel.core.TemplateDataAssets.Replace(typeof(FunctionLimitTemplate), import);
        kel.core.TemplateDataAssets.Replace(typeof(RedPointTemplate), import);

        GameApp.Account.SelectPlayer = new PlayerAttribute();
        // Half of the functions are listed for the player and half aren't, so the pass meets both
        // cases.
        GameApp.Account.SelectPlayer.functionValue.AddRange(functions.Take(functions.Length / 2).Select(function => function.functionID));
        // The key 1 is the serBtnId that every generated red point row carries.
        GameObjectManager.Instance.redPointDataCache[1] = true;
        // The first marking has to come before the wait: the buttons start without children, and
        // the loop ends when the first one has got its mark. The timed passes then find the marks
        // in place.
        MarkAll();
        while (buttons[0].ChildCount == 0) FrameLoop.Step();

        Figures.Print($"pass over {buttons.Length} function buttons", Figures.Measure(UIManager.Instance.SetFunctionBtnEnable).Median,
            "ms", atMost: 1);
        Figures.Print($"pass over {buttons.Length} red points", Figures.Measure(MarkAll).Median, "ms", atMost: 1);

        void MarkAll()
        {
            foreach (SceneObject button in buttons)
            {
                Helper.Instance.SetRedPointShow(button, Vector3.Zero, Helper.Instance.RedPointAvailable(button.Name));
            }
        }

        // The titles fill the first two lines. Functions 7 and 9 give four lines: the titles
        // twice, then "7,Btn_7" and "9,Btn_9".
        static string Table(string titles, IEnumerable<string> rows) => string.Join('\n', [titles, titles, .. rows]);
    }
}
