/*
 * Measures the client amid a crowd, once without graphics and once drawing into an offscreen
 * window. The crowd benchmark first times frames with the server in step, then records the
 * server's messages, stops it and replays them, so that the later figures hold the client's work
 * alone. The draw benchmark compares the town before and after the crowd gathers, then a fight at
 * two qualities. The frame loop and the renderer are shared by the whole process, so each run
 * resets the one and starts the other before it builds its WorldCrowd.
 */
namespace Kel.Benchmarks;

public static class WorldBenchmarks
{
    [Benchmark("crowd")]
    public static void Crowd()
    {
        Walking();
        Fighting();
    }

    [Benchmark("draw")]
    public static void Draw()
    {
        FrameLoop.Reset();
        using var window = new NativeWindow("draw", 1280, 720, offscreen: true);
        Renderer.Start(NativeWindow.FindFunction);
        // Drawing stays off while the client travels and settles; only the measured stretches
        // switch it on.
        Renderer.DrawsFrame = false;
        using var crowd = new WorldCrowd();

        // Kept, or the first touch of new memory would be timed with every frame.
        var pixels = new byte[Screen.Width * Screen.Height * 4];
        crowd.EnterTown();
        // Must come before Gather, as it is the baseline of the empty town.
        DrawStatistics quiet = Most(out double quietMilliseconds);
        crowd.Gather();
        DrawStatistics most = Most(out double milliseconds);

        Figures.Print("draw objects in the picture", WorldCrowd.InPicture, $"of {WorldCrowd.Shown}");
        Figures.Print("draw draw calls", most.Draws, "a frame", atMost: 400, baseline: quiet.Draws);
        Figures.Print("draw triangles", most.Triangles, "a frame", baseline: quiet.Triangles);
        Figures.Print("draw frame, read back", milliseconds, "ms", baseline: quietMilliseconds);

        crowd.Skirmish(monsters: 10);
        double usual = Fight(QualityLevel.Default, frames: 8, atMost: null);
        double fastest = Fight(QualityLevel.Fast, frames: 80, atMost: 18);
        // Both are medians for a single frame, so the differing numbers of frames do not matter. A
        // share of 0.2 means five times as fast.
        Figures.Print(
            "draw fight at the fastest quality, share of the default's time", fastest / usual, "", atMost: 0.2);

        double Fight(QualityLevel quality, int frames, double? atMost)
        {
            LocalSetting.SetQualitySettings(quality);
            DrawStatistics most = Most(out double milliseconds, frames);
            Figures.Print($"draw fight at quality {quality}", milliseconds, $"ms ({most.Draws} draws, {most.Triangles} triangles)", atMost);

            // Other programs on the machine stretch the time above, but hardly this one.
            TimeSpan used = Environment.CpuUsage.TotalTime;
            // Most has switched drawing off again, and this second pass needs it for the processor
            // time.
            Renderer.DrawsFrame = true;
            for (int i = 0; i < frames; i++)
            {
                FrameLoop.Step();
                Renderer.ReadPixels(pixels);
            }

            Renderer.DrawsFrame = false;
            // Adds up the time of all threads: 800 ms over 80 frames is 10 ms a frame, even if the
            // frames themselves passed faster.
            Figures.Print(
                $"draw fight at quality {quality}, all cores' work",
                (Environment.CpuUsage.TotalTime - used).TotalMilliseconds / frames,
                "ms a frame");
            return milliseconds;
        }

        DrawStatistics Most(out double milliseconds, int frames = 8)
        {
            // The camera and the newly born come to rest first.
            for (int i = 0; i < 180; i++) FrameLoop.Step();

            // DrawOne writes to this variable from inside the measurement. It keeps the frame with
            // the most draws, while the time is the median, so the two may belong to different
            // frames.
            DrawStatistics most = default;
            Renderer.DrawsFrame = true;
            milliseconds = Figures.Measure(DrawOne, frames).Median;
            Renderer.DrawsFrame = false;
            return most;

            void DrawOne()
            {
                FrameLoop.Step();
                Renderer.ReadPixels(pixels); // Waits for the device.
                if (Renderer.Statistics.Draws > most.Draws) most = Renderer.Statistics;
            }
        }
    }

    private static void Walking()
    {
        FrameLoop.Reset();
        Renderer.Start(null);
        using var crowd = new WorldCrowd();
        double first = crowd.EnterTown();
        // Entering is recognised by a change of map, so the role has to leave the town before it
        // can enter again.
        crowd.EnterHeath();
        Figures.Print("crowd entering the town again", crowd.EnterTown(), "s", atMost: 2, baseline: first);

        Timing quiet = Figures.Measure(static () => FrameLoop.Step());
        crowd.Gather();
        Timing served = Figures.Measure(static () => FrameLoop.Step());
        crowd.RecordAndStopServer();
        // Replays the recording until pools and lists have stopped growing; otherwise their growth
        // would count against the limit of zero bytes below.
        crowd.Settle();
        // As many rounds as frames were recorded, so the measurement covers the whole recording.
        Timing frame = Figures.Measure(crowd.Replay, rounds: 1800);

        Figures.Print("crowd objects shown", WorldCrowd.Shown, "with head displays", atLeast: WorldCrowd.Players + WorldCrowd.Monsters);
        Figures.Print("crowd objects running", WorldCrowd.Running, "at the end", atLeast: WorldCrowd.Players / 4);
        Figures.Print("crowd objects in the picture", WorldCrowd.InPicture, "at the end");
        Figures.Print("crowd frame", frame.Median, "ms");
        // A frame of 0.45 ms with 100 objects in the picture gives 4.5 µs, just at the limit.
        Figures.Print("crowd frame, for each object in the picture", frame.Median * 1000 / WorldCrowd.InPicture, "µs", atMost: 4.5);
        Figures.Print("crowd frame with the server in step", served.Median, "ms", baseline: quiet.Median);
        Figures.Print("crowd slowest frame", frame.Worst, "ms");
        Figures.Print("crowd allocated", frame.Bytes, "bytes a frame", atMost: 0);
        Figures.Print(
            "crowd allocated with the server and the decoding", served.Bytes, "bytes a frame", baseline: quiet.Bytes);
    }

    private static void Fighting()
    {
        FrameLoop.Reset();
        Renderer.Start(null);
        using var crowd = new WorldCrowd();
        crowd.EnterTown();
        crowd.Gather();
        // Has to precede the recording, or the replay would hold no fight.
        crowd.Brawl();
        Timing served = Figures.Measure(static () => FrameLoop.Step());
        crowd.RecordAndStopServer();
        crowd.Settle();
        Timing frame = Figures.Measure(crowd.Replay, rounds: 1800);

        // Counted from the server's messages during the recording; the limit asks for 50 a second
        // from 100 fighters.
        Figures.Print("crowd fighting: hits", crowd.HitsASecond, "a second", atLeast: WorldCrowd.Fighters / 2);
        Figures.Print("crowd fighting: effects", WorldCrowd.Effects, "at the end", atLeast: WorldCrowd.Fighters / 4);
        Figures.Print("crowd fighting: frame", frame.Median, "ms", atMost: 1.2);
        Figures.Print("crowd fighting: frame with the server in step", served.Median, "ms");
        Figures.Print("crowd fighting: slowest frame", frame.Worst, "ms");
        Figures.Print("crowd fighting: allocated", frame.Bytes, "bytes a frame", atMost: 0);
    }
}
