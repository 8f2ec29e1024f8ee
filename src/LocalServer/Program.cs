/*
 * Runs the game server as a console process. Main checks the options, settles on the data folder
 * and starts a GameServer in it, then sleeps in RunUntilStopped until something completes the
 * shared task. A second thread feeds typed lines to the server meanwhile. When the wait ends, the
 * using in Main disposes the server before the process returns its exit code.
 */
using System.Net.Sockets;
using Microsoft.Data.Sqlite;

namespace Kel.LocalServer;

/// <summary>The server on its own. Lines typed at it are console commands.</summary>
internal static class Program
{
    /// <summary>
    /// Exit code for a bad option, a folder in use or a failed start; help and an ordinary stop
    /// give 0.
    /// </summary>
    private const int CannotStart = 2;

    private static string Usage => $"""
        {Terminal.CommandFor("LocalServer")} [options]

          --data DIR          accounts, characters and log, in its folder "server" (default: the user's data folder)
          --port N            where games find the server (default: a free port)
          --game-port N       where they then play (default: a free port)
          --listen ADDRESS    for other machines too: 0.0.0.0 (default: this machine only)
          --zone HOURS        the zone that its days and hours follow: +8, -3:30 (default: this machine's)
          --free-recharge     with --listen: complete every recharge by itself, as on this machine alone
        """;

    private static int Main(string[] args)
    {
        Terminal.Prepare();
        var options = new CommandLine(args);
        if (options.Has("--help"))
        {
            Console.WriteLine(Usage);
            return 0;
        }

        if (options.Complaint([UserFolders.DataOption, .. ServerOptions.Known]) is { } complaint)
        {
            Console.Error.WriteLine(complaint);
            return CannotStart;
        }

        string folder = Path.Combine(Path.GetFullPath(options.Value("--data") ?? UserFolders.Data), GameServer.FolderName);
        // Asked before the log is opened, so that a second process leaves the log of the running
        // server alone.
        if (FolderClaim.IsTaken(folder)) return TellOfOther(folder);

        Log.OpenFile(Path.Combine(folder, "server.log"));
        try
        {
            using var server = GameServer.Start(new ServerOptions { DataFolder = folder }.With(options));
            Console.WriteLine($"Listening. Join with: {Terminal.CommandFor("Game")} --server {server.Web.AddressForOthers}");
            Console.WriteLine($"It is {server.Calendar.WallClock:yyyy-MM-dd HH:mm} here (UTC{server.Options.Zone}). Another zone: --zone +8");
            Console.WriteLine("Type 'help' for the commands, 'quit' to stop.");
            RunUntilStopped(server);
            return 0;
        }
        catch (FolderInUseException)
        {
            // The folder can still be claimed between the check above and the start, so the same
            // answer is given here.
            return TellOfOther(folder);
        }
        catch (Exception error) when (error is SocketException or SqliteException || SafeFile.IsFileError(error))
        {
            // Only socket, database and file errors end in this short message; other exceptions
            // pass through with their stack trace.
            Log.Fault($"The server cannot start: {error.Message}");
            return CannotStart;
        }
    }

    private static int TellOfOther(string folder)
    {
        // Without a recorded address the hint to join is left out and only the advice about --data
        // remains.
        string join = FolderClaim.PlaceOf(folder)?.Value("--server") is { } address
            ? $"Join it with: {Terminal.CommandFor("Game")} --server {address}. "
            : "";
        Console.Error.WriteLine(
            $"{new FolderInUseException(folder).Message} {join}A second world needs a folder of its own: --data DIR");
        return CannotStart;
    }

    private static void RunUntilStopped(GameServer server)
    {
        // Both the end callback and a typed quit may complete this. TrySetResult lets the later
        // one pass without an exception.
        var stopped = new TaskCompletionSource();
        Terminal.OnEnd(() => stopped.TrySetResult());
        // A background thread, because a pending ReadLine would otherwise keep the process alive
        // after Main has returned.
        new Thread(() => ReadCommands(server, stopped)) { IsBackground = true }.Start();
        stopped.Task.Wait();
    }

    // When the input ends, as it does for a service, the server goes on.
    private static void ReadCommands(GameServer server, TaskCompletionSource stopped)
    {
        try
        {
            // ReadLine gives null at the end of the input. The loop then ends without completing
            // the task, so Main keeps waiting.
            while (Console.ReadLine() is { } line)
            {
                // Spaces around the word are ignored but case counts: " quit " stops the server,
                // while "Quit" goes to Execute.
                if (line.Trim() == "quit")
                {
                    stopped.TrySetResult();
                    return;
                }

                try
                {
                    Console.WriteLine(server.Execute(line));
                }
                catch (ConsoleException error)
                {
                    // A refused command costs only its message; the next line is read as usual.
                    Console.WriteLine(error.Message);
                }
            }
        }
        catch (IOException)
        {
            // The terminal has been closed.
        }
    }
}
