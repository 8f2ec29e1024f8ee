namespace Kel.Engine;

/// <summary>Tells, on the main thread, that a file of a folder of templates has been saved.</summary>
internal sealed class TemplateWatcher : IDisposable
{
    // Editors save in several steps.
    private const long QuietMilliseconds = 60;

    private readonly FileSystemWatcher _files;
    private readonly Action<TemplateLibrary> _saved;
    private long _touchedAt;

    private TemplateWatcher(string folder, Action<TemplateLibrary> saved)
    {
        _saved = saved;
        _files = new FileSystemWatcher(folder, "*.xml") { IncludeSubdirectories = true };
        _files.Changed += OnTouched;
        _files.Created += OnTouched;
        _files.Renamed += OnTouched;
        _files.EnableRaisingEvents = true;
        FrameLoop.Add(FramePhase.Begin, Step);
        FrameLoop.Resetting += Dispose;
    }

    /// <summary>The checkout's templates; none in a published program.</summary>
    public static string? SourceFolder =>
        Repository.Content is { } content ? Path.Combine(content, TemplateLibrary.Folder) : null;

    /// <summary>Watches until the engine is reset. Driven runs must repeat exactly, so they don't watch.</summary>
    public static void Start(Action<TemplateLibrary> saved)
    {
        if (Time.IsDriven || !Directory.Exists(SourceFolder)) return;

        try
        {
            _ = new TemplateWatcher(SourceFolder, saved);
        }
        catch (IOException error)
        {
            Log.Warning($"Saved templates won't be reloaded: {error.Message}");
        }
    }

    public void Dispose()
    {
        _files.Dispose();
        FrameLoop.Remove(FramePhase.Begin, Step);
        FrameLoop.Resetting -= Dispose;
    }

    private void OnTouched(object sender, FileSystemEventArgs change) =>
        Volatile.Write(ref _touchedAt, Environment.TickCount64);

    private void Step()
    {
        long touched = Volatile.Read(ref _touchedAt);
        if (touched == 0 || Environment.TickCount64 - touched < QuietMilliseconds) return;

        Interlocked.CompareExchange(ref _touchedAt, 0, touched);
        _saved(TemplateLibrary.Read(_files.Path));
    }
}
