using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;

namespace Kel.LocalServer;

/// <summary>The whole server: its features, its listeners and the loop that runs them.</summary>
public sealed partial class GameServer : IDisposable
{
    /// <summary>The server's own folder inside a data folder.</summary>
    public const string FolderName = "server";

    public const int TickMilliseconds = 100;
    public const float TickSeconds = TickMilliseconds / 1000f;

    /// <summary>Events go by the hour, so a driven run starts at a fixed one.</summary>
    public static readonly DateTimeOffset DrivenStart = new(2027, 1, 4, 2, 0, 0, TimeSpan.Zero);

    private const int LongestCatchUpMilliseconds = 1000;

    // Nothing but sleep holds a machine up for so long.
    private const int LongestStallMilliseconds = 30_000;
    private const long LongestLagMilliseconds = 3000;
    private static readonly TimeSpan IdleWait = TimeSpan.FromMilliseconds(10);
    private static readonly TimeSpan PeerPatience = TimeSpan.FromSeconds(10);

    private readonly Lock _turn = new();
    private readonly List<Feature> _features = [];
    private readonly Dictionary<Type, Feature> _featuresByType = [];
    private readonly ConcurrentQueue<Action> _finishedWork = new();
    private readonly FolderClaim _claim;
    private readonly ServerConsole _console;
    private readonly MessageRouter _router;
    private readonly Gate _gate;
    private Thread? _thread;
    private volatile bool _stopping;
    private long _startedAt;
    private double _elapsedMilliseconds;
    private long _nextTickAt = TickMilliseconds;

    private GameServer(ServerOptions options, FolderClaim claim, Database database)
    {
        _claim = claim;
        Options = options;
        Tables = PackedTableSet.Open(PackageFolder.Shipped);
        Database = database;
        _startedAt = (options.StartTime ?? (options.Driven ? DrivenStart : DateTimeOffset.UtcNow)).ToUnixTimeMilliseconds();
        _records = new Records(Database);
        Calendar = new Calendar(this);
        Roster = new Roster(this, _records);
        MendCounter();

        var featureTypes = typeof(GameServer).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Feature)) && !type.IsAbstract);
        foreach (var type in featureTypes.Concat(options.MoreFeatures).OrderBy(type => type.Name, StringComparer.Ordinal))
        {
            var feature = (Feature)Activator.CreateInstance(type)!;
            feature.Server = this;
            _features.Add(feature);
            _featuresByType.Add(type, feature);
        }
        _listeners = new Listeners(_features, Report);
        _keyed = new KeyedHandlers(_features);
        _console = new ServerConsole(this, _features);
        _router = new MessageRouter(_features);
        _gate = new Gate(this, _router);
        try
        {
            Web = new WebHost(options.Address, options.WebPort);
        }
        catch
        {
            // A second attempt needs the same port.
            _gate.Dispose();
            throw;
        }
    }

    public ServerOptions Options { get; }
    public PackedTableSet Tables { get; }
    public Database Database { get; }
    public WebHost Web { get; }

    /// <summary>Where clients connect for the game.</summary>
    public IPEndPoint GameEndPoint => _gate.EndPoint;

    public IReadOnlyList<Feature> Features => _features;

    public IReadOnlyList<Session> Sessions => _gate.Sessions;

    /// <summary>The server's clock, in Unix milliseconds.</summary>
    public long Now => _startedAt + Uptime + Calendar.Shift;

    /// <summary>Milliseconds since the start. The console's <c>clock</c> does not move it: for pauses that no client is told of.</summary>
    public long Uptime => (long)_elapsedMilliseconds;

    /// <exception cref="FolderInUseException">Another server has the data folder.</exception>
    public static GameServer Start(ServerOptions options)
    {
        GameServer server = Open(options);
        try
        {
            foreach (var feature in server._features) feature.Start();
            server.Raise(new Started());

            // PERF: the first save prepares the serializer, which no player should wait for.
            server.Save();
        }
        catch
        {
            // A second attempt needs the same ports and file.
            server._gate.Dispose();
            server.Web.Dispose();
            server.FinishSaving();
            server.Database.Dispose();
            server._claim.Dispose();
            throw;
        }

        server.Web.Start();
        if (options.Driven) return server;

        server._claim.Announce(server.Options.PlaceAt(server.Web, server.GameEndPoint));

        server._thread = new Thread(server.Run) { Name = "Local server", IsBackground = true };
        server._thread.Start();
        return server;
    }

    public T Get<T>() where T : Feature => (T)_featuresByType[typeof(T)];

    public void Log(string line) => Options.Log(line);

    /// <summary>Whether some feature handles requests with this id.</summary>
    public bool Handles(int messageId) => _router.Knows(messageId);

    /// <summary>Runs one console line, from any thread. Throws <see cref="ConsoleException"/> when it cannot be carried out.</summary>
    public string Execute(string line)
    {
        lock (_turn) return _console.Execute(line);
    }

    /// <summary>All who are connected and playing but that one, for any thread.</summary>
    public string[] NamesBeside(long roleId)
    {
        lock (_turn) return [.. Players.Where(player => player.Session is not null && player.Id != roleId).Select(player => player.Character.Name)];
    }

    /// <summary>Does slow work without holding up other players, then goes on with its result on the game's thread.</summary>
    public void InBackground<T>(Func<T> work, Action<T> then)
    {
        if (Options.Driven)
        {
            then(work());
            return;
        }
        Task.Run(work).ContinueWith(task => _finishedWork.Enqueue(() => then(task.Result)), TaskScheduler.Default);
    }

    /// <summary>
    /// Moves the clock on, handles what has arrived and runs the ticks that are due. The owner of a driven server calls it.
    /// </summary>
    public void Advance(double seconds)
    {
        lock (_turn)
        {
            double target = _elapsedMilliseconds + seconds * 1000;
            while (_nextTickAt <= target)
            {
                MoveClockTo(_nextTickAt);
                _nextTickAt += TickMilliseconds;
                _timers.RunDue(TimerClock);
                bool endsSecond = Uptime % Calendar.Second < TickMilliseconds;
                foreach (var feature in _features)
                {
                    Guard(feature, static feature => feature.Tick());
                    if (endsSecond) Guard(feature, static feature => feature.EverySecond());
                }
            }
            MoveClockTo(target);
            while (_finishedWork.TryDequeue(out var next)) Guard(next, static next => next());
            _gate.Pump();
            SaveWhenDue();
        }
    }

    private void MoveClockTo(double milliseconds)
    {
        _elapsedMilliseconds = milliseconds;
        Guard(Get<ClockFeature>(), static clock => clock.NoticeMidnight());
    }

    /// <summary>
    /// On a driven server: returns once all that a client in this process has sent is handled, and tells what that client is
    /// still to receive. The client is known by the port of its socket.
    /// </summary>
    public PeerProgress CatchUp(int clientPort, long bytesSent, bool hasClosed = false)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            lock (_turn)
            {
                if (Options.Driven) _gate.Pump();
                if (_gate.Progress(clientPort) is { } progress && IsLevel(progress)) return progress;
            }
            if (Stopwatch.GetElapsedTime(start) > PeerPatience) throw new TimeoutException($"What port {clientPort} sent never arrived.");

            // The sockets of a server that runs free are its own thread's.
            if (Options.Driven) _gate.WaitForInput(IdleWait);
            else Thread.Sleep(1);
        }

        bool IsLevel(PeerProgress progress) => progress.IsClosed || (!hasClosed && progress.BytesHandled >= bytesSent);
    }

    /// <summary>Turns every new connection away while false, as a server that is down would.</summary>
    public void SetAccepting(bool accepting) => _gate.IsAccepting = accepting;

    public void Dispose()
    {
        if (_stopping) return;

        _stopping = true;
        _thread?.Join();
        lock (_turn)
        {
            Web.Dispose();

            // Whoever has just quit has left by himself. The others still hear what the features have to say.
            _gate.Pump();
            foreach (var feature in _features) Guard(feature, static feature => feature.Stop());
            _gate.Dispose();
            Save(all: true);
            FinishSaving();
            Database.Dispose();
            _claim.Dispose();
        }
    }

    private static GameServer Open(ServerOptions options)
    {
        var claim = new FolderClaim(options.DataFolder);
        Database? database = null;
        try
        {
            database = new Database(options.DataFolder);
            return new GameServer(options.Driven ? options : options.NearFormer(claim.FormerPlace), claim, database);
        }
        catch
        {
            database?.Dispose();
            claim.Dispose();
            throw;
        }
    }

    private void Run()
    {
        var clock = Stopwatch.StartNew();
        double slept = 0;
        while (!_stopping)
        {
            _gate.WaitForInput(IdleWait);
            double behind = clock.Elapsed.TotalMilliseconds - slept - _elapsedMilliseconds;

            // Asleep, nobody was silent or away. On some systems the stopwatch sleeps, too; the clock then follows by itself.
            if (behind > LongestStallMilliseconds)
            {
                slept += behind;
                behind = 0;
            }

            // After a stall, the missed ticks are skipped rather than replayed.
            if (behind > LongestCatchUpMilliseconds) _nextTickAt = Uptime + (long)behind;
            Advance(behind / 1000);
            FollowClock(DateTimeOffset.UtcNow);
        }
    }

    /// <summary>
    /// Jumps to the system's time where that is ahead: the machine has slept, or has only now learnt the time. Never back, so a system's
    /// clock that is set back moves nothing.
    /// </summary>
    internal void FollowClock(DateTimeOffset systemTime)
    {
        long ahead = systemTime.ToUnixTimeMilliseconds() - _startedAt - Uptime;
        if (ahead < LongestLagMilliseconds) return;

        lock (_turn)
        {
            _startedAt += ahead;
            _skipped += ahead;
            TellTime();
        }
    }

    /// <summary>A failure is logged and costs only that subject its turn.</summary>
    internal static void Guard<T>(T subject, Action<T> action)
    {
        try
        {
            action(subject);
        }
        catch (Exception error)
        {
            Report(subject, error);
        }
    }

    private static void Report(object? subject, Exception error) => Data.Log.Fault($"Server: {subject} failed: {error}");
}
