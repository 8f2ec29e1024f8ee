using System.Collections;
using Kel;
using static kel.core.GameAssetConfig;

namespace kel.core;

// What the start needs: the manifests, the script assembly, and the download of changed packages.
public static partial class AssetLoader
{
    private const string Unfinished = "_temp";

    /// <summary>Reads the shipped manifest.</summary>
    public static IEnumerator LoadLocalManifest(string name, Action<PackageManifest>? loaded = null, Action? failed = null)
    {
        yield return GameAsset.LoadManifest(name, TakeShipped, null, AssetBundleLoadTypes.Streaming);
        if (GameAsset.assetBundleManifest is { } current) loaded?.Invoke(current);
        else failed?.Invoke();

        static void TakeShipped(EngineObject? asset)
        {
            if (asset is not AssetBundleManifest shipped) return;

            GameAsset.streamAssetBundleManifest = shipped.List;
            GameAsset.assetBundleManifest ??= shipped.List;
        }
    }

    /// <summary>
    /// Makes the stored manifest of that version current, else the asset server's, else the shipped one.
    /// </summary>
    public static IEnumerator LoadManifest(
        string name, string version, Action<PackageManifest>? loaded, AssetBundleLoadTypes remoteType, Action? failed)
    {
        // The old one stays current until the new one is here: loads that are under way need their dependencies.
        PackageManifest? found = null;
        NeedDownLoad = false;
        if (!FullPackage)
        {
            yield return GameAsset.LoadManifest($"{name}.{version}", Take, null, AssetBundleLoadTypes.Persistent);
            if (found is null) yield return GameAsset.LoadManifest(name, Take, StoreUnfinished, remoteType);
            if (found is not null) loaded?.Invoke(found);
        }

        yield return LoadLocalManifest(name);
        GameAsset.assetBundleManifest = found ?? GameAsset.streamAssetBundleManifest;
        if (GameAsset.assetBundleManifest is null)
        {
            failed?.Invoke();
            yield break;
        }

        OnAllBundleManifestLoaded();
        GameAsset.ApplyUpdates();

        void Take(EngineObject? asset) => found = (asset as AssetBundleManifest)?.List;

        void StoreUnfinished(byte[]? bytes)
        {
            NeedDownLoad = found is not null;
            AssetsCache.Instance.SaveAssetbundleSync($"{name}.{version}{Unfinished}", bytes);
        }
    }

    /// <summary>
    /// Finds the script assembly: the stored copy of that version, else the asset server's, else the shipped one. A
    /// copy whose signature doesn't verify counts as missing, and is never stored.
    /// </summary>
    public static void LoadDll(string fileName, string version, Action<byte[]> loaded, bool alwaysCompareWWW, Action? failed)
    {
        string storedName = $"{fileName}.{version}";
        bool usableVersion = AssetsCache.IsPlainName(storedName);
        if (!usableVersion)
            Log.Fault($"The version that the server names for {fileName} can't be part of a file's name");

        if (!usableVersion || (LoadAssetWithEditorMode && !alwaysCompareWWW)) FromShipped();
        else Try(storedName, AssetBundleLoadTypes.Persistent, loaded, FromServer);

        void FromServer() => Try(fileName, AssetBundleLoadTypes.WWW, Store, () =>
        {
            Log.Error($"Can't LoadBytes [{fileName}]");
            FromShipped();
        });

        void Store(byte[] bytes)
        {
            AssetsCache.Instance.SaveAssetbundleSync(storedName, bytes);
            loaded(bytes);
        }

        void FromShipped() => Try(fileName, AssetBundleLoadTypes.Streaming, loaded, failed);

        static void Try(string name, AssetBundleLoadTypes place, Action<byte[]> found, Action? missing) =>
            GameAsset.LoadDll(name, bytes =>
            {
                if (bytes is not null && ScriptSignature.IsTrusted(bytes))
                {
                    found(bytes);
                    return;
                }

                if (bytes is not null) Log.Fault($"{name} ({place}) is not signed with our key and is ignored");
                missing?.Invoke();
            }, place);
    }

    /// <summary>Whether the package must come from the asset server and isn't in the download cache.</summary>
    public static bool NeedsDownload(string name) => GetLoadType(name) == AssetBundleLoadTypes.WWW
        && GameAsset.assetBundleManifest?.Find(KeyOf(name)) is { } package && !DownloadCache.Holds(package);

    /// <summary>
    /// Empties the list into the download cache, last entry first. A package that fails doesn't stop the others.
    /// </summary>
    public static IEnumerator DownloadAsset(
        List<IAsset>? assets, OnLoadProgress? totalProgress, OnLoadProgress? progress, OnError? onError = null)
    {
        if (assets is { Count: > 0 and var count } && GameAsset.assetBundleManifest is not null)
        {
            while (assets is [.., var last])
            {
                totalProgress?.Invoke(LoadItem.DownloadStep, (count - assets.Count) / (float)count);
                assets.RemoveAt(assets.Count - 1);
                yield return GameAsset.DownLoadAsset(last.GetName(), last.GetName(), progress, onError);
            }

            totalProgress?.Invoke(LoadItem.DownloadStep, 1);
        }

        FinishManifest();
    }

    /// <summary>Gives the fetched manifest its final name, under which later starts find it.</summary>
    public static void FinishManifest() => RenameManifest(Unfinished, "");

    /// <summary>
    /// Takes the final name away again, so that the next check asks the asset server for the manifest.
    /// </summary>
    public static void DoubtManifest() => RenameManifest("", Unfinished);

    private static void RenameManifest(string oldEnding, string newEnding)
    {
        string name = $"{PlatName}.{ResourceVersion}";
        if (AssetsCache.Instance.Exists())
            AssetsCache.Instance.ReNamePersistentFile(name + oldEnding, name + newEnding);
    }
}
