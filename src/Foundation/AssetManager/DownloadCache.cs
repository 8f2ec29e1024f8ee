namespace kel.core;

/// <summary>
/// Downloaded packages on disk, each under its name and hash. Only what has arrived whole is ever put here.
/// </summary>
internal static class DownloadCache
{
    public static string PathOf(PackageInfo package) =>
        GameAssetConfig.GetFilePath(
            $"cache/{package.Name}.{package.Hash}", GameAssetConfig.AssetBundleLoadTypes.Persistent);

    public static bool Holds(PackageInfo package) =>
        new FileInfo(PathOf(package)) is { Exists: true } file && file.Length == package.Size;

    /// <summary>On any thread. Null when the file is gone or damaged.</summary>
    public static byte[]? Read(string path, PackageHash hash)
    {
        try
        {
            byte[] bytes = File.ReadAllBytes(path);
            return PackageHash.Of(bytes) == hash ? bytes : null;
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            return null;
        }
    }

    /// <summary>On any thread. The package's other versions go once this one is safe.</summary>
    public static void Store(string path, byte[] bytes) =>
        AssetsCache.Replace(path, Path.GetFileNameWithoutExtension(path), bytes);
}
