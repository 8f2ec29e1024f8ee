using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>The kinds of attribute, by the numbers that the tables use. Rates are in ten-thousandths.</summary>
public enum Stat
{
    MaxHp = 400, Attack, MagicAttack, Defence, MagicDefence, Hit, Dodge, Crit, Toughness, CritDamage, CritResist, Drain,

    /// <summary>Thousandths of a unit a second.</summary>
    Speed = 413,
    Pierce = 420, MagicPierce, Resist, MagicResist, Deepen, MagicDeepen, Reduce, MagicReduce, ExtraDamage,
    PlayerReduce = 430,
    ExpRate = 440, DropRate, MoneyRate,
    MetalAttack = 450, WoodAttack, WaterAttack, FireAttack, EarthAttack, MetalResist, WoodResist, WaterResist, FireResist, EarthResist,
    HitRate = 4051, DodgeRate = 4061, CritRate = 4071, ToughnessRate = 4081, CritDamageRate = 4091, CritResistRate = 4101,
    MonsterDamage = 4291, BossDamage, PlayerDamage,
}

/// <summary>
/// The attributes of one fighter: sums, each raised by the sum of its rates. The order of adding does not matter.
/// </summary>
public sealed class Sheet
{
    /// <summary>A rate of 100 %.</summary>
    public const int Whole = 10_000;

    private readonly Dictionary<Stat, (long Sum, long Rate)> _entries = [];
    private readonly Dictionary<Stat, long> _unweighed = [];

    /// <summary>The power of what was added by <see cref="AddWorth"/>.</summary>
    public long OwnWorth { get; private set; }

    /// <summary>Never below 0.</summary>
    public long this[Stat stat] =>
        _entries.TryGetValue(stat, out var entry)
            ? Math.Max(0, entry.Sum) * Math.Max(0, Whole + entry.Rate) / Whole
            : 0;

    public static IEnumerable<(Stat Stat, long Value)> Read(string attributes)
    {
        foreach (string entry in attributes.Split([',', ';']))
        {
            if (entry.Split('_') is [var stat, var value, ..])
                yield return ((Stat)int.Parse(stat, CultureInfo.InvariantCulture), long.Parse(value, CultureInfo.InvariantCulture));
        }
    }

    public void Add(Stat stat, long value) => Change(stat, value, 0);

    /// <summary>Adds a value that counts as so much power, whatever the common weights say.</summary>
    public void AddWorth(Stat stat, long value, long power)
    {
        Add(stat, value);
        _unweighed[stat] = _unweighed.GetValueOrDefault(stat) + value;
        OwnWorth += power;
    }

    /// <summary>What the common weights apply to.</summary>
    public long Weighed(Stat stat) => this[stat] - _unweighed.GetValueOrDefault(stat);

    /// <summary>Raises the sum by so many ten-thousandths, or lowers it.</summary>
    public void AddRate(Stat stat, long rate) => Change(stat, 0, rate);

    /// <summary>Adds a table's "401_20,403_5". A third field is not read; "" and "0" add nothing.</summary>
    public void Add(string attributes, long times = 1)
    {
        foreach ((Stat stat, long value) in Read(attributes)) Add(stat, value * times);
    }

    /// <summary>As <see cref="Add(string, long)"/>, for values that are rates.</summary>
    public void AddRates(string rates)
    {
        foreach ((Stat stat, long rate) in Read(rates)) AddRate(stat, rate);
    }

    /// <summary>
    /// Adds what an occupation or a monster has by its row: <c>hp</c>, <c>attack</c>, <c>defence</c> and <c>speed</c>.
    /// </summary>
    public void AddBase(TableRow row)
    {
        Add(Stat.MaxHp, row.Long("hp"));
        Add(Stat.Attack, row.Int("attack"));
        Add(Stat.MagicAttack, row.Int("attack"));
        Add(Stat.Defence, row.Int("defence"));
        Add(Stat.MagicDefence, row.Int("defence"));
        Add(Stat.Speed, row.Int("speed"));
    }

    /// <summary>As the client takes it, but for the power and the present hit points.</summary>
    public PlayerAbilityAttribute Describe() => new()
    {
        maxHp = this[Stat.MaxHp],
        attackMin = Narrow(Stat.Attack),
        attackMax = Narrow(Stat.Attack),
        magicAttackMin = Narrow(Stat.MagicAttack),
        magicAttackMax = Narrow(Stat.MagicAttack),
        defence = Narrow(Stat.Defence),
        magicDefence = Narrow(Stat.MagicDefence),
        speed = Narrow(Stat.Speed),
        hit = Narrow(Stat.Hit),
        dodge = Narrow(Stat.Dodge),
        crit = Narrow(Stat.Crit),
        toughness = Narrow(Stat.Toughness),
        strCrit = Narrow(Stat.CritDamage),
        reStrCrit = Narrow(Stat.CritResist),
        drains = this[Stat.Drain],
        phyStrike = this[Stat.Pierce],
        magicStrike = this[Stat.MagicPierce],
        phyResist = this[Stat.Resist],
        magicResist = this[Stat.MagicResist],
        phyDeep = this[Stat.Deepen],
        magicDeep = this[Stat.MagicDeepen],
        phyReduce = this[Stat.Reduce],
        magicReduce = this[Stat.MagicReduce],
        atkMetal = Narrow(Stat.MetalAttack),
        atkWood = Narrow(Stat.WoodAttack),
        atkWater = Narrow(Stat.WaterAttack),
        atkFire = Narrow(Stat.FireAttack),
        atkEarth = Narrow(Stat.EarthAttack),
        resMetal = Narrow(Stat.MetalResist),
        resWood = Narrow(Stat.WoodResist),
        resWater = Narrow(Stat.WaterResist),
        resFire = Narrow(Stat.FireResist),
        resEarth = Narrow(Stat.EarthResist),
        expRate = Narrow(Stat.ExpRate),
        dropRate = Narrow(Stat.DropRate),
        dropMoneyRate = Narrow(Stat.MoneyRate),
        monsterDamage = Narrow(Stat.MonsterDamage),
        bossMonsterDamage = Narrow(Stat.BossDamage),
        pvpDamage = Narrow(Stat.PlayerDamage),
        pvpReduce = Narrow(Stat.PlayerReduce),
        hitPre = Narrow(Stat.HitRate),
        dodgePre = Narrow(Stat.DodgeRate),
        critPre = Narrow(Stat.CritRate),
        toughnessPre = Narrow(Stat.ToughnessRate),
        strcritPre = Narrow(Stat.CritDamageRate),
        restrcritPre = Narrow(Stat.CritResistRate),
    };

    private int Narrow(Stat stat) => int.CreateSaturating(this[stat]);

    private void Change(Stat stat, long value, long rate)
    {
        (long oldSum, long oldRate) = _entries.GetValueOrDefault(stat);
        _entries[stat] = (oldSum + value, oldRate + rate);
    }
}
