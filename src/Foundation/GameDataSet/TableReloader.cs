using System.Collections.Concurrent;
using tavo.core;

namespace kel.core;

/// <summary>
/// In a checkout, loads a table again when one of its files is saved. The server keeps the rows that it started with.
/// </summary>
public sealed class TableReloader : Component
{
    /// <summary>
    /// Editors save in several steps; the files are read when they have been quiet for so many seconds.
    /// </summary>
    private const float QuietTime = 0.3f;

    private readonly ConcurrentQueue<string> _changes = [];
    private readonly HashSet<string> _pending = [];
    private FileSystemWatcher? _watcher;
    private double _readAt;

    public void Watch(string folder)
    {
        try
        {
            _watcher = new FileSystemWatcher(folder, TableFile.SearchPattern) { IncludeSubdirectories = true };
            _watcher.Changed += OnChanged;
            _watcher.Created += OnChanged;
            _watcher.Deleted += OnChanged;
            _watcher.Renamed += OnChanged;
            _watcher.EnableRaisingEvents = true;
        }
        catch (Exception error) when (error is IOException or ArgumentException)
        {
            Log.Info($"Changes in {folder} will need a restart: {error.Message}");
        }
    }

    /// <summary>Reads all files of one table. When one can't be read, the table keeps its rows.</summary>
    public static bool Reload(string folder, string table)
    {
        if (TableSchema.FindRowClass(table) is not { } rowClass) return false;

        var import = new TemplateDataSet();
        try
        {
            foreach (TableFile file in TableFile.ReadFolder(folder, table))
            {
                if (!import.LoadDataWithString(rowClass, file.Text, file.Name)
                    && import.Error != TemplateDataSet.EmptyData)
                    throw new FormatException(import.Error);
            }
        }
        catch (Exception error) when (error is FormatException || SafeFile.IsFileError(error))
        {
            Log.Fault($"{table} keeps its rows: {error.Message}");
            return false;
        }

        return TemplateDataAssets.Replace(rowClass, import);
    }

    public override void Update()
    {
        while (_changes.TryDequeue(out string? table))
        {
            _pending.Add(table);
            _readAt = Time.RealtimeSinceStart + QuietTime;
        }

        if (_pending.Count == 0 || Time.RealtimeSinceStart < _readAt) return;

        foreach (string table in _pending)
            Reload(_watcher!.Path, table);
        _pending.Clear();
    }

    public override void OnDestroy() => _watcher?.Dispose();

    private void OnChanged(object sender, FileSystemEventArgs change) =>
        _changes.Enqueue(TableFile.TableOf(change.FullPath));
}
