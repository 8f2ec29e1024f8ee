/*
 * Holds one row of weights, a column for each attribute, which ForceTemplateData copies into a
 * dictionary by attribute kind. A weight is the fight power that one point of a bonus is worth: at
 * 0.5, a bonus with a max of 200 adds 100. A new column has no effect until SetGoodFightForce
 * assigns it to a kind.
 */
namespace Kel;

/// <summary>The weight of each attribute in fight power. The last row counts for everybody.</summary>
[ConfigStructAttr]
public sealed class ForceTemplate : ITemplate<int>
{
    /// <summary>
    /// The key of the row, but it does not choose the weights: they are looked up by attribute kind
    /// only, whatever the occupation.
    /// </summary>
    public int q_Occupation;
    public float q_attack_max;
    public float q_magic_attack_max;
    public float q_defense;
    public float q_magic_defence;
    public float q_hp;
    public float q_hit_point;
    public float q_crit;
    public float q_fiee_point;
    public float q_toughness;
    public float q_str_crit;
    public float q_restr_crit;
    public float q_atk_metal;
    public float q_atk_wood;
    public float q_atk_water;
    public float q_atk_fire;
    public float q_atk_earth;
    public float q_res_metal;
    public float q_res_wood;
    public float q_res_water;
    public float q_res_fire;
    public float q_res_earth;
    public float q_phy_deep;
    public float q_magic_deep;
    public float q_phy_reduce;
    public float q_magic_reduce;
    public float q_phy_strike;
    public float q_magic_strike;
    public float q_phy_resist;
    public float q_magic_resist;
    public float q_exp_rate;
    public float q_drop_money_rate;
    public float q_monster_damage;
    public float q_bossmonster_damage;
    public float q_pvp_damage;
    public float q_pvp_reduce;
    public float q_hit_pre;
    public float q_dodge_pre;
    public float q_crit_pre;
    public float q_toughness_pre;
    public float q_str_crit_pre;
    public float q_re_str_crit_pre;
    public float MP;
    public float Damagepenetration;
    public float Antiinjury_Magic;
    public float Antiinjury_Physics;
    public float Critpower;

    public int GetKey() => q_Occupation;
}
