/*
 * Measures the crowd scene twice, each time beside BareLoop drawing the same models. CrowdBare
 * starts the renderer without a window's functions and looks at time and allocation of a frame;
 * DrawBare renders to an offscreen window and looks at draw calls, triangles and the time until
 * the pixels are read back. In both, the renderer has to start before the crowd is built, and the
 * crowd before the baseline, which takes its models.
 */
namespace Kel.Benchmarks;

public static class CrowdBenchmarks
{
    private const int SettlingFrames = 6000;

    [Benchmark("crowd-bare")]
    public static void CrowdBare()
    {
        FrameLoop.Reset();
        Renderer.Start(null);
        var crowd = new BareCrowd();

        // A mesh reaches the device when it is first seen, and it takes a while until every look has
        // walked through the front rows.
        for (int i = 0; i < SettlingFrames; i++) crowd.Step();

        Timing frame = Figures.Measure(crowd.Step);
        // Only the baseline's own step runs here, so the people stand still while it is measured.
        Timing bare = Figures.Measure(new BareLoop(crowd.Models).Step);
        Figures.Print("crowd-bare frame", frame.Median, "ms", atMost: 0.4, baseline: bare.Median);
        Figures.Print("crowd-bare allocated", frame.Bytes, "bytes a frame", atMost: 0, baseline: bare.Bytes);
    }

    [Benchmark("draw-bare")]
    public static void DrawBare()
    {
        const int Frames = 8;
        FrameLoop.Reset();
        using var window = new NativeWindow("draw-bare", 1280, 720, offscreen: true);
        Renderer.Start(NativeWindow.FindFunction);
        var crowd = new BareCrowd();
        (DrawStatistics most, double milliseconds) = Measure(crowd.Step);
        (DrawStatistics bare, double bareMilliseconds) = Measure(new BareLoop(crowd.Models).Step);
        Figures.Print("draw-bare draw calls", most.Draws, "a frame", atMost: 200, baseline: bare.Draws);
        Figures.Print("draw-bare triangles", most.Triangles, "a frame", baseline: bare.Triangles);
        Figures.Print("draw-bare frame, read back", milliseconds, "ms", baseline: bareMilliseconds);

        static (DrawStatistics Most, double Milliseconds) Measure(Action step)
        {
            // Shared with the lambda, which also runs during the warm-up, so the maximum covers
            // those frames as well as the eight timed ones.
            DrawStatistics most = default;
            Timing timing = Figures.Measure(
                () =>
                {
                    step();
                    Renderer.ReadPixels(); // Waits for the device.
                    // Keeps the whole statistics of the frame with the most draws, so the
                    // triangles printed belong to that frame and need not be their own maximum.
                    if (Renderer.Statistics.Draws > most.Draws) most = Renderer.Statistics;
                },
                Frames);
            return (most, timing.Median);
        }
    }
}
