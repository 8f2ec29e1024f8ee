/*
 * Steers a bot that accompanies a player. Think runs in order of urgency: healing a hurt teammate
 * comes first, then fighting a chosen enemy, then catching up with the master. The chosen enemy
 * and the next times to look or to walk are kept between calls, so the costlier searches run at
 * intervals while the fight goes on at each call.
 */
namespace Kel.LocalServer;

/// <summary>
/// A bot in a team: it keeps behind a player, fights whatever the team is fighting, and heals if it can.
/// In an instance it also opens a fight.
/// </summary>
public sealed class FollowingBrain(Player master, Team team) : FightingBrain
{
    private const int LookEvery = 400;
    /// <summary>
    /// Both distances are under Slack, so a bot in its place does not set off again at once.
    /// </summary>
    private const float Behind = 2.6f, BehindInSaddle = 4;
    private const float Slack = 4.5f;
    private const float Sight = 10;
    private const float Leash = 24;
    private const float LostBeyond = 45;
    private const int DegreesApart = 42;
    private const double NeedsHealingBelow = 0.75;

    private Fighter? _enemy;
    private long _lookAt;
    private long _approachAt;
    private bool _isApproaching;

    public override Player Master => master;

    public override void Think(Fighter self, GameServer server)
    {
        if (master.Line != self.Line || Tends((Role)self, server)) return;

        float distance = self.Position.FlatDistanceTo(master.Position);
        // The enemy is dropped when the bot has strayed more than 24 from its master, so that it
        // returns instead of chasing on.
        if (_enemy is not null && (distance > Leash || !server.Get<PkFeature>().MayAttack(self, _enemy))) _enemy = null;
        if (_enemy is null && server.Uptime >= _lookAt)
        {
            // Sets the pace for following as well as for looking, as both happen inside this
            // block.
            _lookAt = server.Uptime + LookEvery;
            _enemy = distance > Leash ? null : NearestEnemy(self, server, Leash, Concerns);
            if (_enemy is null && distance > Slack && !server.Get<CastFeature>().IsBusy(self))
                Follow(self, distance, server);
        }

        if (_enemy is not null) Fight(self, _enemy, server);
    }

    protected override bool Uses(Fighter self, Skill skill) => !skill.IsDodge && skill.UnlockLevel <= self.Level;

    private bool Concerns(Fighter self, Fighter other)
    {
        if (other is not Monster { IsReturning: false } monster
            || monster.Position.FlatDistanceTo(master.Position) > Leash) return false;
        // On a line with rules a monster within 10 of the master is attacked unprovoked.
        // Elsewhere, or farther off, it must already hate someone in the team.
        if (self.Line!.Rules is not null && monster.Position.FlatDistanceTo(master.Position) <= Sight) return true;

        foreach (Character member in team.Members)
        {
            if (member.Role is { } mate && monster.Hatred.ContainsKey(mate)) return true;
        }

        return false;
    }

    /// <summary>
    /// A healer's gift reaches only those around it, so it leaves the fight and goes to whoever needs it most.
    /// </summary>
    private bool Tends(Role self, GameServer server)
    {
        if (self.Character.Job != TeamFeature.HealerJob || Patient(self) is not { } patient) return false;

        var casts = server.Get<CastFeature>();
        Skill? gift = server.Get<SkillFeature>().SkillsOf(self).FirstOrDefault(static skill => skill.BuffsFriends);
        // False lets Think go on to the fight, so a healer whose gift is not ready still fights.
        if (gift is null || !Uses(self, gift) || !casts.HasCooled(self, gift) || casts.IsBusy(self)) return false;
        // A null from TryCast counts as success; anything else leaves this turn to the fight.
        if (gift.Covers(self.Position, self.Yaw, self.Position, patient))
            return casts.TryCast(self, gift, null) is null;

        // Between attempts the last answer stands: a healer on its way stays out of the fight, and
        // one that found no way fights on.
        if (server.Uptime >= _approachAt)
        {
            _approachAt = server.Uptime + LookEvery;
            _isApproaching = TryGo(self, patient.Position);
        }

        return _isApproaching;
    }

    private Role? Patient(Role self)
    {
        Role? patient = null;
        double least = NeedsHealingBelow;
        foreach (Character member in team.Members)
        {
            if (member.Role is not { IsDead: false } mate || mate.Line != self.Line
                || mate.Position.FlatDistanceTo(self.Position) > Leash)
                continue;
            // The cast avoids whole-number division, which would make 40 of 100 come out as 0. Of
            // equal shares the earlier member is kept.
            if ((double)mate.Hp / mate.MaxHp is var share && share < least)
            {
                patient = mate;
                least = share;
            }
        }

        return patient;
    }

    // Each has a place of its own in a fan behind the player.
    private void Follow(Fighter self, float distance, GameServer server)
    {
        int seat = team.Members.IndexOf(((Role)self).Character);
        // Even seats go to one side and odd ones to the other: seats 1 to 4 stand at 159, 201, 117
        // and 243 degrees from the master's heading.
        float side = master.Yaw + 180 + (seat % 2 == 0 ? 1 : -1) * ((seat + 1) / 2 - 0.5f) * DegreesApart;
        Vector3 place = self.Line!.Map.Reach(
            master.Footing, master.Footing + Flat.Heading(side) * (self is Role { Mount: not 0 } ? BehindInSaddle : Behind));
        // Beyond 45 the bot is placed directly without trying to walk; nearer, just when walking
        // fails. One that cannot move is left where it is.
        if (self.CanMove && (distance > LostBeyond || !TryGo(self, place)))
            server.Get<WorldFeature>().Place(self, place);
    }
}
