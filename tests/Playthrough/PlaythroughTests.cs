using System.Diagnostics;

namespace Kel.Playthrough;

/// <summary>
/// Plays every script of this folder in a game process of its own. Lines at a script's top say how it is started:
/// "# options: --scene map600" adds options, "# after: other.play" first plays that script on the same data folder.
/// The pictures are left in artifacts/pictures.
/// </summary>
public sealed class PlaythroughTests
{
    private static readonly string Folder = Path.Combine(Repository.Root!, "tests", "Playthrough");
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(10);

    public static TheoryData<string> Scripts => [.. Directory.GetFiles(Folder, "*.play").Select(path => Path.GetFileName(path)).Order()];

    [Theory, MemberData(nameof(Scripts))]
    public async Task Script_plays_to_its_end(string script)
    {
        using var data = new TemporaryFolder();
        await Play(script, data.Path, Path.Combine(Repository.Root!, "artifacts", "pictures"));
    }

    private static async Task Play(string script, string data, string pictures)
    {
        string path = Path.Combine(Folder, script);
        foreach (string earlier in Header(path, "after")) await Play(earlier, data, pictures);

        (int exitCode, string output) = await RunGame(
            ["--offscreen", "--fast", "--data", data, "--pictures", pictures, "--script", path, .. Header(path, "options")]);
        Assert.True(exitCode == 0, $"{script} ended with {exitCode}:\n{output}");
    }

    private static IEnumerable<string> Header(string path, string name) => File.ReadLines(path)
        .Where(line => line.StartsWith($"# {name}:", StringComparison.Ordinal))
        .SelectMany(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries).Skip(2));

    private static async Task<(int ExitCode, string Output)> RunGame(string[] options)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Game.Program).Assembly.Location, .. options]) { RedirectStandardError = true };
        using Process game = Process.Start(start)!;
        using var limit = new CancellationTokenSource(Limit);
        await using CancellationTokenRegistration _ = limit.Token.Register(() => game.Kill(entireProcessTree: true));
        string output = await game.StandardError.ReadToEndAsync();
        await game.WaitForExitAsync();
        return (game.ExitCode, output);
    }
}
