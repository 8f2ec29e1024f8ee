/*
 * Ties row names of the character window to the numbers behind them. Basic is a fixed table of
 * getters that take the role, whereas Shares and Elements read a given BaseAbility at once and
 * return a new array, which doesn't follow later changes. Percent turns the ten-thousandths of
 * Shares into text.
 */
namespace Kel;

/// <summary>The attributes that the character window lists, with the names of their rows.</summary>
internal static class ShownAttributes
{
    public static readonly (string Row, int NameText, Func<RoleObject, long> Of)[] Basic =
    [
        ("vital", 400, role => role.MaxHP), ("speed", 415, role => role.BaseAbility.Speed),
        ("phyAtk", 401, role => role.BaseAbility.AttackMin), ("mgiAtk", 402, role => role.BaseAbility.MagicAttackMin),
        ("phyDef", 403, role => role.BaseAbility.Defence), ("mgiDef", 404, role => role.BaseAbility.MagicDefence),
        ("hit", 405, role => role.BaseAbility.Hit), ("dodge", 406, role => role.BaseAbility.Dodge),
        ("criti", 407, role => role.BaseAbility.Crit), ("thoughness", 408, role => role.BaseAbility.Toughness),
        ("critiDamage", 409, role => role.BaseAbility.StrCrit), ("critiDefence", 410, role => role.BaseAbility.ReStrCrit),
    ];

    /// <summary>In ten-thousandths.</summary>
    public static (string Row, float Value)[] Shares(in BaseAbility of) =>
    [
        ("through", of.PhyStrike),
        ("throughResist", of.PhyResist),
        ("throughMagic", of.MagicStrike),
        ("throughResistMagic", of.MagicResist),
        ("damageReduce", of.PhyReduce),
        ("damageReduceMagic", of.MagicReduce),
        ("damageRebound", of.PhyDeep),
        ("damageReboundMagic", of.MagicDeep),
    ];

    /// <summary>
    /// Row names and fields differ in wording: "gold" takes the Metal values and "soild" the Earth
    /// ones.
    /// </summary>
    public static (string Element, int Attack, int Resistance)[] Elements(in BaseAbility of) =>
    [
        ("gold", of.AtkMetal, of.ResMetal), ("wood", of.AtkWood, of.ResWood), ("water", of.AtkWater, of.ResWater),
        ("fire", of.AtkFire, of.ResFire), ("soild", of.AtkEarth, of.ResEarth),
    ];

    /// <summary>
    /// 1250 becomes 12.5%, or 12.50% with two decimals; the decimal sign follows the current
    /// culture.
    /// </summary>
    public static string Percent(float tenThousandths, int decimals = 1) =>
        $"{(tenThousandths / 100).ToString($"F{decimals}")}%";
}
