/*
 * Runs a whole game with a hosted server and one added feature, and compares the exit code: 0 for
 * a feature that does nothing, GameHost.ScriptFailed for one that throws in Tick or Stop.
 */
using Kel.Engine;
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Playthrough;

/// <summary>The tests run the host in this process, since no option gives the game a broken feature.</summary>
public sealed class ServerFaultTests
{
    [Theory]
    [InlineData(typeof(Sound), 0)]
    [InlineData(typeof(ThrowsInTick), GameHost.ScriptFailed)]
    [InlineData(typeof(ThrowsInStop), GameHost.ScriptFailed)]
    public void A_feature_that_throws_fails_the_script(Type feature, int exitCode)
    {
        using var data = new TemporaryFolder();
        using var logged = new LogCapture();
        // Sound gets no allowance, so in its case a fault line in the log fails the test when
        // logged is disposed.
        if (exitCode != 0) logged.Allow(feature.Name);
        File.WriteAllText(data["idle.play"], "wait 1");
        var options = new CommandLine(["--no-graphics", "--fast", "--data", data.Path, "--script", data["idle.play"]]);

        int ended = GameHost.Run(
            "", options, () => _ = new HostedServer(data["server"], usual => usual with { MoreFeatures = [feature] }));

        // Device is static and outlives the run, so this is cleared before the assertion, which
        // may throw.
        Device.ExitCode = null;
        Assert.Equal(exitCode, ended);
    }

    private sealed class Sound : Feature;

    private sealed class ThrowsInTick : Feature
    {
        public override void Tick() => throw new InvalidOperationException();
    }

    private sealed class ThrowsInStop : Feature
    {
        public override void Stop() => throw new InvalidOperationException();
    }
}
