using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Kel.LocalServer;

/// <summary>
/// Serves documents and files over HTTP, by plain sockets: the system's own web server would want an administrator on
/// Windows. Routes run on pool threads and must not touch the world.
/// </summary>
public sealed class WebHost : IDisposable
{
    private const int MostConnections = 256;
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(100);

    private readonly List<(string Prefix, Func<WebQuery, WebReply?> Answer)> _routes = [];
    private readonly TcpListener _listener;
    private readonly CancellationTokenSource _closing = new();
    private readonly CancellationToken _closed;
    private readonly List<(IPAddress Peer, Socket Socket)> _clients = [];

    internal WebHost(IPAddress address, int port)
    {
        _closed = _closing.Token;
        _listener = new TcpListener(address, port);
        _listener.Start();
        Port = ((IPEndPoint)_listener.LocalEndpoint).Port;
        Address = $"http://{new IPEndPoint(address.Equals(IPAddress.Any) ? IPAddress.Loopback : address, Port)}";
    }

    public int Port { get; }

    /// <summary>Such as "http://127.0.0.1:40123": what a client is given as <c>--server</c>.</summary>
    public string Address { get; }

    /// <summary>The same for a player on another machine, where the server listens for those.</summary>
    public string AddressForOthers =>
        _listener.LocalEndpoint is IPEndPoint { Address: var address } && address.Equals(IPAddress.Any) && FindOwnAddress() is { } own
            ? $"http://{own}:{Port}"
            : Address;

    /// <summary>
    /// Adds a route while features start. Longer prefixes are asked first; null passes the request on, at
    /// last to a 404.
    /// </summary>
    public void Map(string prefix, Func<WebQuery, WebReply?> answer)
    {
        _routes.Add((prefix, answer));
        _routes.Sort((first, second) => second.Prefix.Length.CompareTo(first.Prefix.Length));
    }

    public void Dispose()
    {
        _closing.Cancel();
        _listener.Dispose();
        _closing.Dispose();
    }

    internal void Start() => _ = Task.Run(Listen);

    private static IPAddress? FindOwnAddress()
    {
        try
        {
            // Of several networks, the one that leads on to others.
            return NetworkInterface.GetAllNetworkInterfaces()
                .Where(static network => network.OperationalStatus == OperationalStatus.Up)
                .Where(static network => network.NetworkInterfaceType != NetworkInterfaceType.Loopback)
                .Select(static network => network.GetIPProperties())
                .OrderByDescending(static network => network.GatewayAddresses.Count)
                .SelectMany(static network => network.UnicastAddresses)
                .FirstOrDefault(static own => own.Address.AddressFamily == AddressFamily.InterNetwork)?.Address;
        }
        catch (NetworkInformationException)
        {
            return null;
        }
    }

    private async Task Listen()
    {
        while (!_closed.IsCancellationRequested)
        {
            try
            {
                Socket client = await _listener.AcceptSocketAsync(_closed);
                Admit(client);
                _ = Task.Run(() => Serve(client));
            }
            catch (Exception) when (_closed.IsCancellationRequested)
            {
                return;
            }
            catch (SocketException error)
            {
                Log.Warning($"Server: a web request was lost: {error.Message}");
                await Task.Delay(Pause);
            }
        }
    }

    /// <summary>Of too many connections, the oldest of the machine that has the most gives way.</summary>
    private void Admit(Socket client)
    {
        lock (_clients)
        {
            _clients.Add((((IPEndPoint)client.RemoteEndPoint!).Address, client));
            if (_clients.Count <= MostConnections) return;

            var oldest = _clients.GroupBy(static other => other.Peer).MaxBy(static machine => machine.Count())!.First();
            _clients.Remove(oldest);
            oldest.Socket.Dispose();
        }
    }

    private async Task Serve(Socket client)
    {
        try
        {
            using var connection = new WebConnection(client, Find, _closed);
            await connection.Serve();
        }
        catch (Exception error) when (error is IOException or SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The client has gone, was too slow, or had to give way.
        }
        finally
        {
            client.Dispose();
            lock (_clients) _clients.RemoveAll(other => other.Socket == client);
        }
    }

    private WebReply? Find(Uri url)
    {
        string path = Uri.UnescapeDataString(url.AbsolutePath);
        foreach (var (prefix, answer) in _routes)
        {
            if (!path.StartsWith(prefix, StringComparison.OrdinalIgnoreCase)) continue;
            if (answer(new WebQuery(path, path[prefix.Length..], url.Host)) is { } reply) return reply;
        }
        return null;
    }
}
