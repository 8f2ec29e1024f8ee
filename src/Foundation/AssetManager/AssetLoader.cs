using System.Collections;
using Kel;

namespace kel.core;

/// <summary>
/// How the game gets its assets: by name, from the shipped or the updated package, with the answer in a later frame.
/// What is delivered belongs to the caller and outlives its package.
/// </summary>
public static partial class AssetLoader
{
    private const int LeastCacheCount = 64;
    private const int MostCacheCount = 1024;

    static AssetLoader() => FrameLoop.Resetting += () => (FullPackage, NeedDownLoad) = (false, false);

    /// <summary>Every package is taken from the shipped copy.</summary>
    public static bool FullPackage { get; set; }

    /// <summary>This start has fetched a new manifest from the asset server.</summary>
    public static bool NeedDownLoad { get; set; }

    public static bool LoadAssetWithEditorMode
    {
        get => GameAssetConfig.LoadAssetWithEditorMode;
        set => GameAssetConfig.LoadAssetWithEditorMode = value;
    }

    public static int ResourceVersion
    {
        get => GameAsset.ResourceVersion;
        set => GameAsset.ResourceVersion = value;
    }

    public static int CacheCount
    {
        set
        {
            GameAsset.cacheCount = Math.Clamp(value, LeastCacheCount, MostCacheCount);
            GameAsset.UpdateMaxCacheCount();
        }
    }

    public static void Init(string? root, GetAssetbundleUrl? getUrl, string prefix)
    {
        GameAssetConfig.Init(root, getUrl, prefix);
        GameAsset.Init();
    }

    public static void Clear(bool containResident) => GameAsset.Clear(containResident);

    public static void DestroyBundle(string? name)
    {
        if (!string.IsNullOrEmpty(name)) GameAsset.DestroyBundle(name);
    }

    public static void SetUpdateAssetNames(string? names) => GameAssetConfig.SetUpdateAssetNames(names);

    /// <summary>Whether there is a package of that name, here or on the asset server.</summary>
    public static bool HasPackage(string name) =>
        GameAsset.assetBundleManifest?.Find(GameAssetConfig.KeyOf(name)) is not null
        || Assets.Shipped.Find(GameAssetConfig.KeyOf(name)) is not null;

    /// <summary>
    /// Loads from the package that is named like the asset. On a failure it calls back with none, then reports it.
    /// </summary>
    public static void LoadAsset<T>(
        string? assetName, Action<T?>? loaded, OnLoadProgress? progress = null, bool unloadAsset = true, Action? failed = null)
        where T : EngineObject => LoadAsset(assetName, assetName, loaded, progress, unloadAsset, failed);

    public static void LoadAsset<T>(
        string? assetName, string? bundleName, Action<T?>? loaded,
        OnLoadProgress? progress = null, bool unloadAsset = true, Action? failed = null)
        where T : EngineObject
    {
        if (string.IsNullOrEmpty(assetName) || string.IsNullOrEmpty(bundleName)) Answer(null);
        else GameAsset.LoadAsset<T>(assetName, bundleName, Check, progress, unloadAsset);

        void Check(EngineObject? delivered) => Answer(Checked<T>(delivered, assetName, nameof(LoadAsset)));

        void Answer(T? asset)
        {
            loaded?.Invoke(asset);
            if (asset is null) failed?.Invoke();
        }
    }

    /// <summary>A routine that ends with the answer. A failed load is only reported as such.</summary>
    public static IEnumerator LoadAssetAsync<T>(
        string? assetName, Action<T?>? loaded, OnLoadProgress? progress = null, bool unloadAsset = true, Action? failed = null)
        where T : EngineObject => LoadAssetAsync(assetName, assetName, loaded, progress, unloadAsset, failed);

    public static IEnumerator LoadAssetAsync<T>(
        string? assetName, string? bundleName, Action<T?>? loaded,
        OnLoadProgress? progress = null, bool unloadAsset = true, Action? failed = null)
        where T : EngineObject
    {
        if (string.IsNullOrEmpty(assetName) || string.IsNullOrEmpty(bundleName))
            LoadAsset(assetName, bundleName, loaded, failed: failed);
        else yield return GameAsset.LoadAssetAsync<T>(assetName, bundleName, Answer, progress, unloadAsset);

        void Answer(EngineObject? delivered)
        {
            if (Checked<T>(delivered, assetName, nameof(LoadAssetAsync)) is { } asset) loaded?.Invoke(asset);
            else failed?.Invoke();
        }
    }

    /// <summary>
    /// A routine that ends once the asset's pool has its template, or the load has failed; the next call
    /// then tries again.
    /// </summary>
    public static IEnumerator CreatePool<T>(string? assetName) where T : EngineObject
    {
        if (!PoolManager.Instance.Exists() || string.IsNullOrEmpty(assetName)) yield break;

        Pool pool = PoolManager.Instance.CreatePool(assetName, null);
        if (pool.Validity) yield break;

        // By callback: others wait for this pool too, also when the routine that began it is stopped.
        if (!pool.IsLoading)
        {
            pool.IsLoading = true;
            LoadAsset<T>(assetName, template =>
            {
                if (template is null) Log.Error($"CreatePool {assetName} error: can't LoadAssetAsync");
                if (pool.Exists()) pool.Init(assetName, template, isAsset: true);
            });
        }

        yield return pool;
    }

    /// <summary>A routine that ends once the scene is on the stage, or has failed.</summary>
    public static IEnumerator LoadScene(
        string sceneName,
        SceneMode mode = SceneMode.Single,
        OnLoadProgress? progress = null,
        Action? failed = null,
        bool unloadAsset = true)
    {
        return GameAsset.LoadScene(sceneName, mode, OnEnd, progress, unloadAsset);

        void OnEnd(string? error)
        {
            if (error is null) return;

            Log.Fault($"Can't LoadScene [{sceneName}]");
            failed?.Invoke();
        }
    }

    private static T? Checked<T>(EngineObject? asset, string assetName, string entryPoint) where T : EngineObject
    {
        if (asset is T fitting) return fitting;

        Log.Fault(asset is null
            ? $"Can't {entryPoint} [{assetName}]"
            : $"Can't LoadAsset asset [{assetName}], load asset [{asset.Name}] "
                + $"type [{asset.GetType().Name}] is different with {typeof(T).Name}");
        return null;
    }
}
