using com.proto;
using static Kel.EGOODS_ADDON_PRO;

namespace Kel;

// What windows all over the game ask about items.
public sealed partial class GoodsManager
{
    /// <summary>The plate of a place without an item.</summary>
    public const int EmptyPlate = 7;

    private static readonly string[] Plates = ["b", "ll", "l", "z", "c", "h", "w", "d"];
    private static readonly string[] TipsPlates = ["baisedi", "lvsedi", "lansedi", "zisedi", "huangsedi", "hongsedi"];

    private static readonly string[] Frames =
        [
            "cmn_goods_kuang_01b",
            "cmn_goods_kuang_02b",
            "cmn_goods_kuang_03b",
            "cmn_goods_kuang_04b",
            "cmn_goods_kuang_05b",
            "cmn_goods_kuang_06b",
        ];

    /// <summary>The link that an item opens in place of being used, by sub-type.</summary>
    private readonly Dictionary<int, uint> jumpcfg = [];

    /// <summary>The plate behind an item of quality 0 to 7; empty for any other.</summary>
    public static string GetPlateIconName(int Quality) => Plates.ElementAtOrDefault(Quality) ?? "";

    /// <summary>The frame around an item of quality 0 to 5.</summary>
    public static string GetLevelIconName(int Quality) => Frames.ElementAtOrDefault(Quality) ?? "";

    /// <summary>The band behind the name of an item of quality 0 to 5.</summary>
    public static string GetTipsGoodsPlateName(int Quality) => TipsPlates.ElementAtOrDefault(Quality) ?? "";

    /// <summary>What one recast attribute adds to the fight power.</summary>
    /// <param name="occ">0 for the player's.</param>
    public static float GetAddonAtckValue(UpAddonRandom info, int occ)
    {
        var occupation = (EOCCUPATION)(occ == 0 ? Me.Job : occ);
        var kind = (EGOODS_ADDON_PRO)info.type;
        bool counts = kind switch
        {
            ATTACK or PHY_STRIKE or PHY_DEEP => occupation is EOCCUPATION.OC_WARRIOR,
            MAGIC_ATTACK or MAGIC_STRIKE or MAGIC_DEEP => occupation is EOCCUPATION.OC_MASTER or EOCCUPATION.OC_MAGE,
            _ => kind is (>= MAX_HP and <= HP) or (>= PHY_STRIKE and <= MAGIC_REDICE) or (>= ATK_METAL and <= RES_EARTH),
        };
        return counts ? info.value * ForceTemplateData.forceDic.GetValueOrDefault(kind) : 0;
    }

    /// <summary>The bag's first stack of that kind.</summary>
    public Goods? GetPackgeGoods(int id)
    {
        foreach (Goods item in Me.PackegGoods)
        {
            if (item.GoodsBaseInfo is null) Log.Error($"客户端找不到物品ID：{item.goodindex}");
            else if (item.goodindex == id) return item;
        }

        return null;
    }

    /// <summary>Opens the window in which items of this sort are spent, if they have one.</summary>
    public bool QuickLinkUI(GoodsTemplate goodsTemplate)
    {
        if (GameObjectManager.Instance.AskForNewName(goodsTemplate)) return true;

        foreach (string entry in jumpcfg.Count == 0 ? Helper.Instance.GetGoodsJumpInfo() : [])
        {
            if (entry.Split(':') is [var key, var value, ..] && int.TryParse(key, out int subType)
                && uint.TryParse(value, out uint target))
                jumpcfg[subType] = target;
        }

        if (!jumpcfg.TryGetValue(goodsTemplate.s_subType, out uint link)) return false;

        UIManager.Instance.GeneralGotoConfig(link, goodsTemplate.q_id);
        return true;
    }
}
