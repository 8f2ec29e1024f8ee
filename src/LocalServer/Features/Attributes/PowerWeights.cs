/*
 * Reduces a sheet to one number, the power. PowerOf multiplies each listed attribute by the weight
 * in its column, taking the common ones and the attack group that suits the job. Attributes in
 * none of the lists, such as speed, count for nothing.
 */
namespace Kel.LocalServer;

/// <summary>What each attribute counts towards the one figure by which characters are compared.</summary>
internal static class PowerWeights
{
    /// <summary>
    /// Sheet.AddBase gives both kinds of attack to everyone, so just one group may count.
    /// </summary>
    private static readonly (Stat Stat, string Column)[] Physical =
        [(Stat.Attack, "q_attack_max"), (Stat.Pierce, "q_phy_strike"), (Stat.Deepen, "q_phy_deep")];

    private static readonly (Stat Stat, string Column)[] Magic =
        [(Stat.MagicAttack, "q_magic_attack_max"), (Stat.MagicPierce, "q_magic_strike"), (Stat.MagicDeepen, "q_magic_deep")];

    private static readonly (Stat Stat, string Column)[] Common =
    [
        (Stat.MaxHp, "q_hp"), (Stat.Defence, "q_defense"), (Stat.MagicDefence, "q_magic_defence"),
        (Stat.Hit, "q_hit_point"), (Stat.Dodge, "q_fiee_point"), (Stat.Crit, "q_crit"), (Stat.Toughness, "q_toughness"),
        (Stat.CritDamage, "q_str_crit"), (Stat.CritResist, "q_restr_crit"),
        (Stat.Resist, "q_phy_resist"),
        (Stat.MagicResist, "q_magic_resist"),
        (Stat.Reduce, "q_phy_reduce"),
        (Stat.MagicReduce, "q_magic_reduce"),
        (Stat.MetalAttack, "q_atk_metal"), (Stat.WoodAttack, "q_atk_wood"), (Stat.WaterAttack, "q_atk_water"),
        (Stat.FireAttack, "q_atk_fire"), (Stat.EarthAttack, "q_atk_earth"),
        (Stat.MetalResist, "q_res_metal"), (Stat.WoodResist, "q_res_wood"), (Stat.WaterResist, "q_res_water"),
        (Stat.FireResist, "q_res_fire"), (Stat.EarthResist, "q_res_earth"),
    ];

    /// <summary>
    /// Weighed leaves out what AddWorth added, whose power is already in OwnWorth. Fractions are
    /// cut once, after the sum: 45 + 0.7 with an OwnWorth of 100 makes 145.
    /// </summary>
    public static long PowerOf(Sheet sheet, int job, TableRow weights) => sheet.OwnWorth
        + (long)Common
            .Concat(RoleRules.FightsWithMagic(job) ? Magic : Physical)
            .Sum(entry => sheet.Weighed(entry.Stat) * (double)weights.Float(entry.Column));
}
