using static kel.core.GameAssetConfig;

namespace kel.core;

public static partial class GameAsset
{
    /// <summary>Has a package loaded and kept open, with all that it needs itself.</summary>
    public static void AddDependencieLoadItem(string name)
    {
        string bundleName = KeyOf(name);
        if (GetPutLoadingAssetOperation(bundleName) is { LoadItem.OnlyDownloads: false } known)
        {
            known.refCount++;
            known.KeepsPackage = true;
            return;
        }

        // One that is only being downloaded opens its package once it is joined; that happens once.
        if (GetLoadingAssetOperation(bundleName) is { KeepsPackage: true }) return;

        AddLoadItem(
            new LoadItem { bundleName = bundleName, assetName = GetAssetName(bundleName), loadType = GetAssetLoadType(bundleName) });
    }

    /// <param name="add">Whether a dependency that nothing loads is started; otherwise it counts as ready.</param>
    public static bool IsAllDependenciesLoaded(AssetOperation operation, bool add)
    {
        foreach (string dependency in DependenciesOf(operation.assetBundleName))
        {
            if (!IsReady(dependency, add) && !IsOpenAndWaitsFor(dependency, operation.assetBundleName)) return false;
        }

        return true;
    }

    /// <summary>Whether the package and all that it needs have finished.</summary>
    public static bool IsDependenciesLoaded(string bundleName, bool add) =>
        IsReady(bundleName, add) && DependenciesOf(bundleName).All(dependency => IsReady(dependency, add));

    /// <summary>
    /// Closes the cached packages of which the asset server has another version, and shows the engine the new ones.
    /// </summary>
    internal static void ApplyUpdates()
    {
        loadedAssetOperationCache.FindAll(operation => GetAssetLoadType(operation.assetBundleName) == AssetBundleLoadTypes.WWW).ForEach(
            Destroy);
        if (assetBundleManifest is not { } current) return;

        Assets.UseUpdates(current, name =>
            GetAssetLoadType(name) == AssetBundleLoadTypes.WWW && current.Find(name) is { } package && DownloadCache.Holds(package)
                ? DownloadCache.PathOf(package)
                : null);
    }

    private static IReadOnlyList<string> DependenciesOf(string bundleName) =>
        assetBundleManifest?.AllDependencies(bundleName) ?? [];

    private static bool IsReady(string bundleName, bool add)
    {
        if ((GetUnLoadedAssetOperation(bundleName) ?? GetLoadingAssetOperation(bundleName)) is { } operation)
        {
            return operation.IsDone || operation.HasDelivered;
        }

        if (add) AddDependencieLoadItem(bundleName);
        return !add;
    }

    // Packages that depend on each other can't both finish first.
    private static bool IsOpenAndWaitsFor(string dependency, string dependent) =>
        GetLoadingAssetOperation(dependency)?.assetBundle is not null && DependenciesOf(dependency).Contains(dependent);
}
