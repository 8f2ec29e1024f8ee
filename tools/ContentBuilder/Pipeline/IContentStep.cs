namespace Kel.ContentBuilder;

/// <summary>One kind of content. Every class with this interface is found and run; nothing has to list it.</summary>
public interface IContentStep
{
    /// <summary>
    /// Steps of a later round see the packages of earlier rounds in <see cref="ContentSources.Built"/>.
    /// </summary>
    int Round => 0;

    /// <summary>
    /// Names the work. This runs on every build and must be quick: the work itself belongs into the jobs.
    /// </summary>
    IEnumerable<ContentJob> Plan(ContentSources sources);
}

/// <summary>A piece of work that runs beside others, and only when something that it names here has changed.</summary>
/// <param name="Name">Unique, such as "model m_10".</param>
public sealed record ContentJob(string Name, Action<JobOutput> Build)
{
    /// <summary>The authored files that the job reads.</summary>
    public IReadOnlyList<SourceFile> Inputs { get; init; } = [];

    /// <summary>The source folders or files whose code shapes the result, from the repository's root.</summary>
    public required IReadOnlyList<string> Code { get; init; }

    /// <summary>Whatever else decides the result, such as the job's own lines of a file that it shares.</summary>
    public string Key { get; init; } = "";

    /// <summary>About how many seconds it takes; long jobs are started first.</summary>
    public float Cost { get; init; }
}
