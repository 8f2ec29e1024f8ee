/*
 * Sets the client against servers that accept a connection and then say too little, or say it
 * slowly. WebRequest.Patience limits the silence, not the whole transfer, so a silent server is
 * given up and a slow one is not. The tests shorten this shared value for the phase under test and
 * put it back before the retry that has to succeed.
 */
using System.Net.Sockets;
using System.Text;

namespace Kel.Tests;

public sealed class SilentServerTests : CheckTest
{
    private static readonly TimeSpan Short = TimeSpan.FromSeconds(0.5);

    private readonly TimeSpan _usual = WebRequest.Patience;

    /// <summary>
    /// Patience is static, so a test that failed halfway would otherwise leave its short value to
    /// the tests after it.
    /// </summary>
    public override void Dispose()
    {
        WebRequest.Patience = _usual;
        base.Dispose();
    }

    /// <summary>
    /// The second row promises 500 bytes and sends six, so the headers arrive but the body never
    /// ends.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n<Root>")]
    public void A_configuration_that_never_comes_or_never_ends_is_given_up(string lastWords)
    {
        // Port 0 lets the system choose a free one, which is read back from LocalEndpoint.
        using var listener = new TcpListener(System.Net.IPAddress.Loopback, 0);
        listener.Start();
        _ = Task.Run(async () =>
        {
            while (true) _ = SayAndHold(await listener.AcceptSocketAsync(), lastWords);
        });
        ClientSettings.ConfigServer = $"http://{listener.LocalEndpoint}";
        WebRequest.Patience = Short;

        Launch();
        AwaitPrompt("NetTips");
        Logged.AssertFault("did not answer in time.");

        // There are no texts yet with which to ask the exit question.
        App.ShowExitGameDialogBox();

        ClientSettings.ConfigServer = Server.Web.Address;
        WebRequest.Patience = _usual;
        Click(Check!, "NetTips/Btn_Ok");
        RunUntil(() => IsAtLogin);
    }

    [Fact]
    public void A_slow_line_brings_in_what_takes_longer_than_a_server_may_be_silent()
    {
        using var listener = new TcpListener(System.Net.IPAddress.Loopback, 0);
        listener.Start();
        _ = Task.Run(async () =>
        {
            await using var stream = new NetworkStream(await listener.AcceptSocketAsync(), ownsSocket: true);
            await stream.WriteAsync("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n"u8.ToArray());
            for (int part = 0; part < 9; part++)
            {
                await Task.Delay(WebRequest.Patience / 8);
                await stream.WriteAsync("."u8.ToArray());
            }
        });
        // Set before the request connects, so the sender's delays are reckoned from it: nine gaps
        // of 0.25 s take 2.25 s, longer than the patience of 2 s, yet no gap comes near it.
        WebRequest.Patience = TimeSpan.FromSeconds(2);

        using var request = new WebRequest($"http://{listener.LocalEndpoint}");
        request.WaitHere();
        Assert.Equal((null, "........."), (request.Error, request.Text));
    }

    [Fact]
    public void A_download_from_a_silent_server_ends_after_three_packages()
    {
        var awake = new TaskCompletionSource();
        for (int i = 0; i < 5; i++) Served.Add($"news{i}", "news");
        // The path is the common start of all five packages, so each request for one hangs here.
        // The minute keeps a failed test from holding the server's threads for good.
        Server.Web.Map($"/packages/{PackageFolder.Platform}/news", _ =>
        {
            awake.Task.Wait(TimeSpan.FromMinutes(1));
            return null;
        });
        // Mobile data makes the check stop and ask, which gives the chance to shorten the patience
        // for the packages alone, after configuration and manifest have come.
        Device.Network = NetworkKind.Mobile;
        Launch();
        AwaitPrompt("makeSureDownload");

        WebRequest.Patience = Short;
        Click(Check!, "makeSureDownload/btn_ok_down");
        AwaitPrompt("checkAgain");
        awake.SetResult();
        // Five packages were waiting, but three silences are enough to stop; the others are not
        // tried.
        Assert.Equal(3, Logged.Lines.Count(line => line.EndsWith("did not answer in time.", StringComparison.Ordinal)));

        // Off mobile data the retry does not ask for consent again.
        Device.Network = NetworkKind.Local;
        WebRequest.Patience = _usual;
        Click(Check!, "checkAgain/btn_ok_again");
        RunUntil(() => IsAtLogin);
    }

    // The connection stays open until the client hangs up.
    private static async Task SayAndHold(Socket client, string words)
    {
        await using var stream = new NetworkStream(client, ownsSocket: true);
        await stream.WriteAsync(Encoding.ASCII.GetBytes(words));
        // Reading ends only when the client closes, and disposing the stream then closes the
        // socket, which it owns.
        await stream.CopyToAsync(Stream.Null);
    }
}
