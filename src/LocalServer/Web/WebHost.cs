using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Kel.LocalServer;

/// <param name="Path">Unescaped, without the query.</param>
/// <param name="Rest">What follows the route's prefix.</param>
/// <param name="Host">The name or address by which the client reached us, for documents that point back here.</param>
public readonly record struct WebQuery(string Path, string Rest, string Host);

public sealed record WebReply(string ContentType, Stream Body)
{
    public static WebReply Text(string text, string contentType = "text/plain") =>
        new($"{contentType}; charset=utf-8", new MemoryStream(Encoding.UTF8.GetBytes(text)));

    /// <summary>A file below the folder; null when there is none or the path leads out of it.</summary>
    public static WebReply? File(string folder, string relativePath)
    {
        if (relativePath.Contains('\0')) return null;

        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(relativePath, root);
        if (!path.StartsWith(root, StringComparison.Ordinal) || !System.IO.File.Exists(path)) return null;
        return new WebReply("application/octet-stream", System.IO.File.OpenRead(path));
    }
}

/// <summary>Serves documents and files over HTTP. Routes run on pool threads and must not touch the world.</summary>
public sealed class WebHost : IDisposable
{
    private const int FreePortAttempts = 10;

    private readonly List<(string Prefix, Func<WebQuery, WebReply?> Answer)> _routes = [];
    private readonly HttpListener _listener;

    internal WebHost(IPAddress address, int port)
    {
        for (int attempt = 1; ; attempt++)
        {
            Port = port != 0 ? port : FindFreePort(address);
            _listener = new HttpListener();
            _listener.Prefixes.Add(address.Equals(IPAddress.Any) ? $"http://+:{Port}/" : $"http://{new IPEndPoint(address, Port)}/");
            try
            {
                _listener.Start();
                break;
            }
            catch (HttpListenerException) when (port == 0 && attempt < FreePortAttempts)
            {
                // Another process took the port between our look and our bind.
                _listener.Close();
            }
        }
        Address = $"http://{new IPEndPoint(address.Equals(IPAddress.Any) ? IPAddress.Loopback : address, Port)}";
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

    public void Dispose() => _listener.Close();

    internal void Start() => _ = Task.Run(ListenAsync);

    private static int FindFreePort(IPAddress address)
    {
        using var probe = new TcpListener(address, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task ListenAsync()
    {
        while (_listener.IsListening)
        {
            try
            {
                var context = await _listener.GetContextAsync();
                _ = Task.Run(() => AnswerAsync(context));
            }
            catch (Exception error) when (error is HttpListenerException or InvalidOperationException)
            {
                if (_listener.IsListening) Log.Warning($"Server: a web request was lost: {error.Message}");
            }
        }
    }

    private async Task AnswerAsync(HttpListenerContext context)
    {
        var response = context.Response;
        try
        {
            if (context.Request is not { HttpMethod: "GET", Url: { } url } || Find(url) is not { } reply)
            {
                response.StatusCode = (int)HttpStatusCode.NotFound;
                response.Close();
                return;
            }
            await using var body = reply.Body;
            response.ContentType = reply.ContentType;
            response.ContentLength64 = body.Length;
            await body.CopyToAsync(response.OutputStream);
            response.Close();
        }
        catch (Exception error)
        {
            Log.Warning($"Server: answering {context.Request.Url?.AbsolutePath} failed: {error.Message}");
            response.StatusCode = (int)HttpStatusCode.InternalServerError;
            response.Abort();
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
