namespace Kel.LocalServer;

/// <summary>How a blow has ended, by the numbers of the client's floating texts.</summary>
public enum HitKind { Physical = 0, Magic = 1, Critical = 3, Heal = 20, Metal = 30, Dodged = 40, Immune = 41 }

public readonly record struct Hit(HitKind Kind, long Value = 0);

/// <summary>What a blow does. Attributes that are points count against a yardstick that grows with the attacker's level.</summary>
public static class Damage
{
    private const double Spread = 0.05;
    private const double UsualCritChance = 0.05;
    private const double UsualCritFactor = 1.5;
    private const double MostDodgeChance = 0.5;
    private const double LeastFactor = 0.2;

    /// <summary>How many times its bare strength a role of that level is expected to have, with all that it has gathered.</summary>
    public static double ExpectedStrength(int level) => 1.2 + 0.03 * level;

    /// <summary>Raises bare strength to so many times <see cref="ExpectedStrength"/>.</summary>
    public static void RaiseToExpected(Sheet sheet, int level, double times = 1)
    {
        for (Stat stat = Stat.MaxHp; stat <= Stat.MagicDefence; stat++)
        {
            sheet.AddRate(stat, (long)((ExpectedStrength(level) * times - 1) * Sheet.Whole));
        }
    }

    /// <summary>The defence that halves a blow: four times what a role of that level is expected to have.</summary>
    public static double Yardstick(int level) => 4 * (10 + 4 * level) * ExpectedStrength(level);

    public static bool IsMagic(Fighter fighter) => fighter is Role role && RoleRules.FightsWithMagic(role.Character.Job);

    /// <inheritdoc cref="InstanceRules.Force"/>
    public static double ForceAround(Fighter fighter) => fighter.Line?.Rules?.Force ?? 1;

    public static long AttackOf(Fighter fighter) => fighter.Sheet[IsMagic(fighter) ? Stat.MagicAttack : Stat.Attack];

    /// <param name="force">Times the attacker's attack.</param>
    public static Hit Roll(Fighter attacker, Fighter victim, double force, Random dice)
    {
        Sheet ours = attacker.Sheet;
        Sheet theirs = victim.Sheet;
        double yardstick = Yardstick(attacker.Level);
        double dodgeChance = Lead(theirs, Stat.Dodge, ours, Stat.Hit) / yardstick + Rate(theirs[Stat.DodgeRate] - ours[Stat.HitRate]);
        if (dice.NextDouble() < Math.Min(dodgeChance, MostDodgeChance)) return new Hit(HitKind.Dodged);

        double damage = Steady(attacker, victim, force) * (1 + Spread * (2 * dice.NextDouble() - 1));
        double critChance = UsualCritChance + Lead(ours, Stat.Crit, theirs, Stat.Toughness) / yardstick
            + Rate(ours[Stat.CritRate] - theirs[Stat.ToughnessRate]);
        if (dice.NextDouble() >= critChance) return new Hit(IsMagic(attacker) ? HitKind.Magic : HitKind.Physical, AtLeastOne(damage));

        double critFactor = UsualCritFactor + Lead(ours, Stat.CritDamage, theirs, Stat.CritResist) / yardstick
            + Rate(ours[Stat.CritDamageRate] - theirs[Stat.CritResistRate]);
        return new Hit(HitKind.Critical, AtLeastOne(damage * Math.Max(1, critFactor)));
    }

    /// <summary>Without any chance in it, as a burn does it.</summary>
    public static long Steady(Fighter attacker, Fighter victim, double force)
    {
        Sheet ours = attacker.Sheet;
        Sheet theirs = victim.Sheet;
        (Stat defence, Stat pierce, Stat resist, Stat deepen, Stat reduce) = IsMagic(attacker)
            ? (Stat.MagicDefence, Stat.MagicPierce, Stat.MagicResist, Stat.MagicDeepen, Stat.MagicReduce)
            : (Stat.Defence, Stat.Pierce, Stat.Resist, Stat.Deepen, Stat.Reduce);

        double attack = AttackOf(attacker) + ours[Stat.ExtraDamage];
        for (Stat element = Stat.MetalAttack; element <= Stat.EarthAttack; element++) attack += ElementLead(ours, element, theirs);

        double yardstick = Yardstick(attacker.Level);
        double armour = theirs[defence] * Math.Max(0, 1 + Rate(theirs[resist] - ours[pierce]));
        long bonus = ours[deepen] - theirs[reduce] + (attacker, victim) switch
        {
            (_, Monster { IsBoss: true }) => ours[Stat.MonsterDamage] + ours[Stat.BossDamage],
            (_, Monster) => ours[Stat.MonsterDamage],
            (Role, _) => ours[Stat.PlayerDamage] - theirs[Stat.PlayerReduce],
            _ => 0,
        };
        double exposure = victim.Line?.Rules?.ExposureOf(victim) ?? 1;
        return AtLeastOne(
            attack * force * ForceAround(attacker) * exposure * yardstick / (yardstick + armour) * Math.Max(LeastFactor, 1 + Rate(bonus)));
    }

    /// <summary>The element that has added most to that blow, and its share of it. Null if that is nothing to speak of.</summary>
    public static Hit? ElementIn(Hit hit, Fighter attacker, Fighter victim)
    {
        Stat strongest = Stat.MetalAttack;
        double whole = AttackOf(attacker) + attacker.Sheet[Stat.ExtraDamage];
        for (Stat element = Stat.MetalAttack; element <= Stat.EarthAttack; element++)
        {
            double lead = ElementLead(attacker.Sheet, element, victim.Sheet);
            whole += lead;
            if (lead > ElementLead(attacker.Sheet, strongest, victim.Sheet)) strongest = element;
        }

        long share = (long)(hit.Value * ElementLead(attacker.Sheet, strongest, victim.Sheet) / Math.Max(1, whole));
        return share > 0 ? new Hit(HitKind.Metal + (strongest - Stat.MetalAttack), share) : null;
    }

    private static double ElementLead(Sheet one, Stat element, Sheet other) =>
        Lead(one, element, other, element + (Stat.MetalResist - Stat.MetalAttack));

    private static double Lead(Sheet one, Stat stat, Sheet other, Stat counter) => Math.Max(0, one[stat] - other[counter]);

    private static double Rate(long tenThousandths) => (double)tenThousandths / Sheet.Whole;

    private static long AtLeastOne(double damage) => Math.Max(1, (long)Math.Round(damage));
}
