using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Kel.LocalServer;

/// <summary>
/// Answers the requests of one client, one after another. Whoever is too slow or speaks no HTTP is hung up on.
/// </summary>
internal sealed class WebConnection : IDisposable
{
    private const int LongestHead = 16 << 10;
    private const int Piece = 64 << 10;

    // Longer than clients keep an idle connection, so that we don't close one as they ask again.
    private static readonly TimeSpan IdlePatience = TimeSpan.FromMinutes(2);

    private readonly Func<Uri, WebReply?> _find;
    private readonly string _ownHost;
    private readonly NetworkStream _stream;
    private readonly CancellationTokenSource _patience;
    private readonly byte[] _received = new byte[LongestHead];
    private int _count;

    /// <param name="find">Null from it is answered with a 404.</param>
    public WebConnection(Socket socket, Func<Uri, WebReply?> find, CancellationToken closing)
    {
        // Otherwise the last piece of each answer waits for the client to confirm the one before.
        socket.NoDelay = true;
        _find = find;
        _ownHost = $"{socket.LocalEndPoint}";
        _stream = new NetworkStream(socket, ownsSocket: true);
        _patience = CancellationTokenSource.CreateLinkedTokenSource(closing);
    }

    /// <summary>How long a request may take to arrive, and each piece of an answer to leave.</summary>
    internal static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(10);

    public async Task Serve()
    {
        bool staysOpen = true;
        while (staysOpen && await ReadHead() is { } text)
        {
            WebRequestHead? head = WebRequestHead.Parse(text, _ownHost);
            staysOpen = head?.StaysOpen ?? false;
            await (head is null ? Send(HttpStatusCode.BadRequest, staysOpen) : Answer(head));
        }
    }

    public void Dispose()
    {
        _stream.Dispose();
        _patience.Dispose();
    }

    /// <summary>Null when the client has hung up; cut off where it is too long.</summary>
    private async Task<string?> ReadHead()
    {
        _patience.CancelAfter(_count == 0 ? IdlePatience : Patience);
        int end;
        while ((end = _received.AsSpan(0, _count).IndexOf("\r\n\r\n"u8)) < 0)
        {
            if (_count == LongestHead) return "";

            int more = await _stream.ReadAsync(_received.AsMemory(_count), _patience.Token);
            if (more == 0) return null;
            if (_count == 0) _patience.CancelAfter(Patience);
            _count += more;
        }

        string text = Encoding.Latin1.GetString(_received, 0, end);
        int next = end + 4;
        _received.AsSpan(next, _count - next).CopyTo(_received);
        _count -= next;
        return text;
    }

    private async Task Answer(WebRequestHead head)
    {
        WebReply? reply;
        try
        {
            reply = head.Method is "GET" or "HEAD" ? _find(head.Url) : null;
        }
        catch (Exception error)
        {
            Log.Warning($"Server: answering {head.Url.AbsolutePath} failed: {error.Message}");
            await Send(HttpStatusCode.InternalServerError, head.StaysOpen);
            return;
        }

        if (reply is null)
        {
            await Send(HttpStatusCode.NotFound, head.StaysOpen);
            return;
        }

        await using Stream body = reply.Body;
        long length = body.Length;
        await Send(HttpStatusCode.OK, head.StaysOpen, reply.ContentType, length);
        if (head.Method == "GET") await Send(body, length);
    }

    private Task Send(HttpStatusCode status, bool staysOpen, string contentType = "text/plain", long length = 0) =>
        Send(Encoding.ASCII.GetBytes(
            $"HTTP/1.1 {(int)status} {status}\r\n"
            + $"Date: {DateTime.UtcNow:R}\r\n"
            + $"Content-Type: {contentType}\r\n"
            + $"Content-Length: {length}\r\n"
            + $"Connection: {(staysOpen ? "keep-alive" : "close")}\r\n\r\n"));

    /// <summary>A body that ends too soon ends the connection, so that the client notices.</summary>
    private async Task Send(Stream body, long length)
    {
        var piece = new byte[Math.Min(length, Piece)];
        for (long left = length; left > 0; left -= piece.Length)
        {
            if (left < piece.Length) piece = new byte[left];
            await body.ReadExactlyAsync(piece);
            await Send(piece);
        }
    }

    private async Task Send(ReadOnlyMemory<byte> bytes)
    {
        _patience.CancelAfter(Patience);
        await _stream.WriteAsync(bytes, _patience.Token);
    }
}
