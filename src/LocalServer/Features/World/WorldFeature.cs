using com.proto;

namespace Kel.LocalServer;

/// <summary>The maps, what lives on them, and the way onto one.</summary>
public sealed class WorldFeature : Feature
{
    public const int NewcomerMap = 3800;
    public const int TownMap = 600;

    private const int PlaceAtOnce = 0;

    private readonly Dictionary<int, MapInfo?> _maps = [];
    private readonly List<MapLine> _lines = [];

    public override void Tick()
    {
        for (int i = 0; i < _lines.Count; i++) _lines[i].Tick(Server);
    }

    /// <summary>Opens the map on first use. Null for one that has no row, no ground or no place to arrive at.</summary>
    public MapInfo? FindMap(int id)
    {
        if (_maps.TryGetValue(id, out MapInfo? known)) return known;
        if (Server.Tables["MapTemplate"].Find("s_modelid", id) is not { } row) return null;

        TransmitPoint[] points = [.. Server.Tables["srv_Point"]
            .Where(point => point.Int("map") == id)
            .Select(point => new TransmitPoint(point.Int("id"), point.Point("point"), point.Float("yaw")))];
        if (points.Length == 0 || Server.Options.FindMesh(row.Int("MAPRESOURCE")) is not { } mesh) return _maps[id] = null;

        var map = new MapInfo(row, mesh, points);
        _maps[id] = map;
        _lines.AddRange(map.Lines);
        foreach (MapLine line in map.Lines) Populate(line);
        return map;
    }

    /// <summary>Where a role wakes up: where it was, or in the town when that map is no more.</summary>
    public MapInfo? HomeOf(Character role) => FindMap(role.MapId) ?? FindMap(TownMap);

    /// <summary>Has the player's client load a map. The player sees and is seen once the client says that it has.</summary>
    public void Enter(Player player, MapLine line, Vector3 position)
    {
        line.Add(player);
        player.HasLoadedMap = false;
        player.LoadsOwed++;
        player.View.Clear();
        player.Character.MapId = line.Map.Id;
        Settle(player, position);
        Server.Get<RoleFeature>().Save(player);

        var entry = new ResEnterMapMessage
        {
            senderID = player.Id,
            mapID = line.Id,
            mapModelID = line.Map.Id,
            mapType = line.Map.Type,
            mapLine = line.Number,
            position = com.proto.Vector3.From(player.Position),
            noFly = line.Map.ForbidsJumps,
            minY = MoveTrack.LowestHeight,
        };
        entry.pkStates.Add(Role.PeacefulPkState);
        entry.lines.AddRange(line.Map.DescribeLines());
        player.Send(entry);
    }

    /// <summary>Puts the player somewhere else on the same line, at once and standing.</summary>
    public void Place(Player player, Vector3 position)
    {
        Settle(player, position);
        var order = new ResModifyMessage { senderID = player.Id, moveType = PlaceAtOnce, position = com.proto.Vector3.From(player.Position) };
        player.Send(order);
        player.Line!.SendToWatchers(player, order);
    }

    /// <summary>A new object of a row of the monster table, not yet on any line; null when there is no such row.</summary>
    public Monster? MakeMonster(int id, Vector3 position, MonsterKind? kind = null) =>
        Server.Tables["MonsterTemplate"].Find("q_id", id) is { } row
            ? new Monster(row, Server.Tables["srv_Monster"].Find("id", id), position) { MonsterKind = kind ?? (MonsterKind)row.Int("q_type") }
            : null;

    [Handles(SessionState.Playing)]
    private void OnLoaded(Player player, ReqLoadFinishMessage request)
    {
        // Of entries that overlap the client may answer each or only the newest. Every load drops its objects, so each gets them anew.
        if (player.LoadsOwed == 0 || request.mapModelID != player.Line!.Map.Id) return;

        player.LoadsOwed--;
        player.HasLoadedMap = true;
        player.View.Open(player);
    }

    [Handles(SessionState.InWorld)]
    private void OnTouch(Player player, ReqMapObjectClickMessage request)
    {
        if (player.Line!.Find(request.mapObjectID) is not Monster target) return;

        foreach (Feature feature in Server.Features) feature.OnTouched(player, target);
    }

    private void Settle(Player player, Vector3 position)
    {
        MapInfo map = player.Line!.Map;
        player.Position = map.TryStand(position, out Vector3 ground) ? ground : map.Spawn.Position;
        player.Halt();
        player.Track.Restart(player.Position, Server.Now);
    }

    private void Populate(MapLine line)
    {
        foreach (TableRow row in Server.Tables["srv_Spawn"].Where(row => row.Int("map") == line.Map.Id))
        {
            for (int i = 0; i < row.Int("count"); i++)
            {
                Vector3 home = line.Map.OnGround(row.Point("point"));
                float radius = row.Float("radius");
                if (radius > 0 && line.Map.TryStand(Server.Random.PointAround(home, radius), out Vector3 ground)) home = ground;

                Monster monster = MakeMonster(row.Int("id"), home) ?? throw new InvalidDataException($"{row.Place}: no such monster.");
                monster.Yaw = row.Int("count") > 1 ? Server.Random.Next(360) : row.Float("yaw");
                line.Add(monster);
            }
        }

        if (line.Number == 1) Server.Get<BotFeature>().Populate(line);
    }
}
