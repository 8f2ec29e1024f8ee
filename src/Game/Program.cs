/*
 * Settles the command lines that need no game, namely a call for help and a faulty option, and
 * otherwise hands over to GameHost.Run, whose result becomes the exit code of the process.
 */
namespace Kel.Game;

public static class Program
{
    private const string Title = "昏晓洲";

    public static int Main(string[] args)
    {
        Terminal.Prepare();
        var options = new CommandLine(args);
        if (options.Has("--help"))
        {
            Console.WriteLine(Usage.Text);
            return 0;
        }

        if (options.Complaint(Usage.Options) is { } complaint)
        {
            Console.Error.WriteLine(complaint);
            return GameHost.CannotStart;
        }

        Terminal.OnEnd(() => Device.Quit());
        return GameHost.Run(Title, options, Start, WindowIcon.Draw);
    }

    private static void Start()
    {
        // A server named in the settings leaves ProvideServer null, unless --server on the command
        // line overrides it.
        bool namedBySetting = ClientSettings.ConfigServer != "" && !Device.Options.Has("--server");
        GameApp.Launch(app =>
        {
            app.ProvideServer = namedBySetting ? null : static () => HostedServer.TryProvide(Device.Options);
            app.NameGuests = HostedServer.NameGuests;
        });
    }
}
