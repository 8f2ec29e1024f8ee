using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Which other roles a role strikes: none, all, all but its team, camp or guild, or only those with a red name.
/// </summary>
public enum PkMode { Peace = 1, All, Team, Camp, Guild, GoodEvil }

public enum PkText
{
    NotHere = 1090503,
    NoCamp = 1090504,
}

public sealed partial class Character
{
    /// <summary>
    /// As chosen. A map that does not allow it puts another in force for the stay: <see cref="Role.PkMode"/>.
    /// </summary>
    public PkMode PkMode { get; set; } = PkMode.Peace;

    /// <summary>The character's name is red until then, for having killed the blameless.</summary>
    public long RedUntil { get; set; }
}

public abstract partial class Role
{
    public PkMode PkMode =>
        AllowedPkModes.Count == 0 || AllowedPkModes.Contains((int)Character.PkMode)
            ? Character.PkMode
            : (PkMode)AllowedPkModes[0];

    /// <summary>The modes that the player's map allows; none stands for all.</summary>
    internal List<int> AllowedPkModes { get; set; } = [];

    /// <summary>
    /// The roles that have struck it unprovoked, which it may strike in any mode, and until which uptime.
    /// </summary>
    internal Dictionary<Role, long> Aggressors { get; } = [];

    /// <summary>What the clients were last told.</summary>
    internal (PkMode Mode, bool IsRed) ShownPk { get; set; }
}

/// <summary>Who may strike whom.</summary>
public sealed class PkFeature : Feature
{
    private const long RedPerKill = 10 * Calendar.Minute;
    private const long Grudge = Calendar.Minute;
    private const int PlainName = 1;
    private const int RedName = 2;
    private const int AddToList = 1;
    private const int EmptyList = 3;

    public bool MayAttack(Fighter attacker, Fighter victim) => Objection(attacker, victim) is null;

    /// <summary>Whether it would heal or shield the other. Everybody is their own friend.</summary>
    public bool AreFriends(Fighter one, Fighter other) => one.Side == other.Side && (one, other) switch
    {
        (Monster, Monster monster) => monster.CanFight,
        (Role first, Role second) => first == second || one.Side != 0 || first.Character.Team?.Members.Contains(second.Character) == true
            || (!Wants(first, second) && !Wants(second, first)),
        _ => false,
    };

    public CastRefusal? Objection(Fighter attacker, Fighter victim)
    {
        if (victim == attacker || victim.IsDead || victim.Line is not { } line || line != attacker.Line)
            return CastRefusal.BadTarget;
        if (victim is Monster { CanFight: false } or Player { IsSheltered: true }) return CastRefusal.BadTarget;
        if (line.Rules is { AllowsFighting: false }) return CastRefusal.NotNow;
        if (attacker.Side != 0 && victim.Side != 0) return attacker.Side == victim.Side ? CastRefusal.BadTarget : null;
        if (victim is not Role role) return attacker is Role && victim.Side == 0 ? null : CastRefusal.BadTarget;
        if (attacker is Role aggressor && !Wants(aggressor, role)) return CastRefusal.BadTarget;

        return line.Map.IsSafe(victim.Position) || line.Map.IsSafe(attacker.Position) ? CastRefusal.SafeZone : null;
    }

    public override void AddLooks(Role role, PlayerAttribute record)
    {
        record.pkState = (int)role.PkMode;
        record.pkName = IsRed(role) ? RedName : PlainName;
        record.fightGroup = role.Side;
    }

    public override void Tick()
    {
        foreach (Player player in Server.Players)
        {
            if (player.HasLoadedMap) Show(player);
            ForgetOldGrudges(player);
        }
    }

    // Or bots would keep all who have ever struck them in memory.
    public override void EverySecond()
    {
        foreach (Bot bot in Server.Get<BotFeature>().Residents) ForgetOldGrudges(bot);
    }

    private void ForgetOldGrudges(Role role)
    {
        if (role.Aggressors.Count == 0 || role.Aggressors.Values.Max() > Server.Uptime) return;

        role.Aggressors.Clear();
        role.Send(new ResHatredListMessage { type = EmptyList });
    }

    private bool IsRed(Role role) => Server.Now < role.Character.RedUntil;

    private bool HasStruck(Role aggressor, Role victim) =>
        Server.Uptime < victim.Aggressors.GetValueOrDefault(aggressor);

    private bool Wants(Role attacker, Role victim) => HasStruck(victim, attacker) || attacker.PkMode switch
    {
        PkMode.All => true,
        PkMode.Team => attacker.Character.Team is null || attacker.Character.Team != victim.Character.Team,
        PkMode.Camp => attacker.Character.Faction != victim.Character.Faction,
        PkMode.GoodEvil => IsRed(victim),

        PkMode.Guild => attacker.Character.Guild != victim.Character.Guild,
        _ => false,
    };

    private void Show(Role role)
    {
        (PkMode Mode, bool IsRed) now = (role.PkMode, IsRed(role));
        if (now == role.ShownPk) return;

        role.ShownPk = now;
        role.SendToViewers(new ResChangePKStateMessage
        {
            personId = role.Id,
            pkState = (int)now.Mode,
            pkName = now.IsRed ? RedName : PlainName,
            sinvalue = (int)((Math.Max(0, role.Character.RedUntil - Server.Now) + RedPerKill - 1) / RedPerKill),
        });
    }

    [Handles(SessionState.InWorld)]
    private void OnChoice(Player player, ReqChangePKStateMessage request)
    {
        var mode = (PkMode)request.pkState;
        bool isAllowed = player.AllowedPkModes.Count == 0 || player.AllowedPkModes.Contains(request.pkState);
        if (!isAllowed || !Enum.IsDefined(mode)) player.Tell(PkText.NotHere);
        else if (mode == PkMode.Camp && player.Character.Faction == 0) player.Tell(PkText.NoCamp);
        else player.Character.PkMode = mode;
        Show(player);
    }

    [On(Order.Last)]
    private void OnEntering(Entering entering) =>
        entering.Player.ShownPk = (entering.Player.PkMode, IsRed(entering.Player));

    // Grudges may have begun and ended while the connection was gone.
    [On]
    private static void OnEntered(Entered entered)
    {
        var grudges = new ResHatredListMessage { type = AddToList };
        grudges.targets.AddRange(entered.Player.Aggressors.Keys.Select(aggressor => aggressor.Id));
        entered.Player.Send(new ResHatredListMessage { type = EmptyList });
        entered.Player.Send(grudges);
    }

    // An instance's rules may still change the list.
    [On]
    private static void OnEnteringMap(EnteringMap entering)
    {
        (Player player, ResEnterMapMessage entry) = entering;
        if (player.Line is not { Rules: null, Map.IsOpenCountry: true }) entry.pkStates.Add((int)PkMode.Peace);
        player.AllowedPkModes = entry.pkStates;
    }

    [On]
    private static void OnLeftInstance(LeftInstance left) => left.Role.Side = 0;

    [On]
    private void OnWounded(Wounded wounded)
    {
        if (wounded is not { Attacker: Role { Side: 0 } attacker, Victim: Role victim } || HasStruck(victim, attacker))
            return;

        if (!HasStruck(attacker, victim))
            victim.Send(new ResHatredListMessage { type = AddToList, targets = { attacker.Id } });
        victim.Aggressors[attacker] = Server.Uptime + Grudge;
    }

    [On]
    private void OnKilled(Killed killed)
    {
        if (killed is not { Killer: Role { Side: 0, Line.Rules: null } killer, Victim: Role { PkMode: PkMode.Peace } victim }) return;

        if (!IsRed(victim) && !HasStruck(victim, killer))
        {
            killer.Character.RedUntil = Math.Max(Server.Now, killer.Character.RedUntil) + RedPerKill;
        }
    }
}
