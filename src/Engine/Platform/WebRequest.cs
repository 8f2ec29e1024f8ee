using System.Text;

namespace Kel.Engine;

/// <summary>
/// One GET of an http, https or file address. A routine can yield it; it is done in a later frame at the earliest.
/// </summary>
public sealed class WebRequest : IWaitable, IDisposable
{
    private const int DefaultLimit = 256 << 20;

    private static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    // A proxy that the user has set up can't reach a server on this machine.
    private static readonly HttpClient LocalClient = new(new SocketsHttpHandler { UseProxy = false })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    private readonly CancellationTokenSource _cancel = new();
    private readonly TimeSpan _patience = Patience;
    private readonly Task<byte[]> _fetch;
    private long _received;
    private long _expected;

    /// <param name="limit">An answer of more bytes fails.</param>
    public WebRequest(string address, int limit = DefaultLimit)
    {
        Address = address;
        _fetch = Task.Run(() => Fetch(limit));
        Background.When(_fetch, Finish);
    }

    /// <summary>Raised once it is done, in whatever way.</summary>
    public event Action<WebRequest>? Completed;

    /// <summary>How long a server may stay silent, before its answer or in the middle of it.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(15);

    public string Address { get; }

    public bool IsDone { get; private set; }

    /// <summary>Why it failed; null while it runs and when it succeeded.</summary>
    public string? Error { get; private set; }

    /// <summary>The whole answer; empty until then, and after a failure.</summary>
    public byte[] Bytes { get; private set; } = [];

    /// <summary>The answer as UTF-8, without a byte order mark.</summary>
    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    public long BytesReceived => Interlocked.Read(ref _received);

    public float Progress => IsDone ? 1 : _expected > 0 ? Math.Min(BytesReceived / (float)_expected, 1) : 0;

    /// <summary>Holds the frame up until it is done.</summary>
    public void WaitHere()
    {
        Task.WaitAny(_fetch);
        Finish(_fetch);
    }

    /// <summary>Gives it up; it then ends with an error.</summary>
    public void Dispose()
    {
        if (IsDone) _cancel.Dispose();
        else _cancel.Cancel();
    }

    private async Task<byte[]> Fetch(int limit)
    {
        const string FileScheme = "file://";
        _cancel.CancelAfter(_patience);
        if (Address.StartsWith(FileScheme, StringComparison.Ordinal))
        {
            await using FileStream file = File.OpenRead(Address[FileScheme.Length..]);
            return await Read(file, file.Length, limit);
        }

        HttpClient client = new Uri(Address).IsLoopback ? LocalClient : Client;
        using HttpResponseMessage response = await client.GetAsync(Address, HttpCompletionOption.ResponseHeadersRead, _cancel.Token);
        response.EnsureSuccessStatusCode();
        await using Stream body = await response.Content.ReadAsStreamAsync(_cancel.Token);
        return await Read(body, response.Content.Headers.ContentLength ?? 0, limit);
    }

    private async Task<byte[]> Read(Stream source, long expected, int limit)
    {
        _expected = expected;
        var whole = new MemoryStream();
        var buffer = new byte[64 << 10];
        while (await source.ReadAsync(buffer, _cancel.Token) is var count and > 0)
        {
            if (Interlocked.Add(ref _received, count) > limit)
                throw new InvalidDataException($"The answer is longer than {limit} bytes.");

            whole.Write(buffer, 0, count);
            _cancel.CancelAfter(_patience);
        }

        return whole.ToArray();
    }

    private void Finish(Task<byte[]> fetch)
    {
        if (IsDone) return;

        IsDone = true;
        Dispose();
        if (fetch.IsCompletedSuccessfully) Bytes = fetch.Result;
        else Error = fetch.Exception?.GetBaseException().Message ?? "The server did not answer in time.";
        Completed?.Invoke(this);
    }
}
