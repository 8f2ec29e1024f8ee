using com.proto;

namespace Kel.LocalServer;

/// <summary>Why a skill was not cast, by the numbers under which the client has a text for it.</summary>
public enum CastRefusal { NotNow, Cooling, TooFar, BadTarget, Unlearnt, SafeZone, Unable, ChantBroken }

/// <summary>Somebody has begun to use a skill.</summary>
public sealed record SkillUsed(Fighter Caster, Skill Skill) : IHappening;

/// <summary>One use of a skill, from the swing to its last blow.</summary>
internal sealed record Cast(Fighter Caster, Skill Skill, Fighter? Target, MapLine Line)
{
    public Vector3 Aim { get; set; }
    public float Yaw { get; set; }

    /// <summary>The caster is still there to see the cast through.</summary>
    public bool Stands => !Caster.IsDead && Caster.Line == Line;
}

/// <summary>
/// Checks a cast, and takes it through dash, chant and swing. Players, bots and monsters all cast here.
/// </summary>
public sealed partial class CastFeature : Feature
{
    // A client aims from where it saw the target, and its clock and ours are a tick apart.
    private const float PlayerReachMargin = 2.5f;
    private const int PlayerTimeMargin = 150;
    private const int DashStage = 1;
    private const int ChantStage = 2;
    private const float MissileMetresPerMillisecond = 0.024f;

    private PkFeature Pk => field ??= Server.Get<PkFeature>();

    /// <summary>How near its middle must be to the target's.</summary>
    public static float Reach(Fighter caster, Skill skill, Fighter target) =>
        Math.Max(skill.Range + target.Radius / 2, caster.Radius + 2 * target.Radius);

    public bool IsBusy(Fighter fighter) =>
        fighter.Chanting is not null || Server.Uptime + Margin(fighter) < fighter.StiffUntil;

    public bool HasCooled(Fighter fighter, Skill skill) =>
        Server.Uptime + Margin(fighter) >= fighter.ReadyAt.GetValueOrDefault(skill.Chain);

    /// <summary>Null when it is under way.</summary>
    /// <param name="towards">Where a dodge is to lead; straight ahead without it.</param>
    public CastRefusal? TryCast(Fighter caster, Skill skill, Fighter? target, Vector3? towards = null)
    {
        // What needs no target goes off all the same.
        if (!skill.NeedsTarget && target is not null && (skill.IsDodge || Objection(caster, skill, target) is not null))
            target = null;
        if (Objection(caster, skill, target) is { } refusal) return refusal;

        BreakChant(caster);
        if (caster.Path.Count > 0)
        {
            caster.Halt();
            if (caster is not Player) caster.AnnounceState();
        }

        if (!skill.IsDodge)
        {
            caster.ShieldedUntil = 0;
            Combat.Engage(caster);
        }

        var cast = new Cast(caster, skill, target, caster.Line!);
        TakeAim(cast, towards);

        // Before the swing is shown: getting off a mount would cut it short.
        Server.Raise(new SkillUsed(caster, skill));
        if (skill.Dash != SkillDash.None) Dash(cast);
        if (skill.Chant > 0) BeginChant(cast);
        else Swing(cast);
        return null;
    }

    /// <summary>A chant that is broken costs no cooldown.</summary>
    public static void BreakChant(Fighter fighter)
    {
        if (fighter.Chanting is not { } cast) return;

        fighter.Chanting = null;
        (fighter as Player)?.Send(Refusal(cast.Skill.Id, CastRefusal.ChantBroken));
    }

    private static int Margin(Fighter fighter) => fighter is Player ? PlayerTimeMargin : 0;

    private static ResCanUserSkillMessage Refusal(int skillId, CastRefusal refusal) =>
        new() { skillID = skillId, type = (int)refusal };

    private static void TakeAim(Cast cast, Vector3? towards = null)
    {
        Fighter caster = cast.Caster;
        cast.Aim = cast.Target?.Position ?? caster.Position;
        Vector3 facing = cast.Target?.Position ?? towards ?? caster.Position;
        if (caster.Position.FlatDistanceTo(facing) > 0.01f) caster.Yaw = caster.Position.YawTo(facing);
        cast.Yaw = caster.Yaw;
    }

    private static void AnnounceStage(Cast cast, int stage) => cast.Caster.SendToViewers(new ResReleasePreSkillMessage
    {
        skillInfo =
        {
            new PreSkillInfo
            {
                personId = cast.Caster.Id,
                type = stage,
                skillID = cast.Skill.Id,
                targetID = cast.Target?.Id ?? 0,
                dircetionY = cast.Yaw,
                position = com.proto.Vector3.From(cast.Caster.Position),
            },
        },
    });

    [Handles(SessionState.InWorld)]
    private void OnUse(Player player, ReqUseSkillMessage request) =>
        Use(player, request.SkillID, request.targetId, request.targetPos);

    /// <summary>The longer form, which scripts of the client send.</summary>
    [Handles(SessionState.InWorld)]
    private void OnUse(Player player, ReqCanUseSkillMessage request) =>
        Use(player, request.skillID, request.focusID, request.destination);

    private void Use(Player player, int skillId, long targetId, com.proto.Vector3? destination)
    {
        Skill? skill = Server.Get<SkillFeature>().SkillsOf(player).FirstOrDefault(
            known => known.Id == skillId && SkillFeature.IsUnlocked(player, known));
        if (skill is null && LentSkills.Contains(skillId)) return;

        Vector3? towards = destination?.ToPoint() is { } point && float.IsFinite(point.Length()) ? point : null;
        CastRefusal? refusal = skill is null
            ? CastRefusal.Unlearnt
            : TryCast(player, skill, player.Line!.Find(targetId) as Fighter, towards);
        if (refusal is null) return;

        // The refusal wipes the button's cooldown.
        player.Send(Refusal(skillId, refusal.Value));
        if (refusal == CastRefusal.Cooling) SendCooldown(player, skill!);
    }

    [On(Order.First)]
    private static void OnKilled(Killed killed) => BreakChant(killed.Victim);

    [On]
    private static void OnEnteringMap(EnteringMap entering) => BreakChant(entering.Player);

    private CastRefusal? Objection(Fighter caster, Skill skill, Fighter? target)
    {
        if (caster.IsDead || caster.Line is null || caster.IsStunned || (skill.IsDodge && !caster.CanMove))
            return CastRefusal.Unable;
        if (caster is Player { Track.IsInAir: true } or Player { HasLoadedMap: false }) return CastRefusal.Unable;
        if (!HasCooled(caster, skill)) return CastRefusal.Cooling;
        if (IsBusy(caster) && !skill.IsDodge) return CastRefusal.NotNow;
        if (target is null) return skill.NeedsTarget ? CastRefusal.BadTarget : null;
        if (Pk.Objection(caster, target) is { } objection) return objection;

        float reach = Reach(caster, skill, target) + (caster is Player ? PlayerReachMargin : 0);
        return caster.Position.FlatDistanceTo(target.Position) > reach ? CastRefusal.TooFar : null;
    }

    private void Dash(Cast cast)
    {
        Fighter caster = cast.Caster;
        Skill skill = cast.Skill;
        float length = skill.Dash == SkillDash.ToTarget && cast.Target is { } target
            ? Math.Clamp(caster.Position.FlatDistanceTo(target.Position) - target.Radius - caster.Radius, 0, skill.DashLength)
            : skill.DashLength;
        if (caster.CanMove)
            World.Shift(
                caster, cast.Line.Map.Reach(caster.Position, caster.Position + Flat.Heading(cast.Yaw) * length));
        if (skill.IsDodge) caster.DodgesUntil = Server.Uptime + skill.Stiffness;
        AnnounceStage(cast, DashStage);
    }

    private void BeginChant(Cast cast)
    {
        Fighter caster = cast.Caster;
        caster.Chanting = cast;
        AnnounceStage(cast, ChantStage);
        Later(cast.Skill.Chant, () =>
        {
            if (!ReferenceEquals(caster.Chanting, cast)) return;
            if (!cast.Stands)
            {
                BreakChant(caster);
                return;
            }

            // The skill lands where a target that has gone meanwhile stood.
            caster.Chanting = null;
            if (cast.Target?.Line == cast.Line) TakeAim(cast);
            Swing(cast);
        });
    }

    private void Swing(Cast cast)
    {
        Fighter caster = cast.Caster;
        Skill skill = cast.Skill;
        caster.StiffUntil = Server.Uptime + skill.Stiffness;

        // A cast that came early within the margin gains no time.
        caster.ReadyAt[skill.Chain] = Math.Max(Server.Uptime, caster.ReadyAt.GetValueOrDefault(skill.Chain)) + skill.Cooldown;
        caster.SendToViewers(new ResBeginSkillMessage
        {
            skillInfo =
            {
                new BeginSkillInfo
                {
                    SkillID = skill.Id,
                    skillLV = skill.Level,
                    CasterID = caster.Id,
                    TargetID = cast.Target?.Id ?? 0,
                    skillPos = com.proto.Vector3.From(cast.Aim),
                    dircetionY = cast.Yaw,
                },
            },
        });
        if (caster is Player player) SendCooldown(player, skill);
        if (skill.IsDodge) return;

        int flight = skill.IsMissile
            ? (int)(caster.Position.FlatDistanceTo(cast.Aim) / MissileMetresPerMillisecond)
            : 0;
        foreach ((int index, int moment) in skill.Moments.Index())
            Later(moment + flight, () => Land(cast, isFirst: index == 0));
    }

    private void SendCooldown(Player player, Skill skill) =>
        player.Send(new ResSkillCoolingMessage { skillId = skill.Id, endTime = Server.Now + player.ReadyAt[skill.Chain] - Server.Uptime });

    /// <summary>
    /// In the tick nearest to that moment, not the first after it: the number is to come with the blow.
    /// </summary>
    private void Later(int milliseconds, Action action) =>
        Server.After(milliseconds - GameServer.TickMilliseconds / 2, action);
}
