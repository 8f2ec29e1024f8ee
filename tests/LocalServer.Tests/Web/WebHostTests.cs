/*
 * Talks to the built-in web server over plain sockets, so that malformed, cut up and unfinished
 * requests can be sent as they are. The constructor maps an echo page that can also fail or find
 * nothing. Ask opens a connection, writes a request and lets Rest read until the server hangs up,
 * which is why requests end with Closing. WebConnection.Patience is shared static state; the test
 * that shortens it relies on Dispose to put it back.
 */
using System.Net.Sockets;
using System.Text;

namespace Kel.LocalServer.Tests;

public sealed class WebHostTests : ServerTest
{
    /// <summary>
    /// The leading line break ends the caller's last line, so a request is passed without one. The
    /// close header makes the server hang up, without which Rest would wait for more.
    /// </summary>
    private const string Closing = "\r\nConnection: close\r\n\r\n";

    private readonly TimeSpan _usual = WebConnection.Patience;

    /// <summary>
    /// The reply repeats the path and host as the server understood them, which lets the cases
    /// below check decoding and the removal of the port. A thrown exception must become 500 and
    /// null must become 404.
    /// </summary>
    public WebHostTests() => Server.Web.Map("/echo/", static query => query.Rest switch
    {
        "fault" => throw new InvalidOperationException("asked for"),
        "missing" => null,
        _ => WebReply.Text($"{query.Rest} at {query.Host}"),
    });

    public override void Dispose()
    {
        WebConnection.Patience = _usual;
        base.Dispose();
    }

    [Theory]
    [InlineData("GET /echo/a%20b?c=d HTTP/1.1\r\nHost: friend:80", "200", "a b at friend")]
    [InlineData("GET /ECHO/a HTTP/1.1\r\nhost:[::1]:8080\r\nRange: bytes=0-1", "200", "a at [::1]")]
    [InlineData("GET http://friend/echo/a HTTP/1.1", "200", "a at friend")]
    [InlineData("GET /echo/a HTTP/1.0", "200", "a at 127.0.0.1")]
    [InlineData("HEAD /echo/a HTTP/1.1\r\nHost: x", "200", "")]
    [InlineData("GET /echo/missing HTTP/1.1\r\nHost: x", "404", "")]
    [InlineData("GET /echo/fault HTTP/1.1\r\nHost: x", "500", "")]
    [InlineData("POST /echo/a HTTP/1.1\r\nHost: x\r\nContent-Length: 5", "404", "")]
    [InlineData("GET /echo/a HTTP/1.1\r\nHost: user@x", "400", "")]
    [InlineData("GET /echo/a HTTP/1.1\r\nHost: a b", "400", "")]
    [InlineData("GET file:///etc/hosts HTTP/1.1\r\nHost: x", "400", "")]
    [InlineData("GET /echo/a HTTP/1.1\r\nno header", "400", "")]
    [InlineData("GET /echo/a", "400", "")]
    [InlineData("\u0016\u0003\u0001 not HTTP at all", "400", "")]
    public async Task A_request_gets_its_answer(string request, string status, string body)
    {
        string answer = await Ask(request + Closing);

        Assert.StartsWith($"HTTP/1.1 {status} ", answer);
        // Skips the four characters of the blank line that ends the headers; what follows is the
        // body, possibly empty.
        Assert.Equal(body, answer[(answer.IndexOf("\r\n\r\n", StringComparison.Ordinal) + 4)..]);
    }

    [Fact]
    public async Task One_connection_takes_many_requests_however_they_are_cut()
    {
        using TcpClient client = Open();
        string requests = "GET /echo/1 HTTP/1.1\r\nHost: x\r\n\r\nGET /echo/2 HTTP/1.1\r\nHost: x\r\n\r\nGET /echo/3 HTTP/1.1\r\nHost: x" + Closing;
        // Pieces of seven bytes split lines and headers, and one piece can hold the end of one
        // request and the start of the next.
        foreach (char[] piece in requests.Chunk(7)) await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes(piece));

        string answers = await Rest(client);
        // Bodies have no separator after them, so a part reads like "1 at x" followed by the next
        // status line, and is cut at "HTTP".
        Assert.Equal(
            ["1 at x", "2 at x", "3 at x"], answers.Split("\r\n\r\n")[1..].Select(answer => answer.Split("HTTP")[0]));
    }

    [Theory]
    [InlineData("Windows")]
    [InlineData("OSX")]
    [InlineData("Android")]
    public async Task A_client_of_any_system_finds_the_packages_under_its_own_name(string platform)
    {
        using var client = new HttpClient();
        string packages = $"{Server.Web.Address}/packages/{platform}/";
        // The manifest is a file named after the platform inside the platform's own folder.
        PackageManifest manifest = PackageManifest.Parse(await client.GetByteArrayAsync(packages + platform));
        PackageInfo package = manifest.Packages[0];

        Assert.Equal(package.Hash, PackageHash.Of(await client.GetByteArrayAsync(packages + package.Name)));
    }

    [Fact]
    public async Task Whoever_is_slow_or_never_ends_is_hung_up_on_and_holds_up_nobody()
    {
        // Set before the connections are opened, so that they are dropped within the time that
        // Rest allows.
        WebConnection.Patience = TimeSpan.FromSeconds(2);
        using TcpClient slow = Open();
        await slow.GetStream().WriteAsync("GET /echo/slow"u8.ToArray());
        using TcpClient endless = Open();
        // Sixteen kibibytes without a line break are answered with 400, whereas the half-written
        // line above is closed without a word.
        await endless.GetStream().WriteAsync(new byte[16 << 10]);

        Assert.StartsWith("HTTP/1.1 200 ", await Ask("GET /echo/a HTTP/1.1" + Closing));
        Assert.Equal("", await Rest(slow));
        Assert.StartsWith("HTTP/1.1 400 ", await Rest(endless));
    }

    [Fact]
    public async Task Whoever_takes_all_connections_keeps_nobody_else_out()
    {
        // These stay open and silent while the next request is asked, which must still be answered
        // within 20 seconds.
        List<TcpClient> idle = [.. Enumerable.Range(0, 300).Select(_ => Open())];

        Assert.StartsWith("HTTP/1.1 200 ", await Ask("GET /echo/a HTTP/1.1" + Closing).WaitAsync(TimeSpan.FromSeconds(20)));
        idle.ForEach(client => client.Dispose());
    }

    private TcpClient Open() => new("127.0.0.1", Server.Web.Port);

    private async Task<string> Ask(string request)
    {
        using TcpClient client = Open();
        await client.GetStream().WriteAsync(Encoding.Latin1.GetBytes(request));
        return await Rest(client);
    }

    /// <summary>
    /// Returns only when the server closes the connection, and throws after 30 seconds if it does
    /// not. The reader closes the stream with it, so a client can be read once.
    /// </summary>
    private static async Task<string> Rest(TcpClient client)
    {
        using var reader = new StreamReader(client.GetStream());
        return await reader.ReadToEndAsync().WaitAsync(TimeSpan.FromSeconds(30));
    }
}
