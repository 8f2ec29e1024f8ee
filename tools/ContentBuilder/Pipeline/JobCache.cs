namespace Kel.ContentBuilder;

/// <summary>What a job made, as it lies in the cache.</summary>
public sealed record JobResult(string Folder, IReadOnlyList<PackageInfo> Packages)
{
    public string LooseFolder => Path.Combine(Folder, "loose");
}

/// <summary>
/// Results by the hash of all that went into them. Several builds, of any checkout, may use it at once.
/// </summary>
public sealed class JobCache(string folder)
{
    private const string Index = "index";
    private static readonly TimeSpan KeptUnused = TimeSpan.FromDays(14);

    public JobResult? Find(string key)
    {
        string entry = Path.Combine(folder, key);
        string index = Path.Combine(entry, Index);
        if (!File.Exists(index)) return null;

        try
        {
            IReadOnlyList<PackageInfo> packages = PackageManifest.Parse(File.ReadAllBytes(index)).Packages;
            if (!packages.All(package => new FileInfo(Path.Combine(entry, package.Name)).Length == package.Size))
                return null;

            Directory.SetLastWriteTimeUtc(entry, DateTime.UtcNow);
            return new JobResult(entry, packages);
        }
        catch (Exception error) when (error is InvalidDataException or FileNotFoundException)
        {
            return null; // A damaged entry is built again.
        }
    }

    public JobResult Store(string key, JobOutput output)
    {
        var packages = new List<PackageInfo>();
        var result = new JobResult(Path.Combine(folder, key), packages);
        foreach (PackageDraft draft in output.Packages)
        {
            byte[] bytes = PackageFile.Pack(draft.Entries);
            SafeFile.Write(Path.Combine(result.Folder, draft.FileName), bytes);
            packages.Add(new PackageInfo(draft.FileName, PackageHash.Of(bytes), bytes.Length, [.. draft.Dependencies]));
        }

        foreach ((string name, byte[] bytes) in output.LooseFiles)
            SafeFile.Write(Path.Combine(result.LooseFolder, name), bytes);

        // Written last: an entry without its index doesn't count.
        SafeFile.Write(Path.Combine(result.Folder, Index), new PackageManifest(packages).ToBytes());
        return result;
    }

    /// <summary>Drops the results that no build has asked for in a while.</summary>
    public void Prune()
    {
        if (!Directory.Exists(folder)) return;

        foreach (DirectoryInfo entry in new DirectoryInfo(folder).EnumerateDirectories())
        {
            if (DateTime.UtcNow - entry.LastWriteTimeUtc > KeptUnused) entry.Delete(recursive: true);
        }
    }
}
