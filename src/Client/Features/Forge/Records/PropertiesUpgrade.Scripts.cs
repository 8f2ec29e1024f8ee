/*
 * Holds numbers and one text for other code to fill in and read; it has no logic, so each number
 * stays 0 and the text null until someone assigns them.
 */
namespace Kel;

/// <summary>Base attribute values, most of them for each kind of damage.</summary>
public sealed class PropertiesUpgrade
{
    /// <summary>
    /// Each lower bound pairs with the upper bound of the same kind below. The fields are
    /// independent, so whoever writes one bound has to keep the pair in order.
    /// </summary>
    public int dwBasePhyAtkMin, dwBaseFireAtkMin, dwBaseColdAtkMin, dwBaseLightningMin, dwBaseChaosMin, dwBaseWindMin;
    public int dwBasePhyAtkMax, dwBaseFireAtkMax, dwBaseColdAtkMax, dwBaseLightningMax, dwBaseChaosMax, dwBaseWindMax;
    public int dwBasePhyCtValue, dwBaseFireCtValue, dwBaseColdCtValue, dwBaseLightningCtValue, dwBaseChaosCtValue, dwBaseWindCtValue;
    public int dwBasePhyCtPowerValue, dwBaseFireCtPowerValue, dwBaseColdCtPowerValue;
    public int dwBaseLightningCtPowerValue, dwBaseChaosCtPowerValue, dwBaseWindCtPowerValue;
    public int dwBasePhyHitValue, dwBaseFireHitValue, dwBaseColdHitValue, dwBaseLightningHitValue, dwBaseChaosHitValue, dwBaseWindHitValue;
    public int dwBasePhyDodge, dwBaseFireDodge, dwBaseColdDodge, dwBaseLightningDodge, dwBaseChaosDodge, dwBaseWindDodge;
    public int dwBaseMaxHp, dwBaseMaxMp, dwBaseMaxEp;
    public int dwBaseStr, dwBaseDex, dwBaseCon, dwBaseInt, dwBaseLuc, dwBaseBurden;
    public int dwBasePhyArmor, dwBaseFireResistant, dwBaseColdResistant;
    public int dwBaseLightningResistant, dwBaseChaosResistant, dwBaseWindResistant;
    /// <summary>
    /// A value of its own, not a sum of the resistances above.
    /// </summary>
    public int dwBaseElementResistant;
    public int dwBaseBlockValue, dwBaseBlockReduce, dwSkillPoint;
    public string? strNotification;
}
