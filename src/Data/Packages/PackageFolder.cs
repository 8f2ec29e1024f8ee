namespace Kel.Data;

/// <summary>
/// The layout of a folder of packages, shipped or served: <c>root/Platform/</c> holds the manifest, named like the
/// folder, the packages, and the scenes' packages in <c>scenes/</c>.
/// </summary>
public static class PackageFolder
{
    public const string Suffix = "resbndl";

    private static readonly string[] Platforms = ["Android", "OSX", "Windows", "iOS"];

    /// <summary>The asset servers know no Linux, which shares the folder of "every other platform".</summary>
    public static string Platform { get; } = OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "OSX" : "Android";

    /// <summary>
    /// The folder above the platform folder: beside a published program, or among a checkout's build results.
    /// </summary>
    public static string ShippedRoot { get; set; } = Repository.Root is { } root
        ? Path.Combine(root, "artifacts", "packages")
        : Path.Combine(AppContext.BaseDirectory, "packages");

    /// <summary>The folder that holds the shipped manifest and packages.</summary>
    public static string Shipped => Path.Combine(ShippedRoot, Platform);

    /// <summary>
    /// The same file in this system's folder: "Windows/Windows" is "Android/Android" here. The packages are the same
    /// for all systems, but a client asks for them under the name of its own.
    /// </summary>
    public static string OnThisPlatform(string path)
    {
        if (path.Split('/', 2) is not [var platform, var file] || !Platforms.Contains(platform)) return path;
        return $"{Platform}/{(file == platform ? Platform : file)}";
    }

    /// <summary>"M_10" becomes "m_10.resbndl"; a name that has the suffix only loses its capitals.</summary>
    public static string FileName(string name)
    {
        string lower = name.ToLowerInvariant();
        return lower.EndsWith("." + Suffix, StringComparison.Ordinal) ? lower : $"{lower}.{Suffix}";
    }

    /// <summary>The name of the package that holds a scene.</summary>
    public static string OfScene(string scene) => $"scenes/{scene}";

    /// <summary>Whether a name that came from outside stays below the folder it is joined to.</summary>
    public static bool IsSafeName(string name) =>
        name.Length is > 0 and <= 200 && name.Split('/').All(part => part.Length > 0 && part[0] != '.' && part.All(IsSafe));

    private static bool IsSafe(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '.' or '-' or '_';
}
