/*
 * Sums a role's goods and measures its experience from the current lists and level table,
 * computing everything anew on each call.
 */
namespace Kel;

public partial class RoleObject
{
    public readonly List<Goods> PackegGoods = [];
    public readonly List<Goods> InventoryGoods = [];

    public long Cultivation => GetGoodsNum(GoodsId.Cultivation);

    public long GetGoodsNum(int id)
    {
        // Stacks of the same id add up: 30 and 20 give 50, and an id that isn't held gives 0.
        long total = 0;
        foreach (Goods item in PackegGoods) total += item.goodindex == id ? item.Amount : 0;
        return total;
    }

    public long GetNextLvNeedExp() =>
        RoleLevelTemplateData.HasTemplate(Level) ? RoleLevelTemplateData.GetNextLvExp(Level) : 0;

    /// <summary>The fill of the experience bar; full where there is no next level.</summary>
    public float GetExpSilder() => GetNextLvNeedExp() is var needed and > 0 ? (float)((double)Exp / needed) : 1;
}
