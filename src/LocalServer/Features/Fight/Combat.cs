using com.proto;

namespace Kel.LocalServer;

/// <param name="Attacker">Null when the world itself does it.</param>
/// <param name="Damage">The hit points really lost.</param>
public sealed record Wounded(Fighter? Attacker, Fighter Victim, long Damage) : IHappening;

/// <summary>The victim lies where it fell, and its viewers know.</summary>
public sealed record Killed(Fighter? Killer, Fighter Victim) : IHappening;

/// <summary>The one way in which anybody loses hit points.</summary>
public sealed class Combat : Feature
{
    /// <summary>Returns the hit points really lost. The dead, and those who are on no map, lose none.</summary>
    public long Hurt(Fighter? attacker, Fighter victim, long damage)
    {
        if (damage <= 0 || victim.IsDead || victim.Line is null) return 0;

        damage = Math.Min(damage, victim.Hp);
        victim.Hp -= damage;
        victim.Announce((AttributeCode.Hp, victim.Hp));
        bool dies = victim.IsDead;
        if (dies)
        {
            victim.Halt();
            victim.SendToViewers(new ResMapObjectSyncMessage { absInfos = { victim.Place() } });
            victim.HasNews = false;
        }

        Server.Raise(new Wounded(attacker, victim, damage));

        // LATER(fight): on Killed, rewards, drops, removing the corpse, the return of monsters and the revival of roles
        if (dies) Server.Raise(new Killed(attacker, victim));
        return damage;
    }
}
