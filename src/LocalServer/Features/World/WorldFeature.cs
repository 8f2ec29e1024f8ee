using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The last map outside an instance: where it wakes up, and where it returns to from one.</summary>
    public int MapId { get; set; } = WorldFeature.NewcomerMap;

    /// <summary>The last place on the ground of that map; zero for its spawn.</summary>
    public Vector3 Position { get; set; }
}

/// <summary>The maps, what lives on them, and the way onto one.</summary>
public sealed partial class WorldFeature : Feature
{
    public const int NewcomerMap = 3800;
    public const int TownMap = 600;

    private const int PlaceAtOnce = 0;
    private const float ElbowRoom = 0.8f;
    private const float StepAside = 1.2f;
    private const int WaysAside = 8;
    private const long LongestLoad = 30 * Calendar.Second;
    private const long BirthTakes = Calendar.Second;

    // By then a game that hosts the server shows its login page.
    private const long MapsAreReadAfter = 2 * Calendar.Second;

    private readonly Dictionary<int, MapInfo?> _maps = [];
    private readonly List<MapLine> _lines = [];
    private readonly List<MapLine> _ticking = [];
    private readonly Introductions _introductions = new();

    private MapFiles Files => field ??= new MapFiles(Server.Options);

    public override void Tick()
    {
        _introductions.BeginTick();

        // A copy, since instances open and close meanwhile.
        _ticking.Clear();
        _ticking.AddRange(_lines);
        foreach (MapLine line in _ticking)
        {
            if (line is { Rules: { } rules, IsClosed: false }) TickInstance(line, rules);
            line.Tick(Server, _introductions);
        }
    }

    public override ErrorCode? Objection(Character character) => HomeOf(character) is null ? ErrorCode.MapClosed : null;

    public override void Describe(Player player, PlayerAttribute record)
    {
        record.mapID = player.Line!.Id;
        record.mapModelID = player.Line.Map.Id;
    }

    /// <summary>Opens the map on first use. Null for one that has no row, no ground or no place to arrive at.</summary>
    public MapInfo? FindMap(int id)
    {
        if (_maps.TryGetValue(id, out MapInfo? known)) return known;
        if (Server.Tables["MapTemplate"].Find("s_modelid", id) is not { } row) return null;

        TransmitPoint[] points = [.. Server.Tables["srv_Point"]
            .Where(point => point.Int("map") == id)
            .Select(point => new TransmitPoint(point.Int("id"), point.Point("point"), point.Float("yaw")))];
        int resource = row.Int("MAPRESOURCE");
        if (points.Length == 0 || Files.MeshOf(resource) is not { } mesh) return _maps[id] = null;

        var map = new MapInfo(row, mesh, row.Text("q_anquanqu") != "" ? Files.PlanOf(resource) : null, points);
        _maps[id] = map;
        foreach (MapLine line in map.Lines) Open(line);
        return map;
    }

    /// <summary>Reads the files of all maps on another thread, so that no first visit holds the server up.</summary>
    public Task ReadMapsAhead() => ReadAhead(Server.Tables["srv_Point"].Select(point => point.Int("map")));

    /// <summary>Where a role wakes up: where it was, or in the town when that map is no more.</summary>
    public MapInfo? HomeOf(Character role) => FindMap(role.MapId) ?? FindMap(TownMap);

    /// <summary>
    /// Brings a role onto a line, without a position to its spawn. A bot is there at once; a player sees and is
    /// seen once its client has loaded the map.
    /// </summary>
    public void Enter(Role role, MapLine line, Vector3? position = null)
    {
        if (line.IsClosed) throw new InvalidOperationException("That instance has ended.");

        MapLine? from = role.Line;
        Vector3 place = position ?? line.Map.Spawn.Position;
        Put(role, line, BesideOthers(role, line, place));
        if (role is Player player) SendEntry(player, line);
        NoteLeaving(role, from);
    }

    /// <summary>Puts a role or a monster somewhere else on the same line, at once and standing.</summary>
    public void Place(Entity entity, Vector3 position)
    {
        Settle(entity, position);
        entity.SendToViewers(
            new ResModifyMessage { senderID = entity.Id, moveType = PlaceAtOnce, position = com.proto.Vector3.From(entity.Position) });
    }

    /// <summary>As <see cref="Place"/>, for a move that the clients learn of from another message.</summary>
    public void Shift(Entity entity, Vector3 position)
    {
        Settle(entity, position);
        entity.HasNews = false;
    }

    /// <summary>
    /// A new object of a row of the monster table, not yet on any line; null when there is no such row.
    /// </summary>
    public Monster? MakeMonster(int id, Vector3 position, MonsterType? kind = null)
    {
        if (Server.Tables["MonsterTemplate"].Find("q_id", id) is not { } row) return null;

        var monster = new Monster(row, Server.Tables["srv_Monster"].Find("id", id), position)
        {
            MonsterType = kind ?? (MonsterType)row.Int("q_type"),
        };
        if (monster is { CanFight: true, Strength: { } strength })
            monster.Brain = new MonsterBrain(Dice, strength.Float("sight"));
        return monster;
    }

    /// <summary>Puts a monster onto a line, where all who look on see it come into being.</summary>
    public void BringForth(Monster monster, MapLine line)
    {
        monster.BeginBirth();
        line.Add(monster);
        Server.After(BirthTakes, monster.EndBirth);
    }

    /// <summary>Whoever comes or rises where a player stands would stand in him.</summary>
    internal static Vector3 BesideOthers(Role role, MapLine line, Vector3 place)
    {
        if (IsFree(place)) return place;

        for (int way = 0; way < WaysAside; way++)
        {
            Vector3 aside = line.Map.Reach(place, place + Flat.Heading(way * 360f / WaysAside) * StepAside);
            if (IsFree(aside)) return aside;
        }

        return place;

        bool IsFree(Vector3 spot) =>
            !line.Entities.Any(other => other is Player && other != role && other.Position.FlatDistanceTo(spot) < ElbowRoom);
    }

    private Task ReadAhead(IEnumerable<int> maps)
    {
        HashSet<int> wanted = [.. maps];
        return Files.ReadAhead([.. Server.Tables["MapTemplate"]
            .Where(row => wanted.Contains(row.Int("s_modelid")))
            .Select(row => row.Int("MAPRESOURCE"))
            .Distinct()]);
    }

    [On]
    private void OnStarted(Started _)
    {
        if (Server.Options.Driven) return;

        // Whoever was playing before a restart is back within the first second.
        ReadAhead(Roster.All.Where(character => !character.IsBot).Select(character => character.MapId).Append(NewcomerMap));
        Server.After(MapsAreReadAfter, () => ReadMapsAhead());
    }

    [On(Order.First)]
    private void OnEntering(Entering entering)
    {
        Player player = entering.Player;
        if (player.Line is { } line) Put(player, line, player.Footing);
        else if (HomeOf(player) is { } map) Put(player, map.LineWithRoom(), PlaceOn(map, player));
    }

    // A listener may have taken the player elsewhere, and then the client has its entry.
    [On(Order.Last)]
    private void OnEntered(Entered entered)
    {
        if (entered.Player is { LoadsOwed: 0, Line: { } line } player) SendEntry(player, line);
    }

    [On(Order.Last)]
    private void OnLeaving(Leaving leaving)
    {
        MapLine? line = leaving.Player.Line;
        Remember(leaving.Player);
        line?.Remove(leaving.Player);
        NoteLeaving(leaving.Player, line);
    }

    [On]
    private void OnSaving(Saving _)
    {
        foreach (Player player in Server.Players) Remember(player);
    }

    [Handles(SessionState.Playing)]
    private void OnLoaded(Player player, ReqLoadFinishMessage request)
    {
        // Of entries that overlap the client may answer each or only the newest. Every load drops its
        // objects, so each gets them anew.
        if (player.LoadsOwed == 0 || request.mapModelID != player.Line!.Map.Id) return;

        player.LoadsOwed--;
        player.HasLoadedMap = true;
        player.ShelteredUntil = 0;
        player.View.Open(player, _introductions);
        Server.Raise(new MapLoaded(player));
    }

    [Handles(SessionState.InWorld)]
    private void OnTouch(Player player, ReqMapObjectClickMessage request)
    {
        if (player.Line!.Find(request.mapObjectID) is Monster target) Server.Raise(new Touched(player, target));
    }

    private static Vector3 PlaceOn(MapInfo map, Character character) =>
        map.Id == character.MapId && character.Position != Vector3.Zero ? character.Position : map.Spawn.Position;

    private static void Remember(Role role)
    {
        if (role is Player { Line: { Rules: null } line } player)
        {
            player.Character.MapId = line.Map.Id;
            player.Character.Position = player.Footing;
        }
    }

    private void Put(Role role, MapLine line, Vector3 position)
    {
        Remember(role);

        // Whoever connects again stays open to blows, or it would be a way out of every fight.
        if (role is Player arriving && role.Line != line) arriving.ShelteredUntil = Server.Uptime + LongestLoad;
        line.Add(role);
        Settle(role, position);
        Remember(role);
        if (role is not Player player) return;

        player.HasLoadedMap = false;
        player.View.Clear();
    }

    private void SendEntry(Player player, MapLine line)
    {
        var entry = new ResEnterMapMessage
        {
            senderID = player.Id,
            mapID = line.Id,
            mapModelID = line.Map.Id,
            mapType = line.MapType,
            mapLine = line.Number,
            instanceID = line.Rules is null ? 0 : line.Id,
            instanceModelID = line.Rules?.DungeonId ?? 0,
            position = com.proto.Vector3.From(player.Position),
            noFly = line.Map.ForbidsJumps,
            minY = MoveTrack.LowestHeight,
        };
        entry.lines.AddRange(line.Map.DescribeLines());
        Server.Raise(new EnteringMap(player, entry));
        line.Rules?.DescribeEntry(player, entry);
        player.LoadsOwed++;
        player.Send(entry);
    }

    private void Settle(Entity entity, Vector3 position)
    {
        MapInfo map = entity.Line!.Map;
        entity.Position = map.GroundNear(position, map.Spawn.Position);
        entity.Halt();
        (entity as Player)?.Track.Restart(entity.Position, Server.Uptime);
    }

    private void Open(MapLine line)
    {
        _lines.Add(line);
        if (line.Rules?.UsesSpawns ?? true) Populate(line);
        Server.Raise(new LineOpened(line));
    }

    private void Populate(MapLine line)
    {
        foreach (TableRow row in Server.Tables["srv_Spawn"].Where(row => row.Int("map") == line.Map.Id))
        {
            for (int i = 0; i < row.Int("count"); i++)
            {
                Vector3 home = line.Map.OnGround(row.Point("point"));
                float radius = row.Float("radius");
                if (radius > 0 && line.Map.TryStand(Dice.PointAround(home, radius), out Vector3 ground)) home = ground;

                Monster monster = MakeMonster(row.Int("id"), home)
                    ?? throw new InvalidDataException($"{row.Place}: no such monster.");
                monster.Yaw = row.Int("count") > 1 ? Dice.Next(360) : row.Float("yaw");
                monster.ComesBackAfter = row.Int("delay") * 1000L;
                line.Add(monster);
            }
        }
    }
}
