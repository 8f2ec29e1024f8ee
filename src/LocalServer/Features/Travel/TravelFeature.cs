/*
 * Moves players between maps and lines. Doors and free transfers go through Travel, which asks
 * LetsIn about level and camp and then hands over to Send or straight to World.Enter. Send is the
 * step without rules, and decides whether the player is only moved or enters a line. OnChangeLine
 * stays on the same map and has checks and a pause of its own. A refusal from LetsIn has already
 * told the player and put it back in place, so callers just stop.
 */
using com.proto;

namespace Kel.LocalServer;

public enum TravelText
{
    DoorTooFar = 1050010,
    LevelTooLow = 1050011,
    LevelTooHigh = 1050012,
    WrongFaction = 1050013,
    CannotTravelThere = 1050014,
    NoSuchLine = 1050015,
    AlreadyOnLine = 1050016,
    LineFull = 1050017,
    LineChangedTooSoon = 1050018,
    Dead = 1099130,
    NoShoeHere = 1099131,
    NobodyToFollow = 1099132,
}

public sealed partial class Player
{
    /// <summary>
    /// A Server.Uptime value before which OnChangeLine turns the player away.
    /// </summary>
    internal long NextLineChangeAt { get; set; }
}

/// <summary>From one map or line to another: through doors, by transfer, by the list of lines.</summary>
public sealed partial class TravelFeature : Feature
{
    private const float DoorReach = 8;
    private const int LineChangePauseMilliseconds = 5000;

    /// <summary>
    /// A touch that isn't on a door, or comes from a player who is dead or on no line, is passed
    /// over without an answer.
    /// </summary>
    [On]
    private void OnTouched(Touched touched)
    {
        (Player player, Monster target) = touched;
        if (target.MonsterType != MonsterType.DOOR || player.IsDead || player.Line is not { } line) return;

        if (player.Position.FlatDistanceTo(target.Position) > DoorReach) Refuse(player, TravelText.DoorTooFar);
        else if (World.FindMap(MapBehind(target.ModelId)) is not { } map) Refuse(player, TravelText.CannotTravelThere);
        else Travel(player, map, ArrivalFrom(line.Map, map));
    }

    /// <summary>Takes the player there, whatever the rules say.</summary>
    public void Send(Player player, MapInfo map, Vector3 position)
    {
        // On the same map a player who has loaded it is only moved. One still loading enters its
        // own line again, and one from another map gets a line with room.
        if (player.Line?.Map == map && player.HasLoadedMap) World.Place(player, position);
        else World.Enter(player, player.Line?.Map == map ? player.Line : map.LineWithRoom(), position);
    }

    [Handles(SessionState.Playing)]
    private void OnListLines(Player player, ReqLineInfosMessage request)
    {
        var reply = new ResLineInfosMessage();
        reply.lines.AddRange(player.Line!.Map.DescribeLines());
        player.Send(reply);
    }

    [Handles(SessionState.InWorld)]
    private void OnChangeLine(Player player, ReqChangLineMessage request)
    {
        // Inside an instance no line is looked up, so every number is answered with NoSuchLine.
        MapLine? line = player.Line!.Rules is null
            ? player.Line.Map.Lines.FirstOrDefault(line => line.Number == request.lineId)
            : null;
        if (line is null) player.Tell(TravelText.NoSuchLine);
        else if (player.IsDead) player.Tell(TravelText.Dead);
        else if (line == player.Line) player.Tell(TravelText.AlreadyOnLine);
        else if (line.IsFull) player.Tell(TravelText.LineFull);
        else if (Server.Uptime < player.NextLineChangeAt) player.Tell(TravelText.LineChangedTooSoon);
        else
        {
            // Only a change that goes through starts the pause; refused attempts don't prolong it.
            // A change at uptime 20000 allows the next at 25000.
            player.NextLineChangeAt = Server.Uptime + LineChangePauseMilliseconds;
            World.Enter(player, line, player.Footing);
        }
    }

    private void Travel(Player player, MapInfo map, Vector3 position)
    {
        if (!LetsIn(player, map)) return;

        // Someone in an instance must enter a fresh line. Send would see the same map if the
        // instance uses it, and leave the player inside.
        if (player.Line!.Rules is not null) World.Enter(player, map.LineWithRoom(), position);
        else Send(player, map, position);
    }

    /// <summary>False after a refusal.</summary>
    private bool LetsIn(Player player, MapInfo map)
    {
        // Both bounds are inclusive, and a highest level of 0 means no upper limit. With 30 and
        // 60, levels 30 and 60 get in, while 29 and 61 are refused.
        int lowest = map.Row.Int("s_min_level");
        int highest = map.Row.Int("s_max_level");
        int level = player.Character.Level;
        if (level < lowest) Refuse(player, TravelText.LevelTooLow, lowest);
        else if (highest > 0 && level > highest) Refuse(player, TravelText.LevelTooHigh, highest);
        else if (!Admits(map, player.Character.Faction)) Refuse(player, TravelText.WrongFaction);
        else return true;
        return false;
    }

    // The client counts itself as under way until it is placed somewhere.
    private void Refuse(Player player, Enum reason, params ReadOnlySpan<object> values)
    {
        player.Tell(reason, values);
        // Placing the player where it already stands is what ends the journey for the client.
        World.Place(player, player.Footing);
    }

    /// <summary>
    /// A map is closed to a camp when every link to it names another. A link reads "target,door,camp".
    /// </summary>
    private bool Admits(MapInfo map, int faction)
    {
        int[] camps = [.. Server.Tables["TransmitTemplate"]
            .SelectMany(row => row.Texts("linkMaps"))
            .Select(link => link.Numbers())
            .Where(link => link[0] == map.Id)
            .Select(link => link[2])];
        // Camp 0 opens a map to everybody, and so does having no link at all. With the links
        // "7,1,2" and "7,4,3" map 7 is closed to camp 1; adding "7,5,0" opens it.
        return camps.Length == 0 || camps.Contains(0) || camps.Contains(faction);
    }

    /// <summary>
    /// 0 for an id that isn't a door, which lets ArrivalFrom ask it about every spawn.
    /// </summary>
    private int MapBehind(int doorId) =>
        Server.Tables["TransmitDoorTemplate"].Find("q_tran_id", doorId)?.Int("q_map_modelid") ?? 0;

    /// <summary>The transmit point before the door that leads back, or the spawn when none does.</summary>
    private Vector3 ArrivalFrom(MapInfo from, MapInfo to)
    {
        // Looks for a door standing on the destination map that leads to the map just left. The
        // first one found decides, and the player arrives at the transmit point nearest to it, not
        // at the door itself.
        foreach (TableRow spawn in Server.Tables["srv_Spawn"])
        {
            if (spawn.Int("map") == to.Id && MapBehind(spawn.Int("id")) == from.Id)
                return to.Points.MinBy(point => point.Position.FlatDistanceTo(spawn.Point("point"))).Position;
        }

        return to.Spawn.Position;
    }
}
