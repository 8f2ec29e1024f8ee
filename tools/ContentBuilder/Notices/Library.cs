using System.Text.Json.Nodes;
using System.Xml.Linq;

namespace Kel.ContentBuilder.Notices;

/// <summary>What a library that somebody else has made tells of itself.</summary>
/// <param name="Holder">Its authors, with what they say of their rights.</param>
/// <param name="Licence">Its usual short name.</param>
/// <param name="Licences">The texts that the library brings.</param>
/// <param name="Notices">Those for what others have put into it.</param>
internal sealed record Library(
    string Name, string Version, string Holder, string Licence, bool IsNative, IReadOnlyList<string> Licences, IReadOnlyList<string> Notices)
{
    private const string Runtime = "microsoft.netcore.app.runtime";

    private static readonly EnumerationOptions AnyCase = new() { MatchCasing = MatchCasing.CaseInsensitive };

    /// <summary>The libraries that restoring has listed for a project, and the runtime where it is to be published too.</summary>
    public static IEnumerable<Library> AllOf(string assetsFile)
    {
        JsonNode assets = JsonNode.Parse(File.ReadAllText(assetsFile))!;
        IEnumerable<string> used = assets["libraries"]!.AsObject()
            .Where(static library => (string?)library.Value!["type"] == "package")
            .Select(static library => (string)library.Value!["path"]!);
        IEnumerable<string> runtime = assets["project"]!["frameworks"]!.AsObject()
            .SelectMany(static framework => framework.Value!["downloadDependencies"]?.AsArray() ?? [])
            .Select(static pack => $"{pack!["name"]}/{((string)pack["version"]!).Trim('[').Split(',')[0]}".ToLowerInvariant())
            .Where(static path => path.StartsWith(Runtime, StringComparison.Ordinal));
        string[] homes = [.. assets["packageFolders"]!.AsObject().Select(static home => home.Key)];
        return used.Concat(runtime).Select(path => Read(homes.Select(home => Path.Combine(home, path)).First(Directory.Exists)));
    }

    private static Library Read(string folder)
    {
        XElement facts = XDocument.Load(Directory.GetFiles(folder, "*.nuspec").Single()).Root!.Elements().First();
        string? Fact(string name) => facts.Element(facts.Name.Namespace + name)?.Value;
        string[] Texts(string names) => [.. Directory.GetFiles(folder, names, AnyCase).Select(File.ReadAllText)];

        return new Library(
            Fact("id")!,
            Fact("version")!,
            $"{Fact("authors")}. {Fact("copyright")}".TrimEnd(),
            Fact("license") ?? "",
            Directory.GetDirectories(folder, "native", SearchOption.AllDirectories).Length > 0,
            Texts("*license*"),
            Texts("*notices*"));
    }
}
