/*
 * Holds the command line to two promises, both measured against the option table in Usage.Options.
 * Words the game cannot use must draw a complaint that says what would be right, and usable ones
 * must draw none. The help text must name what that table and the map folder hold, so a new option
 * or map without its line of help fails here.
 */
using Kel.Game;

namespace Kel.Tests;

public sealed class OptionsTests
{
    [Theory]
    [InlineData("--nonsense", "no option --nonsense")]
    [InlineData("--offscreen fast", "'fast' belongs to no option")]
    [InlineData("--data", "--data needs a folder.")]
    [InlineData("--data --offscreen", "--data needs a folder.")]
    [InlineData("--size foo", "--size needs a width and a height such as 1280x720, not 'foo'")]
    [InlineData("--size 0x720", "such as 1280x720, not '0x720'")]
    [InlineData("--port abc", "--port needs a port")]
    [InlineData("--game-port 65536", "not '65536'")]
    [InlineData("--listen 300.1.1.1", "--listen needs an IP address")]
    [InlineData("--server http://", "--server needs an address")]
    [InlineData("--scene nowhere", "--help lists them, not 'nowhere'")]
    [InlineData("--script no-such.play", "not 'no-such.play'")]
    [InlineData("--seat both", "'host' or 'guest'")]
    [InlineData("--data new --size 1920x1080 --listen 0.0.0.0 --port 0 --free-recharge", null)]
    [InlineData("--server localhost:8080 --verbose", null)]
    [InlineData("--scene LoginScene", null)]
    public void What_the_game_cannot_use_is_refused_with_what_would_be_right(string words, string? complaint)
    {
        // Splitting at blanks gives "--data --offscreen" as two words, and the second must not be
        // taken for the folder.
        string? told = new CommandLine(words.Split(' ')).Complaint(Usage.Options);
        // A row holds only a part of the message; a missing complaint fails too, since null
        // contains nothing.
        if (complaint is null) Assert.Null(told);
        else Assert.Contains(complaint, told);
    }

    [Fact]
    public void The_help_names_every_option_and_scene()
    {
        // Names are put in lower case because the search in the help text minds case.
        IEnumerable<string> scenes = Directory.GetFiles(Path.Combine(Repository.Root!, "content", "Maps"), "*.map")
            .Select(path => Path.GetFileNameWithoutExtension(path).ToLowerInvariant());
        Assert.All(
            [.. Usage.Options.Select(option => option.Name), .. scenes], name => Assert.Contains(name, Usage.Text));
    }
}
