/*
 * Declares the command-line options that the game accepts and the help text that explains them.
 * Options gives each one a name and, where a value is wanted, a phrase for it and sometimes a
 * check. Text is written by hand beside that list, so an option that is added, renamed or removed
 * must be changed in both places. The scene names in the help come from the shipped packages.
 */
using Kel.LocalServer;

namespace Kel.Game;

public static class Usage
{
    private const string ScenePackages = "scenes/";
    private const int SmallestSide = 100;
    private const int LargestSide = 16_384;

    /// <summary>
    /// The size must split at a small 'x' into exactly two sides, so 1280x720 passes while 1280 and
    /// 1280x720x2 fail. The server's check asks only whether the text forms an absolute address,
    /// not whether anything answers there.
    /// </summary>
    public static IReadOnlyList<Option> Options { get; } =
    [
        UserFolders.DataOption,
        new("--server", "an address such as 127.0.0.1:8080", static text => Uri.TryCreate(HostedServer.WebAddress(text), UriKind.Absolute, out _)),
        .. ServerOptions.Known,
        new("--size", "a width and a height such as 1280x720", static text => text.Split('x') is [var x, var y] && IsSide(x) && IsSide(y)),
        new("--verbose"),
        new("--scene", "a scene's name; --help lists them", static text => Scenes.IsShipped(text)),
        new("--model", "a model's name such as m_110"),
        new("--effect", "an effect's name such as fx_2004"),
        new("--window", "a window's name such as Gallery"),
        new("--script", "a script's file", File.Exists),
        new("--pictures", "a folder"),
        new("--offscreen"),
        new("--no-graphics"),
        new("--fast"),
        new("--seat", "'host' or 'guest'", static text => text is "host" or "guest"),
        new("--meeting", "a folder that both games reach"),
    ];

    public static string Text => $"""
        {Terminal.CommandFor("Game")} [options]

          --data DIR          settings, log, downloads and saved characters (default: the user's data folder)
          --server ADDRESS    play on that server instead of starting one
          --port N, --game-port N, --listen ADDRESS
                              where the game's own server listens (default: free ports, this machine only)
          --zone HOURS        the zone that its days and hours follow: +8, -3:30 (default: this machine's)
          --free-recharge     with --listen: complete every recharge by itself, as on this machine alone
          --size WxH          the window's size in pixels
          --verbose           log everything

        In place of the game:
          --scene NAME        walk through a scene: {string.Join(" ", SceneNames)}
          --model NAME        turn a model and play its clips: m_110
          --effect NAME,...   play effects: fx_2004
          --window NAME       show a window's template, redrawn on each save: Gallery

        For the robot (docs/robot.md):
          --script FILE       play a script, then end: 0 = done, 1 = a check failed, 2 = could not start
          --pictures DIR      where its pictures go
          --offscreen         draw without a display, and only the frames that it asks for
          --no-graphics       draw nothing
          --fast              drive the clock instead of waiting for it
          --seat host|guest, --meeting DIR
                              for a script that two games play in turns
        """;

    /// <summary>
    /// Keeps what stands between the folder and the last extension: a package "scenes/a.b" would be
    /// listed as "a". The prefix is compared with its exact case.
    /// </summary>
    private static IEnumerable<string> SceneNames => Assets.Shipped.Packages
        .Where(package => package.Name.StartsWith(ScenePackages, StringComparison.Ordinal))
        .Select(package => Path.GetFileNameWithoutExtension(package.Name));

    /// <summary>
    /// Both bounds are allowed: 100 and 16384 pass, 99 does not. Text that is no whole number, or
    /// too large for an int, fails the check and throws nothing.
    /// </summary>
    private static bool IsSide(string text) => int.TryParse(text, out int pixels) && pixels is >= SmallestSide and <= LargestSide;
}
