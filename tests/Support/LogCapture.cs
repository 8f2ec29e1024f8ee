using System.Collections.Concurrent;

namespace Kel.Testing;

/// <summary>
/// Collects the log's lines, from all threads, while it lives. A fault line that the test has neither allowed nor
/// looked at fails the test when this is disposed.
/// </summary>
public sealed class LogCapture : IDisposable
{
    private readonly ConcurrentQueue<(LogLevel Level, string Text)> _lines = [];
    private readonly ConcurrentQueue<string> _unclaimed = [];
    private readonly ConcurrentQueue<string> _allowed = [];

    public LogCapture()
    {
        Log.Echo = false;
        Log.Enabled = true;
        Log.Written += Add;
    }

    public IReadOnlyList<string> Lines => [.. _lines.Select(line => line.Text)];

    /// <summary>
    /// The fault lines so far. Whoever reads them answers for all of them; for just one, use <see cref="AssertFault"/>.
    /// </summary>
    public IReadOnlyList<string> Faults
    {
        get
        {
            _unclaimed.Clear();
            return [.. _lines.Where(line => line.Level == LogLevel.Fault).Select(line => line.Text)];
        }
    }

    /// <summary>The test brings about, earlier or later, faults whose lines hold one of these.</summary>
    public void Allow(params IEnumerable<string> parts)
    {
        foreach (string part in parts) _allowed.Enqueue(part);
    }

    /// <summary>A fault line so far holds this text. Any other fault still fails the test.</summary>
    public void AssertFault(string part)
    {
        Allow(part);
        Assert.Contains(_lines, line => line.Level == LogLevel.Fault && line.Text.Contains(part));
    }

    public void Clear() => _lines.Clear();

    public void Dispose()
    {
        Log.Written -= Add;
        string[] faults = [.. _unclaimed.Where(line => !_allowed.Any(line.Contains)).Distinct()];
        if (faults.Length > 0)
            Assert.Fail($"The log has faults that the test did not allow:\n{string.Join('\n', faults)}");
    }

    private void Add(LogLevel level, string text)
    {
        _lines.Enqueue((level, text));
        if (level == LogLevel.Fault) _unclaimed.Enqueue(text);
    }
}
