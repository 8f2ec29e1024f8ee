using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A player wants to be carried somewhere. A listener that forbids it, as an escort does, names the text that says why.
/// </summary>
public sealed record AskingTransfer(Player Player) : IHappening
{
    public Enum? Refusal { get; set; }
}

// While a map loads these requests are dropped, so one that the client repeats does no harm.
public sealed partial class TravelFeature
{
    public const int Shoe = 1485001;

    private const float PointReach = 3;

    /// <summary>
    /// Why the player can't be carried anywhere now, be it to a map, a dungeon or a battle; null when it can.
    /// </summary>
    public Enum? Hindrance(Player player)
    {
        var asking = new AskingTransfer(player) { Refusal = player.IsDead ? TravelText.Dead : null };
        Server.Raise(asking);
        return asking.Refusal;
    }

    [Handles(SessionState.InWorld, Type = TransmitType.ToPoint)]
    private void OnToPoint(Player player, ReqTransmitMessage request)
    {
        int map = Tables["srv_Point"].Find("id", request.mapModelID)?.Int("map") ?? 0;
        TravelFree(player, map, point => point.Id == request.mapModelID);
    }

    // The transfer is free, and so leads only to a transmit point: any place of the client's choosing
    // would make the shoe pointless.
    [Handles(SessionState.InWorld, Type = TransmitType.ToPlace)]
    private void OnToPlace(Player player, ReqTransmitMessage request) =>
        TravelFree(player, request.mapModelID, point => request.targetPosition?.ToPoint().FlatDistanceTo(point.Position) <= PointReach);

    [Handles(SessionState.InWorld, Type = TransmitType.Shoe)]
    private void OnShoe(Player player, ReqTransmitMessage request) =>
        TravelByShoe(player, World.FindMap(request.mapModelID), request.targetPosition?.ToPoint(), line: null);

    [Handles(SessionState.InWorld, Type = TransmitType.ToPlayer)]
    private void OnToPlayer(Player player, ReqTransmitMessage request)
    {
        Role? other = Roster.Find(request.tiId)?.Role;
        if (other is Bot { Line: null }) World.FindMap(other.Character.MapId); // it steps onto its map when that opens
        if (other == player || other?.Line is not { Rules: null } line || (line.IsFull && line != player.Line))
        {
            Refuse(player, TravelText.NobodyToFollow);
        }
        else TravelByShoe(player, line.Map, other.Position, line);
    }

    [Handles(SessionState.InWorld, Type = TransmitType.OutOfMap)]
    private void OnLeaveMap(Player player, ReqTransmitMessage request) => Leave(player);

    // One that comes late, for an instance that has been left already, must not lead out of the next place.
    [Handles(SessionState.InWorld)]
    private void OnQuitInstance(Player player, ReqQuitInstanceMessage request)
    {
        if (request.id == 0 ? player.Line is not { Rules: null, Map.IsOpenCountry: true } : request.id == player.Line!.Id) Leave(player);
    }

    [Handles(SessionState.InWorld)]
    private void OnOtherTransfer(Player player, ReqTransmitMessage request) =>
        Refuse(player, TravelText.CannotTravelThere);

    private void Leave(Player player)
    {
        if (player.Line!.Rules is not null) World.LeaveInstance(player);
        else if (!player.Line.Map.IsOpenCountry && World.FindMap(WorldFeature.TownMap) is { } town)
        {
            Travel(player, town, town.Spawn.Position);
        }
        else Refuse(player, TravelText.CannotTravelThere);
    }

    private void TravelFree(Player player, int mapId, Func<TransmitPoint, bool> isWanted)
    {
        if (!MayBeCarried(player)) return;

        if (World.FindMap(mapId) is { IsOpenCountry: true } map && map.Points.Any(isWanted))
        {
            Travel(player, map, map.Points.First(isWanted).Position);
        }
        else Refuse(player, TravelText.CannotTravelThere);
    }

    private void TravelByShoe(Player player, MapInfo? map, Vector3? wanted, MapLine? line)
    {
        if (!MayBeCarried(player)) return;

        if (player.Line!.Rules is not null)
        {
            Refuse(player, TravelText.NoShoeHere);
        }
        else if (map is not { IsOpenCountry: true } || wanted is not { } point
            || !TryLand(map, point, out Vector3 ground))
        {
            Refuse(player, TravelText.CannotTravelThere);
        }
        else if (LetsIn(player, map))
        {
            if (!TryPayShoe(player)) World.Place(player, player.Footing);
            else if (line is null || line == player.Line) Send(player, map, ground);
            else World.Enter(player, line, ground);
        }
    }

    /// <summary>Only onto ground from which one can walk away.</summary>
    private static bool TryLand(MapInfo map, Vector3 point, out Vector3 ground)
    {
        ground = default;
        bool isOnMap = point is { X: >= 0, Z: >= 0 } && point.X <= map.Row.Int("MapWidth")
            && point.Z <= map.Row.Int("MapHight");
        return isOnMap && map.TryStand(point, out ground)
            && map.Mesh.RegionAt(ground) == map.Mesh.RegionAt(map.Spawn.Position);
    }

    private bool TryPayShoe(Player player) =>
        Server.Get<FreeShoeFeature>().TryUse(player) || Bag.TryPay(player, new Amount(Shoe, 1));

    private bool MayBeCarried(Player player)
    {
        if (Hindrance(player) is not { } reason) return true;

        Refuse(player, reason);
        return false;
    }
}
