using System.Collections;
using Microsoft.Data.Sqlite;

namespace Kel;

/// <summary>
/// The local database: a table for each class of record, a column for each of its settable properties.
/// </summary>
public sealed class DataService : MonoSingleton<DataService>
{
    private const string DatabaseName = "gameDatabase.db";

    private SqliteConnection? _connection;
    private bool IsCreating;

    /// <summary>Asking opens the database if it is closed; null while its shipped copy is being set up.</summary>
    public SqliteConnection? Connection
    {
        get
        {
            if (_connection is null) StartRoutine(CreateSQLiteConnection());
            return _connection;
        }
    }

    public override bool Init()
    {
        StartRoutine(CreateSQLiteConnection());
        return base.Init();
    }

    public override void Clear()
    {
        base.Clear();
        _connection?.Dispose();
        _connection = null;
    }

    public override void OnDestroy() => Clear();

    public IEnumerator CreateSQLiteConnection()
    {
        if (IsCreating || _connection is not null) yield break;

        IsCreating = true;
        try
        {
            // Stepped from here, so that a failed copy also ends the opening: an empty database would
            // take the copy's place for good.
            for (IEnumerator copying = FileUtils.CopyToPersisten(DatabaseName); copying.MoveNext();)
                yield return copying.Current;

            Directory.CreateDirectory(Device.DataFolder);
            var settings = new SqliteConnectionStringBuilder
            {
                DataSource = Path.Combine(Device.DataFolder, DatabaseName),
                Pooling = false,
            };
            var connection = new SqliteConnection(settings.ToString());
            connection.Open();
            _connection = connection;
        }
        finally
        {
            IsCreating = false;
        }
    }

    /// <summary>Replaces the table by an empty one.</summary>
    public void CreateNewDB<T>() where T : class, new()
    {
        Execute($"drop table if exists {RecordTable<T>.Name}");
        GetCreateDB<T>();
    }

    public void GetCreateDB<T>() where T : class, new() => Execute(RecordTable<T>.CreateStatement);

    public void Insert<T>(T value) where T : class, new() =>
        Execute(RecordTable<T>.InsertStatement, RecordTable<T>.ValuesOf(value));

    public T? Query<T>(Func<T, bool> predExpr) where T : class, new() =>
        Rows<T>().Select(row => row.Record).FirstOrDefault(predExpr);

    public List<T> Querys<T>(Func<T, bool> predExpr) where T : class, new() =>
        [.. Rows<T>().Select(row => row.Record).Where(predExpr)];

    public List<T> QueryTable<T>() where T : class, new() => Querys<T>(static _ => true);

    /// <returns>How many rows it has deleted.</returns>
    public int Delete<T>(object primaryKey) where T : class, new() =>
        Execute($"delete from {RecordTable<T>.Name} where {RecordTable<T>.Key} = $0", primaryKey);

    /// <summary>
    /// Deletes the rows for which the condition holds, all or none. It is code, not text, so no input can become SQL.
    /// </summary>
    public int DeleteAll<T>(Func<T, bool> condition) where T : class, new()
    {
        long[] doomed = [.. Rows<T>().Where(row => condition(row.Record)).Select(row => row.Id)];
        return Execute(
            $"delete from {RecordTable<T>.Name} where rowid in (select value from json_each($0))", $"[{string.Join(',', doomed)}]");
    }

    private IEnumerable<(long Id, T Record)> Rows<T>() where T : class, new()
    {
        using SqliteCommand command = Command(RecordTable<T>.SelectStatement);
        using SqliteDataReader rows = command.ExecuteReader();
        while (rows.Read()) yield return RecordTable<T>.Read(rows);
    }

    private int Execute(string statement, params object?[] values)
    {
        using SqliteCommand command = Command(statement);
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", values[i] ?? DBNull.Value);
        return command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string statement) =>
        new(statement, Connection ?? throw new InvalidOperationException("The database is not open yet."));
}
