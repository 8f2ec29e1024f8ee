using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Kel.LocalServer;

public sealed record ServerOptions
{
    private const string Port = "a port from 0 (any free one) to 65535";

    /// <summary>The options of the command line that a server takes.</summary>
    public static IReadOnlyList<Option> Known { get; } =
    [
        new("--listen", "an IP address of this machine, or 0.0.0.0 for all of them", static text => IPAddress.TryParse(text, out _)),
        new("--port", Port, static text => ushort.TryParse(text, out _)),
        new("--game-port", Port, static text => ushort.TryParse(text, out _)),
        new("--zone", "hours ahead of Greenwich such as +8, -3:30 or 0", static text => ZoneOf(text) is not null),
        new("--free-recharge"),
    ];

    /// <summary>Where accounts and characters are kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder of built packages that clients download from.</summary>
    public string PackageRoot { get; init; } = PackageFolder.ShippedRoot;

    /// <summary>Finds the walkable mesh of a scene resource. A map without one is closed.</summary>
    public Func<int, NavMesh?> FindMesh { get; init; } = static id => MapPlan.IsShipped(id) ? MapPlan.OpenShippedMesh(id) : null;

    /// <summary>What the server's clock shows when it starts. Without one it is now; but a driven run is the same at any hour.</summary>
    public DateTimeOffset? StartTime { get; init; }

    /// <summary>Where midnight is, without daylight saving, which would move every schedule.</summary>
    public TimeSpan ZoneOffset { get; init; } = TimeZoneInfo.Local.BaseUtcOffset;

    /// <summary>Such as "+8" or "-3:30".</summary>
    public string Zone => (ZoneOffset < TimeSpan.Zero ? "-" : "+")
        + ZoneOffset.ToString(ZoneOffset.Minutes == 0 ? "%h" : @"h\:mm", CultureInfo.InvariantCulture);

    /// <summary>Features from outside the server's own assembly, made anew for each start.</summary>
    public IReadOnlyList<Type> MoreFeatures { get; init; } = [];

    /// <summary>Passwords travel in clear, so anything but loopback is for a network that you trust.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>Lets a server that listens for others give away recharges too.</summary>
    public bool FreeRecharge { get; init; }

    /// <summary>Whether an order of the recharge window is completed without the operator.</summary>
    public bool CompletesOrders => FreeRecharge || IPAddress.IsLoopback(Address);

    /// <summary>0 takes a free port.</summary>
    public int GamePort { get; init; }

    /// <summary>0 takes a free port.</summary>
    public int WebPort { get; init; }

    /// <summary>The server has no thread and no clock of its own, and its dice are seeded: see <see cref="GameServer.Advance"/>.</summary>
    public bool Driven { get; init; }

    public Action<string> Log { get; init; } = static line => Data.Log.Info($"Server: {line}");

    /// <summary>Takes those of <see cref="Known"/> that are given.</summary>
    public ServerOptions With(CommandLine options) => this with
    {
        Address = options.Value("--listen") is { } address ? IPAddress.Parse(address) : Address,
        WebPort = options.Value("--port") is { } webPort ? ushort.Parse(webPort) : WebPort,
        GamePort = options.Value("--game-port") is { } gamePort ? ushort.Parse(gamePort) : GamePort,
        ZoneOffset = options.Value("--zone") is { } zone ? ZoneOf(zone)!.Value : ZoneOffset,
        FreeRecharge = FreeRecharge || options.Has("--free-recharge"),
    };

    /// <summary>What another game needs to join this server, and to go on in its place.</summary>
    internal IEnumerable<string> PlaceAt(WebHost web, IPEndPoint game) =>
    [
        "--server", web.Address,
        "--listen", $"{Address}",
        "--port", $"{web.Port}",
        "--game-port", $"{game.Port}",
        "--zone", Zone,
        .. FreeRecharge ? ["--free-recharge"] : Array.Empty<string>(),
    ];

    /// <summary>Takes the ports of the folder's last server where any will do, so that its players find the way back.</summary>
    internal ServerOptions NearFormer(CommandLine? place)
    {
        return this with { WebPort = Usual(WebPort, "--port"), GamePort = Usual(GamePort, "--game-port") };

        int Usual(int chosen, string option) =>
            chosen == 0 && ushort.TryParse(place?.Value(option), out ushort former) && IsFree(former) ? former : chosen;
    }

    private static TimeSpan? ZoneOf(string text)
    {
        bool isWest = text.StartsWith('-');
        return TimeSpan.TryParseExact(text.TrimStart('+', '-'), ["%h", @"h\:mm"], CultureInfo.InvariantCulture, out TimeSpan offset)
            && offset <= TimeSpan.FromHours(14)
                ? isWest ? -offset : offset
                : null;
    }

    private bool IsFree(int port)
    {
        try
        {
            using var probe = new TcpListener(Address, port);
            probe.Start();
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
