using System.Net;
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
    private int _connections;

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

    private async Task Listen()
    {
        while (!_closed.IsCancellationRequested)
        {
            try
            {
                // Whoever is too many waits until another has left or been too slow.
                while (Volatile.Read(ref _connections) >= MostConnections) await Task.Delay(Pause, _closed);

                Socket client = await _listener.AcceptSocketAsync(_closed);
                Interlocked.Increment(ref _connections);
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

    private async Task Serve(Socket client)
    {
        try
        {
            using var connection = new WebConnection(client, Find, _closed);
            await connection.Serve();
        }
        catch (Exception error) when (error is IOException or SocketException or OperationCanceledException)
        {
            // The client has gone, or was too slow.
        }
        finally
        {
            client.Dispose();
            Interlocked.Decrement(ref _connections);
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
