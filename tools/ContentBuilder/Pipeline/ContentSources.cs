namespace Kel.ContentBuilder;

/// <summary>An authored file.</summary>
/// <param name="Path">From the repository's root, with forward slashes: the name for messages.</param>
public sealed record SourceFile(string Path, string FullPath)
{
    /// <summary>The file's name without folder and last extension.</summary>
    public string Stem => System.IO.Path.GetFileNameWithoutExtension(Path);

    public byte[] ReadBytes() => File.ReadAllBytes(FullPath);

    public string ReadText() => File.ReadAllText(FullPath);

    public string[] ReadLines() => File.ReadAllLines(FullPath);

    /// <summary>The exception to throw for a mistake in this file.</summary>
    public ContentException Error(int line, string reason) => new(new ContentProblem(Path, line, reason));
}

/// <summary>What a step plans from.</summary>
public sealed class ContentSources(string root, PackageManifest built, IReadOnlyList<JobResult>? results = null)
{
    /// <summary>The packages of earlier rounds.</summary>
    public PackageManifest Built => built;

    /// <summary>Opens a package of an earlier round.</summary>
    public PackageFile OpenBuilt(string name)
    {
        string fileName = PackageFolder.FileName(name);
        JobResult? result = results?.FirstOrDefault(result => result.Packages.Any(package => package.Name == fileName));
        return PackageFile.Open(
            Path.Combine(result?.Folder ?? throw new FileNotFoundException($"No earlier round built {fileName}"), fileName));
    }

    /// <summary>All matching files in and below a folder of <c>content/</c>, ordered by path.</summary>
    public IReadOnlyList<SourceFile> Files(string folder, string pattern)
    {
        string full = Path.Combine(root, "content", folder);
        if (!Directory.Exists(full)) return [];

        return [.. Directory.EnumerateFiles(full, pattern, SearchOption.AllDirectories)
            .Select(Describe)
            .OrderBy(file => file.Path, StringComparer.Ordinal)];
    }

    /// <summary>One file of <c>content/</c> that must be there.</summary>
    public SourceFile File(string path)
    {
        SourceFile file = Describe(Path.Combine(root, "content", path));
        return System.IO.File.Exists(file.FullPath) ? file : throw file.Error(1, "the file is missing");
    }

    private SourceFile Describe(string full) => new(Path.GetRelativePath(root, full).Replace('\\', '/'), full);
}
