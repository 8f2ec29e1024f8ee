using System.Net;
using System.Net.Sockets;

namespace Kel.LocalServer;

/// <summary>
/// Serves documents and files over HTTP, by plain sockets: the system's own web server would want an administrator on Windows.
/// Routes run on pool threads and must not touch the world.
/// </summary>
public sealed class WebHost : IDisposable
{
    private const int MostConnections = 256;
    private static readonly TimeSpan Recovery = TimeSpan.FromMilliseconds(100);

    private readonly List<(string Prefix, Func<WebQuery, WebReply?> Answer)> _routes = [];
    private readonly TcpListener _listener;
    private readonly SemaphoreSlim _room = new(MostConnections);
    private readonly CancellationTokenSource _closing = new();

    internal WebHost(IPAddress address, int port)
    {
        _listener = new TcpListener(address, port);
        _listener.Start();
        Port = ((IPEndPoint)_listener.LocalEndpoint).Port;
        IPAddress reached = address.Equals(IPAddress.Any) ? IPAddress.Loopback : address.Equals(IPAddress.IPv6Any) ? IPAddress.IPv6Loopback : address;
        Address = $"http://{new IPEndPoint(reached, Port)}";
    }

    public int Port { get; }

    /// <summary>Such as "http://127.0.0.1:40123": what a client is given as <c>--server</c>.</summary>
    public string Address { get; }

    /// <summary>Adds a route while features start. Longer prefixes are asked first; null passes the request on, at last to a 404.</summary>
    public void Map(string prefix, Func<WebQuery, WebReply?> answer)
    {
        _routes.Add((prefix, answer));
        _routes.Sort((first, second) => second.Prefix.Length.CompareTo(first.Prefix.Length));
    }

    public void Dispose()
    {
        _listener.Dispose();
        _closing.Cancel();
    }

    internal void Start() => _ = Task.Run(Listen);

    // Those beyond the limit wait until another has left or been too slow.
    private async Task Listen()
    {
        while (!_closing.IsCancellationRequested)
        {
            try
            {
                await _room.WaitAsync(_closing.Token);
                Socket client = await _listener.AcceptSocketAsync(_closing.Token);
                _ = Task.Run(() => Serve(client));
            }
            catch (SocketException error) when (!_closing.IsCancellationRequested)
            {
                _room.Release();
                Log.Warning($"Server: a web request was lost: {error.Message}");
                await Task.Delay(Recovery);
            }
            catch (Exception) when (_closing.IsCancellationRequested)
            {
                return;
            }
        }
    }

    private async Task Serve(Socket client)
    {
        try
        {
            using var connection = new WebConnection(client, Find, _closing.Token);
            await connection.Serve();
        }
        catch (Exception error) when (error is IOException or SocketException or OperationCanceledException)
        {
            // The client has gone, or was too slow.
        }
        finally
        {
            client.Dispose();
            _room.Release();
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
