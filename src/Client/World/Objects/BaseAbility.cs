/*
 * Holds a creature's figures in plain public fields. As a struct it is copied on assignment, so
 * changing a copy leaves the source as it was. SetValue overwrites most of the fields from a
 * server message, while the arithmetic and the texts reach them by type number or through Combine.
 */
using com.proto;

namespace Kel;

/// <summary>The fight attributes of a creature. Its speed is in millimetres a second.</summary>
public partial struct BaseAbility
{
    /// <summary>
    /// Being long, these don't fit the int references of Whole, so code that works by type treats
    /// HP and MAX_HP apart.
    /// </summary>
    public long Hp, MaxHp;
    /// <summary>
    /// Each attack is a range in two fields. Write raises the upper end to at least the lower;
    /// SetValue takes both ends as sent.
    /// </summary>
    public int AttackMin, AttackMax, MagicAttackMin, MagicAttackMax, Defence, MagicDefence;
    public int Speed, Dodge, Hit, Toughness, Crit, StrCrit, ReStrCrit;
    public float Drains, PhyDeep, MagicDeep, PhyReduce, MagicReduce, PhyStrike, PhyResist, MagicStrike, MagicResist;
    /// <summary>
    /// No type number leads to these four: SetValue and the operators carry them, but Parse and
    /// ToList don't.
    /// </summary>
    public float Hr, MagicHr, Thorns, MagicThorns;
    public int AtkMetal, AtkWood, AtkWater, AtkFire, AtkEarth;
    public int ResMetal, ResWood, ResWater, ResFire, ResEarth;
    /// <summary>
    /// SetValue leaves this row and the Dmg and Rdc rows untouched, so they keep what they held
    /// before.
    /// </summary>
    public int ExpRate, DropRate, SkillTime, ExtraDamage;
    public int DmgMetal, DmgWood, DmgWater, DmgFire, DmgEarth;
    public int RdcMetal, RdcWood, RdcWater, RdcFire, RdcEarth;

    /// <summary>The fight power.</summary>
    public long Fight;

    /// <summary>
    /// Takes the server's figures, none below 0. Hit points and fight power come by other ways, and stay.
    /// </summary>
    public void SetValue(PlayerAbilityAttribute server)
    {
        // Each figure is limited by itself: -5 becomes 0, and 12 stays 12.
        AttackMin = Math.Max(server.attackMin, 0);
        AttackMax = Math.Max(server.attackMax, 0);
        MagicAttackMin = Math.Max(server.magicAttackMin, 0);
        MagicAttackMax = Math.Max(server.magicAttackMax, 0);
        Defence = Math.Max(server.defence, 0);
        MagicDefence = Math.Max(server.magicDefence, 0);
        Speed = Math.Max(server.speed, 0);
        Dodge = Math.Max(server.dodge, 0);
        Hit = Math.Max(server.hit, 0);
        Toughness = Math.Max(server.toughness, 0);
        Crit = Math.Max(server.crit, 0);
        StrCrit = Math.Max(server.strCrit, 0);
        ReStrCrit = Math.Max(server.reStrCrit, 0);
        Drains = Math.Max(server.drains, 0);
        PhyDeep = Math.Max(server.phyDeep, 0);
        MagicDeep = Math.Max(server.magicDeep, 0);
        PhyReduce = Math.Max(server.phyReduce, 0);
        MagicReduce = Math.Max(server.magicReduce, 0);
        PhyStrike = Math.Max(server.phyStrike, 0);
        PhyResist = Math.Max(server.phyResist, 0);
        MagicStrike = Math.Max(server.magicStrike, 0);
        MagicResist = Math.Max(server.magicResist, 0);
        Hr = Math.Max(server.hr, 0);
        MagicHr = Math.Max(server.magicHr, 0);
        Thorns = Math.Max(server.thorns, 0);
        MagicThorns = Math.Max(server.magicThorns, 0);
        AtkMetal = Math.Max(server.atkMetal, 0);
        AtkWood = Math.Max(server.atkWood, 0);
        AtkWater = Math.Max(server.atkWater, 0);
        AtkFire = Math.Max(server.atkFire, 0);
        AtkEarth = Math.Max(server.atkEarth, 0);
        ResMetal = Math.Max(server.resMetal, 0);
        ResWood = Math.Max(server.resWood, 0);
        ResWater = Math.Max(server.resWater, 0);
        ResFire = Math.Max(server.resFire, 0);
        ResEarth = Math.Max(server.resEarth, 0);
    }
}
