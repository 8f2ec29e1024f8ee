using System.Diagnostics;
using SkiaSharp;

namespace Kel.Engine;

/// <summary>
/// Runs a program on the engine: opens the window, calls the start, then runs frames until somebody quits.
/// </summary>
public static class GameHost
{
    public const int ScriptFailed = 1;
    public const int CannotStart = 2;

    private const int UnseenFrameRate = 60;
    private const int MinimizedFrameRate = 20;

    // Without graphics a frame is drawn only so that faults in drawing show.
    private const int FramesPerNullDrawing = 6;

    /// <summary>The program is ending: its components have had their quit hook.</summary>
    public static event Action? Stopping;

    /// <summary>
    /// Reads <c>--data DIR</c>, <c>--offscreen</c>, <c>--no-graphics</c>, <c>--size WxH</c>, <c>--fast</c>,
    /// <c>--script FILE</c>, <c>--verbose</c> and the showcases' options.
    /// </summary>
    /// <param name="icon">Draws the window's icon, <see cref="NativeWindow.IconSide"/> wide and high.</param>
    /// <returns>The process's exit code.</returns>
    public static int Run(string title, CommandLine options, Action start, Action<SKCanvas>? icon = null)
    {
        Device.Options = options;
        NativeMemory.ReturnWhatIsFreed();
        Device.DataFolder = Path.GetFullPath(options.Value("--data") ?? UserFolders.Data);
        Log.Verbose = options.Has("--verbose");
        if (!options.Has("--fast")) Precompiler.ReplayLastStart(Device.DataFolder);
        Log.OpenFile(Path.Combine(Device.DataFolder, "game.log"));
        try
        {
            FrameLoop.Reset(driven: options.Has("--fast"));
            Settings.Open(Path.Combine(Device.DataFolder, "settings.json"));
            using Robot? robot = options.Has("--script") ? Robot.Load(options.Value("--script") ?? "") : null;
            using NativeWindow? window = OpenWindow(title, options);
            bool seen = window is not null && !options.Has("--offscreen");
            if (seen && icon is not null) window!.DrawIcon(icon);
            using Speakers? speakers = seen ? Speakers.Open() : null;
            Renderer.Start(window is null ? null : NativeWindow.FindFunction);
            Texture.IsDeviceFinal = true;
            (FindShowcase(options) ?? start)();
            RunFrames(window, robot, seen);
            Stage.NotifyQuit();
            Stopping?.Invoke();
            Settings.Save();
            return robot?.HasPassed() == false ? ScriptFailed : Device.ExitCode ?? 0;
        }
        catch (Exception error) when (error is NoDisplayException or RobotException)
        {
            Log.Fault(error.Message);
            return CannotStart;
        }
    }

    private static NativeWindow? OpenWindow(string title, CommandLine options)
    {
        if (options.Value("--size")?.Split('x') is [var x, var y] && int.TryParse(x, out int width)
            && int.TryParse(y, out int height))
        {
            Screen.SetSize(width, height);
        }

        return options.Has("--no-graphics")
            ? null
            : new NativeWindow(title, Screen.Width, Screen.Height, options.Has("--offscreen"));
    }

    private static Action? FindShowcase(CommandLine options)
    {
        if (!options.Options.Any()) return null;

        return Discovery.Methods<ShowcaseAttribute>()
            .Where(showcase => options.Has(showcase.Mark.Option))
            .Select(showcase => (Action)(() => showcase.Method.CreateDelegate<Action<string>>()(options.Value(showcase.Mark.Option) ?? "")))
            .FirstOrDefault();
    }

    private static void RunFrames(NativeWindow? window, Robot? robot, bool seen)
    {
        var memory = new MemoryWatch();
        long last = Stopwatch.GetTimestamp();
        while (Device.ExitCode is null)
        {
            window?.Pump();
            robot?.Step();
            if (!Time.IsDriven) memory.Step();

            // Drawing in software takes a good part of a second, so an unseen run draws only what is asked for.
            bool wanted = robot is { WantsPicture: true };
            Renderer.DrawsFrame = (window is null && Time.FrameCount % FramesPerNullDrawing == 0)
                || wanted
                || (seen && !Screen.IsMinimized);

            long now = Stopwatch.GetTimestamp();
            FrameLoop.Step(Time.IsDriven ? FrameLoop.DrivenStep : (float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            if (wanted) robot!.TakePicture();
            if (seen && Renderer.DrawsFrame) window!.Present();
            if (!Time.IsDriven)
                Pace(now, Screen.IsMinimized ? MinimizedFrameRate : seen ? Screen.FrameRateLimit : UnseenFrameRate);
        }
    }

    private static void Pace(long frameStart, int frameRate)
    {
        if (frameRate <= 0) return;

        TimeSpan left = TimeSpan.FromSeconds(1.0 / frameRate) - Stopwatch.GetElapsedTime(frameStart);
        if (left > TimeSpan.Zero) SDL.SDL3.SDL_DelayNS((ulong)left.TotalNanoseconds);
    }
}
