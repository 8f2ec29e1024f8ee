using System.Buffers;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Kel.LocalServer;

/// <summary>A saved object of which there may be thousands, most of them at rest.</summary>
internal interface ISleeper
{
    /// <summary>Nobody who could change it has asked for it since the last save.</summary>
    bool IsAsleep { get; }

    void Sleep();
}

/// <summary>
/// The live objects that outlast the server, each as one JSON text. Nobody reports a change: a save compares every object with
/// what it last was, and hands on all that differ to be written in one transaction. Of those asleep it looks at a few in turn.
/// </summary>
internal sealed class Records
{
    internal static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepWhatIsStored, UnknownMembers.Keep } },
    };

    private const string Beside = "beside/";

    // Within two minutes each has been looked at.
    private const int SavesPerRoundOfSleepers = 240;

    // PERF: turning hundreds of characters into text takes one core longer than all else in a tick.
    private static readonly ParallelOptions Cores = new() { MaxDegreeOfParallelism = Math.Min(4, Environment.ProcessorCount) };

    private readonly Database _database;
    private readonly Dictionary<string, Record> _live = [];
    private readonly Dictionary<string, Record> _once = [];
    private readonly HashSet<string> _deleted = [];
    private readonly RecordWriter _writer;
    private readonly ConcurrentBag<Scribe> _scribes = [];
    private readonly List<Record> _due = [];
    private int _saves;

    public Records(Database database)
    {
        _database = database;
        _writer = new RecordWriter(database);
        database.Execute("CREATE TABLE IF NOT EXISTS records (key TEXT PRIMARY KEY, state TEXT NOT NULL)");
    }

    /// <summary>
    /// The one live object of that key: read on first use, or made when there is none. One that can't be read stays for a version that can,
    /// or for whoever can mend it, and this version keeps its own beside it.
    /// </summary>
    public T Open<T>(string key) where T : class, new()
    {
        if (_live.TryGetValue(key, out Record? known)) return (T)known.Value;

        for (string place = key; ; place = Beside + place)
        {
            string? stored = _database.Query("SELECT state FROM records WHERE key = $1", row => row.GetString(0), place).FirstOrDefault();
            T? value = stored is null ? new T() : Read<T>(place, stored);
            if (value is null) continue;

            _live.Add(key, new Record(place, value) { Written = Encoding.UTF8.GetBytes(stored ?? "") });
            return value;
        }
    }

    /// <summary>The live objects of all keys that begin so, but for those that can't be read.</summary>
    public List<(string Key, T Value)> OpenAll<T>(string prefix) where T : class =>
        [.. ReadFrom<T>(prefix).Select(row => (row.Key, Take(row.Key, row.Value, row.Stored)))];

    public void Add(string key, object value) => _live.Add(key, new Record(key, value));

    /// <summary>Objects that no save looks at, unless they are handed to <see cref="WriteOnce"/>.</summary>
    public List<T> ReadAll<T>(string prefix) where T : class => [.. ReadFrom<T>(prefix).Select(row => row.Value)];

    /// <summary>The next save writes it as it is then.</summary>
    public void WriteOnce(string key, object value) => _once[key] = new Record(key, value);

    public void Delete(string key)
    {
        _live.Remove(key);
        _once.Remove(key);
        _deleted.Add(key);
    }

    /// <inheritdoc cref="RecordWriter.IsWriting"/>
    public bool IsWriting => _writer.IsWriting;

    /// <inheritdoc cref="RecordWriter.Refusals"/>
    public int Refusals => _writer.Refusals;

    /// <inheritdoc cref="RecordWriter.Finish"/>
    public void FinishWriting() => _writer.Finish();

    /// <param name="all">Looks at those asleep, too.</param>
    public void Save(bool all = false)
    {
        var changes = new Dictionary<string, byte[]?>();
        foreach (string key in _deleted) changes[key] = null;
        ChooseDue(all);

        // Nothing moves while the game's thread waits here, so all texts are of the same moment.
        Parallel.ForEach(
            _due,
            Cores,
            () => _scribes.TryTake(out Scribe? scribe) ? scribe : new Scribe(),
            static (record, _, scribe) =>
            {
                record.HasChanged = scribe.TryUpdate(record);
                return scribe;
            },
            _scribes.Add);
        foreach (Record record in _due)
        {
            if (record.HasChanged) changes[record.Key] = record.Written;
        }
        _deleted.Clear();
        _once.Clear();
        _writer.Write(changes);
    }

    private void ChooseDue(bool all)
    {
        _due.Clear();
        int place = _saves++;
        foreach (Record record in _live.Values)
        {
            place++;
            if (record.Value is ISleeper sleeper)
            {
                if (!all && sleeper.IsAsleep && place % SavesPerRoundOfSleepers != 0) continue;

                sleeper.Sleep();
            }

            _due.Add(record);
        }

        _due.AddRange(_once.Values);
    }

    private T Take<T>(string key, T value, string stored) where T : class
    {
        _live.Add(key, new Record(key, value) { Written = Encoding.UTF8.GetBytes(stored) });
        return value;
    }

    // PERF: on all cores, as thousands of characters would take one of them seconds.
    private IEnumerable<(string Key, T Value, string Stored)> ReadFrom<T>(string prefix) where T : class
    {
        List<(string Key, string Stored)> rows = _database.Query(
            "SELECT key, state FROM records WHERE substr(key, 1, length($1)) = $1", row => (row.GetString(0), row.GetString(1)), prefix);
        return rows.AsParallel().AsOrdered()
            .Select(row => (row.Key, Value: Read<T>(row.Key, row.Stored), row.Stored))
            .Where(row => row.Value is not null)
            .Select(row => (row.Key, row.Value!, row.Stored));
    }

    // The world goes on without what can't be read.
    private static T? Read<T>(string key, string stored) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(stored, Format);
        }
        catch (Exception error) when (error is JsonException or NotSupportedException or InvalidOperationException)
        {
            Log.Fault($"Server: the record {key} can't be read, and is left out: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// A property without a public setter would be written but never read back. Those that store are read; computed ones are left out.
    /// </summary>
    private static void KeepWhatIsStored(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;

        foreach (JsonPropertyInfo member in type.Properties.ToList())
        {
            if (member is not { Get: not null, Set: null, AttributeProvider: PropertyInfo property }) continue;

            FieldInfo? store =
                property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic);
            if (store is not null) member.Set = store.SetValue;
            else type.Properties.Remove(member);
        }
    }

    private sealed class Record(string key, object value)
    {
        public string Key => key;
        public object Value => value;

        /// <summary>Its state at the last save.</summary>
        public byte[] Written { get; set; } = [];

        /// <summary>Whether the last save found it different from the one before.</summary>
        public bool HasChanged { get; set; }

        public bool IsBroken { get; set; }
    }

    /// <summary>Turns one object after the other into text, on one thread at a time.</summary>
    private sealed class Scribe
    {
        private readonly ArrayBufferWriter<byte> _text = new();
        private readonly Utf8JsonWriter _writer;

        public Scribe() =>
            _writer = new Utf8JsonWriter(_text, new JsonWriterOptions { Encoder = Format.Encoder, SkipValidation = true });

        /// <summary>False when nothing has changed, or when the object has no text.</summary>
        public bool TryUpdate(Record record)
        {
            if (!TryWrite(record) || _text.WrittenSpan.SequenceEqual(record.Written)) return false;

            record.Written = _text.WrittenSpan.ToArray();
            return true;
        }

        // An object that has no JSON form is a fault in the code, which must not cost everybody else their progress.
        private bool TryWrite(Record record)
        {
            _text.ResetWrittenCount();
            _writer.Reset();
            try
            {
                JsonSerializer.Serialize(_writer, record.Value, record.Value.GetType(), Format);
                record.IsBroken = false;
            }
            catch (Exception error)
            {
                if (!record.IsBroken) Log.Fault($"Server: {record.Key} cannot be saved: {error}");
                record.IsBroken = true;
            }

            return !record.IsBroken;
        }
    }
}
