/*
 * Turns the loaded weight rows into one dictionary from attribute kind to weight, which
 * AddonInfo.GetAddonAtckValue multiplies by a bonus's max. OnFinished passes the rows one after
 * another to SetGoodFightForce, which starts afresh each time, so the last row's weights are the
 * ones that stay. Fight power must therefore be asked for only after the table has loaded; before
 * that, or after Clear, each weight reads as 0.
 */
namespace Kel;

public sealed class ForceTemplateData : TemplateDict<int, ForceTemplate>
{
    /// <summary>
    /// Shared by all occupations. A kind without an entry is read as weight 0, so a forgotten
    /// assignment raises no error but silently drops that bonus from fight power.
    /// </summary>
    public static readonly Dictionary<EGOODS_ADDON_PRO, float> forceDic = [];

    /// <summary>Several attributes take another one's column on purpose: stored fight power depends on it.</summary>
    public static void SetGoodFightForce(ForceTemplate goodforce)
    {
        // Makes each call replace the whole set, so that no weight of an earlier row can remain
        // beside those of the new one.
        forceDic.Clear();
        forceDic[EGOODS_ADDON_PRO.EGAP_HP_VALUE_ADD] = goodforce.q_hp;
        forceDic[EGOODS_ADDON_PRO.EGAP_MP_VALUE_ADD] = goodforce.MP;
        forceDic[EGOODS_ADDON_PRO.EGAP_ATK_PHY_VALUE_ADD] = goodforce.q_attack_max;
        forceDic[EGOODS_ADDON_PRO.EGAP_ATK_ELE_VALUE_ADD] = goodforce.q_magic_attack_max;
        forceDic[EGOODS_ADDON_PRO.EGAP_ADDTION_ARMOR_VALUE_ADD] = goodforce.q_defense;
        forceDic[EGOODS_ADDON_PRO.EGAP_RESIST_VALUE_ADD] = goodforce.q_magic_defence;
        forceDic[EGOODS_ADDON_PRO.EGAP_DODGE_VALUE_ADD] = goodforce.q_fiee_point;
        forceDic[EGOODS_ADDON_PRO.EGAP_TEN_VALUE_ADD] = goodforce.q_toughness;
        forceDic[EGOODS_ADDON_PRO.EGAP_CT_Frame_ADD] = goodforce.q_crit;
        forceDic[EGOODS_ADDON_PRO.EGAP_CT_VALUE_ADD] = goodforce.Critpower;
        forceDic[EGOODS_ADDON_PRO.EGAP_METAL_PHY_ADD] = goodforce.Damagepenetration;
        forceDic[EGOODS_ADDON_PRO.EGAP_MOFAJIANFEI_ADD] = goodforce.q_magic_reduce;
        forceDic[EGOODS_ADDON_PRO.EGAP_WULIJIANFEI_ADD] = goodforce.q_phy_reduce;
        forceDic[EGOODS_ADDON_PRO.EGAP_WUIFANSHANG_ADD] = goodforce.Antiinjury_Physics;
        forceDic[EGOODS_ADDON_PRO.EGAP_MOFAFANSHANG_ADD] = goodforce.Antiinjury_Magic;
        forceDic[EGOODS_ADDON_PRO.MAX_HP] = goodforce.q_hp;
        forceDic[EGOODS_ADDON_PRO.ATTACK] = goodforce.q_attack_max;
        forceDic[EGOODS_ADDON_PRO.MAGIC_ATTACK] = goodforce.q_magic_attack_max;
        forceDic[EGOODS_ADDON_PRO.DEFENCE] = goodforce.q_defense;
        forceDic[EGOODS_ADDON_PRO.MAGIC_DEFENCE] = goodforce.q_magic_defence;
        forceDic[EGOODS_ADDON_PRO.HIT] = goodforce.q_hit_point;
        forceDic[EGOODS_ADDON_PRO.DODGE] = goodforce.q_fiee_point;
        forceDic[EGOODS_ADDON_PRO.CRIT] = goodforce.q_crit;
        // Takes the same column as RE_STR_CRIT below; q_toughness goes to EGAP_TEN_VALUE_ADD and
        // the two resist kinds instead.
        forceDic[EGOODS_ADDON_PRO.TOUGHNESS] = goodforce.q_restr_crit;
        forceDic[EGOODS_ADDON_PRO.STR_CRIT] = goodforce.q_str_crit;
        forceDic[EGOODS_ADDON_PRO.RE_STR_CRIT] = goodforce.q_restr_crit;
        // DRAINS and HP share q_hp with MAX_HP and EGAP_HP_VALUE_ADD, so doubling that one column
        // doubles the weight of all four.
        forceDic[EGOODS_ADDON_PRO.DRAINS] = goodforce.q_hp;
        forceDic[EGOODS_ADDON_PRO.HP] = goodforce.q_hp;
        forceDic[EGOODS_ADDON_PRO.PHY_STRIKE] = goodforce.q_phy_strike;
        forceDic[EGOODS_ADDON_PRO.MAGIC_STRIKE] = goodforce.q_magic_strike;
        // Both resist kinds are weighed by q_toughness; editing q_phy_resist or q_magic_resist in
        // the table does not change them.
        forceDic[EGOODS_ADDON_PRO.PHY_RESIST] = goodforce.q_toughness;
        forceDic[EGOODS_ADDON_PRO.MAGIC_RESIST] = goodforce.q_toughness;
        // Both deep kinds follow q_crit in the same way, not q_phy_deep and q_magic_deep.
        forceDic[EGOODS_ADDON_PRO.PHY_DEEP] = goodforce.q_crit;
        forceDic[EGOODS_ADDON_PRO.MAGIC_DEEP] = goodforce.q_crit;
        forceDic[EGOODS_ADDON_PRO.PHY_REDICE] = goodforce.q_phy_reduce;
        forceDic[EGOODS_ADDON_PRO.MAGIC_REDICE] = goodforce.q_magic_reduce;
        forceDic[EGOODS_ADDON_PRO.EXP_RATE] = goodforce.q_exp_rate;
        forceDic[EGOODS_ADDON_PRO.DROP_MONEY_RATE] = goodforce.q_drop_money_rate;
        forceDic[EGOODS_ADDON_PRO.PVP_REDUCE] = goodforce.q_pvp_reduce;
        forceDic[EGOODS_ADDON_PRO.MONSTER_DAMAGE] = goodforce.q_monster_damage;
        forceDic[EGOODS_ADDON_PRO.BOSSMONSTER_DAMAGE] = goodforce.q_bossmonster_damage;
        forceDic[EGOODS_ADDON_PRO.PVP_DAMAGE] = goodforce.q_pvp_damage;
        forceDic[EGOODS_ADDON_PRO.HIT_PRE] = goodforce.q_hit_pre;
        forceDic[EGOODS_ADDON_PRO.DODGE_PRE] = goodforce.q_dodge_pre;
        forceDic[EGOODS_ADDON_PRO.CRIT_PRE] = goodforce.q_crit_pre;
        forceDic[EGOODS_ADDON_PRO.TOUGHNESS_PRE] = goodforce.q_toughness_pre;
        forceDic[EGOODS_ADDON_PRO.STR_CRIT_PRE] = goodforce.q_str_crit_pre;
        forceDic[EGOODS_ADDON_PRO.RE_STR_CRIT_PRE] = goodforce.q_re_str_crit_pre;
        forceDic[EGOODS_ADDON_PRO.ATK_METAL] = goodforce.q_atk_metal;
        forceDic[EGOODS_ADDON_PRO.ATK_WOOD] = goodforce.q_atk_wood;
        forceDic[EGOODS_ADDON_PRO.ATK_WATER] = goodforce.q_atk_water;
        forceDic[EGOODS_ADDON_PRO.ATK_FIRE] = goodforce.q_atk_fire;
        forceDic[EGOODS_ADDON_PRO.ATK_EARTH] = goodforce.q_atk_earth;
        forceDic[EGOODS_ADDON_PRO.RES_METAL] = goodforce.q_res_metal;
        forceDic[EGOODS_ADDON_PRO.RES_WOOD] = goodforce.q_res_wood;
        forceDic[EGOODS_ADDON_PRO.RES_WATER] = goodforce.q_res_water;
        forceDic[EGOODS_ADDON_PRO.RES_FIER] = goodforce.q_res_fire;
        forceDic[EGOODS_ADDON_PRO.RES_EARTH] = goodforce.q_res_earth;
    }

    /// <summary>
    /// The order of Rows matters: with three rows the dictionary is filled three times and only the
    /// third filling is kept. With no rows nothing is called, and the dictionary stays as it was.
    /// </summary>
    public override void OnFinished() => Array.ForEach(Rows, SetGoodFightForce);

    /// <summary>
    /// The dictionary is static, so it would otherwise keep its weights after the table itself has
    /// been cleared.
    /// </summary>
    public override void Clear() => forceDic.Clear();
}
