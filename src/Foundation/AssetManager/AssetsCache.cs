using Kel;
using static kel.core.GameAssetConfig;

namespace kel.core;

/// <summary>Pumps the loader in every frame, and keeps its files in the user's data folder.</summary>
public sealed partial class AssetsCache : MonoSingleton<AssetsCache>
{
    private const string AssemblySuffix = ".dll";

    public override void Update() => GameAsset.UpdateOperations();

    /// <summary>
    /// Stores a version of a file in place of all others. False when nothing was written: those then stay.
    /// </summary>
    public bool SaveAssetbundleSync(string? filename, byte[]? bytes)
    {
        if (!IsPlainName(filename)) return Refuse("invalid filename!");
        if (bytes is not { Length: > 0 }) return Refuse("invalid data");

        string path = PathOf(filename);
        try
        {
            Replace(path, StemOf(filename), bytes);
            return true;
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Log.Fault($" __writeFile {path} error: {error.Message} ");
            return false;
        }
    }

    public bool ReNamePersistentFile(string oldName, string newName)
    {
        if (!IsPlainName(oldName) || !IsPlainName(newName) || !File.Exists(PathOf(oldName))) return false;

        try
        {
            File.Move(PathOf(oldName), PathOf(newName), overwrite: true);
            return true;
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Log.Fault($"{PathOf(oldName)} can't be renamed: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// Writes the file whole, and only then deletes the other files of its folder that are called "stem.something".
    /// </summary>
    internal static void Replace(string path, string stem, byte[] bytes)
    {
        SafeFile.Write(path, bytes);
        foreach (string other in Directory.GetFiles(Path.GetDirectoryName(path)!))
        {
            string name = Path.GetFileName(other);
            if (name != Path.GetFileName(path) && name.StartsWith(stem + ".", StringComparison.Ordinal))
                File.Delete(other);
        }
    }

    /// <summary>Whether a name or version from a server may become part of a file's name.</summary>
    public static bool IsPlainName([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] string? name) =>
        name is not null && PackageFolder.IsSafeName(name) && !name.Contains('/') && !name.Contains("..");

    private static string PathOf(string filename) => GetFilePath(filename, AssetBundleLoadTypes.Persistent);

    // Versions may hold dots themselves, as in "HotFix_Project.dll.1.0".
    private static string StemOf(string filename) =>
        filename.IndexOf(AssemblySuffix, StringComparison.Ordinal) is >= 0 and var suffix
            ? filename[..(suffix + AssemblySuffix.Length)]
            : filename.Split('.')[0];

    private static bool Refuse(string reason)
    {
        Log.Error($"Error Save : {reason}");
        return false;
    }
}
