using System.Text;

namespace Kel.Data;

/// <summary>What our programs have in common on a terminal.</summary>
public static class Terminal
{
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

    /// <summary>What starts a program of ours here: by its project's name in a checkout, by its own where it was published.</summary>
    public static string CommandFor(string program)
    {
        if (Repository.Root is null) return OperatingSystem.IsWindows() ? $@".\{program}.exe" : $"./{program}";
        return OperatingSystem.IsLinux() && program == "Game" ? "./play" : $"dotnet run --project src/{program} --";
    }
}
