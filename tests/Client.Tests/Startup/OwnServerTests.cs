/*
 * Starts the game with a server of its own and looks at the ways this can go wrong: records that
 * do not open, a slow start, a failure on the server's thread and a clock that is off. The first
 * two tests go through ProvideServer, which the client waits for before its check goes on; the
 * last two build a HostedServer directly and read its Game.
 */
using System.Data.Common;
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
        // A folder in the place of the database file makes opening it fail, until the test deletes
        // the folder and presses retry.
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

    [Fact]
    public void The_check_and_the_lookup_of_the_province_wait_for_a_server_that_is_slow_to_start()
    {
        var start = new TaskCompletionSource<bool>();
        ClientSettings.ConfigServer = "";
        Launch(app => app.ProvideServer = () => start.Task);
        // Three times the check's own fixed waits, so a check that did not wait for the server
        // would have shown NetTips by then.
        double late = Time.Now + 3 * WindowCheckData.FixedWaits;
        RunUntil(() => Time.Now > late);
        Assert.False(Stage.FindAll<WindowCheckData>()[0].Find("NetTips").IsShown);

        // The address must be in place before the task completes, because the check goes on from
        // there and looks it up.
        ClientSettings.ConfigServer = Server.Web.Address;
        start.SetResult(true);
        RunUntil(() => IsAtLogin);
        Assert.Equal("本机", App.UserProvice);
    }

    [Fact]
    public void A_server_that_fails_on_its_own_thread_tells_whoever_asks_for_it_and_lets_the_game_end()
    {
        Directory.CreateDirectory(Folder["own/server.db"]);
        using var hosted = new HostedServer(Folder["own"], usual => usual with { Driven = false });
        Assert.ThrowsAny<DbException>(() => hosted.Game);
    }

    [Fact]
    public void A_server_that_begins_after_the_machine_has_slept_goes_by_the_system_s_clock()
    {
        // The clock of the frames sleeps with the machine. One that is ahead shows the same mistake.
        FrameLoop.Reset(driven: false);
        FrameLoop.Step(TimeSpan.SecondsPerDay);
        using var hosted = new HostedServer(Folder["own"]);
        // The frames' clock is a day ahead, 86,400,000 ms, so a server that followed it would miss
        // this range of ten seconds by far.
        Assert.InRange(hosted.Game.Now - DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), -10_000, 10_000);
    }
}
