/*
 * Runs content steps round by round, so that a step can open packages from earlier rounds. Each
 * round plans its jobs one step after another, then runs them in parallel; a job's result comes
 * from the cache, under a hash of everything it names, or is built and stored there. Worker
 * threads put results, times and problems into concurrent collections, and Guard turns exceptions
 * into problems. One problem stops later rounds and the update of the package folder.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using Kel.ContentBuilder.Interface;

namespace Kel.ContentBuilder;

public sealed record BuildReport(
    PackageManifest Manifest, IReadOnlyList<(string Name, TimeSpan Time)> Built, IReadOnlyList<ContentProblem> Problems);

/// <summary>
/// One run of the builder: plans, builds what the cache lacks, and brings the package folder up to date.
/// </summary>
public sealed class ContentBuild(string root, string target, JobCache cache)
{
    private const string PipelineCode = "tools/ContentBuilder/Pipeline/JobCache.cs";
    private const string PackageCode = "src/Data/Packages/PackageFile.cs";

    private readonly CodeHashes _code = new(Repository.Root ?? root);
    /// <summary>
    /// Serves both code, keyed by its path from the repository's root, and inputs, keyed by full
    /// path. Entries last for the whole run, so a file edited meanwhile may keep its earlier hash.
    /// </summary>
    private readonly ConcurrentDictionary<string, PackageHash> _hashes = [];
    private readonly ConcurrentQueue<ContentProblem> _problems = [];
    private readonly ConcurrentQueue<(string, TimeSpan)> _built = [];
    private readonly ConcurrentBag<(ContentJob Job, JobResult Result)> _done = [];

    /// <summary>Jobs whose name holds this text are built even when the cache has their result.</summary>
    public string? Forced { get; init; }

    /// <summary>What shapes all results beside their inputs and our own code: the libraries in their versions, and the system's font.</summary>
    public string Tools
    {
        get => field ??= File.ReadAllText(Path.ChangeExtension(typeof(ContentBuild).Assembly.Location, ".deps.json")) + Lettering.Edition;
        set;
    }

    /// <summary>
    /// Kept from the first key onwards, so Tools must be set before Run; a later value would reach
    /// no key.
    /// </summary>
    private string ToolsHash => field ??= HashOf(Tools).ToString();

    /// <summary>Where there are problems, the package folder is left as it was.</summary>
    public BuildReport Run(IEnumerable<IContentStep> steps)
    {
        foreach (IGrouping<int, IContentStep> round in steps.GroupBy(step => step.Round).OrderBy(round => round.Key))
        {
            if (_problems.IsEmpty) RunRound(round);
        }

        PackageManifest manifest = Manifest();
        if (_problems.IsEmpty) CheckNames(manifest);
        if (_problems.IsEmpty) PackageShelf.Update(target, manifest, _done.Select(done => done.Result));
        // Problems are records and compare by value, so a mistake that several jobs report in the
        // same words appears once.
        return new BuildReport(manifest, [.. _built], [.. _problems.Distinct()]);
    }

    private void RunRound(IEnumerable<IContentStep> steps)
    {
        var sources = new ContentSources(root, Manifest(), [.. _done.Select(done => done.Result)]);
        var jobs = new List<ContentJob>();
        // AddRange walks the plan inside Guard, so a Plan written as an iterator is also caught
        // when it throws halfway.
        foreach (IContentStep step in steps) Guard(step.GetType().Name, () => jobs.AddRange(step.Plan(sources)));

        // Without buffering, a thread takes one job at a time. In chunks, one thread could hold
        // several of the long jobs from the front while others run idle.
        var queue = Partitioner.Create(
            jobs.OrderByDescending(job => job.Cost), EnumerablePartitionerOptions.NoBuffering);
        var limit = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };
        Parallel.ForEach(queue, limit, job => Guard(job.Name, () => _done.Add((job, ResultOf(job)))));
    }

    private JobResult ResultOf(ContentJob job)
    {
        string key = KeyOf(job);
        // A forced job skips only the lookup: its result is still stored under the same key and
        // replaces the kept one.
        bool forced = Forced is not null && job.Name.Contains(Forced, StringComparison.OrdinalIgnoreCase);
        if (!forced && cache.Find(key) is { } kept) return kept;

        var watch = Stopwatch.StartNew();
        var output = new JobOutput();
        job.Build(output);
        JobResult result = cache.Store(key, output);
        _built.Enqueue((job.Name, watch.Elapsed));
        return result;
    }

    private string KeyOf(ContentJob job)
    {
        var text = new StringBuilder($"{ToolsHash}\n{job.Name}\n{job.Key}\n");
        // These two files go into every key, so a change to how results are stored or packed makes
        // all jobs build again.
        foreach (string code in job.Code.Append(PipelineCode).Append(PackageCode))
        {
            text.Append(_hashes.GetOrAdd(code, _ => HashOf(_code.Of(code))));
        }

        foreach (SourceFile input in job.Inputs)
        {
            text.Append(input.Path).Append(_hashes.GetOrAdd(input.FullPath, _ => PackageHash.Of(input.ReadBytes())));
        }

        return HashOf(text.ToString()).ToString();
    }

    private static PackageHash HashOf(string text) => PackageHash.Of(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// The bag has no dependable order after parallel work; sorting by name keeps the manifest the
    /// same from run to run.
    /// </summary>
    private PackageManifest Manifest() =>
        new(_done.SelectMany(done => done.Result.Packages).OrderBy(package => package.Name, StringComparer.Ordinal));

    private void CheckNames(PackageManifest manifest)
    {
        var owners = new Dictionary<string, ContentJob>();
        foreach ((ContentJob job, JobResult result) in _done.OrderBy(done => done.Job.Name, StringComparer.Ordinal))
        {
            foreach (PackageInfo package in result.Packages)
            {
                // Jobs come in order of name, so the first claimant, and with it the message,
                // doesn't depend on which thread finished first.
                if (!owners.TryAdd(package.Name, job))
                {
                    ContentJob first = owners[package.Name];
                    Report(job, $"{package.Name} is claimed by '{first.Name}' ({PlaceOf(first)}) and by '{job.Name}'");
                }

                // Checked only after the last round, against the whole manifest, so a package may
                // depend on one from any round.
                foreach (string missing in package.Dependencies.Where(name => manifest.Find(name) is null))
                {
                    Report(job, $"{package.Name} needs {missing}, which nothing builds");
                }
            }
        }
    }

    private void Report(ContentJob job, string reason) =>
        _problems.Enqueue(new ContentProblem(PlaceOf(job), 1, reason));

    private static string PlaceOf(ContentJob job) => job.Inputs.FirstOrDefault()?.Path ?? job.Name;

    private void Guard(string name, Action work)
    {
        try
        {
            work();
        }
        catch (ContentException mistake)
        {
            foreach (ContentProblem problem in mistake.Problems) _problems.Enqueue(problem);
        }
        catch (Exception error)
        {
            _problems.Enqueue(new ContentProblem(name, 1, error.ToString()));
        }
    }
}
