using System.Collections.Concurrent;

namespace Kel.Testing;

/// <summary>Collects the log's lines, from all threads, while it lives.</summary>
public sealed class LogCapture : IDisposable
{
    private readonly ConcurrentQueue<(LogLevel Level, string Text)> _lines = [];

    public LogCapture()
    {
        Log.Echo = false;
        Log.Enabled = true;
        Log.Written += Add;
    }

    public IReadOnlyList<string> Lines => [.. _lines.Select(line => line.Text)];

    public IReadOnlyList<string> Faults => [.. _lines.Where(line => line.Level == LogLevel.Fault).Select(line => line.Text)];

    public void Clear() => _lines.Clear();

    public void Dispose() => Log.Written -= Add;

    private void Add(LogLevel level, string text) => _lines.Enqueue((level, text));
}
