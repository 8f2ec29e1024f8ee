using System.Net;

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

    /// <summary>
    /// Where midnight is. As the clients do, we take the zone as it was in 1970, so that no daylight saving moves a schedule.
    /// </summary>
    public TimeSpan ZoneOffset { get; init; } = TimeZoneInfo.Local.GetUtcOffset(new DateTime(1970, 1, 1));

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
        FreeRecharge = FreeRecharge || options.Has("--free-recharge"),
    };
}
