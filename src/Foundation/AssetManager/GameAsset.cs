using static kel.core.GameAssetConfig;

namespace kel.core;

/// <summary>
/// The registry behind the loader: one operation for each package, a bounded number of them advanced in a frame.
/// </summary>
public static partial class GameAsset
{
    /// <summary>The highest position of the loading list that a frame reaches.</summary>
    public const int executeCountFrame = 32;

    /// <summary>
    /// The age limit of kept packages and the interval of its check, in seconds. Like the budget, neither is enforced.
    /// </summary>
    public const float cacheTime = 300, checkFrequency = 10;

    private const int FirstResourceVersion = 10;
    private const int FirstCacheCount = 80;

    public static int ResourceVersion = FirstResourceVersion;

    /// <summary>The current manifest: hashes and dependencies of all packages.</summary>
    public static PackageManifest? assetBundleManifest;

    /// <summary>The shipped manifest, until it has been compared with the current one.</summary>
    public static PackageManifest? streamAssetBundleManifest;

    internal static readonly List<AssetOperation> loadedAssetOperationCache = [];
    internal static readonly List<AssetOperation> loadingAssetOperationList = [];

    private static readonly Dictionary<string, PackageRequest> loadingWWW = [];

    static GameAsset() => FrameLoop.Resetting += () =>
    {
        Clear(containResident: true);
        assetBundleManifest = null;
        streamAssetBundleManifest = null;
        ResourceVersion = FirstResourceVersion;
        cacheCount = FirstCacheCount;
        maxCacheCount = FirstCacheCount;
    };

    /// <summary>
    /// The budget of kept packages. Nothing is evicted for it: only shared dependencies are ever kept.
    /// </summary>
    public static int cacheCount { get; internal set; } = FirstCacheCount;

    public static int maxCacheCount { get; private set; } = FirstCacheCount;

    public static void Init()
    {
        if (!AssetsCache.Instance.Exists()) new SceneObject("_AssetLoaderBuildin").Add<AssetsCache>();
    }

    public static AssetOperation? GetUnLoadedAssetOperation(string bundleName) =>
        Find(loadedAssetOperationCache, bundleName);

    public static AssetOperation? GetLoadingAssetOperation(string bundleName) =>
        Find(loadingAssetOperationList, bundleName);

    /// <summary>The package's operation; a cached one goes back into the loading list.</summary>
    public static AssetOperation? GetPutLoadingAssetOperation(string bundleName)
    {
        AssetOperation? cached = GetUnLoadedAssetOperation(bundleName);
        AddLoadingAssetOperation(cached);
        return cached ?? GetLoadingAssetOperation(bundleName);
    }

    public static void AddLoadingAssetOperation(AssetOperation? operation)
    {
        if (operation is null) return;

        if (!loadingAssetOperationList.Contains(operation)) loadingAssetOperationList.Add(operation);
        loadedAssetOperationCache.Remove(operation);
    }

    public static void AddLoadedAssetOperation(AssetOperation? operation)
    {
        if (operation is not null && !loadedAssetOperationCache.Contains(operation))
            loadedAssetOperationCache.Add(operation);
    }

    /// <summary>
    /// Has the request answered by its package's operation, and starts on all that the package depends on.
    /// </summary>
    public static AssetOperation AddLoadItem(LoadItem item)
    {
        AssetOperation operation = CreateAssetOperation(item);
        AddLoadingAssetOperation(operation);
        operation.refCount++;
        if (item.OnlyDownloads) return operation;

        foreach (string dependency in DependenciesOf(item.bundleName)) AddDependencieLoadItem(dependency);
        return operation;
    }

    public static AssetOperation CreateAssetOperation(LoadItem item)
    {
        // The copies of a whole file share its name, but never an operation.
        AssetOperation operation = (item.IsWholeFile ? null : GetPutLoadingAssetOperation(item.bundleName))
            ?? NewOperation(item);
        operation.LoadItem = item;
        return operation;
    }

    /// <summary>Puts a finished operation into the cache, with its package open.</summary>
    public static void UnloadBundle(AssetOperation? operation)
    {
        if (operation is null) return;

        if (operation.IsDispose) loadedAssetOperationCache.Remove(operation);
        else Release(operation);
        Log.Info($"loadedAssetOperationCache Count {loadedAssetOperationCache.Count}");
    }

    public static void UnloadBundle(string name) => UnloadBundle(GetUnLoadedAssetOperation(KeyOf(name)));

    /// <summary>Closes a cached package; one that is loading isn't touched.</summary>
    public static void DestroyBundle(string name) => Destroy(GetUnLoadedAssetOperation(KeyOf(name)));

    public static void DestroyBundleByAssetName(string assetName) =>
        Destroy(loadedAssetOperationCache.Find(operation => operation.assetName == assetName));

    public static void Clear(bool containResident)
    {
        foreach (PackageRequest request in loadingWWW.Values) request.Dispose();
        loadingWWW.Clear();
        loadedAssetOperationCache.FindAll(operation => containResident || !IsResidentAssets(operation.assetBundleName)).ForEach(Destroy);
        foreach (AssetOperation operation in loadingAssetOperationList) operation.Dispose();
        loadingAssetOperationList.Clear();
    }

    public static PackageRequest? GetWWW(string bundleName) => loadingWWW.GetValueOrDefault(bundleName);

    public static void AddWWW(string bundleName, PackageRequest request)
    {
        if (!loadingWWW.TryAdd(bundleName, request)) Log.Error($"AddWWW bundleName {bundleName} duplicate");
    }

    public static void RemoveWWW(string bundleName) => loadingWWW.Remove(bundleName);

    internal static void UpdateMaxCacheCount() => maxCacheCount = cacheCount + ResidentCount;

    /// <summary>From the highest position down, so that dependencies come before those who asked for them.</summary>
    internal static void UpdateOperations()
    {
        // Over a copy: callbacks add operations, and may clear them all.
        using var due = Scratch<AssetOperation>.Rent();
        for (int i = Math.Min(loadingAssetOperationList.Count - 1, executeCountFrame); i >= 0; i--)
        {
            due.Items.Add(loadingAssetOperationList[i]);
        }

        foreach (AssetOperation operation in due.Items)
        {
            if (!operation.Update()) continue;

            loadingAssetOperationList.Remove(operation);
            if (operation.IsDispose) UnloadBundle(operation);
        }

        // What they all wait for may stand behind them, where no frame would ever reach it.
        if (due.Items.Count > executeCountFrame
            && due.Items.TrueForAll(static operation => operation.step == Step.DependenciesOver))
        {
            loadingAssetOperationList.RemoveRange(0, due.Items.Count);
            for (int i = due.Items.Count - 1; i >= 0; i--) loadingAssetOperationList.Add(due.Items[i]);
        }
    }

    private static AssetOperation NewOperation(LoadItem item)
    {
        bool builtIn = item.loadType == AssetBundleLoadTypes.Resource;
        if (item.assetType == AssetTypes.Scene)
            return builtIn ? new LocalSceneAssetOperation() : new WWWSceneAssetOperation();
        if (LoadAssetWithEditorMode) return new PathObjectAssetOperation();
        return builtIn ? new ResourcesObjectAssetOperation() : new WWWObjectAssetOperation();
    }

    private static void Release(AssetOperation operation)
    {
        string name = operation.assetBundleName;
        operation.refCount = Math.Max(operation.refCount - 1, 0);
        if (loadedAssetOperationCache.Contains(operation) || !operation.KeepsPackage)
        {
            Log.Info($"UnloadBundle cache {name} and put to unloadAssetOperationCache, but unloadAssetOperationCache has exist");
            return;
        }

        AddLoadedAssetOperation(operation);
        foreach (string dependency in DependenciesOf(name)) UnloadBundle(dependency);
        Log.Info($"UnloadBundle cache {name} and put to unloadAssetOperationCache");
    }

    private static void Destroy(AssetOperation? operation)
    {
        if (operation is not null && loadedAssetOperationCache.Remove(operation)) operation.Dispose();
    }

    private static AssetOperation? Find(List<AssetOperation> operations, string bundleName)
    {
        foreach (AssetOperation operation in operations)
        {
            if (operation.assetBundleName == bundleName && !operation.IsDispose) return operation;
        }

        return null;
    }
}
