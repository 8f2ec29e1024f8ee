namespace Kel.Data;

/// <summary>Where the game keeps things of the user's. Nothing is ever written to the install folder.</summary>
public static class UserFolders
{
    private const string Name = "Kel";

    /// <summary>Names another folder in place of <see cref="Data"/>.</summary>
    public static Option DataOption { get; } = new("--data", "a folder", static text => !File.Exists(text));

    /// <summary>Settings, characters, downloads and logs, unless a run names another folder.</summary>
    public static string Data => Path.Combine(Special(Environment.SpecialFolder.LocalApplicationData), Name);

    /// <summary>What can be made again at any time.</summary>
    public static string Cache
    {
        get
        {
            if (OperatingSystem.IsWindows()) return Path.Combine(Data, "Cache");

            string home = Special(Environment.SpecialFolder.UserProfile);
            if (OperatingSystem.IsMacOS()) return Path.Combine(home, "Library", "Caches", Name);

            string? chosen = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
            return Path.Combine(string.IsNullOrEmpty(chosen) ? Path.Combine(home, ".cache") : chosen, Name);
        }
    }

    private static string Special(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);
}
