namespace Kel.LocalServer;

/// <summary>The data folder belongs to another server that is running.</summary>
public sealed class FolderInUseException(string folder) : IOException($"A server is running already on the data in {folder}.");

/// <summary>
/// A server holds the whole world in memory, so two on one data folder would write over each other. Each claims its folder first.
/// The system ends the claim with the process, however that ends.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    private const string LockFile = "server.lock";
    private const string PlaceFile = "server.place";
    private const int LongerThanALook = 50;

    private readonly string _folder;
    private readonly FileStream _held;

    /// <exception cref="FolderInUseException">Another server has it.</exception>
    public FolderClaim(string folder)
    {
        _folder = folder;
        try
        {
            _held = Hold(folder);
        }
        catch (FolderInUseException)
        {
            // Perhaps somebody only looked whether it is taken.
            Thread.Sleep(LongerThanALook);
            _held = Hold(folder);
        }

        FormerPlace = PlaceOf(folder);
        if (FormerPlace is not null) File.Delete(Path.Combine(folder, PlaceFile));
    }

    /// <summary>Where the folder's last server was.</summary>
    public CommandLine? FormerPlace { get; }

    /// <summary>Whether another server has the folder now.</summary>
    public static bool IsTaken(string folder)
    {
        try
        {
            Hold(folder).Dispose();
            return false;
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            return error is FolderInUseException;
        }
    }

    /// <summary>
    /// Where the server of a folder that is in use can be reached, as options of the command line; null while it is still starting.
    /// </summary>
    public static CommandLine? PlaceOf(string folder)
    {
        try
        {
            return new CommandLine(File.ReadAllLines(Path.Combine(folder, PlaceFile)));
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            return null;
        }
    }

    /// <summary>Lets other games find the server. Without room for that they can't, but this one plays.</summary>
    public void Announce(IEnumerable<string> place)
    {
        try
        {
            SafeFile.Write(Path.Combine(_folder, PlaceFile), string.Join('\n', place));
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Log.Fault($"{_folder}: no other game will find this server: {error.Message}");
        }
    }

    public void Dispose() => _held.Dispose();

    private static FileStream Hold(string folder) =>
        HeldFile.TryHold(Path.Combine(folder, LockFile)) ?? throw new FolderInUseException(folder);
}
