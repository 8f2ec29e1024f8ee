using Microsoft.Data.Sqlite;

namespace Kel.LocalServer;

/// <summary>
/// The server's SQLite file, usable from any thread. Each statement is a transaction: it is there whole or not at all, however the
/// process ends. Writing may wait for the disk, so the game's thread leaves it to others; reading never waits for a writer.
/// </summary>
public sealed class Database : IDisposable
{
    private const string FileName = "server.db";

    private readonly SaveCopy _copy;
    private readonly DateTimeOffset? _copiedBefore;
    private readonly bool _isRestored;
    private readonly IReadOnlyList<string> _mended;
    private readonly SqliteConnection _writing;
    private readonly SqliteConnection _reading;
    private readonly SqliteConnection _copying;

    public Database(string folder)
    {
        Directory.CreateDirectory(folder);

        // It holds private letters.
        SafeFile.CloseToOthers(folder);
        string path = Path.Combine(folder, FileName);
        _copy = new SaveCopy(path);
        _copiedBefore = _copy.MadeAt;
        var settings = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false };
        try
        {
            _copy.CheckIsThere();
            _writing = OpenSound(settings);
        }
        catch (SqliteException error) when (SaveCopy.TellsOfDamage(error) && _copiedBefore is { } madeAt)
        {
            _copy.Restore();
            Log.Fault($"{path} is damaged, and was replaced by the copy of {madeAt.ToLocalTime():yyyy-MM-dd HH:mm}: {error.Message}");
            _isRestored = true;
            _writing = OpenSound(settings);
        }

        _mended = _copy.Mend(path);
        _reading = Open(settings);

        // Having read once, it holds all files of the save: one that is deleted while the server runs still gets into the copies.
        _copying = Open(settings);
        using SqliteCommand first = Prepare(_copying, "SELECT count(*) FROM sqlite_master", []);
        first.ExecuteScalar();
    }

    /// <summary>When the last copy was made, if there is one.</summary>
    public DateTimeOffset? CopiedAt => _copy.MadeAt;

    /// <summary>When the copy was made from which that record has come back, alone or with the whole save; null otherwise.</summary>
    public DateTimeOffset? RestoredFrom(string key) => _isRestored || _mended.Contains(key) ? _copiedBefore : null;

    /// <summary>
    /// Folds the log into the file and has the disk take both, so that a power cut costs no more than what was written since. Writers
    /// hardly ever wait for it.
    /// </summary>
    public void Flush()
    {
        lock (_copying)
        {
            using SqliteCommand command = Prepare(_copying, "PRAGMA wal_checkpoint", []);
            command.ExecuteNonQuery();
        }
    }

    /// <inheritdoc cref="SaveCopy.Make"/>
    public void MakeCopy()
    {
        lock (_copying)
        {
            // After a power cut, the save would else be older than its copy.
            Flush();
            _copy.Make(_copying);
        }
    }

    /// <summary>The values take the places of $1, $2 and so on. Returns the number of rows changed.</summary>
    public int Execute(string sql, params ReadOnlySpan<object> values)
    {
        lock (_writing)
        {
            using var command = Prepare(_writing, sql, values);
            return command.ExecuteNonQuery();
        }
    }

    /// <summary>Finds what is written by then, and nothing of a transaction that still goes on.</summary>
    public List<T> Query<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object> values)
    {
        lock (_reading)
        {
            using var command = Prepare(_reading, sql, values);
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read()) rows.Add(read(reader));
            return rows;
        }
    }

    /// <summary>Makes all statements of the work one transaction.</summary>
    public void InTransaction(Action work)
    {
        lock (_writing)
        {
            using var transaction = _writing.BeginTransaction();
            work();
            transaction.Commit();
        }
    }

    public void Dispose()
    {
        lock (_copying) _copying.Dispose();
        _reading.Dispose();

        // SQLite does so by itself, but not where another file has come in place of ours: the next start would lay our log over that one.
        GameServer.Guard(this, static database => database.Execute("PRAGMA wal_checkpoint(TRUNCATE)"));
        _writing.Dispose();
    }

    private SqliteConnection OpenSound(SqliteConnectionStringBuilder settings)
    {
        SqliteConnection connection = Open(settings);
        try
        {
            // With a write-ahead log a commit outlives the process without waiting for the disk.
            using SqliteCommand command = Prepare(connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL", []);
            command.ExecuteNonQuery();
            _copy.Check(connection);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private static SqliteConnection Open(SqliteConnectionStringBuilder settings)
    {
        var connection = new SqliteConnection(settings.ToString());
        connection.Open();
        return connection;
    }

    private static SqliteCommand Prepare(SqliteConnection connection, string sql, ReadOnlySpan<object> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        for (int index = 0; index < values.Length; index++) command.Parameters.AddWithValue($"${index + 1}", values[index]);
        return command;
    }
}
