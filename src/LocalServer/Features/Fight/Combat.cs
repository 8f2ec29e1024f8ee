namespace Kel.LocalServer;

/// <param name="Attacker">Null when the world itself does it.</param>
/// <param name="Damage">The hit points really lost.</param>
public sealed record Wounded(Fighter? Attacker, Fighter Victim, long Damage) : IHappening;

/// <summary>The victim lies where it fell, and its viewers know.</summary>
/// <param name="Killer">Of a monster its <see cref="Monster.Owner"/>, whoever struck last; for a bot in a
/// team, the player whom it follows.</param>
public sealed record Killed(Fighter? Killer, Fighter Victim) : IDeed
{
    public Deed? Deed =>
        (Killer, Victim) is (Role role, Monster monster) ? new(role, Goal.Kill, monster.ModelId) : null;
}

/// <summary>The one way in which anybody loses hit points or gets them back, and who is in a fight.</summary>
public sealed class Combat : Feature
{
    private const int FightLingers = 5000;
    private const int RestEvery = 3000;
    private const float RestShare = 0.08f;

    private readonly List<Fighter> _fighting = [];
    private long _nextRestAt;

    /// <summary>Returns the hit points really lost. The dead, and those who are on no map, lose none.</summary>
    public long Hurt(Fighter? attacker, Fighter victim, long damage)
    {
        if (damage <= 0 || victim.IsDead || victim.Line is null) return 0;
        if (attacker is not null && victim is Monster { IsProofAgainst: { } isProof } && isProof(attacker)) return 0;

        damage = Math.Min(damage, victim.Hp - (victim.IsUndying ? 1 : 0));
        victim.Hp -= damage;
        victim.Announce((AttributeCode.Hp, victim.Hp));
        bool dies = victim.IsDead;
        if (dies)
        {
            victim.Halt();
            victim.AnnounceState();
        }
        else if (attacker is not null)
        {
            Engage(victim);
        }

        if (victim is Monster struck && attacker is not null) Anger(struck, attacker, damage);
        Server.Raise(new Wounded(attacker, victim, damage));
        if (dies)
            Server.Raise(new Killed(victim is Monster slain ? Credited(slain.Owner ?? attacker) : attacker, victim));
        return damage;
    }

    /// <summary>Returns the hit points really gained. It raises no dead.</summary>
    public long Heal(Fighter fighter, long amount)
    {
        amount = Math.Min(amount, fighter.MaxHp - fighter.Hp);
        if (amount <= 0 || fighter.IsDead) return 0;

        fighter.Hp += amount;
        fighter.Announce((AttributeCode.Hp, fighter.Hp));
        return amount;
    }

    /// <summary>Puts it into its fighting stance, for some seconds more.</summary>
    public void Engage(Fighter fighter)
    {
        fighter.FightsUntil = Server.Uptime + FightLingers;
        if (fighter.IsFighting) return;

        fighter.IsFighting = true;
        _fighting.Add(fighter);
        fighter.AnnounceState();
    }

    public override void Tick()
    {
        for (int i = _fighting.Count - 1; i >= 0; i--)
        {
            Fighter fighter = _fighting[i];
            if (Server.Uptime < fighter.FightsUntil) continue;

            _fighting.RemoveAt(i);
            fighter.IsFighting = false;
            if (!fighter.IsDead) fighter.AnnounceState();
        }

        if (Server.Uptime < _nextRestAt) return;

        _nextRestAt = Server.Uptime + RestEvery;
        foreach (Character character in Roster.All)
        {
            if (character.Role is { IsFighting: false, Line: not null } and not Player { HasLoadedMap: false })
                Heal(character.Role, (long)(character.Role.MaxHp * RestShare));
        }
    }

    internal static void SetOwner(Monster monster, Role? owner)
    {
        if (monster.Owner == owner) return;

        // Only over a boss is it worth a line of text.
        monster.Owner = owner;
        if (monster.IsBoss) monster.Announce(monster.OwnerNews);
    }

    private static Fighter? Credited(Fighter? killer) =>
        killer?.Brain?.Master is { } master && master.Line == killer.Line ? master : killer;

    private static void Remember(Player player) => player.Character.Health = (double)player.Hp / player.MaxHp;

    [On]
    private static void OnLeaving(Leaving leaving) => Remember(leaving.Player);

    [On]
    private void OnSaving(Saving _)
    {
        foreach (Player player in Server.Players) Remember(player);
    }

    private static void Anger(Monster monster, Fighter attacker, long damage)
    {
        monster.Hatred[attacker] = monster.Hatred.GetValueOrDefault(attacker) + damage;

        // A player takes a monster from a bot.
        bool isToBeHad = monster.Owner is null || (monster.Owner is Bot && attacker is Player);
        if (isToBeHad && attacker is Role role) SetOwner(monster, role);
    }
}
