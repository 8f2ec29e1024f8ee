using System.Text.RegularExpressions;

namespace Kel.ContentBuilder.Tests;

/// <summary>
/// A job whose <see cref="ContentJob.Code"/> lacks something keeps its old result when that is changed. So what the files there
/// use must be there too: constants and static members by their type's name, and whatever they make.
/// </summary>
public sealed partial class CodeOfJobsTests
{
    private const string Builder = "tools/ContentBuilder/";

    // What carries results, but doesn't shape them.
    private static readonly string[] Carriers =
        [Builder + "Pipeline/", "src/Data/Packages/", "src/Data/Log.cs", "src/Data/Repository.cs", "src/Data/SafeFile.cs", "src/Data/UserFolders.cs"];

    // These lie in a folder that jobs name, but only "--missing" runs the one, and only the job of the portraits the other.
    private static readonly string[] Spared = [Builder + "Tables/MissingAssets.cs", Builder + "Interface/Icons/Portrait.cs"];

    private readonly Dictionary<string, string> _texts = ReadSources();
    private readonly ILookup<string, string> _filesOfTypes;
    private readonly Dictionary<string, HashSet<string>> _members;

    public CodeOfJobsTests()
    {
        _filesOfTypes = _texts
            .SelectMany(file => Declaration().Matches(file.Value).Select(match => (Type: match.Groups[1].Value, file.Key)))
            .Distinct().ToLookup(declared => declared.Type, declared => declared.Key);
        _members = _texts.ToDictionary(
            file => file.Key,
            file => StaticMember().Matches(file.Value).Select(match => match.Groups[1].Value)
                .Concat(Enumeration().Matches(file.Value).SelectMany(match => Name().Matches(match.Groups[1].Value)).Select(name => name.Value))
                .ToHashSet());
    }

    [Fact]
    public void Jobs_name_all_code_that_shapes_them()
    {
        var sources = new ContentSources(Repository.Root!, PackageManifest.Parse(File.ReadAllBytes(Path.Combine(PackageFolder.Shipped, PackageFolder.Platform))));
        var lacking = new SortedSet<string>(StringComparer.Ordinal);
        foreach (Type step in typeof(IContentStep).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IContentStep))))
        {
            ContentJob[] jobs = [.. ((IContentStep)Activator.CreateInstance(step)!).Plan(sources).DistinctBy(job => string.Join(' ', job.Code))];
            string[] ofAll = [.. jobs.SelectMany(job => job.Code)];
            foreach (ContentJob job in jobs)
            {
                foreach (string file in _texts.Keys.Where(file => file.StartsWith(Builder, StringComparison.Ordinal) && IsNamed(file, job.Code)).Except(Spared))
                {
                    // A step's own file may serve all of its jobs.
                    IReadOnlyList<string> code = file.EndsWith("Step.cs", StringComparison.Ordinal) ? ofAll : job.Code;
                    lacking.UnionWith(Uses(file)
                        .Where(use => !use.Files.Any(used => IsNamed(used, code) || Carriers.Any(used.StartsWith)))
                        .Select(use => $"{job.Name} lacks {use.Files[0]}: {Path.GetFileName(file)} uses {use.What}"));
                }
            }
        }

        Assert.True(lacking.Count == 0, string.Join('\n', lacking));
    }

    private static Dictionary<string, string> ReadSources() =>
        new[] { "tools/ContentBuilder", "src/Data", "src/Engine", "src/Foundation" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(Repository.Root!, folder), "*.cs", SearchOption.AllDirectories))
            .ToDictionary(
                file => Path.GetRelativePath(Repository.Root!, file).Replace('\\', '/'),
                file => CommentOrText().Replace(File.ReadAllText(file), ""));

    private static bool IsNamed(string file, IEnumerable<string> code) =>
        code.Any(place => file == place || file.StartsWith(place + "/", StringComparison.Ordinal));

    /// <summary>What the file takes from others, with the files that it may come from: some names are taken twice.</summary>
    private IEnumerable<(string What, string[] Files)> Uses(string file)
    {
        var members = QualifiedName().Matches(_texts[file]).Select(match =>
            (match.Value, Files: _filesOfTypes[match.Groups[1].Value].Where(other => _members[other].Contains(match.Groups[2].Value)).ToArray()));
        var made = Making().Matches(_texts[file]).Select(match =>
            (match.Value, Files: _filesOfTypes[match.Groups[1].Value].Where(other => other.StartsWith(Builder, StringComparison.Ordinal)).ToArray()));
        return members.Concat(made).Where(use => use.Files.Length > 0).Distinct();
    }

    [GeneratedRegex(@"//.*|""(\\.|[^""\\\n])*""")]
    private static partial Regex CommentOrText();

    [GeneratedRegex(@"\b(?:class|record|struct|interface|enum) ([A-Z]\w+)")]
    private static partial Regex Declaration();

    [GeneratedRegex(@"\b(?:static|const)\s[^;={}()]*?\b([A-Z]\w+)(?:<\w+>)?\s*[;={(]")]
    private static partial Regex StaticMember();

    [GeneratedRegex(@"\benum \w+[^{]*\{([^}]*)\}")]
    private static partial Regex Enumeration();

    [GeneratedRegex(@"\b[A-Z]\w*")]
    private static partial Regex Name();

    [GeneratedRegex(@"(?<![\w.])([A-Z]\w+)\.([A-Z]\w+)")]
    private static partial Regex QualifiedName();

    [GeneratedRegex(@"\bnew ([A-Z]\w+)\s*[({\[]")]
    private static partial Regex Making();
}
