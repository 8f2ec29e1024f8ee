using com.proto;

namespace Kel.LocalServer;

// What happens when a skill lands. Its victims are picked only then, so one can walk out of a warned attack.
public sealed partial class CastFeature
{
    private BuffFeature Buffs => field ??= Server.Get<BuffFeature>();

    /// <summary>
    /// Shows the number of a wound or a healing that no swing brings, as that of a burn. Change the hit
    /// points afterwards.
    /// </summary>
    public static void ShowHit(Fighter source, int skillId, Fighter target, Hit hit)
    {
        var message = new ResSkillHurtResultMessage { casterID = source.Id, skillID = skillId, hurtResult = { Describe(target, hit) } };

        // A player's own client shows every gain by itself.
        if (hit.Kind == HitKind.Heal) target.Line?.SendToWatchers(target, message);
        else target.SendToViewers(message);
    }

    /// <summary>
    /// The friend in the skill's area who lacks the greatest share of its hit points, if any lacks a good deal.
    /// </summary>
    internal Fighter? MostHurtFriend(Fighter caster, Skill skill) =>
        Within(caster.Line!, skill, caster.Position, caster.Yaw, caster.Position)
            .Where(friend => friend.Hp <= friend.MaxHp * (1 - skill.Healing) && Pk.AreFriends(caster, friend))
            .MinBy(friend => (double)friend.Hp / friend.MaxHp);

    private static HurtResultInfo Describe(Fighter target, Hit hit) => new() { targetID = target.Id, result = { Describe(hit) } };

    private static HurtResult Describe(Hit hit) => new() { type = (int)hit.Kind, value = hit.Value };

    private static IEnumerable<Fighter> Within(MapLine line, Skill skill, Vector3 from, float yaw, Vector3 aim) =>
        line.Entities.OfType<Fighter>().Where(fighter => !fighter.IsDead && skill.Covers(from, yaw, aim, fighter));

    private static IEnumerable<Fighter> Within(Cast cast) =>
        Within(cast.Line, cast.Skill, cast.Caster.Position, cast.Yaw, cast.Aim);

    private void Land(Cast cast, bool isFirst)
    {
        if (!cast.Stands) return;

        Fighter caster = cast.Caster;
        Skill skill = cast.Skill;
        if (skill.Healing > 0 && MostHurtFriend(caster, skill) is { } hurt)
        {
            long healing = (long)(hurt.MaxHp * skill.Healing * Damage.ForceAround(caster));
            ShowHit(caster, skill.Id, hurt, new Hit(HitKind.Heal, healing));
            Combat.Heal(hurt, healing);
        }

        if (isFirst && skill is { Buff: not 0, BuffsFriends: true })
        {
            foreach (Fighter friend in Within(cast).Where(other => Pk.AreFriends(caster, other)).ToList())
            {
                Buffs.Add(friend, skill.Buff, caster);
            }
        }

        if (skill.Force > 0) Strike(cast, isFirst);
    }

    private void Strike(Cast cast, bool isFirst)
    {
        Fighter caster = cast.Caster;
        Skill skill = cast.Skill;
        List<(Fighter Victim, Hit Hit)> blows = [.. Victims(cast).Select(victim => (victim, Roll(cast, victim)))];
        if (blows.Count == 0) return;

        // The client lowers the hit points by what it is shown, so the true ones must follow it.
        var message = new ResSkillHurtResultMessage { casterID = caster.Id, skillID = skill.Id };
        foreach ((Fighter victim, Hit hit) in blows)
        {
            message.hurtResult.Add(Describe(victim, hit));
            if (isFirst && hit.Value > 0 && TryKnockBack(cast, victim))
            {
                message.hurtResult[^1].position = com.proto.Vector3.From(victim.Position);
            }
        }

        // Once for a skill, and never for the common strokes: more would hide the numbers that count.
        if (isFirst && skill.Button > 0 && Damage.ElementIn(blows[0].Hit, caster, blows[0].Victim) is { } element)
            message.hurtResult[0].result.Add(Describe(element));

        caster.SendToViewers(message);
        foreach ((Fighter victim, Hit hit) in blows)
        {
            if (hit.Value == 0) continue;

            Combat.Hurt(caster, victim, hit.Value);
            if (isFirst && skill is { Buff: not 0, BuffsFriends: false }) Buffs.Add(victim, skill.Buff, caster);
        }

        if (blows.Exists(blow => blow.Hit.Value > 0)) Combat.Heal(caster, caster.Sheet[Stat.Drain]);
    }

    /// <summary>
    /// A role's own target is hit even if it has stepped aside; a monster's, only by what homes in on it.
    /// </summary>
    private IEnumerable<Fighter> Victims(Cast cast)
    {
        Fighter caster = cast.Caster;
        Skill skill = cast.Skill;
        Fighter? target = cast.Target;
        IEnumerable<Fighter> near = skill.MostVictims == 1 && target is not null
            ? []
            : Within(cast).OrderBy(other => other.Position.FlatDistanceTo(cast.Aim));
        bool hitsItsTarget = skill.MostVictims == 1 || (caster is Role && skill.NeedsTarget);
        if (target is not null && hitsItsTarget) near = near.Prepend(target).Distinct();
        return near.Where(other => Pk.MayAttack(caster, other)).Take(skill.MostVictims);
    }

    private Hit Roll(Cast cast, Fighter victim) => victim switch
    {
        Monster { IsReturning: true } => new Hit(HitKind.Immune),
        Monster { IsProofAgainst: { } isProof } when isProof(cast.Caster) => new Hit(HitKind.Immune),
        _ when Server.Uptime < victim.ShieldedUntil => new Hit(HitKind.Immune),
        _ when Server.Uptime < victim.DodgesUntil => new Hit(HitKind.Dodged),
        _ => Damage.Roll(cast.Caster, victim, cast.Skill.Force / cast.Skill.Moments.Count, Dice),
    };

    private bool TryKnockBack(Cast cast, Fighter victim)
    {
        if (cast.Skill.KnockBack <= 0 || victim is Monster { IsBoss: true } or { Speed: 0 } or Player { Track.IsInAir: true }) return false;

        // One that was on its way must be seen to stop.
        bool wasMoving = victim.Path.Count > 0;
        Vector3 away = Flat.Heading(cast.Caster.Position.YawTo(victim.Position)) * cast.Skill.KnockBack;
        World.Shift(victim, cast.Line.Map.Reach(victim.Position, victim.Position + away));
        victim.HasNews = wasMoving;
        return true;
    }
}
