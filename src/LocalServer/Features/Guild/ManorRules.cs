/*
 * Runs the war as a set of states that Tick moves along: no flag, a raising under way, a flag
 * standing, and an aftermath that closes the instance. Admit deploys a guild and, for the first
 * one, calls Oppose to bring an enemy. BeginRaising and LetBotRaise fill _raising; GoOnRaising
 * then drops it or turns it into a flag through PutUpFlag and StartHolding, and OnKilled takes the
 * flag away again. The deadlines kept here are in Server.Uptime, and a null deadline means that
 * its state hasn't begun.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Monster
{
    /// <summary>Of a flag: whose it is.</summary>
    public GuildBaseInfo? Banner { get; set; }
}

/// <summary>
/// The war for one manor. A guild raises its flag, which all others may cut down, and wins if it stands long enough.
/// </summary>
internal sealed class ManorRules(Manor manor) : SidesRules
{
    public const long RaisingTime = 4 * Calendar.Second;
    public const long HoldingTime = 40 * Calendar.Second;

    public static readonly Vector3 FlagPlace = new(96, 0, 78);

    // The map's camps are those of the first two guilds. Whoever comes after them arrives beside the roads to the flag.
    private static readonly Vector3[] LaterCamps = [new(62, 0, 66), new(130, 0, 66)];

    private const int FlagId = 66580;
    private const int GatherRow = 9;
    private const int MostBots = 5;
    private const int RivalsPercent = 45;
    private const long NoFlagAction = -1;
    private const long BotsHesitation = 12 * Calendar.Second;
    private const long Aftermath = 10 * Calendar.Second;
    private const float FlagReach = 4;
    /// <summary>
    /// How far the raiser may drift from where it began before the raising is broken off.
    /// </summary>
    private const float Leeway = 1.5f;

    /// <summary>A guild's side is its place here.</summary>
    private readonly List<Guild> _guilds = [];

    /// <summary>
    /// Set and cleared together with FlagOwner, so one is null exactly when the other is.
    /// </summary>
    private Monster? _flag;
    private (Role Role, Vector3 Place, long DoneAt)? _raising;
    /// <summary>
    /// The bots' hesitation counts from here. It is set when the first guild is opposed and again
    /// when a flag falls.
    /// </summary>
    private long _freeSince;
    /// <summary>
    /// Null without a flag, and also while the holder's first flag waits for its defenders.
    /// </summary>
    private long? _wonAt;
    private long? _closesAt;

    /// <summary>Whose flag stands.</summary>
    public Guild? FlagOwner { get; private set; }

    /// <summary>The first guild that has come to take the manor.</summary>
    public Guild? Claimant => _guilds.Find(guild => guild.Id != manor.Holder);

    public bool IsOver => _closesAt is not null;

    public override bool AllowsFighting => !IsOver;

    // Beyond the two that clients go by, so that they go by the guild.
    protected override int FirstSide => 3;

    protected override PkMode Mode => PkMode.Guild;

    protected override Random Dice => Manors.Dice;

    private GuildFeature Guilds => Server.Get<GuildFeature>();

    private ManorFeature Manors => Server.Get<ManorFeature>();

    public void Admit(Player player, Guild guild)
    {
        // Read before SideOf, which adds the guild to the list and would make this false.
        bool isFirst = _guilds.Count == 0;
        Deploy(player, SideOf(guild));
        // Bots already on the line use up the guild's five places: with two there, three more may
        // come. Take treats a negative room as none.
        int room = MostBots - Line.Entities.OfType<Bot>().Count(bot => bot.Character.Guild == guild);
        foreach (Bot bot in Guilds.IdleBotsOf(guild, Line).Take(room).ToList()) Deploy(bot, SideOf(guild));
        if (isFirst) Oppose(guild);

        // The holder's old flag wins nothing until its people have come to defend it.
        if (FlagOwner == guild && _wonAt is null) StartHolding(guild);
    }

    /// <summary>
    /// Turns a side back into its place in _guilds, so side 4 revives at base 1. A side below
    /// FirstSide gets the first base.
    /// </summary>
    public override Vector3? RevivePoint(Role role) => BaseOf(Math.Max(0, role.Side - FirstSide));

    public override void OnLoaded(Player player)
    {
        if (Guilds.Find(manor.Holder) is { } holder)
        {
            player.Send(new ResUnionMapinfoMessage { uniondId = holder.Id, uniondName = holder.Name });
        }

        player.Send(DescribeFlag());
    }

    /// <summary>
    /// A player who is already raising may ask again. That replaces _raising, so the time and the
    /// place start afresh.
    /// </summary>
    public void BeginRaising(Player player)
    {
        if (IsOver || player.IsDead) return;

        if (_flag is not null) player.Tell(GuildText.FlagStands);
        else if (player.Position.FlatDistanceTo(FlagPlace) > FlagReach) player.Tell(GuildText.FlagTooFar);
        else if (_raising is { Role: var other } && other != player) player.Tell(GuildText.TooSoon);
        else
        {
            // Or nobody could keep a flag from whoever has just risen.
            player.ShieldedUntil = 0;
            // The deadline kept here is in Uptime, while the client is sent the same moment by
            // Server.Now.
            _raising = (player, player.Position, Server.Uptime + RaisingTime);
            player.Send(new ResUnionBattleUseGoodsMessage { timeEnd = Server.Now + RaisingTime });
            player.Send(new ResProgressBarMessage
            {
                menuChoice = new MenuChoice { type = GatherRow, labelID = (int)GuildText.Raising },
                countDown = (int)RaisingTime,
            });
        }
    }

    public override void OnKilled(Killed killed)
    {
        // After the end the flag's state stays as it was when the result was settled.
        if (killed.Victim != _flag || IsOver) return;

        // The name must be read before FlagOwner is cleared below.
        Line.TellAll(GuildText.FlagFell, FlagOwner!.Name);
        _flag = null;
        FlagOwner = null;
        _wonAt = null;
        _freeSince = Server.Uptime;
        Line.SendToAll(DescribeFlag());
    }

    public override void Tick()
    {
        // The closing time is looked at first, so End runs once. A comparison with a null _wonAt
        // is false, so a flag that isn't being held yet can't end the war.
        if (_closesAt is { } closing)
        {
            if (Server.Uptime >= closing) World.CloseInstance(Line);
        }
        else if (Server.Uptime >= _wonAt || Manors.WarEndsAt(Line.Map.Id) == 0) End();
        else if (_raising is { } raising) GoOnRaising(raising.Role, raising.Place, raising.DoneAt);
        else if (_flag is null && Server.Uptime >= _freeSince + BotsHesitation) LetBotRaise();
    }

    public override void OnLeft(Role role) => Guilds.DismissMatesOf(role, Line);

    public override void OnClosed() => manor.War = null;

    /// <summary>
    /// Sides beyond the map's own points take turns at LaterCamps: with two points, side 2 gets the
    /// first of them, side 3 the second and side 4 the first again.
    /// </summary>
    protected override Vector3 BaseOf(int side) => side < Line.Map.Points.Count
        ? base.BaseOf(side)
        : Line.Map.OnGround(LaterCamps[side % LaterCamps.Length]);

    protected override Brain BrainOf(Bot bot) => new FlagBrain(FlagPlace + Dice.PointAround(default, FlagReach - 1));

    /// <summary>
    /// Guilds are appended on first sight and not removed, so a guild keeps its side for the whole
    /// war.
    /// </summary>
    private int SideOf(Guild guild)
    {
        if (!_guilds.Contains(guild)) _guilds.Add(guild);
        return _guilds.IndexOf(guild);
    }

    /// <summary>
    /// The holder defends, or else a guild of bots comes too. The weakest always comes, and more up to a
    /// share of their enemy's power.
    /// </summary>
    private void Oppose(Guild guild)
    {
        Guild? holder = Guilds.Find(manor.Holder);
        Guild? rival = holder is not null && holder != guild
            ? holder
            : Guilds.All.FirstOrDefault(other => other != guild && Guilds.IsRunByBot(other));
        // Taken after the first guild has been deployed, so it measures what that guild brought. A
        // total of 100,000 allows 45,000.
        long allowed = Line.Entities.OfType<Role>().Sum(role => role.Character.Power) * RivalsPercent / 100;
        long mustered = 0;
        foreach (Bot bot in rival is null ? [] : Guilds.IdleBotsOf(rival, Line).Reverse().Take(MostBots).ToList())
        {
            // The first bot passes while nothing is mustered, however strong it is. With 45,000
            // allowed, bots of 20,000, 20,000 and 10,000 stop after the second, since the third
            // would make 50,000.
            if (mustered > 0 && mustered + bot.Character.Power > allowed) break;

            mustered += bot.Character.Power;
            Deploy(bot, SideOf(rival!));
        }

        _freeSince = Server.Uptime;
        // Only the flag is put up, without StartHolding, so _wonAt stays null. If the holder
        // itself came first, Admit starts the holding right after this returns.
        if (holder is not null) PutUpFlag(holder);
    }

    // Bots leave the flag to the players of their guild, and don't begin with an enemy at their back.
    private void LetBotRaise()
    {
        Role[] near = [.. Line.Entities
            .OfType<Role>()
            .Where(role => !role.IsDead && role.Position.FlatDistanceTo(FlagPlace) <= FlagBrain.Sight)];
        // The first living role near the flag must be a bot with no path left to walk. Otherwise
        // nothing begins, and a later tick looks again.
        if (near is not [Bot { Path.Count: 0 } bot, ..]) return;
        if (near.Any(role => role.Side != bot.Side) || Line.Players.Any(player => player.Side == bot.Side)) return;

        _raising = (bot, bot.Position, Server.Uptime + RaisingTime);
    }

    private void GoOnRaising(Role role, Vector3 place, long doneAt)
    {
        // Death, leaving the line, loading a map or moving more than Leeway from the starting
        // place breaks the raising off, even on the tick that would have finished it.
        bool isBrokenOff = role.IsDead
            || role.Line != Line
            || role is Player { HasLoadedMap: false }
            || role.Position.FlatDistanceTo(place) > Leeway;
        if (!isBrokenOff && Server.Uptime < doneAt) return;

        // Cleared for both outcomes, so that somebody else can begin.
        _raising = null;
        if (isBrokenOff) return;

        PutUpFlag(role.Character.Guild!);
        StartHolding(FlagOwner!);
        Line.SendToAll(DescribeFlag());
    }

    /// <summary>
    /// Side and Banner are filled in before Line.Add, so the flag enters the line already belonging
    /// to its guild. The caller decides whether holding starts.
    /// </summary>
    private void PutUpFlag(Guild guild)
    {
        _flag = World.MakeMonster(FlagId, Line.Map.OnGround(FlagPlace + Vector3.UnitZ))!;
        _flag.Brain = null;
        _flag.Side = FirstSide + SideOf(guild);
        _flag.Yaw = 180;
        FlagOwner = guild;
        _flag.Banner = new GuildBaseInfo { guildid = guild.Id, name = guild.Name };
        Line.Add(_flag);
    }

    private void StartHolding(Guild guild)
    {
        _wonAt = Server.Uptime + HoldingTime;
        Line.TellAll(GuildText.FlagRaised, guild.Name, HoldingTime / Calendar.Second);
    }

    private void End()
    {
        // Set first, because it makes IsOver true: fighting stops, and the DescribeFlag below
        // reports NoFlagAction as its time.
        _closesAt = Server.Uptime + Aftermath;
        _flag?.IsUndying = true;
        foreach (Bot bot in Line.Entities.OfType<Bot>()) bot.Brain = null;
        Line.SendToAll(DescribeFlag());
        Line.SendToAll(new ResUnionQizhiTimeEndMessage());
        // False when _wonAt is null, so a war that runs out of time with an undefended flag, or
        // with none, has no winner.
        bool hasStoodLongEnough = Server.Uptime >= _wonAt;
        // The owner must also still be among the guilds, as it may be gone by now.
        if (!hasStoodLongEnough || FlagOwner is not { } winner || !Guilds.All.Contains(winner))
        {
            Line.TellAll(GuildText.WarOver);
            return;
        }

        Manors.Decide(Line, winner);
        Line.SendToAll(new ResHoldSuccessMessage { unionId = winner.Id, unionName = winner.Name });
        Line.SendToAll(new ResUnionMapinfoMessage { uniondId = winner.Id, uniondName = winner.Name });
        Line.TellAll(GuildText.WarWon, winner.Name);
    }

    /// <summary>
    /// Without an owner the id is 0 and the name empty. The place is sent either way.
    /// </summary>
    private ResUnionBattleMapinfoMessage DescribeFlag() => new()
    {
        uniondId = FlagOwner?.Id ?? 0,
        uniondName = FlagOwner?.Name ?? "",
        uniondPX = FlagPlace.X,
        uniondPZ = FlagPlace.Z,
        timeEnd = IsOver ? NoFlagAction : Manors.WarEndsAt(Line.Map.Id),
    };
}
