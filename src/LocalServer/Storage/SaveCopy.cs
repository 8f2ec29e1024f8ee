using Microsoft.Data.Sqlite;

namespace Kel.LocalServer;

/// <summary>
/// The save as it was some hours ago, in a file beside it. A save that something other than the server has damaged starts from it.
/// </summary>
internal sealed class SaveCopy(string save)
{
    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    private readonly string _path = Path.ChangeExtension(save, ".copy.db");

    /// <summary>Null when there is none.</summary>
    public DateTimeOffset? MadeAt => File.Exists(_path) ? new DateTimeOffset(File.GetLastWriteTimeUtc(_path)) : null;

    /// <summary>What SQLite says of a file that no longer is what it has written, rather than of a disk that is full or shut.</summary>
    public static bool TellsOfDamage(SqliteException error) => error.SqliteErrorCode is Corrupt or NotADatabase;

    /// <summary>SQLite takes an empty file for a new one, but a power cut may have emptied it.</summary>
    /// <exception cref="SqliteException">There has been a save.</exception>
    public void CheckIsNotEmptied()
    {
        bool isEmptied = MadeAt is not null && new FileInfo(save) is { Exists: true, Length: 0 };
        if (isEmptied) throw new SqliteException("The save is empty.", Corrupt);
    }

    /// <exception cref="SqliteException">The file is damaged.</exception>
    public static void Check(SqliteConnection connection)
    {
        using SqliteCommand check = connection.CreateCommand();
        check.CommandText = "PRAGMA quick_check(1)";
        if (check.ExecuteScalar() is not "ok") throw new SqliteException("The save is damaged.", Corrupt);
    }

    /// <summary>Replaces the copy, while others read and write the save. A save that can't be read leaves the old copy as it is.</summary>
    public void Make()
    {
        string beside = _path + ".tmp";
        File.Delete(beside);
        try
        {
            using (SqliteConnection connection = Open(save))
            {
                using SqliteCommand copying = connection.CreateCommand();
                copying.CommandText = "VACUUM INTO $1";
                copying.Parameters.AddWithValue("$1", beside);
                copying.ExecuteNonQuery();
            }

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

        // The save itself comes last: without it, a start after an interruption here would begin a new world.
        foreach (string part in new[] { "-wal", "-shm", "" })
        {
            if (File.Exists(save + part)) File.Move(save + part, Path.ChangeExtension(save, ".damaged.db") + part, overwrite: true);
        }

        File.Move(beside, save);
    }

    private static SqliteConnection Open(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        return connection;
    }
}
