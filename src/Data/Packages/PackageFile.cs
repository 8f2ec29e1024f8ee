using System.IO.Compression;

namespace Kel.Data;

/// <summary>A named file inside a package. The name's extension tells what kind of asset it is.</summary>
public readonly record struct PackageEntry(string Name, byte[] Bytes);

/// <summary>A package's bytes: a zip archive, so that any tool can look inside. Readable from any thread.</summary>
public sealed class PackageFile
{
    private const int LargestEntry = 512 << 20;

    // Equal content must give equal bytes, whenever it was built.
    private static readonly DateTimeOffset Stamp = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly Func<Stream> _open;

    /// <exception cref="InvalidDataException">The bytes are no package, or a package cut short.</exception>
    public PackageFile(byte[] bytes) : this(() => new MemoryStream(bytes, writable: false))
    {
    }

    private PackageFile(Func<Stream> open)
    {
        _open = open;
        using ZipArchive archive = OpenArchive();
        EntryNames = [.. archive.Entries.Select(entry => entry.FullName)];
    }

    public IReadOnlyList<string> EntryNames { get; }

    /// <summary>
    /// A package that came with the program stays on the disk, and each entry is read when it is wanted. A download may
    /// be deleted for a newer version while it is open, so its bytes are taken at once.
    /// </summary>
    public static PackageFile Open(string path) =>
        Path.GetFullPath(path).StartsWith(PackageFolder.Shipped, StringComparison.Ordinal)
            ? new(() => File.OpenRead(path))
            : new(File.ReadAllBytes(path));

    /// <summary>Opens a package that came with the program, by asset or file name.</summary>
    public static PackageFile OpenShipped(string name) =>
        Open(Path.Combine(PackageFolder.Shipped, PackageFolder.FileName(name)));

    public static byte[] Pack(IEnumerable<PackageEntry> entries)
    {
        var stream = new MemoryStream();
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            foreach ((string name, byte[] bytes) in entries)
            {
                bool dense = Path.GetExtension(name) is ".png" or ".jpg" or ".webp" or ".ogg";
                ZipArchiveEntry entry = archive.CreateEntry(
                    name, dense ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = Stamp;
                using Stream target = entry.Open();
                target.Write(bytes);
            }
        }

        return stream.ToArray();
    }

    /// <summary>Null when there is no entry of that name.</summary>
    /// <exception cref="InvalidDataException">The entry is damaged.</exception>
    public byte[]? Read(string entryName)
    {
        // An archive of its own for each read lets several threads unpack at once.
        using ZipArchive archive = OpenArchive();
        if (archive.GetEntry(entryName) is not { } entry) return null;
        if (entry.Length > LargestEntry) throw new InvalidDataException($"{entryName} claims {entry.Length} bytes");

        var bytes = new byte[entry.Length];
        using Stream source = entry.Open();
        int read = source.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return read == bytes.Length ? bytes : throw new InvalidDataException($"{entryName} is cut short");
    }

    private ZipArchive OpenArchive() => new(_open(), ZipArchiveMode.Read);
}
