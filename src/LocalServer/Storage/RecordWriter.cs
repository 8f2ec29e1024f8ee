namespace Kel.LocalServer;

/// <summary>
/// Brings the changes of one save after the other into the file, each as one transaction, while the game goes on. The disk may take
/// a tenth of a second for one, when SQLite folds its log into the file.
/// </summary>
internal sealed class RecordWriter(Database database)
{
    // At two saves a second, a line every five minutes.
    private const int LinesApart = 600;

    // What the file does not hold yet, by key; null for what is deleted.
    private readonly Dictionary<string, byte[]?> _waiting = [];
    private Task _writing = Task.CompletedTask;
    private volatile int _refusals;

    /// <summary>Whether the last save is still on its way into the file.</summary>
    public bool IsWriting => !_writing.IsCompleted;

    /// <summary>How many saves the file has refused since it last took one.</summary>
    public int Refusals => _refusals;

    /// <summary>Waits for the save before. When the file has refused that one, it is tried again together with this one.</summary>
    public void Write(Dictionary<string, byte[]?> changes)
    {
        Finish();
        foreach ((string key, byte[]? state) in changes) _waiting[key] = state;
        if (_waiting.Count > 0) _writing = Task.Run(TryWriteWaiting);
    }

    /// <summary>Returns when the last save is in the file, or refused.</summary>
    // Not Wait, which throws when even the complaint could not be written, as on a full disk. The changes at hand would be lost.
    public void Finish() => Task.WaitAny(_writing);

    private void TryWriteWaiting()
    {
        try
        {
            WriteWaiting();
            _refusals = 0;
        }
        catch (Exception error)
        {
            _refusals++;
            if (_refusals % LinesApart == 1) Log.Fault($"Server: the save is refused, and tried again twice a second: {error.Message}");
        }
    }

    private void WriteWaiting()
    {
        database.InTransaction(() =>
        {
            foreach ((string key, byte[]? state) in _waiting)
            {
                if (state is null) database.Execute("DELETE FROM records WHERE key = $1", key);
                else database.Execute("INSERT OR REPLACE INTO records (key, state) VALUES ($1, CAST($2 AS TEXT))", key, state);
            }
        });
        _waiting.Clear();
    }
}
