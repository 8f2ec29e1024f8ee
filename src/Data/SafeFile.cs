using System.Text;

namespace Kel.Data;

/// <summary>Writes files whole or not at all: beside the target first, then renamed over it.</summary>
public static class SafeFile
{
    private const UnixFileMode ForOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text));

    /// <param name="isPrivate">Other users of the machine can't read it.</param>
    /// <exception cref="IOException">The file could not be written; the old one is untouched.</exception>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool isPrivate = false)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };

        // On Windows the player's folders are closed to others as it is.
        if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string beside = $"{path}.{Guid.NewGuid():N}.tmp";
        try
        {
            using (var file = new FileStream(beside, options))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }

            File.Move(beside, path, overwrite: true);
        }
        finally
        {
            File.Delete(beside);
        }
    }

    /// <summary>
    /// Takes a file, or a folder with all that is in it, out of the reach of the machine's other users. On Windows the player's folders
    /// are closed to them as it is.
    /// </summary>
    public static void CloseToOthers(string path)
    {
        if (OperatingSystem.IsWindows() || !Path.Exists(path)) return;

        try
        {
            File.SetUnixFileMode(path, File.GetUnixFileMode(path) & ForOwner);
        }
        catch (Exception error) when (IsFileError(error))
        {
            // Some disks know no owners.
            Log.Info($"{path} can be read by others: {error.Message}");
        }
    }

    /// <summary>For exception filters: what a full disk, a missing file or a lack of rights throws.</summary>
    public static bool IsFileError(Exception error) => error is IOException or UnauthorizedAccessException;
}
