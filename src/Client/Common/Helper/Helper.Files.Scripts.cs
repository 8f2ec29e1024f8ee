namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public static HashSet<DirectoryInfo> GetAllDirectorys(string path, Func<DirectoryInfo, bool>? condition = null) =>
        EntriesBelow(path, condition);

    public static HashSet<FileInfo> GetAllFiles(string path, Func<FileInfo, bool>? condition = null) =>
        EntriesBelow(path, condition);

    /// <summary>Deletes the accepted files at any depth, and the folders.</summary>
    /// <exception cref="IOException">The condition has kept a file, so that its folder can't go.</exception>
    public static void DeleteDirs(DirectoryInfo? dirs, Func<FileInfo, bool>? condition = null)
    {
        if (dirs is null || !Directory.Exists(dirs.FullName)) return;

        // A link goes, but never what it leads to.
        if (dirs.LinkTarget is null)
        {
            foreach (DirectoryInfo folder in dirs.GetDirectories()) DeleteDirs(folder, condition);
            foreach (FileInfo file in dirs.GetFiles().Where(file => condition?.Invoke(file) ?? true)) file.Delete();
        }

        dirs.Delete();
    }

    private static HashSet<T> EntriesBelow<T>(string path, Func<T, bool>? condition)
        where T : FileSystemInfo => !Directory.Exists(path) ? [] :
    [
        .. new DirectoryInfo(path).EnumerateFileSystemInfos("*", SearchOption.AllDirectories).OfType<T>()
            .Where(entry => !entry.Name.EndsWith(".meta", StringComparison.Ordinal) && (condition?.Invoke(entry) ?? true)),
    ];
}
