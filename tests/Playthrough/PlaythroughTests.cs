using System.Diagnostics;

namespace Kel.Playthrough;

/// <summary>
/// Plays every script of this folder in a game process of its own. Lines at a script's top say how it is started:
/// "# options: --scene map600" adds options, "# after: other.play" first plays that script on the same data folder.
/// Pictures are drawn only for "./test --pictures", into artifacts/pictures.
/// </summary>
public sealed class PlaythroughTests
{
    private static readonly string Folder = Path.Combine(Repository.Root!, "tests", "Playthrough");

    // The journey takes some minutes, and several times as long on a busy machine.
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(25);

    /// <summary>The test runner begins with the last, so that is the longest: the others fill the cores beside it.</summary>
    public static TheoryData<string> Scripts =>
    [
        .. Directory.GetFiles(Folder, "*.play").Select(path => Path.GetFileName(path))
            .OrderBy(script => script == "journey.play").ThenBy(script => script),
    ];

    [Theory, MemberData(nameof(Scripts))]
    public async Task Script_plays_to_its_end(string script)
    {
        using var data = new TemporaryFolder();
        bool draws = Environment.GetEnvironmentVariable("KEL_TEST_PICTURES") is not null;
        await Play(script, data.Path, draws ? Path.Combine(Repository.Root!, "artifacts", "pictures") : null);
    }

    [Fact]
    public async Task Two_runs_of_a_script_draw_the_same_pixels()
    {
        using TemporaryFolder first = new();
        using TemporaryFolder second = new();
        await Task.WhenAll(Play("scene-town.play", first.Path, first.Path), Play("scene-town.play", second.Path, second.Path));

        Assert.Equal(Picture(first), Picture(second));

        static byte[] Picture(TemporaryFolder folder) => File.ReadAllBytes(Path.Combine(folder.Path, "scene-town.png"));
    }

    [Theory]
    [InlineData("wait exit 1", "wait exit 1: after 1 s, the game still runs")]
    [InlineData("server \"error 987654321\"\nwait 1", "the log has a fault")]
    public async Task A_check_that_fails_or_a_fault_ends_the_run_and_names_its_line(string line, string reason)
    {
        using var data = new TemporaryFolder();
        string script = Path.Combine(data.Path, "wrong.play");
        File.WriteAllLines(script, ["wait 3", line]);

        (int exitCode, string output) = await RunGame(["--no-graphics", "--fast", "--data", data.Path, "--script", script]);

        Assert.Equal(1, exitCode);
        Assert.Matches($@"wrong\.play\([23]\): .*{reason}", output);
    }

    private static async Task Play(string script, string data, string? pictures)
    {
        string path = Path.Combine(Folder, script);
        foreach (string earlier in Header(path, "after")) await Play(earlier, data, pictures);

        string[] screen = pictures is null ? ["--no-graphics"] : ["--offscreen", "--pictures", pictures];
        (int exitCode, string output) = await RunGame([.. screen, "--fast", "--data", data, "--script", path, .. Header(path, "options")]);
        Assert.True(exitCode == 0, $"{script} ended with {exitCode}:\n{output}");
    }

    private static IEnumerable<string> Header(string path, string name) => File.ReadLines(path)
        .Where(line => line.StartsWith($"# {name}:", StringComparison.Ordinal))
        .SelectMany(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries).Skip(2));

    private static async Task<(int ExitCode, string Output)> RunGame(string[] options)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Game.Program).Assembly.Location, .. options]) { RedirectStandardError = true };

        // PERF: in so short a life, optimising a method pays only after many calls (0x1000), and
        // collecting in the background never.
        start.Environment["DOTNET_TC_CallCountThreshold"] = "1000";
        start.Environment["DOTNET_gcConcurrent"] = "0";
        using Process game = Process.Start(start)!;
        using var limit = new CancellationTokenSource(Limit);
        await using CancellationTokenRegistration _ = limit.Token.Register(() => game.Kill(entireProcessTree: true));
        string output = await game.StandardError.ReadToEndAsync();
        await game.WaitForExitAsync();
        return (game.ExitCode, output);
    }
}
