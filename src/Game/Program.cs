namespace Kel.Game;

public static class Program
{
    private const string Title = "昏晓洲";

    public static int Main(string[] args) => GameHost.Run(Title, new CommandLine(args), Start);

    private static void Start()
    {
        bool namedBySetting = ClientSettings.ConfigServer != "" && !Device.Options.Has("--server");
        if (!namedBySetting) ClientSettings.ConfigServer = HostedServer.Address(Device.Options);
        GameApp.Launch();
    }
}
