using com.proto;

namespace Kel.LocalServer;

public enum TreasureText
{
    FollowTheMap = 1099140,
    NothingToFind = 1099141,
    TooFar = 1099142,
    NotYours = 1099143,
    NoRoom = 1099144,
}

public sealed partial class Player
{
    internal TreasureHunt? Hunt { get; set; }
}

/// <param name="Site">A row of <c>srv_TreasureSite</c>.</param>
/// <param name="Mound">None until the player is on its map.</param>
internal sealed record TreasureHunt(int ChartId, TableRow Site, Monster? Mound);

public sealed record TreasureDug(Character Character) : IDeed
{
    public Deed Deed => new(Character, Goal.Treasure);
}

/// <summary>
/// A treasure chart leads to a mound. It is spent only on digging, so a hunt that is broken off costs nothing.
/// </summary>
public sealed class TreasureFeature : Feature
{
    private const int ChartSubType = 490;
    private const int MoundId = 60280;
    private const int ToTreasure = 5;
    private const float DiggingReach = 8;

    [UsesItem(ChartSubType)]
    private bool OnChart(ItemUse use)
    {
        Player player = use.Player;
        TableRow[] sites = [.. Tables["srv_TreasureSite"]
            .Where(site => World.FindMap(site.Int("map"))?.Row.Int("s_min_level") <= player.Level)];
        if (sites.Length == 0 || player.Line!.Rules is not null)
        {
            player.Tell(TreasureText.NothingToFind);
            return false;
        }

        player.Hunt ??= new TreasureHunt(use.Item.ModelId, Dice.Pick(sites), null);
        player.Tell(TreasureText.FollowTheMap);
        Lead(player, player.Hunt);
        return false;
    }

    // Only now is the line known on which the mound must stand.
    [On]
    private void OnMapLoaded(MapLoaded loaded)
    {
        Player player = loaded.Player;
        if (player.Hunt is not { } hunt) return;

        bool isOnMap = IsOnMapOf(player, hunt);
        if (hunt.Mound is null && isOnMap) Lead(player, hunt);
        else if (hunt.Mound is { } mound && mound.Line != player.Line)
        {
            // After a change of line the client still offers to dig it.
            if (isOnMap) player.Line!.Add(mound);
            else End(player);
        }
    }

    [On]
    private static void OnLeaving(Leaving leaving) => End(leaving.Player);

    [On]
    private void OnTouched(Touched touched)
    {
        (Player player, Monster mound) = touched;
        if (mound.MonsterType != MonsterType.TREASURE || player.IsDead) return;

        if (player.Hunt is not { } hunt || hunt.Mound != mound) player.Tell(TreasureText.NotYours);
        else if (player.Position.FlatDistanceTo(mound.Position) > DiggingReach) player.Tell(TreasureText.TooFar);
        else Dig(player, hunt);
    }

    private static bool IsOnMapOf(Player player, TreasureHunt hunt) =>
        player.Line is { Rules: null } line && line.Map.Id == hunt.Site.Int("map");

    private static void End(Player player)
    {
        if (player.Hunt?.Mound is { Line: { } line } mound) line.Remove(mound);
        player.Hunt = null;
    }

    private void Lead(Player player, TreasureHunt hunt)
    {
        MapInfo map = World.FindMap(hunt.Site.Int("map"))!;
        Vector3 place = map.GroundNear(hunt.Site.Point("point"), map.Spawn.Position);
        if (hunt.Mound is null && IsOnMapOf(player, hunt)
            && World.MakeMonster(MoundId, place + Vector3.UnitZ) is { } mound)
        {
            player.Line!.Add(mound);
            player.Hunt = hunt = hunt with { Mound = mound };
        }

        player.Send(new ResFindPathMessage
        {
            type = ToTreasure,
            playerID = player.Id,
            mapModelID = map.Id,
            position = com.proto.Vector3.From(place),
            monsterID = hunt.Mound?.Id ?? 0,
            monsterModelID = MoundId,
        });
    }

    // There must be room for whatever it may be. Or a bag that has room for the best find alone would
    // refuse all others, free of charge.
    private void Dig(Player player, TreasureHunt hunt)
    {
        PackedTable finds = Tables["srv_TreasureFind"];
        if (finds.Any(row => !Bag.Fits(player, FindIn(row))))
        {
            player.Tell(TreasureText.NoRoom);
        }
        else if (Bag.TryPay(player, new Amount(hunt.ChartId, 1)))
        {
            Amount find = FindIn(Dice.Weighted(finds));
            End(player);
            Bag.Give(player, [find], Reason.ItemUse);
            player.Send(new ResShowItemMessage { modelId = find.ItemId });
            Server.Raise(new TreasureDug(player));
        }
    }

    private static Amount FindIn(TableRow row) => new(row.Int("item"), row.Int("count"));
}
