using System.Runtime.InteropServices;
using System.Text;

namespace Kel.Data;

/// <summary>What our programs have in common on a terminal.</summary>
public static class Terminal
{
    private static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(10);

    // Kept until the process is gone: a terminal that closes and a session that ends send more than one signal, and on Windows, giving
    // them up would wait for the one that is being handled.
    private static readonly List<PosixSignalRegistration> Signals = [];

    /// <summary>Makes Chinese lines readable where the terminal speaks another code page. To be called before the first line.</summary>
    public static void Prepare()
    {
        if (!OperatingSystem.IsWindows()) return;

        try
        {
            Console.OutputEncoding = Encoding.UTF8;
        }
        catch (IOException)
        {
            // There is no terminal.
        }
    }

    /// <summary>
    /// Has Ctrl+C, a closed terminal and the end of a session call this. Ten seconds later the system ends what is left: a program that
    /// has frozen would else hold the save for ever.
    /// </summary>
    public static void OnEnd(Action quit)
    {
        foreach (PosixSignal signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP })
        {
            Signals.Add(PosixSignalRegistration.Create(signal, _ =>
            {
                quit();
                Thread.Sleep(LongestEnd);
            }));
        }
    }

    public static void Tell(TextWriter stream, string line)
    {
        try
        {
            stream.WriteLine(line);
        }
        catch (IOException)
        {
            // The terminal may have been closed, or the stream lead into a file on a full disk: no reason for the program to end.
        }
    }

    /// <summary>What starts a program of ours here: by its project's name in a checkout, by its own where it was published.</summary>
    public static string CommandFor(string program)
    {
        if (Repository.Root is null) return OperatingSystem.IsWindows() ? $@".\{program}.exe" : $"./{program}";
        return OperatingSystem.IsLinux() && program == "Game" ? "./play" : $"dotnet run --project src/{program} --";
    }
}
