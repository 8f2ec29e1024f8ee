namespace Kel;

public sealed partial class AssetsTemplateData
{
    /// <summary>The level of packages that are fetched only when they are first used.</summary>
    public const int OnDemandLevel = -3;

    /// <summary>The rows that pass the condition and whose packages come from the asset server.</summary>
    public static List<IAsset> GetDownLoadAsset(Func<IAsset, bool>? condition) =>
        [.. Rows.Where(row => IsWanted(row, condition))];

    /// <summary>The same for the packages of the current manifest that have no row; they count as level 0.</summary>
    public static IEnumerable<IAsset> GetUnlistedDownLoadAsset()
    {
        HashSet<string> listed = [.. Rows.Select(row => GameAssetConfig.KeyOf(row.bundleName))];
        return (GameAsset.assetBundleManifest?.Packages ?? [])
            .Where(package => !listed.Contains(package.Name))
            .Select(package => new AssetsTemplate { bundleName = package.Name })
            .Where(row => IsWanted(row, null));
    }

    public static void InitResidentAssets()
    {
        foreach (AssetsTemplate row in Rows.Where(row => row.isResident))
            GameAssetConfig.AddResidentAssets(row.bundleName);
    }

    private static bool IsWanted(AssetsTemplate row, Func<IAsset, bool>? condition) =>
        (condition?.Invoke(row) ?? true)
            && GameAssetConfig.GetLoadType(row.bundleName) == GameAssetConfig.AssetBundleLoadTypes.WWW;
}
