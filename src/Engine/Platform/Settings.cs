using System.Text.Json;

namespace Kel.Engine;

/// <summary>
/// Texts by key that outlast the run. Changes reach the disk within a second, whole or not at all. Games that run on the same file
/// each write only what they have changed, one after the other.
/// </summary>
public static class Settings
{
    private const double SecondsBetweenSaves = 0.5;
    private const int MillisecondsBetweenLooks = 5;
    private const int MostLooks = 400;

    private static Dictionary<string, string> _values = [];
    private static string? _path;
    private static readonly HashSet<string> Changed = [];
    private static double _lastSave;

    static Settings() => FrameLoop.Add(FramePhase.End, SaveNowAndThen);

    /// <summary>
    /// They are there but can't be opened, as when they belong to another user of the machine. Until <see cref="TryAgain"/> can open them,
    /// nothing is saved over them.
    /// </summary>
    public static bool AreShut { get; private set; }

    public static bool Has(string key) => _values.ContainsKey(key);

    public static string Get(string key, string otherwise = "") => _values.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise = 0) => int.TryParse(Get(key), out int value) ? value : otherwise;

    public static void Set(string key, int value) => Set(key, value.ToString());

    public static void Set(string key, string value)
    {
        if (_values.GetValueOrDefault(key) != value) Changed.Add(key);
        _values[key] = value;
    }

    /// <summary>For what all games on the file must agree on: the one that asks first makes it.</summary>
    public static string GetOrMake(string key, Func<string> make)
    {
        if (!Has(key)) CatchUp(key);
        if (!Has(key))
        {
            Set(key, make());
            Save();
        }

        return Get(key);
    }

    /// <summary>Takes over what another game on the file has stored under the key, unless it has just been changed or deleted here.</summary>
    public static void CatchUp(string key)
    {
        if (_path is null || Changed.Contains(key)) return;
        if (Read(_path)?.GetValueOrDefault(key) is { } stored) _values[key] = stored;
    }

    /// <summary>Also what only another game on the file has stored.</summary>
    public static void Delete(string key)
    {
        _values.Remove(key);
        Changed.Add(key);
    }

    /// <summary>Reads the store from a file and keeps it there; with null it is empty and lives in memory only.</summary>
    public static void Open(string? path)
    {
        _path = path;
        Changed.Clear();
        _lastSave = double.NegativeInfinity;
        _values = path is null ? [] : Read(path) ?? Read(SparePath(path)) ?? [];
        AreShut = path is not null && _values.Count == 0 && (IsShut(path) || IsShut(SparePath(path)));
        if (path is null) return;

        // They hold passwords, and may be from a game that let others read them.
        SafeFile.CloseToOthers(path);
        SafeFile.CloseToOthers(SparePath(path));
    }

    /// <summary>Reads those that were shut. What has been set meanwhile gives way to them.</summary>
    public static void TryAgain()
    {
        if (AreShut) Open(_path);
    }

    /// <summary>Writes changes at once. False, and a line in the log, when the disk refuses; the next save tries again.</summary>
    public static bool Save()
    {
        if (Changed.Count == 0 || _path is null) return true;
        if (AreShut) return false;

        _lastSave = Time.RealtimeSinceStart;
        try
        {
            using FileStream held = AwaitTurn(_path);
            byte[] bytes = Serialize(Merge(Read(_path) ?? _values));
            SafeFile.Write(_path, bytes, isPrivate: true);
            SafeFile.Write(SparePath(_path), bytes, isPrivate: true);
            Changed.Clear();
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

    // What another game stores between our reading and our writing would be lost.
    private static FileStream AwaitTurn(string path)
    {
        for (int look = 0; look < MostLooks; look++)
        {
            if (HeldFile.TryHold(path + ".lock") is { } held) return held;

            Thread.Sleep(MillisecondsBetweenLooks);
        }

        throw new IOException("Another game holds them.");
    }

    private static void SaveNowAndThen()
    {
        if (Changed.Count > 0 && Time.RealtimeSinceStart - _lastSave >= SecondsBetweenSaves) Save();
    }

    private static Dictionary<string, string> Merge(Dictionary<string, string> stored)
    {
        foreach (string key in Changed)
        {
            if (_values.TryGetValue(key, out string? value)) stored[key] = value;
            else stored.Remove(key);
        }

        return stored;
    }

    private static byte[] Serialize(Dictionary<string, string> values)
    {
        var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true }))
        {
            writer.WriteStartObject();
            foreach ((string key, string value) in values) writer.WriteString(key, value);
            writer.WriteEndObject();
        }

        return stream.ToArray();
    }

    private static bool IsShut(string path)
    {
        if (!Path.Exists(path)) return false;

        try
        {
            File.OpenRead(path).Dispose();
            return false;
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            return true;
        }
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
