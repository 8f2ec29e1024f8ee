using System.Collections;

namespace Kel;

/// <summary>The plain files that are shipped beside the packages.</summary>
public static class FileUtils
{
    private static string? _shippedFolder;

    static FileUtils() => FrameLoop.Resetting += () => _shippedFolder = null;

    public static string ShippedFolder
    {
        get => _shippedFolder ?? PackageFolder.ShippedRoot;
        internal set => _shippedFolder = value;
    }

    /// <summary>
    /// A routine that copies a shipped file into the user's data folder, whole or not at all, unless it
    /// is there already.
    /// </summary>
    public static IEnumerator CopyToPersisten(string fileName)
    {
        if (Below(Device.DataFolder, fileName) is not { } target || Below(ShippedFolder, fileName) is not { } source)
        {
            throw new ArgumentException($"'{fileName}' leads out of its folder.", nameof(fileName));
        }

        if (File.Exists(target)) yield break;

        Log.Info("Database not in Persistent path");
        if (!File.Exists(source)) yield break;

        SafeFile.Write(target, File.ReadAllBytes(source));
        yield return null;
        Log.Info("Database written");
    }

    /// <summary>The path of a file in the folder; null when its name leads elsewhere.</summary>
    public static string? Below(string folder, string fileName)
    {
        if (fileName.Contains('\0')) return null;

        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Join(root, fileName));
        return path.StartsWith(root, StringComparison.Ordinal) ? path : null;
    }
}
