/*
 * Reads the options, then either does one of the small tasks (help, signing, notices) and ends, or
 * runs the full content build into the shipped package folder. The exit code is 0 for success, 1
 * for problems in content and 2 for wrong options. Problems go to the error stream, the summary to
 * standard output.
 */
using System.Diagnostics;
using Kel.ContentBuilder;
using Kel.ContentBuilder.Notices;
using Kel.ContentBuilder.Tables;

const int WrongOptions = 2;
const string Usage = """
    --only TEXT                builds afresh just the jobs whose name holds the text
    --cache DIR                uses another cache
    --missing                  lists the assets that tables name and no package holds
    --sign ASSEMBLY --to FILE  builds nothing, but signs a script assembly
    --notices LIST --to FILE   builds nothing, but writes whose work is in a project; LIST is its project.assets.json
    """;
Option[] known =
[
    new("--help"),
    new("--only", "a part of a job's name"),
    new("--cache", "a folder"),
    new("--missing"),
    new("--sign", "a script assembly", File.Exists),
    new("--notices", "a project.assets.json", File.Exists),
    new("--to", "a file to write"),
];

var options = new CommandLine(args);
string? complaint = options.Complaint(known);
// The two sides must agree: --sign without --to gives true and false, and so a complaint. An
// earlier complaint is kept.
if ((options.Has("--sign") || options.Has("--notices")) != options.Has("--to")) complaint ??= "--to goes with --sign or --notices.";
if (complaint is not null)
{
    Console.Error.WriteLine(complaint);
    return WrongOptions;
}

if (options.Has("--help"))
{
    Console.WriteLine(Usage);
    return 0;
}

// Comes before the search for the repository's root, so signing also works outside a checkout.
if ((options.Value("--sign"), options.Value("--to")) is ({ } assembly, { } signed))
{
    ScriptKeyStep.Sign(assembly, signed);
    return 0;
}

if ((options.Value("--notices"), options.Value("--to")) is ({ } assets, { } notices))
{
    File.WriteAllText(notices, new NoticeBook(assets).ToString());
    return 0;
}

var watch = Stopwatch.StartNew();
string root = Repository.Root ?? throw new InvalidOperationException("The content builder runs inside a checkout.");

// A step needs a public constructor without parameters. Interfaces count as abstract, which keeps
// IContentStep itself out. The query is lazy: steps are created when Run walks it.
var steps = typeof(IContentStep).Assembly.GetTypes()
    .Where(type => type is { IsAbstract: false } && type.IsAssignableTo(typeof(IContentStep)))
    .OrderBy(type => type.FullName, StringComparer.Ordinal)
    .Select(type => (IContentStep)Activator.CreateInstance(type)!);
var cache = new JobCache(options.Value("--cache") ?? Path.Combine(UserFolders.Cache, "content"));
var build = new ContentBuild(root, PackageFolder.Shipped, cache) { Forced = options.Value("--only") };

BuildReport report = build.Run(steps);
foreach (ContentProblem problem in report.Problems) Console.Error.WriteLine(problem);
if (report.Problems.Count > 0) return 1;

// Jobs overlap, so these times can add up to more than the elapsed time below.
foreach ((string job, TimeSpan time) in report.Built.OrderByDescending(job => job.Time).Take(5))
{
    Console.WriteLine($"  {job}: {time.TotalSeconds:F1} s");
}

Console.WriteLine($"Content: {report.Manifest.Packages.Count} packages, {report.Manifest.Packages.Sum(p => p.Size) / 1e6:F1} MB; "
    + $"{report.Built.Count} jobs built in {watch.Elapsed.TotalSeconds:F1} s.");
if (options.Has("--missing")) Console.WriteLine(string.Join('\n', MissingAssets.Find(PackageFolder.Shipped)));
// Comes after the build, because a cache hit renews its entry's date and so saves it from being
// dropped.
cache.Prune();
return 0;
