namespace kel.core;

/// <summary>Knows what a package is called, where its copies lie, and which of them is to be loaded.</summary>
public static partial class GameAssetConfig
{
    public enum AssetBundleLoadTypes
    {
        /// <summary>The copy that came with the application.</summary>
        Streaming = 0,

        /// <summary>Whatever the engine finds under the asset's name.</summary>
        Resource = 1,

        /// <summary>The asset server's copy, through the download cache.</summary>
        WWW = 2,

        /// <summary>A file in the user's data folder.</summary>
        Persistent = 3,

        /// <summary>The asset server's copy, fetched only to fill the download cache.</summary>
        DownLoad = 4,
    }

    /// <summary>Objects come from an authoring tool's two hooks instead of from packages.</summary>
    public static bool LoadAssetWithEditorMode;

    public static LoadAllAssetsAtPath? loadAllAssetsAtPath;
    public static LoadAssetAtPath? loadAssetAtPath;

    private static readonly Dictionary<string, AssetBundleLoadTypes> assetsPathInfo = [];
    private static readonly HashSet<string> residentAssets = [];
    private static readonly HashSet<string> OperatorUpdates = [];
    private static GetAssetbundleUrl handleGetAssetbundleUrl = GetPath;
    private static bool assetBundleManifestLoaded;

    static GameAssetConfig() => FrameLoop.Resetting += () =>
    {
        assetsPathInfo.Clear();
        residentAssets.Clear();
        OperatorUpdates.Clear();
        assetBundleManifestLoaded = false;
        LoadAssetWithEditorMode = false;
        loadAllAssetsAtPath = null;
        loadAssetAtPath = null;
    };

    /// <summary>The suffix of packages' file names.</summary>
    public static string Prefix { get; private set; } = PackageFolder.Suffix;

    internal static int ResidentCount => residentAssets.Count;

    /// <param name="root">The asset server; without one the shipped packages stand in for it.</param>
    public static void Init(string? root, GetAssetbundleUrl? getUrl, string prefix)
    {
        Prefix = prefix;
        handleGetAssetbundleUrl = getUrl ?? GetPath;
        WWWUrlRoot = root?.TrimEnd('/') ?? StreamingAssetsRoot;
        OperatorUpdates.Clear();
    }

    public static string GetBundleName(string name) =>
        name.Contains(Prefix) || name.Contains(".dll") ? name : $"{name}.{Prefix}";

    public static string GetBundleName(LoadItem item)
    {
        if (item.IsWholeFile || item.bundleName.Contains(Prefix)) return item.bundleName;
        return $"{(item.assetType == AssetTypes.Scene ? PackageFolder.OfScene(item.bundleName) : item.bundleName)}.{Prefix}";
    }

    public static string GetAssetName(string name) =>
        name.LastIndexOf('.') is > 0 and var dot && name.Contains(Prefix) ? name[..dot] : name;

    /// <summary>The file name under which tables and the registry know a package.</summary>
    public static string KeyOf(string name) => GetBundleName(name.Trim().ToLowerInvariant());

    public static AssetBundleLoadTypes GetLoadType(string name) => GetAssetLoadType(GetBundleName(name));

    public static AssetBundleLoadTypes GetAssetLoadType(string bundleName) =>
        !assetBundleManifestLoaded || AssetLoader.FullPackage
            ? AssetBundleLoadTypes.Streaming
            : assetsPathInfo.GetValueOrDefault(bundleName.ToLowerInvariant(), AssetBundleLoadTypes.WWW);

    /// <summary>
    /// Has these packages, separated by commas, taken from the asset server whatever their hashes say.
    /// </summary>
    public static void SetUpdateAssetNames(string? names)
    {
        foreach (string name in names?.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) ?? [])
        {
            OperatorUpdates.Add(name);
            SetAssetPath(name, AssetBundleLoadTypes.WWW);
        }
    }

    /// <summary>The first entry for a package stays, until manifests are compared anew.</summary>
    public static void SetAssetPath(string name, AssetBundleLoadTypes type) => assetsPathInfo.TryAdd(KeyOf(name), type);

    public static void AddResidentAssets(string name)
    {
        residentAssets.Add(KeyOf(name));
        GameAsset.UpdateMaxCacheCount();
    }

    public static bool IsResidentAssets(string bundleName) => residentAssets.Contains(bundleName);

    /// <summary>
    /// Compares the current manifest with the shipped one, and so decides where each package comes from.
    /// </summary>
    public static void OnAllBundleManifestLoaded()
    {
        assetBundleManifestLoaded = true;
        if (AssetLoader.FullPackage) return;
        if (GameAsset.streamAssetBundleManifest is not { } shipped)
        {
            Log.Error("GameAsset.streamAssetBundleManifest == null");
            return;
        }

        // What an earlier check decided must not outlive it: the server may have been out of reach then.
        assetsPathInfo.Clear();
        foreach (string name in OperatorUpdates) SetAssetPath(name, AssetBundleLoadTypes.WWW);
        foreach (PackageInfo package in shipped.Packages)
        {
            SetAssetPath(package.Name, IsOutdated(package) ? AssetBundleLoadTypes.WWW : AssetBundleLoadTypes.Streaming);
        }

        GameAsset.streamAssetBundleManifest = null;
    }

    private static bool IsOutdated(PackageInfo shipped)
    {
        if (GameAsset.assetBundleManifest?.HashOf(shipped.Name) is not { } current) return false;
        return !shipped.Hash.IsValid || (current.IsValid && current != shipped.Hash);
    }
}
