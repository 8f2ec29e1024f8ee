using System.Runtime.CompilerServices;

namespace Kel.Data;

public enum LogLevel { Info, Warning, Error, Fault }

/// <summary>
/// The one log of a process, usable from any thread. The game's own lines hang on <see cref="Enabled"/>;
/// faults of content, files and connections are always written.
/// </summary>
public static class Log
{
    private const int ShortestSecret = 4;
    private const long RetryAfterMilliseconds = 10_000;

    private static readonly Lock Gate = new();
    private static readonly HashSet<string> Secrets = [];
    private static string? _path;
    private static StreamWriter? _file;
    private static long _retryAt;

    /// <summary>Raised for each line that is written, on the writer's thread.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>The game's switch for its own lines.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Writes every line whatever <see cref="Enabled"/> says (<c>--verbose</c>).</summary>
    public static bool Verbose { get; set; }

    /// <summary>Whether lines also go to the standard error stream.</summary>
    public static bool Echo { get; set; } = true;

    public static bool IsOn => Enabled || Verbose;

    public static void Info(string text) => WriteIfOn(LogLevel.Info, text);

    public static void Info(ref LogText text) => WriteIfOn(LogLevel.Info, text.Finish());

    public static void Warning(string text) => WriteIfOn(LogLevel.Warning, text);

    public static void Warning(ref LogText text) => WriteIfOn(LogLevel.Warning, text.Finish());

    public static void Error(string text) => WriteIfOn(LogLevel.Error, text);

    public static void Error(ref LogText text) => WriteIfOn(LogLevel.Error, text.Finish());

    /// <summary>Something is broken that somebody must mend: never silenced.</summary>
    public static void Fault(string text) => Write(LogLevel.Fault, text);

    public static void Fault(string text, Exception cause) => Write(LogLevel.Fault, $"{text}: {cause}");

    /// <summary>Keeps a token or key out of all later lines.</summary>
    public static void HideSecret(string? secret)
    {
        if (secret is not { Length: >= ShortestSecret }) return;

        lock (Gate) Secrets.Add(secret);
    }

    /// <summary>Writes to this file from now on; the last run's file is kept beside it.</summary>
    public static void OpenFile(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path)) File.Move(path, Path.ChangeExtension(path, ".previous.log"), overwrite: true);

            StreamWriter file = Open(path, FileMode.Create);
            lock (Gate)
            {
                _file?.Dispose();
                _file = file;
                _path = path;
            }
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Fault($"{path}: no log file: {error.Message}");
        }
    }

    private static void WriteIfOn(LogLevel level, string text)
    {
        if (IsOn) Write(level, text);
    }

    private static void Write(LogLevel level, string text)
    {
        lock (Gate)
        {
            foreach (string secret in Secrets) text = text.Replace(secret, "***");

            string line = $"{DateTime.Now:HH:mm:ss.fff} {level}: {text}";
            if (Echo) Terminal.Tell(Console.Error, line);
            WriteToFile(line);
        }

        Written?.Invoke(level, text);
    }

    // A full disk silences the file only for as long as it is full.
    private static void WriteToFile(string line)
    {
        if (_path is null || (_file is null && Environment.TickCount64 < _retryAt)) return;

        try
        {
            _file ??= Open(_path, FileMode.Append);
            _file.WriteLine(line);
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            _file?.BaseStream.Dispose();
            _file = null;
            _retryAt = Environment.TickCount64 + RetryAfterMilliseconds;
            Terminal.Tell(Console.Error, $"The log file can't be written now: {error.Message}");
        }
    }

    // Without a buffer of its own, the stream of a full disk can be closed without another failure.
    private static StreamWriter Open(string path, FileMode mode) =>
        new(new FileStream(path, mode, FileAccess.Write, FileShare.Read, bufferSize: 0)) { AutoFlush = true };
}

/// <summary>An interpolated log line that is put together only while the log is on.</summary>
[InterpolatedStringHandler]
public ref struct LogText
{
    private DefaultInterpolatedStringHandler _text;

    public LogText(int literalLength, int formattedCount, out bool wanted)
    {
        wanted = Log.IsOn;
        if (wanted) _text = new DefaultInterpolatedStringHandler(literalLength, formattedCount);
    }

    public void AppendLiteral(string literal) => _text.AppendLiteral(literal);

    public void AppendFormatted<T>(T value, int alignment = 0, string? format = null) => _text.AppendFormatted(value, alignment, format);

    internal string Finish() => _text.ToStringAndClear();
}
