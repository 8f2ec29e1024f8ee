using System.Reflection.Metadata;

namespace Kel.ContentBuilder;

/// <summary>
/// The checksums of the source files that this program was compiled from, read from its symbol files. The sources on
/// disk won't do: an edit made after compiling would file an old result under a new key.
/// </summary>
internal sealed class CodeHashes
{
    private readonly SortedDictionary<string, string> _files = new(StringComparer.Ordinal);

    public CodeHashes(string root)
    {
        foreach (string symbols in Directory.EnumerateFiles(AppContext.BaseDirectory, "*.pdb"))
        {
            using FileStream stream = File.OpenRead(symbols);
            if (stream.ReadByte() != 'B') continue; // Native libraries bring symbols of another format.

            stream.Position = 0;
            using var provider = MetadataReaderProvider.FromPortablePdbStream(stream);
            MetadataReader reader = provider.GetMetadataReader();
            foreach (Document document in reader.Documents.Select(reader.GetDocument))
            {
                string path = Path.GetRelativePath(root, reader.GetString(document.Name)).Replace('\\', '/');
                _files[path] = Convert.ToHexString(reader.GetBlobBytes(document.Hash));
            }
        }
    }

    /// <summary>
    /// A text that changes with any source file in or below the folder, or with the file of that name.
    /// </summary>
    public string Of(string folderOrFile)
    {
        string below = folderOrFile.TrimEnd('/') + "/";
        string hashes = string.Concat(_files
            .Where(file => file.Key == folderOrFile || file.Key.StartsWith(below, StringComparison.Ordinal))
            .Select(file => file.Value));
        return hashes != "" ? hashes : throw new ArgumentException($"no code of the builder lies in '{folderOrFile}'");
    }
}
