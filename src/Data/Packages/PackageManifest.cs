using System.Text;

namespace Kel.Data;

/// <summary>
/// One package as the manifest lists it. Names are file names below the platform folder, in lower case.
/// </summary>
public sealed record PackageInfo(string Name, PackageHash Hash, long Size, IReadOnlyList<string> Dependencies);

/// <summary>
/// The list of all packages. Its file is text: a title line with the count, then a line for each package with name,
/// hash, size and direct dependencies, separated by tabs.
/// </summary>
public sealed class PackageManifest
{
    private const string Title = "packages ";

    private readonly OrderedDictionary<string, PackageInfo> _packages = new(StringComparer.OrdinalIgnoreCase);

    public PackageManifest(IEnumerable<PackageInfo> packages)
    {
        foreach (PackageInfo package in packages) _packages[package.Name] = package;
    }

    public IReadOnlyList<PackageInfo> Packages => _packages.Values;

    public PackageInfo? Find(string name) => _packages.GetValueOrDefault(name);

    /// <summary>The invalid hash for a package that isn't listed.</summary>
    public PackageHash HashOf(string name) => Find(name)?.Hash ?? default;

    /// <summary>Direct and indirect dependencies, each once and after its own; never the package itself.</summary>
    public IReadOnlyList<string> AllDependencies(string name)
    {
        var seen = new HashSet<string>(StringComparer.OrdinalIgnoreCase) { name };
        var found = new List<string>();
        Visit(name);
        return found;

        void Visit(string package)
        {
            foreach (string dependency in Find(package)?.Dependencies ?? [])
            {
                if (!seen.Add(dependency)) continue;

                Visit(dependency);
                found.Add(dependency);
            }
        }
    }

    /// <exception cref="InvalidDataException">It is no manifest, is cut short, or names a path outside
    /// its folder.</exception>
    public static PackageManifest Parse(ReadOnlySpan<byte> bytes)
    {
        string[] lines = Encoding.UTF8.GetString(bytes).Split('\n');
        if (lines[0] != Title + (lines.Length - 2) || lines[^1] != "")
            throw new InvalidDataException("not a whole manifest");

        return new PackageManifest(lines[1..^1].Select((line, index) =>
            ParseLine(line) ?? throw new InvalidDataException($"line {index + 2} of the manifest names no valid package")));
    }

    public byte[] ToBytes()
    {
        var text = new StringBuilder($"{Title}{_packages.Count}\n");
        foreach (PackageInfo package in Packages)
        {
            text.Append($"{package.Name}\t{package.Hash}\t{package.Size}\t{string.Join(',', package.Dependencies)}\n");
        }

        return Encoding.UTF8.GetBytes(text.ToString());
    }

    private static PackageInfo? ParseLine(string line)
    {
        if (line.Split('\t') is not [var name, var hashText, var sizeText, var dependencyList]) return null;
        if (!PackageHash.TryParse(hashText, out PackageHash hash) || !long.TryParse(sizeText, out long size)
            || size < 0) return null;

        string[] dependencies = dependencyList.Split(',', StringSplitOptions.RemoveEmptyEntries);
        return dependencies.Append(name).All(PackageFolder.IsSafeName)
            ? new PackageInfo(name, hash, size, dependencies)
            : null;
    }
}
