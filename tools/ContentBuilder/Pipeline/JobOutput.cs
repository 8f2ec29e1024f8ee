using System.Text;

namespace Kel.ContentBuilder;

/// <summary>Takes what a job makes.</summary>
public sealed class JobOutput
{
    private readonly OrderedDictionary<string, PackageDraft> _packages = [];
    private readonly List<PackageEntry> _looseFiles = [];

    internal IEnumerable<PackageDraft> Packages => _packages.Values;

    internal IReadOnlyList<PackageEntry> LooseFiles => _looseFiles;

    /// <summary>The package of that name ("m_10", "scenes/map600"), begun on first use.</summary>
    public PackageDraft Package(string name)
    {
        string fileName = Checked(PackageFolder.FileName(name));
        if (!_packages.TryGetValue(fileName, out PackageDraft? draft))
            _packages[fileName] = draft = new PackageDraft(fileName);
        return draft;
    }

    /// <summary>The usual case: one asset ("m_10.glb") in a package named like it.</summary>
    public PackageDraft Asset(string entryName, byte[] bytes) =>
        Package(Path.GetFileNameWithoutExtension(entryName)).Add(entryName, bytes);

    /// <summary>A file that lies beside the packages as it is, and is not listed in the manifest.</summary>
    public void LooseFile(string name, byte[] bytes) => _looseFiles.Add(new PackageEntry(Checked(name), bytes));

    private static string Checked(string name) =>
        PackageFolder.IsSafeName(name)
            ? name
            : throw new ArgumentException($"'{name}' can't be the name of a package or file");
}

/// <summary>A package in the making.</summary>
public sealed class PackageDraft(string fileName)
{
    private readonly List<PackageEntry> _entries = [];
    private readonly SortedSet<string> _dependencies = new(StringComparer.Ordinal);

    public string FileName => fileName;

    public IReadOnlyList<PackageEntry> Entries => _entries;

    public IReadOnlyCollection<string> Dependencies => _dependencies;

    public PackageDraft Add(string entryName, string text) => Add(entryName, Encoding.UTF8.GetBytes(text));

    public PackageDraft Add(string entryName, byte[] bytes)
    {
        if (_entries.Exists(entry => entry.Name.Equals(entryName, StringComparison.OrdinalIgnoreCase)))
        {
            throw new ArgumentException($"{fileName} already holds {entryName}");
        }

        _entries.Add(new PackageEntry(entryName, bytes));
        return this;
    }

    /// <summary>Names packages that must be open before this one's assets are loaded.</summary>
    public PackageDraft DependsOn(params IEnumerable<string> packages)
    {
        _dependencies.UnionWith(packages.Select(PackageFolder.FileName).Where(name => name != fileName));
        return this;
    }
}
