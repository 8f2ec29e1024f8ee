/*
 * Takes an account's roles from the choice of a server into the game and out again. OnSelectServer
 * fixes the server on the login, and later lookups of roles rely on it. Creating and choosing lead
 * through Begin, a reconnect through Resume, and both end in Play, which ties session and player
 * to each other. A lost connection only clears the player's Session; the player stays in _players
 * until somebody resumes it or Tick finds its time over. Every way out of the game goes through
 * Remove.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>An account's roles: listing, making and deleting them, bringing one into the game, and taking it out.</summary>
public sealed class RoleFeature : Feature
{
    /// <summary>
    /// The fourth role can still be made; the fifth is refused.
    /// </summary>
    public const int MaxRolesPerServer = 4;

    /// <summary>A role whose connection is gone stands in the world this long, waiting for a reconnect.</summary>
    public const int LingerMilliseconds = 90_000;

    /// <summary>
    /// The state in the answer to a deletion, where 0 is success.
    /// </summary>
    private const int Deleted = 0;
    private const int NotDeleted = 1;

    private readonly List<Player> _players = [];

    /// <summary>In the order of their coming, with those who wait for a reconnect.</summary>
    public IReadOnlyList<Player> Players => _players;

    public override void Tick()
    {
        // Backwards, because Remove takes the entry out of the list and moves the later ones down.
        for (int i = _players.Count - 1; i >= 0; i--)
        {
            // At exactly 90,000 ms the player still stays.
            if (_players[i] is { Session: null } player && Server.Uptime - player.OfflineSince > LingerMilliseconds) Remove(player);
        }
    }

    public override void Stop()
    {
        // Sent first, since Remove cuts the sessions that carry it.
        SendToAll(new ResBroadcastMessage { notice = new Notice { content = Server.Text((int)LoginText.ServerStops), time = Server.Now } });
        // FindAll returns a new list, so Remove may change _players meanwhile. These players leave
        // before the instances are marked as closed.
        _players.FindAll(static player => player.Session is null).ForEach(Remove);

        // The others have given nothing up: what they were in has ended under them.
        foreach (Player player in _players)
        {
            // Marked for everybody before the first of them is removed, so that handlers of
            // Leaving can already see it.
            if (player.Line is { Rules: not null } instance) instance.IsClosed = true;
        }

        _players.ToList().ForEach(Remove);
    }

    public void SendToAll(IMessage message)
    {
        // Encoded once, and the same bytes go to every player with a session.
        byte[] frame = Frame.Encode(message);
        foreach (Player player in _players) player.Session?.Send(frame);
    }

    /// <summary>
    /// Level decides and job breaks ties, as long as it is below 100: level 35 with job 2 gives
    /// 3502.
    /// </summary>
    internal IEnumerable<ServerTopRoleInfo> BestRolePerServer(long userId) => Roster.OfAccount(userId)
        .GroupBy(role => role.ServerId)
        .Select(roles => new ServerTopRoleInfo { serverid = (uint)roles.Key, leveljob = roles.Max(role => role.Level * 100L + role.Job) });

    /// <summary>
    /// A role that still stands in the world goes on there; one that has been removed is admitted
    /// anew.
    /// </summary>
    internal void Resume(Session session, long roleId)
    {
        if (FindRole(session, roleId) is { } role && Obstacle(role) is null)
            Play(session, role.Player ?? Admit(role), reconnected: true);
        else
            Server.Get<LoginFeature>().Kick(session, LoginText.LoginExpired);
    }

    internal void StopPlaying(Session session)
    {
        if (session.Login is { } login) login.RoleId = 0;
        // Without the lingering of a lost connection. A session that no longer holds the player
        // must not remove it.
        if (session.Player is { } player && player.Session == session) Remove(player);
    }

    [On(Order.First)]
    private void OnDisconnected(Disconnected gone)
    {
        // A late disconnect of a session that has been replaced must not cut off the new one.
        if (gone.Session.Player is not { } player || player.Session != gone.Session) return;

        player.Session = null;
        player.OfflineSince = Server.Uptime;
        player.Halt();
    }

    // Before its map stands, a client could show none.
    [On(Order.Last)]
    private void AskAgain(MapLoaded loaded)
    {
        Player player = loaded.Player;
        if (!player.AwaitsQuestions) return;

        // Play sets this again, so the questions come once for each entry and not on every map.
        player.AwaitsQuestions = false;
        foreach (IMessage question in Server.Features.SelectMany(feature => feature.Unanswered(player)).ToArray()) player.Send(question);
    }

    // A killed server notes no logout. Whoever had played on for weeks would count as gone for as long.
    [On(Order.First)]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in _players) player.Character.LastLogoutAt = Server.Now;
    }

    /// <summary>All of it has gone out unasked: see <see cref="Entered"/>.</summary>
    [Handles(SessionState.Playing, Type = DataGroup.OnEntering)]
    [Handles(SessionState.Playing, Type = DataGroup.OnFirstMap)]
    private void OnFirstDataWanted(Player player, ReqLoadPlayerDataMessage request) { }

    [Handles(SessionState.Lobby)]
    private void OnSelectServer(Session session, ReqSelectServerMessage request)
    {
        AccountLogin login = session.Login!;
        List<Character> roles = RolesOn(login.UserId, request.serverID);
        if (Server.Get<ServerListFeature>().Obstacle(request.serverID, hasRoleThere: roles.Count > 0) is { } obstacle)
        {
            session.Refuse(obstacle);
            return;
        }

        // Set only when nothing stands in the way, so a refused request leaves the earlier choice
        // in force.
        login.ServerId = request.serverID;
        var reply = new ResPlayerListMessage { userid = login.UserId };
        reply.playerlist.AddRange(roles.Select(Summary));
        session.Send(reply);
    }

    [Handles(SessionState.ChoosingRole)]
    private void OnCreate(Session session, ReqCreateCharacterMessage request)
    {
        AccountLogin login = session.Login!;
        int? model = RoleRules.OpenModel(Server.Tables, request.job, request.sex);
        // Built before the checks because Obstacle needs a character to judge. A model of 0 never
        // gets further, since a missing model is itself a problem.
        var role = new Character
        {
            UserId = login.UserId,
            ServerId = login.ServerId,
            Name = request.name,
            Job = request.job,
            Sex = request.sex,
            ModelId = model ?? 0,
            CreatedAt = Server.Now,
        };

        int roleCount = RolesOn(login.UserId, login.ServerId).Count;
        // The first problem found is the one reported. The name, which is compared with the whole
        // roster, is looked at only when model and role count are in order.
        ErrorCode? problem = model is null ? ErrorCode.OccupationClosed
            : roleCount >= MaxRolesPerServer ? ErrorCode.TooManyRoles
            : NameRules.ProblemOfRole(Server, request.name) ?? Obstacle(role, hasRoleThere: roleCount > 0);
        if (problem is not null)
        {
            session.Refuse(problem.Value);
            return;
        }

        Roster.Add(role);
        Begin(session, role);
    }

    [Handles(SessionState.ChoosingRole)]
    private void OnDelete(Session session, ReqDeletePlayerMessage request)
    {
        Character? role = FindRole(session, request.playerid);
        // The role may still stand in the world after a lost connection, and has to leave it
        // before it is deleted.
        if (role?.Player is { } cutOff) Remove(cutOff);
        if (role is not null) Roster.Delete(role);
        session.Send(new ResDeletePlayerMessage { state = role is null ? NotDeleted : Deleted, userID = session.Login!.UserId });
    }

    [Handles(SessionState.ChoosingRole)]
    private void OnSelect(Session session, ReqSelectPlayerMessage request)
    {
        if (FindRole(session, request.playerid) is not { } role) session.Refuse(ErrorCode.NoSuchRole);
        else if (Obstacle(role) is { } obstacle) session.Refuse(obstacle);
        else Begin(session, role);
    }

    [ConsoleCommand("who", "lists the players")]
    private string Who() => string.Join('\n', _players.Select(player =>
        $"{player.Character.Name} level {player.Character.Level} map {player.Line?.Map.Id} line {player.Line?.Number} "
        + $"at {player.Position:0.0}{(player.Session is null ? " (offline)" : "")}"));

    private List<Character> RolesOn(long userId, int serverId) => [.. Roster.OfAccount(userId).Where(role => role.ServerId == serverId)];

    /// <summary>
    /// Searches only the account's own roles on the chosen server, so any other id gives null.
    /// </summary>
    private Character? FindRole(Session session, long roleId) =>
        RolesOn(session.Login!.UserId, session.Login.ServerId).Find(role => role.Id == roleId);

    /// <summary>
    /// The server's own obstacle comes first. Select is lazy, so no feature is asked after the
    /// first one that objects.
    /// </summary>
    private ErrorCode? Obstacle(Character role, bool hasRoleThere = true) =>
        Server.Get<ServerListFeature>().Obstacle(role.ServerId, hasRoleThere)
        ?? Server.Features.Select(feature => feature.Objection(role)).FirstOrDefault(objection => objection is not null);

    // The role may still stand where its connection was lost, and goes on there.
    private void Begin(Session session, Character role)
    {
        // An account plays one role at a time, whatever the server: its others leave the world
        // first, even those waiting for a reconnect.
        _players.FindAll(player => player.Character.UserId == role.UserId && player.Character != role).ForEach(Remove);
        Play(session, role.Player ?? Admit(role), reconnected: false);
    }

    /// <summary>
    /// Only for a role without a player. Taking over one that still stands leaves LastLoginAt as it
    /// was.
    /// </summary>
    private Player Admit(Character role)
    {
        Player player = Attributes.Embody(new Player(Server, role));
        role.LastLoginAt = Server.Now;
        _players.Add(player);
        return player;
    }

    private void Play(Session session, Player player, bool reconnected)
    {
        // The old session lets go of the player, so its own disconnect later finds nobody to cut
        // off.
        if (player.Session is { } old) old.Player = null;
        player.Session = session;
        player.LoadsOwed = 0;
        player.AwaitsQuestions = true;
        session.Player = player;
        session.Login!.RoleId = player.Id;
        // Before the record is made, so that what handlers change on the character is already in
        // it.
        Server.Raise(new Entering(player));

        Character role = player.Character;
        PlayerAttribute record = player.Describe();
        record.serverTime = Server.Now;
        record.lastLoginTime = role.LastLoginAt;
        record.userId = role.UserId;
        foreach (Feature feature in Server.Features) feature.Describe(player, record);
        session.Send(new ResPlayerInfoMessage
        {
            userID = role.UserId,
            onServerID = role.ServerId,
            createServer = role.ServerId,
            createtime = role.CreatedAt,
            playerAttribute = record,
            reconnected = reconnected,
            position = com.proto.Vector3.From(player.Position),
        });
        // After the player's record has gone out, so whatever handlers send reaches the client
        // behind it.
        Server.Raise(new Entered(player, reconnected));
    }

    private void Remove(Player player)
    {
        player.Character.LastLogoutAt = Server.Now;
        // Raised while the character still has its Role and the player its session, so handlers
        // can use both. Only then are the ties cut.
        Server.Raise(new Leaving(player));
        player.Character.Role = null;
        _players.Remove(player);
        if (player.Session is { } session) session.Player = null;
        player.Session = null;
        Server.SaveSoon();
    }

    private PlayerBase Summary(Character role)
    {
        var entry = new PlayerBase
        {
            userid = role.UserId,
            id = role.Id,
            name = role.Name,
            job = role.Job,
            level = role.Level,
            modelId = role.ModelId,
            characterModelId = role.ModelId,
            lastLoginServer = role.ServerId,
            lastLoginTime = role.LastLoginAt,
            wear = role.DescribeWornLooks(),
        };
        entry.equips.AddRange(Server.Get<EquipmentFeature>().DescribeWorn(role));
        return entry;
    }
}
