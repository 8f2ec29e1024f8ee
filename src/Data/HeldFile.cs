namespace Kel.Data;

/// <summary>An empty file that one process at a time can hold. The system lets go of it with the process, however that ends.</summary>
public static class HeldFile
{
    // What a file that another process holds is called by Windows, Linux and macOS.
    private static readonly int[] HeldByAnother = [unchecked((int)0x80070020), 11, 35];

    /// <summary>Holds it until the stream is disposed of. Null while somebody else does.</summary>
    /// <exception cref="IOException">The file can't be made.</exception>
    public static FileStream? TryHold(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            // Never deleted: that might hit the file which the next process holds already.
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (HeldByAnother.Contains(error.HResult))
        {
            return null;
        }
    }
}
