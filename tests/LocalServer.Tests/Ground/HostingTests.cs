using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>Servers as they are started by hand.</summary>
public sealed class HostingTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    private readonly LogCapture _logged = new();

    public void Dispose()
    {
        _folder.Dispose();
        _logged.Dispose();
    }

    [Fact]
    public void A_data_folder_has_one_server_at_a_time_and_the_next_is_found_where_the_last_was()
    {
        var options = new ServerOptions { DataFolder = _folder["server"] };
        string address;
        int gamePort;
        using (GameServer first = GameServer.Start(options))
        {
            Assert.Throws<FolderInUseException>(() => GameServer.Start(options));
            Assert.True(FolderClaim.IsTaken(_folder["server"]));
            address = first.Web.Address;
            gamePort = first.GameEndPoint.Port;
            Assert.Equal(address, FolderClaim.PlaceOf(_folder["server"])!.Value("--server"));

            // A connection that the server ends keeps its port busy for a while.
            using var client = new TcpClient("127.0.0.1", gamePort);
            Thread.Sleep(200);
        }

        using GameServer next = GameServer.Start(options);
        Assert.Equal((address, gamePort), (next.Web.Address, next.GameEndPoint.Port));
    }

    [Fact]
    public void A_port_that_was_taken_for_a_while_is_no_trouble_later()
    {
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        var options = new ServerOptions { DataFolder = _folder["server"], WebPort = PortOf(other), GamePort = PortOf(free) };
        free.Stop();
        Assert.Throws<SocketException>(() => GameServer.Start(options));
        other.Stop();
        using GameServer server = GameServer.Start(options);

        static int PortOf(TcpListener listener) => ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    [Fact]
    public async Task Costly_requests_hold_up_nobody_but_their_sender()
    {
        const int Requests = 100;
        using GameServer server = GameServer.Start(
            new ServerOptions { DataFolder = _folder["server"], MoreFeatures = [typeof(ProbeFeature)] });
        using var costly = new HeadlessClient(server);
        costly.LogIn("watchman", register: true);
        Assert.True(SpinWait.SpinUntil(() => server.Sessions.Single().Login is not null, TimeSpan.FromSeconds(10)));
        costly.Send(new ReqSelectServerMessage { serverID = HeadlessClient.FirstServer });
        costly.Send(new ReqCreateCharacterMessage { name = "提灯", job = 1, sex = RoleRules.Male });
        costly.LoadMap();

        using var other = new TcpClient("127.0.0.1", server.GameEndPoint.Port);
        int handled = 0;
        server.Get<ProbeFeature>().Handler = _ =>
        {
            Thread.Sleep(10);
            handled++;
        };
        byte[] request = Frame.Encode(new ReqLoadPlayerDataMessage { type1 = ProbeFeature.Request });
        Task sending = Task.Run(() => costly.SendBytes([.. Enumerable.Repeat(request, Requests).SelectMany(bytes => bytes)]));
        while (Volatile.Read(ref handled) == 0) await Task.Delay(1);

        await other.GetStream().WriteAsync(Frame.Encode(new Login_HeartBeatMessage()));
        await other.GetStream().ReadExactlyAsync(new byte[1]);
        Assert.InRange(Volatile.Read(ref handled), 1, Requests / 2);
        await sending;
        Assert.Equal(Requests, handled);
    }

    [Fact]
    public async Task A_killed_server_leaves_its_folder_free()
    {
        using Process killed = Start();
        while (await killed.StandardOutput.ReadLineAsync() is { } line && !line.Contains("--server")) { }
        using Process second = Start();
        string complaint = await second.StandardError.ReadToEndAsync();
        await second.WaitForExitAsync();
        Assert.Equal(2, second.ExitCode);
        Assert.Contains("./play --server http://127.0.0.1:", complaint);

        killed.Kill();
        await killed.WaitForExitAsync();
        using GameServer next = GameServer.Start(new ServerOptions { DataFolder = Path.Combine(_folder["data"], GameServer.FolderName) });
    }

    [Fact]
    public async Task A_session_that_ends_with_several_signals_lets_the_server_end_in_good_order()
    {
        if (OperatingSystem.IsWindows()) return;

        using Process server = Start();
        await server.StandardInput.WriteLineAsync("help");
        while (await server.StandardOutput.ReadLineAsync() is { } line && !line.Contains("'quit'")) { }
        await server.StandardOutput.ReadLineAsync();
        using Process signals = Process.Start("sh", ["-c", $"kill {server.Id}; sleep 0.02; kill -HUP {server.Id}"]);
        await server.WaitForExitAsync();
        Assert.Equal(0, server.ExitCode);
    }

    private Process Start()
    {
        string program = Path.ChangeExtension(typeof(GameServer).Assembly.Location, ".dll");
        return Process.Start(new ProcessStartInfo("dotnet", [program, "--data", _folder["data"], "--zone", "-3:30"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
    }
}
