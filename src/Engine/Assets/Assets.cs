namespace Kel.Engine;

/// <summary>
/// Assets by name, from whichever open package holds them, else from the shipped package of that name. This is how
/// assets find each other and how tools load; the game loads through its own loader, which knows of updates.
/// </summary>
public static class Assets
{
    private static readonly List<AssetPackage> OpenList = [];
    private static readonly Dictionary<string, AssetPackage?> ShippedPackages = [];
    private static readonly Lazy<Dictionary<string, IAssetImporter>> Importers = new(() =>
        Discovery.Instances<IAssetImporter>().ToDictionary(importer => importer.Extension, StringComparer.OrdinalIgnoreCase));

    private static PackageManifest? _shipped;
    private static PackageManifest? _updated;
    private static Func<string, string?>? _findUpdate;

    /// <summary>
    /// A package has a newer version than the shipped one, in that file. For those who keep what they have read.
    /// </summary>
    public static event Action<string, string>? Updated;

    /// <summary>All open packages, oldest first.</summary>
    public static ListView<AssetPackage> OpenPackages => new(OpenList);

    /// <summary>The list of the shipped packages; empty, with a line in the log, when it can't be read.</summary>
    public static PackageManifest Shipped => _shipped ??= ReadShippedManifest();

    /// <summary>Loads inside the call; none and a line in the log when it is missing or broken.</summary>
    public static T? Load<T>(string name) where T : EngineObject
    {
        AssetPackage? package = PackageWith(name, typeof(T));
        if (package is null) Log.Fault($"No package holds the {typeof(T).Name} '{name}'");
        return package?.Load<T>(name);
    }

    /// <summary>Calls back in a later frame, with none when it is missing or broken.</summary>
    public static void LoadAsync<T>(string name, Action<T?> done) where T : EngineObject
    {
        if (PackageWith(name, typeof(T)) is { } package)
        {
            package.LoadAsync(name, typeof(T)).Completed += request => done(request.Asset as T);
        }
        else Background.NextFrame(() => done(Load<T>(name)));
    }

    /// <summary>
    /// The package that holds such an asset, opened if need be; none, silently, when there is no such asset.
    /// </summary>
    public static AssetPackage? PackageWith(string name, Type? type = null)
    {
        for (int i = OpenList.Count - 1; i >= 0; i--)
        {
            if (OpenList[i].Contains(name, type)) return OpenList[i];
        }

        return OpenShipped(name) is { } shipped && shipped.Contains(name, type) ? shipped : null;
    }

    /// <summary>
    /// Opens a shipped package ("m_10", "scenes/map600") and all it depends on; none when it isn't listed.
    /// </summary>
    public static AssetPackage? OpenShipped(string name)
    {
        string fileName = PackageFolder.FileName(name);
        PackageManifest manifest = _updated?.Find(fileName) is null ? Shipped : _updated;
        if (manifest.Find(fileName) is null) return null;

        foreach (string dependency in manifest.AllDependencies(fileName)) OpenOnce(dependency);
        return OpenOnce(fileName);
    }

    /// <summary>Has newer versions opened in place of shipped packages from now on.</summary>
    /// <param name="findUpdate">Gives the file with a package's newer version; null where the shipped one
    /// is to be used.</param>
    public static void UseUpdates(PackageManifest current, Func<string, string?> findUpdate)
    {
        _updated = current;
        _findUpdate = findUpdate;
        foreach (PackageInfo package in current.Packages) NotifyUpdated(package.Name);
    }

    /// <summary>Tells that a package's newer version may have arrived.</summary>
    public static void NotifyUpdated(string fileName)
    {
        if (_findUpdate?.Invoke(fileName) is not { } path) return;

        if (ShippedPackages.Remove(fileName, out AssetPackage? outdated)) outdated?.Unload();
        Updated?.Invoke(fileName, path);
    }

    /// <summary>Frees the assets that nobody holds any more.</summary>
    /// <param name="blocking">Takes the time to close the gaps that they leave too. Otherwise the frame
    /// isn't held up.</param>
    public static void UnloadUnused(bool blocking = false)
    {
        // Where all is kept, there is much to walk through and little to free.
        if (DecodedAssets.AreKept) return;

        // The aggressive mode moves all objects together, and gives what is free between them back to the system.
        if (blocking) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        else GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    internal static IAssetImporter? ImporterFor(string entryName) =>
        Importers.Value.GetValueOrDefault(Path.GetExtension(entryName));

    internal static void Register(AssetPackage package) => OpenList.Add(package);

    internal static void Unregister(AssetPackage package) => OpenList.Remove(package);

    internal static void Clear()
    {
        OpenList.Clear();
        ShippedPackages.Clear();
        _shipped = null;
        _updated = null;
        _findUpdate = null;
    }

    private static AssetPackage? OpenOnce(string fileName)
    {
        if (ShippedPackages.TryGetValue(fileName, out AssetPackage? package)
            && (package is null || OpenList.Contains(package)))
            return package;

        return ShippedPackages[fileName] =
            AssetPackage.Open(_findUpdate?.Invoke(fileName) ?? Path.Combine(PackageFolder.Shipped, fileName));
    }

    private static PackageManifest ReadShippedManifest()
    {
        string path = Path.Combine(PackageFolder.Shipped, PackageFolder.Platform);
        try
        {
            return PackageManifest.Parse(File.ReadAllBytes(path));
        }
        catch (Exception error) when (error is InvalidDataException || SafeFile.IsFileError(error))
        {
            Log.Fault($"{path}: the shipped manifest can't be read: {error.Message}");
            return new PackageManifest([]);
        }
    }
}
