/*
 * Brings a folder in line with a build in a fixed order: compare, remove the old manifest if
 * anything must be copied, copy, delete strays, and write the new manifest last. The old
 * manifest's hashes stand in for reading the packages already there. The manifest lies in the
 * folder under the folder's own name.
 */
namespace Kel.ContentBuilder;

/// <summary>
/// Keeps the folder that the game loads from equal to the build's results, touching only what differs.
/// </summary>
internal static class PackageShelf
{
    public static void Update(string folder, PackageManifest manifest, IEnumerable<JobResult> results)
    {
        string manifestPath = Path.Combine(folder, Path.GetFileName(folder));
        PackageManifest old = ReadOld(manifestPath);
        // Full paths of all that may stay. The manifest is in here from the start, or the sweep
        // for stale files would delete it.
        var wanted = new HashSet<string> { Path.GetFullPath(manifestPath) };
        var copies = new List<(string From, string To)>();
        foreach (JobResult result in results)
        {
            foreach (PackageInfo package in result.Packages)
            {
                var shelved = new FileInfo(Path.Combine(folder, package.Name));
                wanted.Add(shelved.FullName);
                // The size is taken from the disk but the hash from the old manifest, so a package
                // cut short is noticed without reading it.
                bool current = shelved.Exists && shelved.Length == package.Size
                    && old.HashOf(package.Name) == package.Hash;
                if (!current) copies.Add((Path.Combine(result.Folder, package.Name), shelved.FullName));
            }

            foreach (string loose in FilesBelow(result.LooseFolder))
            {
                string shelved = Path.GetFullPath(Path.Combine(folder, Path.GetRelativePath(result.LooseFolder, loose)));
                wanted.Add(shelved);
                // Loose files have no hash in the manifest, so their bytes are compared.
                if (!Holds(shelved, File.ReadAllBytes(loose))) copies.Add((loose, shelved));
            }
        }

        // An interrupted update must not leave a manifest that vouches for the wrong files.
        if (copies.Count > 0 && File.Exists(manifestPath)) File.Delete(manifestPath);
        foreach ((string from, string to) in copies)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(from, to, overwrite: true);
        }

        foreach (string stale in FilesBelow(folder).Where(file => !wanted.Contains(Path.GetFullPath(file))))
            File.Delete(stale);

        byte[] bytes = manifest.ToBytes();
        // An unchanged manifest isn't rewritten, so a build without changes leaves its timestamp
        // alone.
        if (!Holds(manifestPath, bytes)) SafeFile.Write(manifestPath, bytes);
    }

    private static bool Holds(string path, byte[] bytes) =>
        File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes);

    private static string[] FilesBelow(string folder) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, "*", SearchOption.AllDirectories) : [];

    private static PackageManifest ReadOld(string path)
    {
        // IOException covers a missing file or folder too, which is the normal case on a first
        // build.
        try
        {
            return PackageManifest.Parse(File.ReadAllBytes(path));
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            return new PackageManifest([]); // Then everything is copied.
        }
    }
}
