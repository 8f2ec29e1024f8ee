using System.Buffers;
using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Kel.LocalServer;

/// <summary>
/// The live objects that outlast the server, each as one JSON text. Nobody reports a change: a save compares every object with
/// what it last was, and hands on all that differ to be written in one transaction.
/// </summary>
internal sealed class Records
{
    private static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepWhatIsStored } },
    };

    private readonly Database _database;
    private readonly Dictionary<string, Record> _live = [];
    private readonly Dictionary<string, Record> _once = [];
    private readonly HashSet<string> _deleted = [];
    private readonly RecordWriter _writer;
    private readonly ArrayBufferWriter<byte> _buffer = new();

    public Records(Database database)
    {
        _database = database;
        _writer = new RecordWriter(database);
        database.Execute("CREATE TABLE IF NOT EXISTS records (key TEXT PRIMARY KEY, state TEXT NOT NULL)");
    }

    public List<string> KeysFrom(string prefix) =>
        _database.Query("SELECT key FROM records WHERE substr(key, 1, length($1)) = $1", row => row.GetString(0), prefix);

    /// <summary>The one live object of that key: read on first use, or made when there is none.</summary>
    public T Open<T>(string key) where T : class, new()
    {
        if (_live.TryGetValue(key, out Record? known)) return (T)known.Value;

        string? stored = _database.Query("SELECT state FROM records WHERE key = $1", row => row.GetString(0), key).FirstOrDefault();
        T value = stored is null ? new T() : JsonSerializer.Deserialize<T>(stored, Format)!;
        _live.Add(key, new Record(key, value) { Written = Encoding.UTF8.GetBytes(stored ?? "") });
        return value;
    }

    public void Add(string key, object value) => _live.Add(key, new Record(key, value));

    /// <summary>Objects that no save looks at, unless they are handed to <see cref="WriteOnce"/>.</summary>
    public List<T> ReadAll<T>(string prefix) => _database.Query(
        "SELECT state FROM records WHERE substr(key, 1, length($1)) = $1",
        row => JsonSerializer.Deserialize<T>(row.GetString(0), Format)!,
        prefix);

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

    /// <inheritdoc cref="RecordWriter.Finish"/>
    public void FinishWriting() => _writer.Finish();

    public void Save()
    {
        var changes = new Dictionary<string, byte[]?>();
        foreach (string key in _deleted) changes[key] = null;
        using var writer = new Utf8JsonWriter(_buffer, new JsonWriterOptions { Encoder = Format.Encoder, SkipValidation = true });
        foreach (Record record in _live.Values.Concat(_once.Values))
        {
            if (!TryWrite(record, writer) || _buffer.WrittenSpan.SequenceEqual(record.Written)) continue;

            record.Written = _buffer.WrittenSpan.ToArray();
            changes[record.Key] = record.Written;
        }
        _deleted.Clear();
        _once.Clear();
        _writer.Write(changes);
    }

    // An object that has no JSON form is a fault in the code, which must not cost everybody else their progress.
    private bool TryWrite(Record record, Utf8JsonWriter writer)
    {
        _buffer.ResetWrittenCount();
        writer.Reset();
        try
        {
            JsonSerializer.Serialize(writer, record.Value, record.Value.GetType(), Format);
            record.IsBroken = false;
        }
        catch (Exception error) when (error is JsonException or ArgumentException or NotSupportedException or InvalidOperationException)
        {
            if (!record.IsBroken) Log.Fault($"Server: {record.Key} cannot be saved: {error}");
            record.IsBroken = true;
            writer.Reset();
        }
        return !record.IsBroken;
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

        public bool IsBroken { get; set; }
    }
}
