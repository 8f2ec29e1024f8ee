/*
 * Reads the game servers from their table once, in Start, and hands the same records out from then
 * on: to the login answer through ListServers and to a refresh in the lobby. These records are
 * themselves the state, so what SetState writes shows in the next answer and decides what Obstacle
 * says. The console command changes a state and, for maintenance, also kicks that server's players
 * through LoginFeature. Notices are not kept but read from their table at each request.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

public enum ServerState
{
    Maintenance = -1,
    Smooth = 0,
    Busy = 1,
    Crowded = 2,

    /// <summary>Only accounts that have a role there get in.</summary>
    Full = 3,
}

/// <summary>The game servers to choose from, and the notice board. Each server has its own roles; they all meet in one world.</summary>
public sealed class ServerListFeature : Feature
{
    private const string TimeFormat = "yyyy-M-d-H-m";
    private static readonly TimeSpan MaintenanceTime = TimeSpan.FromHours(2);

    private readonly List<ServerInfo> _servers = [];
    /// <summary>
    /// Holds the same objects as _servers, not copies, so a change of state shows in both lists.
    /// </summary>
    private readonly List<ServerInfo> _recommended = [];

    public override void Start()
    {
        foreach (var row in Server.Tables["srv_Server"])
        {
            // The opening time counts back from this moment: 30 days open give a time 30 days ago,
            // fixed as text.
            var server = new ServerInfo
            {
                id = (uint)row.Int("id"),
                beId = (uint)row.Int("id"),
                name = row.Text("name"),
                zoneid = (uint)row.Int("zone"),
                zonename = row.Text("zoneName"),
                newstate = row.Bool("new"),
                openTime = TimeText(TimeSpan.FromDays(-row.Int("daysOpen"))),
            };
            SetState(server, (ServerState)row.Int("state"));
            _servers.Add(server);
            if (row.Bool("recommended")) _recommended.Add(server);
        }
    }

    /// <summary>Why an account cannot enter that server now, if anything keeps it out.</summary>
    public ErrorCode? Obstacle(int serverId, bool hasRoleThere) => (ServerState?)Find(serverId)?.state switch
    {
        null => ErrorCode.NoSuchServer,
        ServerState.Maintenance => ErrorCode.ServerInMaintenance,
        ServerState.Full when !hasRoleThere => ErrorCode.ServerFull,
        _ => null,
    };

    internal void ListServers(Login_ResTokenLoginMessage reply)
    {
        reply.serverlist.AddRange(_servers);
        reply.recommends.AddRange(_recommended);
    }

    [Handles(SessionState.Lobby)]
    private void OnRefresh(Session session, Login_ReqGameListMessage request)
    {
        var reply = new Login_ResGameListMessage();
        // Ids that no server has are left out without an error, and the order is that of the
        // table, not of the request.
        reply.serverlist.AddRange(_servers.Where(server => request.ids.Contains(server.id)));
        session.Send(reply);
    }

    [Handles(SessionState.Any)]
    private void OnNoticeBoard(Session session, ReqNoticeMessage request)
    {
        var board = new ResNoticeMessage { time = Server.Now };
        foreach (var row in Server.Tables["srv_Notice"])
        {
            board.notices.Add(new LoginNotice
            {
                id = row.Int("id"),
                catalog = row.Text("tab"),
                title = row.Text("title"),
                showTitle = true,
                content = row.Text("content").Replace("\\n", "\n"),
                author = row.Text("author"),
            });
        }
        session.Send(board);
    }

    [ConsoleCommand("state", "sets a server smooth, busy, crowded, full or in maintenance, which throws its players out")]
    private void ChangeState(int serverId, ServerState state)
    {
        // The state is set before the kicks, so Obstacle already reports maintenance by then.
        SetState(Find(serverId) ?? throw new ConsoleException($"There is no server {serverId}."), state);
        if (state != ServerState.Maintenance) return;

        foreach (var session in Server.Sessions.Where(session => session.Player?.Character.ServerId == serverId))
            Server.Get<LoginFeature>().Kick(session, LoginText.ClosedForMaintenance);
    }

    private ServerInfo? Find(int id) => _servers.Find(server => server.id == id);

    /// <summary>
    /// The end of maintenance is reckoned once, two hours from this call, and does not move on by
    /// itself; any other state empties it.
    /// </summary>
    private void SetState(ServerInfo server, ServerState state)
    {
        server.state = (int)state;
        server.maintainTime = state == ServerState.Maintenance ? TimeText(MaintenanceTime) : "";
    }

    private string TimeText(TimeSpan fromNow) =>
        (Calendar.WallClock + fromNow).ToString(TimeFormat, CultureInfo.InvariantCulture);
}
