/*
 * Causes three faults on purpose and checks that each would fail a test that did not allow it.
 */
using com.proto;

namespace Kel.Tests;

/// <summary>What must never pass in silence.</summary>
public sealed class FaultWatchTests : ClientTest
{
    [Theory]
    [InlineData("No atlas has the sprite 'nonesuch'")]
    [InlineData("ID=987654321")]
    [InlineData("no feature handles it")]
    public void A_fault_that_nobody_allowed_fails_the_test(string line)
    {
        StartConnected();
        // The line is allowed only in the test's own log; the second capture allows nothing and
        // must throw when disposed.
        Logged.Allow(line);
        var watch = new LogCapture();

        if (line.Contains("sprite")) new SceneObject("Icon", WidgetScreen.Root).Add<Sprite>().SpriteName = "nonesuch";
        else if (line.Contains("ID=")) LanguageTemplateData.GetString(987654321);
        else new ResPopMessage().Send();
        Frames();

        Assert.Contains(line, Record.Exception(watch.Dispose)?.Message);
    }
}
