/*
 * Measures two things in one temporary folder: how long the game takes from its start to certain
 * windows, and how much memory stays behind after an asset is borrowed from its pool and returned
 * many times. For the first, MeasureStarts runs the game as a process of its own several times and
 * reads the marks that a script makes it print. For the second, MeasurePool launches the game
 * inside this process and steps its frames by hand.
 */
using System.Diagnostics;
using kel.core;

namespace Kel.Benchmarks;

public static class StartBenchmark
{
    private const int Starts = 5;
    private const int Loans = 1000;
    private const string PooledAsset = "ItemCell";

    // The robot runs between frames, so each mark is the end of the first frame that has the window. No frame is drawn.
    private const string Script = """
        stopwatch engine
        wait open WindowCheckData 30
        stopwatch check
        wait open UILogin 30
        stopwatch login
        wait closed WindowCheckData 30
        stopwatch scene
        """;

    [Benchmark("start")]
    public static void Run()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("kel-start-");
        try
        {
            MeasureStarts(folder.FullName);
            MeasurePool(folder.FullName);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static void MeasureStarts(string folder)
    {
        // The first start puts everything in place.
        Dictionary<string, double>[] runs = [.. Enumerable.Range(0, Starts + 1).Select(_ => StartGame(folder)).ToArray().Skip(1)];
        // Turned from seconds into milliseconds, to be subtracted from marks that include these
        // waits.
        double waits = WindowCheckData.FixedWaits * 1000;

        Figures.Print(
            "start: to the check window (baseline: to the first frame)", Median("check"), "ms", atMost: 1000, baseline: Median("engine"));
        Figures.Print("start: to the login page, less the fixed waits", Median("login") - waits, "ms", atMost: 1500);
        Figures.Print("start: to the login scene behind it, less the fixed waits", Median("scene") - waits, "ms");

        // The median of one mark over the runs: of five sorted values, index 5 / 2 = 2 is the
        // middle one.
        double Median(string mark) => runs.Select(run => run[mark]).Order().ElementAt(Starts / 2);
    }

    private static Dictionary<string, double> StartGame(string folder)
    {
        string script = Path.Combine(folder, "start.play");
        File.WriteAllText(script, Script);

        string[] arguments = [typeof(Game.Program).Assembly.Location, "--offscreen", "--data", folder, "--script", script];
        using Process game = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // Reads to the end before waiting for the exit. The other way round, a game that fills the
        // pipe would wait for a reader while this process waits for the game.
        string output = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        // A failed game ends the benchmark here, before missing marks could cause a less telling
        // error.
        if (game.ExitCode != 0) throw new InvalidOperationException($"The game ended with {game.ExitCode}.");

        // Keeps only lines of exactly two words: "login 812.5" becomes the entry login with 812.5.
        // Other output is skipped, but a line of two words whose second is no number would throw,
        // as would a mark that is printed twice.
        return output.Split('\n').Select(line => line.Split(' ')).Where(words => words.Length == 2)
            .ToDictionary(words => words[0], words => double.Parse(words[1]));
    }

    private static void MeasurePool(string folder)
    {
        FrameLoop.Reset();
        Device.DataFolder = folder;
        Renderer.Start(null);
        GameApp app = GameApp.Launch(static app => app.SkipsResourceCheck = true);
        while (app.GameState != GameState.Inited || UIManager.Instance.IsLoadingWindows) FrameLoop.Step();

        // The first thousand loans are not measured. They load the asset and let caches and the
        // pool grow to their lasting size, so that the second thousand shows only what each
        // further loan leaves behind.
        Lend(Loans);
        // Both readings force a full collection, so garbage that merely awaits collection doesn't
        // count as kept.
        long before = GC.GetTotalMemory(forceFullCollection: true);
        Lend(Loans);
        long kept = GC.GetTotalMemory(forceFullCollection: true) - before;
        // The bound is 4000 bytes, four for each loan, so even one forgotten reference of eight
        // bytes a loan would miss it.
        Figures.Print($"start: memory kept by {Loans} loads and returns", kept, "bytes", atMost: 4 * Loans);

        void Lend(int times)
        {
            for (int i = 0; i < times; i++)
            {
                // Requests the pool anew for each loan, so the load is repeated along with the
                // return. The routine advances only with the frames, hence the loop that steps
                // them.
                Routine creating = app.StartRoutine(AssetLoader.CreatePool<SceneObject>(PooledAsset));
                while (!creating.IsDone) FrameLoop.Step();

                var instance = (SceneObject)PoolManager.Instance.GetPool(PooledAsset)!.GetObject()!;
                instance.SetParentWithLayer(UIManager.Instance.GetLayerRoot(UILayer.Second));
                instance.SetActive(true);
                // Lets the instance live through one frame in its layer before it goes back.
                FrameLoop.Step();
                instance.BackPool();
            }
        }
    }
}
