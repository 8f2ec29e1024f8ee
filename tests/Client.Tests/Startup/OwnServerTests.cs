using kel.core;
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class OwnServerTests : ClientTest
{
    [Fact]
    public void A_server_whose_records_cannot_be_opened_is_told_and_starts_with_the_retry()
    {
        Logged.Allow("can't start");
        string records = Folder[$"{GameServer.FolderName}/server.db"];
        Directory.CreateDirectory(records);
        ClientSettings.ConfigServer = "";
        Launch(app => app.ProvideServer = () => HostedServer.TryProvide(new CommandLine([])));
        RunUntil(() => Stage.FindAll<WindowCheckData>() is [var shown] && shown.Find("checkAgain").IsShown);
        WindowCheckData check = Stage.FindAll<WindowCheckData>()[0];
        Assert.Contains("存档", TextOf(check, "checkAgain/label"));

        Directory.Delete(records);
        Click(check, "checkAgain/btn_ok_again");
        RunUntil(() => IsAtLogin && NetManager.IsConnect);
    }
}
