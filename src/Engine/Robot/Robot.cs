using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using SkiaSharp;

namespace Kel.Engine;

/// <summary>
/// Plays a script like a person, through the input queue. The first check that fails ends the run with
/// exit code 1, and so does any exception that the engine has to catch meanwhile, and any fault in the
/// log that the script has not allowed.
/// </summary>
public sealed class Robot : IDisposable
{
    private readonly Queue<RobotLine> _lines;
    private readonly Stack<IEnumerator> _running = [];
    private readonly ConcurrentQueue<string> _faultLines = [];
    private readonly List<string> _allowedFaults = [];
    private RobotLine? _line;
    private string? _picturePath;

    private Robot(List<RobotLine> lines)
    {
        _lines = new Queue<RobotLine>(lines);
        Faults.Caught += OnFault;
    }

    /// <summary>The script has run to its end, or has failed.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>The line that failed, and why.</summary>
    public string? Failure { get; private set; }

    /// <summary>What a long command is doing, for the report of a failure.</summary>
    public string? Remark { get; set; }

    /// <summary>The coming frame must be drawn.</summary>
    public bool WantsPicture => _picturePath is not null;

    /// <summary>Tells the present line from all others, however often its file is included.</summary>
    internal int LinesLeft => _lines.Count;

    /// <summary>The script counts on the game to end by itself.</summary>
    private bool ExpectsExit =>
        _lines.Count == 0 ? IsExitCheck(_line) : _lines.Count == 1 && IsExitCheck(_lines.Peek());

    /// <exception cref="RobotException">The file is missing, or a line is no command.</exception>
    public static Robot Load(string path)
    {
        var robot = new Robot(RobotScript.Read(path));
        Log.Written += robot.OnLogLine;
        return robot;
    }

    /// <summary>Plays these lines on driven frames, for a test, which watches the log itself.</summary>
    /// <exception cref="RobotException">A line has failed.</exception>
    public static void Play(params IEnumerable<string> lines)
    {
        using var robot = new Robot(RobotScript.Parse("script", lines.SelectMany(line => line.Split('\n'))));
        for (robot.Advance(); !robot.IsFinished; robot.Advance())
        {
            FrameLoop.Step();
            if (robot.WantsPicture) robot.TakePicture();
        }

        if (robot.Failure is not null) throw new RobotException(robot.Failure);
    }

    /// <summary>
    /// Has the coming frame saved. A relative path lies in the folder named by <c>--pictures</c>, if any.
    /// </summary>
    public void AskForPicture(string path)
    {
        if (!Device.Options.Has("--no-graphics"))
            _picturePath = Path.Combine(Device.Options.Value("--pictures") ?? "", path);
    }

    /// <summary>From now on, fault lines that hold this text don't end the run.</summary>
    public void AllowFault(string part) => _allowedFaults.Add(part);

    public void Dispose()
    {
        Faults.Caught -= OnFault;
        Log.Written -= OnLogLine;
    }

    /// <summary>Does what is due before the next frame, and ends the program after the last line.</summary>
    internal void Step()
    {
        Advance();
        if (IsFinished) Device.Quit(0);
    }

    /// <summary>Leaves out the lines before the next command of that class.</summary>
    internal void SkipToNext(Type commands)
    {
        while (_lines.TryPeek(out RobotLine? line) && line.Command.DeclaringType != commands) _lines.Dequeue();
    }

    /// <summary>
    /// The verdict, once the program has shut down. A fault on the way out counts too: the last save is made there.
    /// </summary>
    internal bool HasPassed()
    {
        if (!IsFinished && !ExpectsExit) Fail("the game ended before the script did");
        FailOnFault();
        if (Failure is not null) Log.Fault(Failure);
        return Failure is null;
    }

    internal void TakePicture()
    {
        string path = _picturePath!;
        _picturePath = null;
        byte[] pixels = Renderer.ReadPixels();
        for (int alpha = 3; alpha < pixels.Length; alpha += 4) pixels[alpha] = byte.MaxValue;

        using var image =
            SKImage.FromPixelCopy(
                new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Rgba8888, SKAlphaType.Opaque), pixels);
        using SKData file = image.Encode(SKEncodedImageFormat.Png, 100);
        try
        {
            SafeFile.Write(path, file.AsSpan());
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Fail(error.Message);
        }
    }

    private static bool IsExitCheck(RobotLine? line) => line?.Command.Name == nameof(BasicCommands.WaitForExit);

    private void Advance()
    {
        try
        {
            while (!IsFinished)
            {
                FailOnFault();
                if (!_running.TryPeek(out IEnumerator? command)) BeginNextLine();
                else if (!command.MoveNext()) _running.Pop();
                else if (command.Current is IEnumerator inner) _running.Push(inner);
                else return;
            }
        }
        catch (Exception error)
        {
            Fail(error is RobotException ? error.Message : error.ToString());
        }
    }

    private void BeginNextLine()
    {
        IsFinished = _lines.Count == 0;
        if (IsFinished) return;

        _line = _lines.Dequeue();
        object?[] arguments = [new RobotCall(this, _line.Arguments)];
        if (_line.Command.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null) is IEnumerator steps)
            _running.Push(steps);
    }

    private void FailOnFault()
    {
        while (_faultLines.TryDequeue(out string? line))
        {
            if (!_allowedFaults.Exists(line.Contains)) Fail($"the log has a fault: {line}");
        }
    }

    private void OnLogLine(LogLevel level, string text)
    {
        if (level == LogLevel.Fault) _faultLines.Enqueue(text);
    }

    private void OnFault(string place, Exception error) =>
        Fail($"{place} threw {error.GetType().Name}: {error.Message}");

    private void Fail(string reason)
    {
        Failure ??= $"{_line?.Place}: {_line?.Text}: {reason}{(Remark is null ? "" : $"\n{Remark}")}";
        _lines.Clear();
        _running.Clear();
    }
}
