using System.Diagnostics;
using System.Runtime;
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Benchmarks;

public static class JourneyBenchmark
{
    private const string WholeJourney = "tests/Playthrough/journey.play";

    /// <summary>
    /// The whole program plays the journey, or <c>--script FILE</c>, without graphics. A frame's time is
    /// what its thread has spent of the processor, so other work on the machine hardly shows; the
    /// server's tick and the robot are part of it.
    /// </summary>
    [Benchmark("journey")]
    public static void Run()
    {
        string script = Device.Options.Value("--script") ?? Path.Combine(Repository.Root!, WholeJourney);
        DirectoryInfo folder = Directory.CreateTempSubdirectory("kel-journey-");
        var watch = new Watch();
        FrameLoop.Add(FramePhase.Begin, watch.OnFrame);

        // A driven run skips these, and a player's is done with them before the world is entered.
        Task.WaitAll(GameApp.Precompiling, WidgetScreen.WarmUp());

        // A player's server has a thread of its own, on which its code is compiled.
        Precompiler.Compile(typeof(GameServer).Assembly.GetTypes());
        int exitCode = Game.Program.Main(["--no-graphics", "--fast", "--data", folder.FullName, "--script", script]);
        folder.Delete(recursive: true);

        Figures.Print("journey: exit code of the script", exitCode, "", atMost: 0);
        watch.Print();
    }

    private sealed class Watch
    {
        private const double SecondsBetweenWeighings = 300;
        private const double NotableMilliseconds = 25;

        private readonly List<double> _keptMegabytes = [];
        private readonly List<(double Milliseconds, string When)> _notable = [];
        private double _frameBegan;
        private TimeSpan _collected, _compiled;
        private double _spent;
        private int _frames;
        private bool _wasInWorld;

        public void OnFrame()
        {
            double milliseconds = ThreadClock.Milliseconds - _frameBegan;
            bool isInWorld = GameApp.Instance.Exists() && DirectEntry.IsInWorld;
            if (isInWorld && _wasInWorld)
            {
                _spent += milliseconds;
                _frames++;
                if (milliseconds > NotableMilliseconds) _notable.Add((milliseconds, Describe()));
            }

            if (Time.RealtimeSinceStart > (_keptMegabytes.Count + 1) * SecondsBetweenWeighings)
            {
                _keptMegabytes.Add(GC.GetTotalMemory(forceFullCollection: true) / 1e6);
            }

            _collected = GC.GetTotalPauseDuration();
            _compiled = JitInfo.GetCompilationTime(currentThread: true);
            _wasInWorld = isInWorld;
            _frameBegan = ThreadClock.Milliseconds;
        }

        public void Print()
        {
            using var process = Process.GetCurrentProcess();
            foreach ((double milliseconds, string when) in _notable.OrderDescending().Take(10))
            {
                Console.WriteLine($"  {milliseconds:0} ms at {when}");
            }

            Figures.Print("journey: mean frame outside map loads", _spent / _frames, "ms");
            Figures.Print(
                "journey: longest frame outside map loads",
                _notable.Select(frame => frame.Milliseconds).DefaultIfEmpty(NotableMilliseconds).Max(),
                "ms",
                atMost: 50);
            Figures.Print("journey: most memory of the process", process.PeakWorkingSet64 / 1e6, "MB", atMost: 620);
            if (_keptMegabytes.Count == 0) return;

            // Windows, models and maps are kept once they are met, so only the later part can be flat.
            Console.WriteLine($"  MB kept, every five minutes: {string.Join(' ', _keptMegabytes.Select(kept => $"{kept:0}"))}");
            double halfWay = _keptMegabytes[..(_keptMegabytes.Count / 2 + 1)].Max();
            Figures.Print(
                "journey: memory kept at the end (baseline: most in the first half)",
                _keptMegabytes[^1],
                "MB",
                atMost: Math.Round(halfWay * 1.1),
                baseline: halfWay);
        }

        private string Describe() =>
            $"{Time.RealtimeSinceStart:0.0} s, step {QuestManager.Instance.MaterTaskID}; by the wall's clock "
                + $"{(GC.GetTotalPauseDuration() - _collected).TotalMilliseconds:0} ms collecting, "
                + $"{(JitInfo.GetCompilationTime(currentThread: true) - _compiled).TotalMilliseconds:0} ms compiling";
    }
}
