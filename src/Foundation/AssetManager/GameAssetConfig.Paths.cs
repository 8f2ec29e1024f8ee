namespace kel.core;

// Worked out on every read, so that they follow the latest Init.
public static partial class GameAssetConfig
{
    private const string FileScheme = "file://";

    /// <summary>The folder of this system's packages, here and on the asset server.</summary>
    public static string PlatName { get; set; } = PackageFolder.Platform;

    public static string WWWUrlRoot { get; private set; } = "";

    public static string StreamingAssetsRoot => FileScheme + PackageFolder.ShippedRoot;

    /// <summary>In the user's data folder: the install folder is never written to.</summary>
    public static string MobilePersistentDataPath => Path.Combine(Device.DataFolder, "packages");

    public static string PersistenPathRoot => FileScheme + MobilePersistentDataPath;

    public static string AssetPersistenPath => $"{PersistenPathRoot}/{PlatName}";

    public static string AssetWWWPath => $"{WWWUrlRoot}/{PlatName}";

    public static string AssetStreamingAssetsPath => $"{StreamingAssetsRoot}/{PlatName}";

    public static string AssetResourceAssetsPath => $"{AssetEditorAssetsPathRoot}/Resources";

    public static string AssetEditorAssetsPathRoot => FileScheme + (Repository.Content ?? AppContext.BaseDirectory);

    public static string GetUrl(LoadItem item) => handleGetAssetbundleUrl(item);

    public static string GetPath(LoadItem item) => GetPath(GetBundleName(item), item.loadType);

    public static string GetPath(string fileName, AssetBundleLoadTypes type) =>
        $"{RootOf(type)}/{fileName}".Replace('\\', '/');

    public static string GetFilePath(string fileName, AssetBundleLoadTypes type) => ToFilePath(GetPath(fileName, type));

    internal static string ToFilePath(string address) => address.Replace(FileScheme, "");

    private static string RootOf(AssetBundleLoadTypes type) => type switch
    {
        AssetBundleLoadTypes.Streaming => LoadAssetWithEditorMode ? AssetEditorAssetsPathRoot : AssetStreamingAssetsPath,
        AssetBundleLoadTypes.WWW or AssetBundleLoadTypes.DownLoad => AssetWWWPath,
        AssetBundleLoadTypes.Persistent => AssetPersistenPath,
        _ => AssetResourceAssetsPath,
    };
}
