namespace Kel.LocalServer;

/// <summary>
/// The craft that monsters and bots share: getting at an enemy and using the right skill. A subclass says whom.
/// </summary>
public abstract class FightingBrain : Brain
{
    private const int ReplanEvery = 400;
    private const float GoalDrift = 1;

    private readonly Elbowroom _elbowroom = new();
    private Vector3 _chased;
    private long _replanAt;
    private int _lastPlainStep = -1;

    /// <summary>The uptime at which it last cast, or otherwise got on with its fight.</summary>
    protected long GotOnAt { get; set; }

    /// <summary>The nearest that it may attack and that passes the test; null when there is none so near.</summary>
    protected static Fighter? NearestEnemy(Fighter self, GameServer server, float within, Func<Fighter, Fighter, bool> suits)
    {
        var pk = server.Get<PkFeature>();
        IReadOnlyList<Entity> all = self.Line!.Entities;
        Fighter? nearest = null;
        for (int i = 0; i < all.Count; i++)
        {
            float distance = self.Position.FlatDistanceTo(all[i].Position);
            if (distance <= within && all[i] is Fighter other && suits(self, other) && pk.MayAttack(self, other))
            {
                nearest = other;
                within = distance;
            }
        }

        return nearest;
    }

    /// <summary>One tick of the fight against that enemy.</summary>
    protected void Fight(Fighter self, Fighter enemy, GameServer server)
    {
        var casts = server.Get<CastFeature>();
        if (self.IsStunned || casts.IsBusy(self)
            || server.Get<SkillFeature>().SkillsOf(self) is not [var plain, ..] skills) return;

        float distance = self.Position.FlatDistanceTo(enemy.Position);
        float reach = CastFeature.Reach(self, plain, enemy);
        Fighter? host = Elbowroom.FindHost(self, enemy);

        // On its way to a place of its own it doesn't stop in somebody else's.
        bool mayStrike = host is null || self.Path.Count == 0;
        if (mayStrike && Choose(self, enemy, distance, skills, casts) is { } skill
            && casts.TryCast(self, skill, skill.Healing > 0 ? null : enemy) is null)
        {
            GotOnAt = server.Uptime;
            if (skill.Chain == plain.Chain) _lastPlainStep++;
        }
        else if (self.Path.Count > 0 && host is Player { Path.Count: > 0 })
        {
            // On the same way it would run inside the player.
            self.Halt();
            _replanAt = server.Uptime + ReplanEvery;
        }
        else if (distance > reach || host is not null || Elbowroom.IsTooNear(self, enemy, reach))
        {
            Chase(self, enemy, reach, server);
        }
    }

    /// <summary>Sets off round the walls. False when there is no way, or it cannot move.</summary>
    protected static bool TryGo(Fighter self, Vector3 goal)
    {
        MapInfo map = self.Line!.Map;
        if (!self.CanMove || self.Speed == 0 || !map.TryStand(goal, out goal)
            || map.FindWay(self.Position, goal) is not { } way)
            return false;

        self.Walk(way);
        return true;
    }

    /// <summary>Whether it would use that skill at all.</summary>
    protected virtual bool Uses(Fighter self, Skill skill) => !skill.IsDodge;

    /// <summary>The strongest that is ready and reaches, else the next step of the plain attack.</summary>
    private Skill? Choose(Fighter self, Fighter enemy, float distance, IReadOnlyList<Skill> skills, CastFeature casts)
    {
        int plainSteps = 1;
        while (plainSteps < skills.Count && skills[plainSteps].Chain == skills[0].Chain) plainSteps++;

        for (int i = skills.Count - 1; i >= plainSteps; i--)
        {
            Skill skill = skills[i];
            if (!casts.HasCooled(self, skill) || !Uses(self, skill)) continue;

            // A second plain attack is for an enemy that keeps its distance.
            if (skill.Cooldown <= skills[0].Cooldown && distance <= CastFeature.Reach(self, skills[0], enemy)) continue;
            if (skill.Healing > 0 ? casts.MostHurtFriend(self, skill) is not null : distance <= CastFeature.Reach(self, skill, enemy))
                return skill;
        }

        Skill step = skills[(_lastPlainStep + 1) % plainSteps];
        return casts.HasCooled(self, step) && distance <= CastFeature.Reach(self, step, enemy) ? step : null;
    }

    private void Chase(Fighter self, Fighter enemy, float reach, GameServer server)
    {
        if (server.Uptime < _replanAt || (self.Path.Count > 0 && _chased.FlatDistanceTo(enemy.Position) < GoalDrift))
            return;

        _chased = enemy.Position;
        _replanAt = server.Uptime + ReplanEvery;
        TryGo(self, _elbowroom.PlaceAbout(self, enemy, reach));
    }
}
