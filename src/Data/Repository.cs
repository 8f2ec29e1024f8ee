namespace Kel.Data;

/// <summary>The checkout that the running program was built in, for tools and for reloading while developing.</summary>
public static class Repository
{
    /// <summary>Null in a published program.</summary>
    public static string? Root { get; } = FindRoot();

    /// <summary>The authored content; null in a published program.</summary>
    public static string? Content => Root is null ? null : Path.Combine(Root, "content");

    private static string? FindRoot()
    {
        // A published program has its packages beside it, and may lie in a checkout all the same.
        if (Directory.Exists(Path.Combine(AppContext.BaseDirectory, "packages"))) return null;

        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (File.Exists(Path.Combine(folder.FullName, "Kel.slnx"))) return folder.FullName;
        }

        return null;
    }
}
