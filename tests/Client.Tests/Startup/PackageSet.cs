using System.Text;

namespace Kel.Tests;

/// <summary>A folder of packages made by a test, to be shipped or served.</summary>
internal sealed class PackageSet(string root, IEnumerable<PackageInfo>? listed = null)
{
    private readonly List<PackageInfo> _packages = [.. listed ?? []];

    public string Root => root;

    public string PathOf(string fileName) => Path.Combine(root, PackageFolder.Platform, fileName);

    /// <summary>A package with a text named like itself, and the text "second".</summary>
    public PackageSet Add(string name, string text, params string[] dependencies)
    {
        byte[] bytes = PackageFile.Pack([new($"{name}.txt", Encoding.UTF8.GetBytes(text)), new("second.txt", "second"u8.ToArray())]);
        return Add(name, bytes, dependencies);
    }

    public PackageSet Add(string name, byte[] bytes, params string[] dependencies)
    {
        string fileName = PackageFolder.FileName(name);
        SafeFile.Write(PathOf(fileName), bytes);
        _packages.Add(new PackageInfo(fileName, PackageHash.Of(bytes), bytes.Length, [.. dependencies.Select(PackageFolder.FileName)]));
        return WriteManifest();
    }

    public PackageSet WriteManifest()
    {
        SafeFile.Write(PathOf(PackageFolder.Platform), new PackageManifest(_packages).ToBytes());
        return this;
    }
}
