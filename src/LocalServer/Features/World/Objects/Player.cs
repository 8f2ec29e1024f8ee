using com.proto;

namespace Kel.LocalServer;

/// <summary>A role that a person plays. What must outlast the visit is in its <see cref="Role.Character"/>.</summary>
public sealed partial class Player(GameServer server, Character character) : Role(server, character)
{
    private const int Online = 1;
    private const int Offline = 2;

    /// <summary>Null while it waits for a reconnect.</summary>
    public Session? Session { get; internal set; }

    /// <summary>Only then does it see the map's objects, and only then is it seen.</summary>
    public bool HasLoadedMap { get; internal set; }

    /// <summary>
    /// It has arrived on the line, and its client is given time to load: it can't be seen or struck yet.
    /// </summary>
    public bool IsSheltered => ShelteredUntil != 0;

    /// <summary>An uptime; 0 when it can be struck.</summary>
    internal long ShelteredUntil { get; set; }

    /// <summary>Where it stands, or during a jump where it last stood.</summary>
    public Vector3 Footing => Track.IsInAir ? Track.Ground : Position;

    internal long OfflineSince { get; set; }

    /// <summary>Map entries that the client has not yet answered.</summary>
    internal int LoadsOwed { get; set; }

    /// <summary>Its client has come back, and is asked again what waits for an answer once its map stands.</summary>
    internal bool AwaitsQuestions { get; set; }

    /// <summary>Its client sees nothing and can't answer: the connection is gone or has fallen silent, or the map is still loading.</summary>
    internal bool IsOutOfReach => Session is not { IsSilent: false } || !HasLoadedMap;

    internal PlayerView View { get; } = new();

    internal MoveTrack Track { get; } = new();

    public override void Send(IMessage message) => Session?.Send(message);

    public override AbsInfo Place(Visibility visibility = Visibility.Unchanged)
    {
        AbsInfo record = base.Place(visibility);
        record.onlineType = Session is null ? Offline : Online;
        return record;
    }

    /// <summary>A client reports only where its course changes. In between we follow the course ourselves.</summary>
    public override void Tick(GameServer server)
    {
        if (server.Uptime >= ShelteredUntil) ShelteredUntil = 0;

        Vector3 before = Position;
        bool hadNews = HasNews;
        Stride();
        Track.Followed(before.FlatDistanceTo(Position));

        // Reaching a corner is only our guess, and the client's own report is on its way.
        HasNews = hadNews;
    }

    internal void Report(Vector3 position, float yaw, BaseStatus status, IEnumerable<Vector3> course)
    {
        Position = position;
        Walk(course);
        Yaw = yaw;
        Status = status;
        HasNews = false;
    }
}
