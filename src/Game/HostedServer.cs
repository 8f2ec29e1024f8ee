using System.Data.Common;
using System.Diagnostics;
using System.Net.Sockets;
using kel.core;
using Kel.LocalServer;

namespace Kel.Game;

/// <summary>
/// The local server inside the game's process. Under a driven clock it has no thread of its own: it moves with the frames, and
/// a frame ends only when both sides have handled all that was sent, so that a run repeats exactly.
/// </summary>
public sealed class HostedServer : IDisposable
{
    private const int MostExchanges = 100;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    private readonly Task<GameServer> _start;
    private SocketLink? _link;

    /// <param name="adjust">Changes the options before the server starts.</param>
    public HostedServer(string dataFolder, Func<ServerOptions, ServerOptions>? adjust = null)
    {
        // A server that runs free goes by the system's clock: that of the frames stands still while the machine sleeps.
        var options = new ServerOptions
        {
            DataFolder = dataFolder,
            Driven = Time.IsDriven,
            StartTime = Time.IsDriven ? Time.UtcNow : null,
        };
        options = adjust?.Invoke(options) ?? options;

        // PERF: a server that runs free gets ready while the client builds its first window.
        _start = options.Driven ? Task.FromResult(GameServer.Start(options)) : Task.Run(() => GameServer.Start(options));
        Current = this;
        if (options.Driven) FrameLoop.Add(FramePhase.End, EndFrame);
        FrameLoop.Resetting += Dispose;
        GameHost.Stopping += Dispose;
    }

    /// <summary>Null when the game plays on another server.</summary>
    public static HostedServer? Current { get; private set; }

    internal Task Started => _start;

    /// <summary>Waits for a server that is still starting, and throws what has kept it from that.</summary>
    public GameServer Game => _start.GetAwaiter().GetResult();

    /// <summary>The others who play here, and not on a server elsewhere.</summary>
    public static IEnumerable<string> NameGuests() => Current is { _start.IsCompletedSuccessfully: true, Game: var game }
        ? game.NamesBeside(GameApp.Account.SelectPlayerID)
        : [];

    /// <summary>
    /// Tells the client where its configuration is: at <c>--server</c>, or else on a server that is started here, unless another
    /// game has one on the same data. False when that can't start, as when the disk refuses its records.
    /// </summary>
    public static async Task<bool> TryProvide(CommandLine options)
    {
        if (options.Value("--server") is { } address)
        {
            ClientSettings.ConfigServer = WebAddress(address);
            return true;
        }

        string folder = Path.Combine(Device.DataFolder, GameServer.FolderName);
        try
        {
            Current?.Dispose();
            ClientSettings.ConfigServer = await (FolderClaim.IsTaken(folder)
                ? JoinOrStart(folder, options)
                : StartOrJoin(folder, options)).ConfigureAwait(false);
            return true;
        }
        catch (SocketException error)
        {
            // No retry would help: the ports and the address were chosen at the start.
            Log.Fault($"The local server can't listen there: {error.Message}");
            Device.Quit(GameHost.CannotStart);
            return false;
        }
        catch (Exception error)
        {
            Log.Fault($"The local server can't start: {(error is DbException || SafeFile.IsFileError(error) ? error.Message : error)}");
            return false;
        }
    }

    private static async Task<string> StartOrJoin(string folder, CommandLine options)
    {
        var hosted = new HostedServer(folder, usual => usual.With(options));
        try
        {
            GameServer game = await hosted._start.ConfigureAwait(false);
            if (!game.Options.Driven) TellHowToJoin(game.Web.AddressForOthers);
            return game.Web.Address;
        }
        catch (FolderInUseException)
        {
            // Two were started at once, and the other was quicker.
            hosted.Dispose();
            return await JoinOrStart(folder, options).ConfigureAwait(false);
        }
    }

    private static async Task<string> JoinOrStart(string folder, CommandLine options)
    {
        if (await NeighbourServer.Join(folder).ConfigureAwait(false) is not { } neighbour)
        {
            return await StartOrJoin(folder, options).ConfigureAwait(false);
        }

        Terminal.Tell(Console.Out, "The game runs already on this data, so this one plays on its server.");
        TellHowToJoin(neighbour.Address);
        return neighbour.Address;
    }

    private static void TellHowToJoin(string address) =>
        Terminal.Tell(Console.Out, $"A second player joins with: {Terminal.CommandFor("Game")} --data OTHER-FOLDER --server {address}");

    /// <summary>Our server listens at 127.0.0.1 alone, and a system may try another address for this machine's name first.</summary>
    internal static string WebAddress(string address) =>
        (address.Contains("://") ? address : $"http://{address}").Replace("//localhost:", "//127.0.0.1:").TrimEnd('/');

    public void Dispose()
    {
        FrameLoop.Remove(FramePhase.End, EndFrame);
        FrameLoop.Resetting -= Dispose;
        GameHost.Stopping -= Dispose;
        if (Current == this) Current = null;
        Task.WaitAny(_start);
        if (_start.IsCompletedSuccessfully) Game.Dispose();
    }

    private void EndFrame()
    {
        Game.Advance(FrameLoop.DrivenStep);
        if (NetManager.Instance is not { IsDestroyed: false } manager) return;

        // Handlers answer with requests, which get answers in their turn.
        for (int exchanges = 0; exchanges < MostExchanges; exchanges++)
        {
            Exchange(manager.GetNet());
            if (!manager.DispatchNow()) return;
        }

        throw new InvalidOperationException("Client and server keep answering each other without end.");
    }

    /// <summary>Returns when the server has handled all that the client has sent, and the client holds all the answers.</summary>
    private void Exchange(BaseNet net)
    {
        if (_link is { } old && (old != net.Link || !old.IsOpen))
        {
            _link = null;
            Game.CatchUp(old.LocalPort, old.BytesQueued, hasClosed: true);
        }

        if (net.Link is not { } link || net.Port != Game.GameEndPoint.Port) return;

        link.Opening.Wait(Patience);
        if (!link.IsOpen) return;

        _link = link;
        PeerProgress progress = Game.CatchUp(link.LocalPort, link.BytesQueued);
        long start = Stopwatch.GetTimestamp();
        for (var spin = new SpinWait(); link.IsOpen && (progress.IsClosed || link.BytesReceived < progress.BytesSent);)
        {
            if (Stopwatch.GetElapsedTime(start) > Patience) throw new TimeoutException("What the server sent never arrived.");
            spin.SpinOnce(sleep1Threshold: 200);
        }
    }
}
