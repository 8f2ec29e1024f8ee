using System.Collections;
using static kel.core.GameAssetConfig;

namespace kel.core;

public static partial class GameAsset
{
    private const string ManifestAsset = "AssetBundleManifest";

    public static LoadItem LoadAsset<T>(
        string assetName, string bundleName, OnMainAssetLoaded loaded, OnLoadProgress? progress, bool unloadAsset) where T : EngineObject
    {
        LoadItem item = NewItem(assetName, bundleName, progress);
        item.type = typeof(T);
        item.mainAssetLoaded = loaded;
        item.unloadAsset = unloadAsset;
        return Request(item);
    }

    public static IEnumerator LoadAssetAsync<T>(
        string assetName, string bundleName, OnMainAssetLoaded loaded, OnLoadProgress? progress, bool unloadAsset) where T : EngineObject
    {
        yield return LoadAsset<T>(assetName, bundleName, loaded, progress, unloadAsset);
    }

    public static IEnumerator LoadScene(string sceneName, SceneMode mode, OnError? onError, OnLoadProgress? progress, bool unloadAsset)
    {
        string bundleName = KeyOf(PackageFolder.OfScene(sceneName.Trim()));
        while (GetLoadingAssetOperation(bundleName) is { } earlier) yield return earlier;

        LoadItem item = NewItem(sceneName, bundleName, progress);
        item.assetType = AssetTypes.Scene;
        item.loadSceneMode = mode;
        item.onError = onError;
        item.unloadAsset = unloadAsset;
        bool listed = assetBundleManifest?.HashOf(bundleName).IsValid ?? false;
        if (!listed && item.loadType != AssetBundleLoadTypes.Streaming) item.loadType = AssetBundleLoadTypes.Resource;
        yield return Request(item);
    }

    public static IEnumerator LoadManifest(
        string fileName, OnMainAssetLoaded loaded, OnBytesLoaded? bytesLoaded, AssetBundleLoadTypes loadType)
    {
        yield return Request(new LoadItem
        {
            bundleName = fileName,
            assetName = ManifestAsset,
            assetType = AssetTypes.Manifest,
            loadType = loadType,
            unloadAsset = true,
            mainAssetLoaded = loaded,
            bytesLoaded = bytesLoaded,
        });
    }

    public static void LoadDll(string fileName, OnBytesLoaded bytesLoaded, AssetBundleLoadTypes loadType) =>
        Request(new LoadItem
        {
            bundleName = fileName,
            assetName = fileName,
            assetType = AssetTypes.Dll,
            loadType = loadType,
            unloadAsset = true,
            bytesLoaded = bytesLoaded,
        });

    /// <summary>Brings a package into the download cache without opening it.</summary>
    public static IEnumerator DownLoadAsset(string assetName, string bundleName, OnLoadProgress? progress, OnError? onError = null)
    {
        LoadItem item = NewItem(assetName, bundleName, progress);
        if (item.loadType is AssetBundleLoadTypes.Streaming or AssetBundleLoadTypes.Resource)
        {
            progress?.Invoke(LoadItem.DownloadStep, 1);
            yield break;
        }

        while (GetLoadingAssetOperation(item.bundleName) is { } earlier) yield return earlier;

        // An operation of its own: one that holds the package open may not have got it onto the disk.
        item.loadType = AssetBundleLoadTypes.DownLoad;
        item.onError = onError;
        AddLoadingAssetOperation(new WWWObjectAssetOperation { LoadItem = item });
        yield return item;
    }

    private static LoadItem NewItem(string assetName, string bundleName, OnLoadProgress? progress) => new()
    {
        bundleName = KeyOf(bundleName),
        assetName = GetAssetName(assetName).Trim(),
        loadType = GetAssetLoadType(KeyOf(bundleName)),
        loadProgress = progress,
    };

    private static LoadItem Request(LoadItem item)
    {
        AddLoadItem(item);
        return item;
    }
}
