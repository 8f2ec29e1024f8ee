using com.proto;

namespace Kel.LocalServer;

public sealed record Revived(Role Role) : IHappening;

public enum ReviveWay { SafePoint = 1, Town = 2, OnTheSpot = 3, Entrance = 4, Camp = 5 }

public enum ReviveText
{
    NotThatWay = 1090505,
    NotYet = 1090506,
}

public abstract partial class Role
{
    /// <summary>The uptime of its last death.</summary>
    internal long DiedAt { get; set; }

    internal Delayed? Rising { get; set; }

    /// <summary>After its last death, rather than at a safe point.</summary>
    internal bool HasRisenOnTheSpot { get; set; }

    /// <summary>What it was told of its last death, and where it lies.</summary>
    internal (PersonDieInfo Report, MapLine Line)? Fall { get; set; }
}

/// <summary>A role's death, and the ways back that its map offers.</summary>
public sealed class ReviveFeature : Feature
{
    private const int ReviveItem = 1260001;
    private const int GemsInstead = 10;
    private const int APerson = 1;
    private const int Never = -1;

    // Whoever felled it may still stand there. It is enough to get away, or to strike first.
    private const int Shield = 8000;

    /// <summary>Raises a dead role at full health, whatever its map says; without a place, where it lies.</summary>
    public void Revive(Role role, Vector3? place = null)
    {
        if (!role.IsDead || role.Line is null) return;

        role.HasRisenOnTheSpot = place is null;
        Raise(role, place ?? role.Position);
        role.SendToViewers(new ResPlayerReliveMessage
        {
            reliveInfo =
            {
                new ReliveInfo { TargType = APerson, TargID = role.Id, HP = role.Hp, position = com.proto.Vector3.From(role.Position) },
            },
        });
        role.AnnounceState();
        Server.Raise(new Revived(role));
    }

    /// <summary>Tells the dead how they fell, which starts their client's count until they rise.</summary>
    public static void Remind(Role role)
    {
        if (role is { IsDead: true, Fall.Report: { } report })
            role.Send(new ResPersonDieMessage { dieInfo = { report } });
    }

    private static bool LiesInBattle(Player player) =>
        player is { IsDead: true, Line.Rules.KeepsTheDead: true } && player.Fall?.Line == player.Line;

    /// <summary>Null where the dead stay dead.</summary>
    private static Vector3? SafePoint(Role role) =>
        role.Line is { Rules: { } rules } ? rules.RevivePoint(role) : role.Line?.Map.Spawn.Position;

    [On]
    private void OnKilled(Killed killed)
    {
        if (killed.Victim is not Role { IsDead: true, Line: { } line } role) return;

        var report = new PersonDieInfo { type = APerson, id = role.Id, time = Server.Now, roseNum = 1, diamondNum = GemsInstead };
        if (killed.Killer is { } killer)
        {
            report.killerType = (int)killer.Kind;
            report.killer = killer.Id;
        }

        report.killerName = (killed.Killer as Role)?.Character.Name ?? "";
        report.modelId = (killed.Killer as Monster)?.ModelId ?? 0;
        role.Fall = (report, line);
        role.DiedAt = Server.Uptime;
        role.HasRisenOnTheSpot = false;
        Remind(role);
        if (line.Map.Row.Int("q_typetime") is not Never and int wait)
            role.Rising = Server.After(wait, () => RiseAtSafePoint(role));
    }

    [Handles(SessionState.InWorld)]
    private void OnRequest(Player player, ReqReviveMessage request)
    {
        if (!player.IsDead) return;

        TableRow map = player.Line!.Map.Row;
        var way = (ReviveWay)request.reviveType;
        bool isOffered = Enum.IsDefined(way)
            && map.Text("q_resurgencetype").Split(',').Contains($"{request.reviveType}")
            && SafePoint(player) is not null;
        if (!isOffered) player.Tell(ReviveText.NotThatWay);
        else if (request.reviveType == map.Int("q_defaulttype")
            && Server.Uptime < player.DiedAt + map.Int("q_resurgencetime"))
        {
            player.Tell(ReviveText.NotYet);
        }
        else if (way == ReviveWay.OnTheSpot) RiseOnTheSpot(player);
        else if (way == ReviveWay.Town && World.FindMap(WorldFeature.TownMap) is { } town) RiseIn(player, town);
        else RiseAtSafePoint(player);
    }

    private void Raise(Role role, Vector3 place)
    {
        role.Rising?.Cancel();
        role.Hp = role.MaxHp;
        role.ShieldedUntil = Server.Uptime + Shield;
        World.Shift(role, WorldFeature.BesideOthers(role, role.Line!, place));
    }

    private void RiseAtSafePoint(Role role)
    {
        if (SafePoint(role) is { } place) Revive(role, place);
    }

    private void RiseOnTheSpot(Player player)
    {
        Amount[] prices = [new(ReviveItem, 1), new(ItemIds.BoundGems, GemsInstead), Amount.Gems(GemsInstead)];
        if (Bag.TryPay(player, prices.FirstOrDefault(price => Bag.CanPay(player, price), prices[0]))) Revive(player);
    }

    private void RiseIn(Player player, MapInfo map)
    {
        RiseAtSafePoint(player);
        World.Enter(player, map.LineWithRoom());
    }

    // A client that connects again knows nothing of the death, and could not ask to rise.
    [On(Order.Early)]
    private void OnEntering(Entering entering)
    {
        if (entering.Player is not { IsDead: true, Line: not null } player || LiesInBattle(player)
            || SafePoint(player) is not { } place)
            return;

        Raise(player, place);
    }

    // Where the dead stay dead, connecting again is no way back into the fight.
    [On]
    private void OnEntered(Entered entered)
    {
        if (entered.Player.IsDead && !LiesInBattle(entered.Player)) World.LeaveInstance(entered.Player);
    }

    // Nobody arrives dead.
    [On(Order.First)]
    private void OnEnteringMap(EnteringMap entering)
    {
        if (!LiesInBattle(entering.Player)) Revive(entering.Player);
    }

    // It has fallen while its client was still loading. In a battle the client asks for the state once more.
    [On]
    private static void OnMapLoaded(MapLoaded loaded)
    {
        if (!LiesInBattle(loaded.Player)) Remind(loaded.Player);
    }

    [ConsoleCommand("hurt", "takes so many percent of a player's hit points")]
    private void Wound(Player player, int percent) => Combat.Hurt(null, player, player.MaxHp * percent / 100);

    [ConsoleCommand("die", "kills a player")]
    private void Kill(Player player) => Combat.Hurt(null, player, player.Hp);
}
