using System.Diagnostics;

namespace Kel.Playthrough;

internal sealed class LinuxFactAttribute : FactAttribute
{
    /// <summary>
    /// A Skip text makes xUnit pass over the test and show the text as the reason; null lets it
    /// run.
    /// </summary>
    public LinuxFactAttribute() => Skip = OperatingSystem.IsLinux() ? null : "./play is for Linux.";
}

/// <summary>The script <c>./play</c> in a made-up checkout, with stand-ins for the programs that it calls.</summary>
public sealed class PlayCommandTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();

    public PlayCommandTests()
    {
        foreach (string file in new[] { "play", "tools/prepare.sh", "Directory.Build.props", "Directory.Packages.props", "Directory.Solution.props" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_folder[file])!);
            File.Copy(Path.Combine(Repository.Root!, file), _folder[file]);
        }

        foreach (string folder in new[] { "src", "content", "programs", "elsewhere" }) Directory.CreateDirectory(_folder[folder]);
        File.WriteAllText(_folder[".editorconfig"], "");
    }

    public void Dispose() => _folder.Dispose();

    [LinuxFact]
    public void It_builds_only_after_a_change_wherever_it_is_called()
    {
        AddProgram("dotnet", """
            echo "$1" >>"$0.calls"
            cd "$(dirname "$0")/.."
            [ "$1" != build ] || { mkdir -p artifacts/{bin/Game/release,packages} && echo built >artifacts/packages/world; }
            """);
        Assert.Equal(0, Play().ExitCode);
        // The first start has built, so the record begins anew. The next start must still call
        // dotnet, or the file read below would not exist, but not with build.
        File.Delete(_folder["programs/dotnet.calls"]);

        Assert.Equal(0, Play().ExitCode);
        Assert.DoesNotContain("build", File.ReadAllLines(_folder["programs/dotnet.calls"]));

        File.WriteAllText(_folder["src/news.cs"], "");
        Assert.Equal(0, Play().ExitCode);
        Assert.Contains("build", File.ReadAllLines(_folder["programs/dotnet.calls"]));
    }

    [LinuxFact]
    public async Task Two_starts_at_once_build_once()
    {
        // The sleep keeps the first build going long enough for the second start to meet it.
        AddProgram("dotnet", """
            echo "$1" >>"$0.calls"
            cd "$(dirname "$0")/.."
            [ "$1" != build ] || { sleep 1; mkdir -p artifacts/{bin/Game/release,packages} && echo built >artifacts/packages/world; }
            """);
        await Task.WhenAll(Task.Run(Play), Task.Run(Play));
        Assert.Single(File.ReadAllLines(_folder["programs/dotnet.calls"]), "build");
    }

    [LinuxFact]
    public void Packages_that_cannot_be_installed_are_named_and_leave_no_build_running()
    {
        AddProgram("ldconfig", "true");
        AddProgram("sudo", """[ "$1" != -n ] || shift; exec "$@" """);
        AddProgram("apt-get", """while [ ! -s "$(dirname "$0")/compiler" ]; do sleep 0.01; done; exit 1""");
        AddProgram("dotnet", """sleep 300 & echo $! >"$(dirname "$0")/compiler"; wait""");

        (int exitCode, string errors) = Play();

        Assert.Equal(2, exitCode);
        Assert.Contains("apt-get install libfontconfig1", errors);
        string compiler = File.ReadAllText(_folder["programs/compiler"]).Trim();
        Assert.True(SpinWait.SpinUntil(() => !IsRunning(compiler), TimeSpan.FromSeconds(5)));
    }

    private static bool IsRunning(string process)
    {
        try
        {
            // The state letter follows the process name in brackets. Z is a process that has ended
            // but has not been collected by its parent, so it counts as stopped; a missing file
            // means the same.
            return !File.ReadAllText($"/proc/{process}/stat").Contains(") Z ");
        }
        catch (IOException)
        {
            return false;
        }
    }

    private void AddProgram(string name, string script)
    {
        string path = _folder[$"programs/{name}"];
        File.WriteAllText(path, $"#!/usr/bin/env bash\n{script}\n");
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    private (int ExitCode, string Errors) Play()
    {
        // Started from another folder, so the script has to find its checkout by itself.
        var start = new ProcessStartInfo(_folder["play"]) { WorkingDirectory = _folder["elsewhere"], RedirectStandardError = true };
        start.Environment["PATH"] = $"{_folder["programs"]}:{Environment.GetEnvironmentVariable("PATH")}";
        using Process process = Process.Start(start)!;
        // Read before waiting, since a full pipe would block the script. The read ends only when
        // each process holding the pipe has closed it, children included.
        string errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, errors);
    }
}
