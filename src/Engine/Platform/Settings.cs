using System.Text.Json;

namespace Kel.Engine;

/// <summary>Texts by key that outlast the run. Changes reach the disk within a second, whole or not at all.</summary>
public static class Settings
{
    private const double SecondsBetweenSaves = 0.5;

    private static Dictionary<string, string> _values = [];
    private static string? _path;
    private static bool _changed;
    private static double _lastSave;

    static Settings() => FrameLoop.Add(FramePhase.End, SaveNowAndThen);

    public static bool Has(string key) => _values.ContainsKey(key);

    public static string Get(string key, string otherwise = "") => _values.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise = 0) => int.TryParse(Get(key), out int value) ? value : otherwise;

    public static void Set(string key, int value) => Set(key, value.ToString());

    public static void Set(string key, string value)
    {
        _changed |= _values.GetValueOrDefault(key) != value;
        _values[key] = value;
    }

    public static void Delete(string key) => _changed |= _values.Remove(key);

    /// <summary>Reads the store from a file and keeps it there; with null it is empty and lives in memory only.</summary>
    public static void Open(string? path)
    {
        _path = path;
        _changed = false;
        _lastSave = double.NegativeInfinity;
        _values = path is null ? [] : Read(path) ?? Read(SparePath(path)) ?? [];
    }

    /// <summary>Writes changes at once. False, and a line in the log, when the disk refuses; the next save tries again.</summary>
    public static bool Save()
    {
        if (!_changed || _path is null) return true;

        _lastSave = Time.RealtimeSinceStart;
        try
        {
            byte[] bytes = Serialize();
            SafeFile.Write(_path, bytes);
            SafeFile.Write(SparePath(_path), bytes);
            _changed = false;
            return true;
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Log.Fault($"{_path}: the settings can't be saved: {error.Message}");
            _lastSave += 30;
            return false;
        }
    }

    // A second copy, for a file that something other than us has damaged.
    private static string SparePath(string path) => path + ".spare";

    private static void SaveNowAndThen()
    {
        if (_changed && Time.RealtimeSinceStart - _lastSave >= SecondsBetweenSaves) Save();
    }

    private static byte[] Serialize()
    {
        var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true }))
        {
            writer.WriteStartObject();
            foreach ((string key, string value) in _values) writer.WriteString(key, value);
            writer.WriteEndObject();
        }

        return stream.ToArray();
    }

    private static Dictionary<string, string>? Read(string path)
    {
        if (!File.Exists(path)) return null;

        try
        {
            using var document = JsonDocument.Parse(File.ReadAllBytes(path));
            var values = new Dictionary<string, string>();
            foreach (JsonProperty entry in document.RootElement.EnumerateObject()) values[entry.Name] = entry.Value.ToString();
            return values;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException || SafeFile.IsFileError(error))
        {
            Log.Fault($"{path}: the settings can't be read: {error.Message}");
            return null;
        }
    }
}
