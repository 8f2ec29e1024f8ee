using com.proto;

namespace Kel.LocalServer;

/// <summary>An account's roles: listing, making and deleting them, bringing one into the game, saving it and taking it out.</summary>
public sealed class RoleFeature : Feature
{
    public const int MaxRolesPerServer = 4;

    /// <summary>A role whose connection is gone stands in the world this long, waiting for a reconnect.</summary>
    public const int LingerMilliseconds = 90_000;

    private const int SaveEveryTicks = 1000 / GameServer.TickMilliseconds;
    private const int Deleted = 0;
    private const int NotDeleted = 1;

    private readonly List<Player> _players = [];
    private CharacterStore _store = null!; // made in Start
    private int _ticks;

    /// <summary>In the order of their coming, with those who wait for a reconnect.</summary>
    public IReadOnlyList<Player> Players => _players;

    private WorldFeature World => Server.Get<WorldFeature>();

    public override void Start() => _store = new CharacterStore(Server.Database);

    public override void Tick()
    {
        if (++_ticks % SaveEveryTicks != 0) return;

        foreach (Player player in _players.ToList())
        {
            bool isOverdue = player.Session is null && Server.Now - player.OfflineSince > LingerMilliseconds;
            GameServer.Guard<Player>(player, isOverdue ? Remove : Save);
        }
    }

    public override void OnDisconnected(Session session)
    {
        if (session.Player is not { } player || player.Session != session) return;

        player.Session = null;
        player.OfflineSince = Server.Now;
        player.Halt();
    }

    public override void Stop() => _players.ForEach(player => GameServer.Guard(player, Save));

    public void SendToAll(IMessage message)
    {
        byte[] frame = Frame.Encode(message);
        foreach (Player player in _players) player.Session?.Send(frame);
    }

    /// <summary>Saves at once, for a change that must not wait a second.</summary>
    public void Save(Player player)
    {
        player.Character.Position = player.Footing;
        _store.Save(player.Character);
    }

    internal IEnumerable<ServerTopRoleInfo> BestRolePerServer(long userId) => _store.Of(userId)
        .GroupBy(role => role.ServerId)
        .Select(roles => new ServerTopRoleInfo { serverid = (uint)roles.Key, leveljob = roles.Max(role => role.Level * 100L + role.Job) });

    internal void Resume(Session session, long roleId)
    {
        if (FindRole(session, roleId) is { } role && Obstacle(role) is null)
            Play(session, _players.Find(player => player.Id == roleId) ?? Admit(role), reconnected: true);
        else
            Server.Get<LoginFeature>().Kick(session, ServerText.LoginExpired);
    }

    internal void StopPlaying(Session session)
    {
        if (session.Login is { } login) login.RoleId = 0;
        if (session.Player is { } player && player.Session == session) Remove(player);
    }

    internal void RemovePlayersOf(long userId) => _players.FindAll(player => player.Character.UserId == userId).ForEach(Remove);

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
        var role = new Character
        {
            UserId = login.UserId,
            ServerId = login.ServerId,
            Name = request.name,
            Job = request.job,
            Sex = request.sex,
            ModelId = model ?? 0,
            CreatedAt = Server.Now,
            MapId = WorldFeature.NewcomerMap,
        };

        int roleCount = RolesOn(login.UserId, login.ServerId).Count;
        ErrorCode? problem = model is null ? ErrorCode.OccupationClosed
            : roleCount >= MaxRolesPerServer ? ErrorCode.TooManyRoles
            : RoleRules.NameProblem(Server.Tables, request.name) ?? Obstacle(role, hasRoleThere: roleCount > 0);
        if (problem is not null) session.Refuse(problem.Value);
        else if (!_store.TryAdd(role)) session.Refuse(ErrorCode.NameTaken);
        else Play(session, Admit(role), reconnected: false);
    }

    [Handles(SessionState.ChoosingRole)]
    private void OnDelete(Session session, ReqDeletePlayerMessage request)
    {
        Character? role = FindRole(session, request.playerid);
        if (role is not null) _store.Delete(role);
        session.Send(new ResDeletePlayerMessage { state = role is null ? NotDeleted : Deleted, userID = session.Login!.UserId });
    }

    [Handles(SessionState.ChoosingRole)]
    private void OnSelect(Session session, ReqSelectPlayerMessage request)
    {
        if (FindRole(session, request.playerid) is not { } role) session.Refuse(ErrorCode.NoSuchRole);
        else if (Obstacle(role) is { } obstacle) session.Refuse(obstacle);
        else Play(session, Admit(role), reconnected: false);
    }

    [ConsoleCommand("who", "lists the players")]
    private string Who() => string.Join('\n', _players.Select(player =>
        $"{player.Character.Name} level {player.Character.Level} map {player.Character.MapId} line {player.Line?.Number} "
        + $"at {player.Position:0.0}{(player.Session is null ? " (offline)" : "")}"));

    private List<Character> RolesOn(long userId, int serverId) => _store.Of(userId).FindAll(role => role.ServerId == serverId);

    private Character? FindRole(Session session, long roleId) =>
        RolesOn(session.Login!.UserId, session.Login.ServerId).Find(role => role.Id == roleId);

    private ErrorCode? Obstacle(Character role, bool hasRoleThere = true) =>
        Server.Get<ServerListFeature>().Obstacle(role.ServerId, hasRoleThere) ?? (World.HomeOf(role) is null ? ErrorCode.MapClosed : null);

    private Player Admit(Character role)
    {
        var player = new Player(role, RoleRules.Strength(Server.Tables, role.Level)!.Value);
        role.LastLoginAt = Server.Now;
        _players.Add(player);
        return player;
    }

    private void Play(Session session, Player player, bool reconnected)
    {
        if (player.Session is { } old) old.Player = null;
        player.Session = session;
        player.LoadsOwed = 0;
        session.Player = player;
        session.Login!.RoleId = player.Id;

        Character role = player.Character;
        if (player.Line is not null) role.Position = player.Footing;
        MapInfo map = World.HomeOf(role)!;
        MapLine line = player.Line ?? map.LineWithRoom();
        Vector3 position = map.Id == role.MapId && map.TryStand(role.Position, out Vector3 ground) ? ground : map.Spawn.Position;

        PlayerAttribute record = player.Describe();
        (record.serverTime, record.lastLoginTime, record.userId) = (Server.Now, role.LastLoginAt, role.UserId);
        (record.mapID, record.mapModelID) = (line.Id, map.Id);
        foreach (Feature feature in Server.Features) feature.Describe(player, record);
        session.Send(new ResPlayerInfoMessage
        {
            userID = role.UserId,
            onServerID = role.ServerId,
            createServer = role.ServerId,
            createtime = role.CreatedAt,
            playerAttribute = record,
            reconnected = reconnected,
            position = com.proto.Vector3.From(position),
        });
        World.Enter(player, line, position);
    }

    private void Remove(Player player)
    {
        Save(player);
        player.Line?.Remove(player);
        _players.Remove(player);
        if (player.Session is { } session) session.Player = null;
        player.Session = null;
    }

    private static PlayerBase Summary(Character role) => new()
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
    };
}
