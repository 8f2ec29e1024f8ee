namespace Kel.Engine;

/// <summary>An open package. Each asset is made once and then shared; assets outlive the package's unloading.</summary>
public sealed class AssetPackage
{
    private readonly PackageFile _file;
    private readonly Dictionary<string, EngineObject> _loaded = [];
    private readonly Dictionary<string, Task<Decoded>> _decoding = [];
    private readonly ILookup<string, string> _entriesByAsset;

    private AssetPackage(string name, PackageFile file)
    {
        Name = name;
        _file = file;
        _entriesByAsset = file.EntryNames.ToLookup(
            entry => Path.GetFileNameWithoutExtension(entry), StringComparer.OrdinalIgnoreCase);
        Assets.Register(this);
    }

    /// <summary>The package's file name, for messages.</summary>
    public string Name { get; }

    public IReadOnlyList<string> EntryNames => _file.EntryNames;

    /// <summary>Null, and a line in the log, when the file is missing or broken.</summary>
    public static AssetPackage? Open(string path) => Open(Path.GetFileName(path), () => PackageFile.Open(path));

    /// <summary>Null, and a line in the log, when the bytes are no whole package.</summary>
    public static AssetPackage? FromBytes(string name, byte[] bytes) => Open(name, () => new PackageFile(bytes));

    /// <summary>Whether it holds an asset of that name (in any case) and class.</summary>
    public bool Contains(string name, Type? type = null) => EntryOf(name, type) is not null;

    /// <summary>An entry's raw bytes, on any thread: for an importer whose asset lies in several entries.</summary>
    public byte[]? ReadEntry(string entryName) => _file.Read(entryName);

    /// <summary>Loads inside the call. None when it isn't here; none and a line in the log when it is broken.</summary>
    public T? Load<T>(string name) where T : EngineObject
    {
        if (EntryOf(name, typeof(T)) is not { } entry) return null;

        return (T?)(Kept(entry) ?? Create(entry, _decoding.GetValueOrDefault(entry)));
    }

    /// <summary>Loads one asset in the background.</summary>
    public AssetRequest LoadAsync(string name, Type? type = null) =>
        Request(EntryOf(name, type) is { } entry ? [entry] : []);

    /// <summary>Loads all assets, or all of one class, in the background.</summary>
    public AssetRequest LoadAllAsync(Type? type = null) => Request([.. EntryNames.Where(entry => Gives(entry, type))]);

    /// <summary>Closes it. What was taken from it lives on as long as somebody holds it.</summary>
    public void Unload()
    {
        _loaded.Clear();
        Assets.Unregister(this);
    }

    private static AssetPackage? Open(string name, Func<PackageFile> read)
    {
        try
        {
            return new AssetPackage(name, read());
        }
        catch (Exception error) when (error is InvalidDataException || SafeFile.IsFileError(error))
        {
            Log.Fault($"Package {name} can't be opened: {error.Message}");
            return null;
        }
    }

    private static bool Gives(string entry, Type? type) =>
        type is null || (Assets.ImporterFor(entry)?.AssetType ?? typeof(DataAsset)).IsAssignableTo(type);

    private string? EntryOf(string name, Type? type) =>
        _entriesByAsset.Contains(name) ? _entriesByAsset[name].FirstOrDefault(entry => Gives(entry, type)) : null;

    private EngineObject? Kept(string entry) =>
        _loaded.TryGetValue(entry, out EngineObject? asset) && asset.Exists() ? asset : null;

    private AssetRequest Request(string[] entries)
    {
        var request = new AssetRequest(entries.Length);
        foreach ((int index, string entry) in entries.Index())
        {
            if (Kept(entry) is { } kept)
            {
                Background.NextFrame(() => request.Arrive(index, kept));
                continue;
            }

            IAssetImporter? importer = Assets.ImporterFor(entry);
            if (!_decoding.TryGetValue(entry, out Task<Decoded>? task))
                _decoding[entry] = task = Task.Run(() => Decode(entry, importer));
            Background.When(task, done => request.Arrive(index, Kept(entry) ?? Create(entry, done)));
        }

        return request;
    }

    private Decoded Decode(string entry, IAssetImporter? importer)
    {
        var source = new AssetSource(this, entry, _file.Read(entry)!);
        return new Decoded(source, importer is null ? new DataAsset(source.Bytes) : DecodedAssets.Get(importer, source));
    }

    private EngineObject? Create(string entry, Task<Decoded>? begun)
    {
        _decoding.Remove(entry);
        try
        {
            IAssetImporter? importer = Assets.ImporterFor(entry);
            (AssetSource source, object value) = begun?.GetAwaiter().GetResult() ?? Decode(entry, importer);
            EngineObject asset = importer?.Create(value, source) ?? (EngineObject)value;
            if (asset.Name == "") asset.Name = source.Name;
            return _loaded[entry] = asset;
        }
        catch (Exception error)
        {
            Log.Fault($"{entry} in {Name} can't be loaded: {error.Message}");
            Log.Info($"{error}");
            return null;
        }
    }

    private sealed record Decoded(AssetSource Source, object Value);
}
