using com.proto;
using kel.core;

namespace Kel.Benchmarks;

/// <summary>Every window that has a template, from the call that opens it to the end of its first frame.</summary>
public static class WindowsBenchmark
{
    private const int Rounds = 101;
    private const double ColdLimit = 50;
    private const double CachedLimit = 5;

    [Benchmark("windows")]
    public static void Run() => InClient(() =>
    {
        foreach (UI_ID_ENUM id in Enum.GetValues<UI_ID_ENUM>())
        {
            if (AssetLoader.HasPackage(UIManager.TemplateOf(id))) Measure(id);
        }
    });

    /// <summary>Measures in a client that has started and shown its first window.</summary>
    internal static void InClient(Action measure)
    {
        // A driven frame would wait for the large pictures, which the game decodes in the background.
        FrameLoop.Reset(driven: false);
        Renderer.Start(null);
        Settings.Open(null);
        Device.DataFolder = Directory.CreateTempSubdirectory().FullName;
        GameApp app = GameApp.Launch(app => app.SkipsResourceCheck = true);
        while (app.GameState != GameState.Inited || UIManager.Instance.IsLoadingWindows) FrameLoop.Step();
        WidgetScreen.WarmUp().Wait();

        // The login page comes first, as in the game. It pays for starting the toolkit, which the
        // benchmark "start" bounds.
        Figures.Print("starting the interface, with the login page", OpenAndClose(UI_ID_ENUM.UILogin), "ms");

        Figures.Print("the rest of compiling in the background, while the player logs in", Figures.Once(GameApp.Precompiling.Wait), "ms");

        // The game has sent messages, and written the first line of the analytics record, before it reaches the world.
        new Login_HeartBeatMessage().Send();
        AllSDKManager.Instance.SubmitData(default, new Dictionary<string, object> { ["benchmark"] = "windows" });
        measure();

        FrameLoop.Reset();
        Directory.Delete(Device.DataFolder, recursive: true);
    }

    internal static void Measure(UI_ID_ENUM id, params object?[] args)
    {
        // The windows that load at the start are dropped, so that they too are made anew.
        UIManager.Instance.GetInstantiateWindow(id)?.Object.DestroyNow();
        Assets.UnloadUnused();
        double cold = OpenAndClose(id, args);
        double[] cached = [.. Enumerable.Range(0, Rounds).Select(_ => OpenAndClose(id, args)).Order()];
        Figures.Print($"{id}, cold", cold, "ms", atMost: ColdLimit);
        Figures.Print($"{id}, cached", cached[Rounds / 2], "ms", atMost: CachedLimit);
    }

    private static double OpenAndClose(UI_ID_ENUM id, params object?[] args) => Figures.Once(() =>
    {
        UIManager windows = UIManager.Instance;
        windows.OpenWindow(id, args);
        do
        {
            FrameLoop.Step();
        }
        while (windows.IsLoadingWindows);

        windows.GetInstantiateWindow(id)!.Close(showLastWindow: false);
    });
}
