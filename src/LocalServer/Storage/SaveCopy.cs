using Microsoft.Data.Sqlite;

namespace Kel.LocalServer;

/// <summary>
/// The save as it was some hours ago, in a file beside it. A save that something other than the server has damaged starts from it.
/// </summary>
internal sealed class SaveCopy(string save)
{
    private const int Corrupt = 11;
    private const int NotADatabase = 26;
    private const int OnePage = 4096;

    private readonly string _path = Path.ChangeExtension(save, ".copy.db");

    /// <summary>Null when there is none, or one without a table: that is a single page.</summary>
    public DateTimeOffset? MadeAt =>
        new FileInfo(_path) is { Exists: true, Length: > OnePage } copy ? new DateTimeOffset(copy.LastWriteTimeUtc) : null;

    /// <summary>What SQLite says of a file that no longer is what it has written, rather than of a disk that is full or shut.</summary>
    public static bool TellsOfDamage(SqliteException error) => error.SqliteErrorCode is Corrupt or NotADatabase;

    /// <summary>SQLite takes a missing or empty file for a new one, but it may have been cleaned up, or emptied by a power cut.</summary>
    /// <exception cref="SqliteException">There has been a save.</exception>
    public void CheckIsThere()
    {
        bool isGone = MadeAt is not null && new FileInfo(save) is not { Exists: true, Length: > 0 };
        if (isGone) throw new SqliteException("The save is gone.", Corrupt);
    }

    /// <exception cref="SqliteException">The file is damaged, or has lost all that is in the copy.</exception>
    public void Check(SqliteConnection connection)
    {
        using SqliteCommand check = connection.CreateCommand();
        check.CommandText = "PRAGMA integrity_check(1)";
        if (check.ExecuteScalar() is not "ok") throw new SqliteException("The save is damaged.", Corrupt);

        check.CommandText = "SELECT count(*) FROM sqlite_master";
        if (MadeAt is not null && check.ExecuteScalar() is 0L) throw new SqliteException("The save is empty.", Corrupt);
    }

    /// <summary>Replaces the copy, while others read and write the save. A save that can't be read leaves the old copy as it is.</summary>
    public void Make(SqliteConnection connection)
    {
        string beside = _path + ".tmp";
        File.Delete(beside);
        try
        {
            using (SqliteCommand copying = connection.CreateCommand())
            {
                copying.CommandText = "VACUUM INTO $1";
                copying.Parameters.AddWithValue("$1", beside);
                copying.ExecuteNonQuery();
            }

            Mend(beside);
            using (SqliteConnection copy = Open(beside)) Check(copy);
            using (FileStream written = File.OpenWrite(beside)) written.Flush(flushToDisk: true);
            File.Move(beside, _path, overwrite: true);
        }
        finally
        {
            File.Delete(beside);
        }
    }

    /// <summary>Puts the copy in the save's place, and the damaged files aside.</summary>
    /// <exception cref="SqliteException">The copy is damaged, too. All files stay as they are, for whoever can mend them.</exception>
    public void Restore()
    {
        string beside = save + ".tmp";
        File.Copy(_path, beside, overwrite: true);
        using (SqliteConnection copy = Open(beside)) Check(copy);

        foreach (string part in new[] { "-wal", "-shm", "" })
        {
            if (File.Exists(save + part)) File.Move(save + part, Path.ChangeExtension(save, ".damaged.db") + part, overwrite: true);
        }

        File.Move(beside, save);
    }

    /// <summary>
    /// Gives each character whose text is no JSON any more the text that it has in the copy. What is JSON but can't be read is another
    /// version's. Other records stay, too: an older counter would give numbers twice.
    /// </summary>
    /// <returns>The keys of those characters. None when something hinders it: the world goes on without them.</returns>
    public IReadOnlyList<string> Mend(string path)
    {
        if (MadeAt is null) return [];

        try
        {
            using SqliteConnection connection = Open(path);
            using SqliteCommand mending = connection.CreateCommand();
            mending.CommandText =
                """
                ATTACH $1 AS copy;
                UPDATE records SET state = former.state FROM copy.records AS former
                WHERE records.key = former.key AND records.key GLOB $2 AND NOT json_valid(records.state) AND json_valid(former.state)
                RETURNING key
                """;

            // Whoever has locked the copy must not hold up the start.
            mending.CommandTimeout = 1;
            mending.Parameters.AddWithValue("$1", _path);
            mending.Parameters.AddWithValue("$2", Roster.KeyPrefix + "*");
            using SqliteDataReader row = mending.ExecuteReader();
            List<string> keys = [];
            while (row.Read()) keys.Add(row.GetString(0));
            if (keys.Count > 0) Log.Fault($"{path} is damaged, and takes from its copy {string.Join(", ", keys)}");
            return keys;
        }
        catch (SqliteException error)
        {
            Log.Fault($"{path} can't be compared with its copy: {error.Message}");
            return [];
        }
    }

    private static SqliteConnection Open(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        return connection;
    }
}
