/*
 * Starts two processes of the game with one script and a common meeting folder, and passes when
 * both exit with 0. Play reads the host's output until a line gives its address, then starts the
 * guest, either with that address and its own data or on the host's data without one. Watch
 * collects each game's log. Both watches share one cancellation source, so a failure or the time
 * limit kills the game that still runs.
 */
using System.Diagnostics;

namespace Kel.Playthrough;

/// <summary>Two games in real time, one of which hosts the server, play a script of the folder "together" in turns.</summary>
public sealed class TwoPlayersTests
{
    private static readonly TimeSpan Limit = TimeSpan.FromMinutes(10);

    [Fact]
    public Task Two_players_meet_fight_trade_and_marry() => Play("two-players.play", sharesData: false);

    [Fact]
    public Task A_second_game_on_the_same_data_joins_the_first_and_goes_on_when_that_ends() => Play("one-folder.play", sharesData: true);

    private static async Task Play(string script, bool sharesData)
    {
        using var folder = new TemporaryFolder();
        using var giveUp = new CancellationTokenSource(Limit);

        using Process host = Start("host", "host");
        // Begins before the output is read, so the host's log is drained meanwhile. A full error
        // pipe would block the host while the loop below waits for it.
        Task<string> hostsEnd = Watch(host, giveUp);

        // The guest joins as the host tells a person to.
        string? invitation;
        // ReadLineAsync gives null once the output ends, as when the host dies or the limit kills
        // it, so the loop ends without an address too.
        do invitation = await host.StandardOutput.ReadLineAsync();
        while (invitation is not null && !invitation.Contains("--server "));
        if (invitation is null) Assert.Fail($"The host named no address:\n{await hostsEnd}");

        using Process guest = sharesData
            ? Start("guest", "host")
            : Start("guest", "guest", "--server", invitation.Split(' ')[^1]);
        string[] logs = await Task.WhenAll(hostsEnd, Watch(guest, giveUp));

        Assert.True(
            host.ExitCode == 0 && guest.ExitCode == 0,
            $"The host ended with {host.ExitCode}:\n{logs[0]}\nThe guest with {guest.ExitCode}:\n{logs[1]}");

        Process Start(string seat, string data, params string[] more) =>
            TwoPlayersTests.Start(script, seat, folder.Path, ["--data", Path.Combine(folder.Path, data), .. more]);
    }

    private static Process Start(string script, string seat, string meeting, string[] more)
    {
        string[] screen = Environment.GetEnvironmentVariable("KEL_TEST_PICTURES") is null
            ? ["--no-graphics"]
            : ["--offscreen", "--pictures", Path.Combine(Repository.Root!, "artifacts", "pictures")];
        string[] options =
        [
            .. screen, "--script", Path.Combine(Repository.Root!, "tests", "Playthrough", "together", script),
            "--seat", seat, "--meeting", meeting, .. more,
        ];
        return Process.Start(new ProcessStartInfo("dotnet", [typeof(Game.Program).Assembly.Location, .. options])
        {
            RedirectStandardError = true,
            RedirectStandardOutput = true,
        })!;
    }

    /// <summary>The game's log, once it has ended. A failure ends the other game too, which would wait for its turn in vain.</summary>
    private static async Task<string> Watch(Process game, CancellationTokenSource giveUp)
    {
        // On a source that is already cancelled, Register calls back at once, so a guest that
        // starts too late is killed too.
        await using CancellationTokenRegistration _ = giveUp.Token.Register(() => game.Kill(entireProcessTree: true));
        string log = await game.StandardError.ReadToEndAsync();
        await game.WaitForExitAsync();
        if (game.ExitCode != 0) await giveUp.CancelAsync();
        return log;
    }
}
