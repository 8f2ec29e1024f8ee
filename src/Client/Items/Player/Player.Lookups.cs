/*
 * Searches the bag, a second list named InventoryGoods and the worn slots by walking them on each
 * call, with no index to keep in step. Queries by name, slot or type pass through the predicate
 * forms of GetGoods and GetGoodList, while stack ids and plain kinds have loops of their own. A
 * search without a hit gives null or an empty list. Nothing here changes an item.
 */
namespace Kel;

// Finding items. A long is the id of one stack, an int that of a kind; each gives the first match. Lists
// and maps are the caller's to keep.
public sealed partial class Player
{
    public long pMoney => GetPlayerCurrency(GoodsId.Money);

    public long pGem => GetPlayerCurrency(GoodsId.Gem);

    public long bindGem => GetPlayerCurrency(GoodsId.BoundGem);

    public long runeExp => GetPlayerCurrency(GoodsId.RuneExp);

    public long runeEssence => GetPlayerCurrency(GoodsId.RuneEssence);

    /// <summary>What is worn, and then the equipment in the bag.</summary>
    public Dictionary<long, Goods> AllEquipments =>
        Equipment.Values.Concat(GetGoodsListByType(GoodsKind.Equipment)).DistinctBy(item => item.ID).ToDictionary(item => item.ID);

    /// <summary>
    /// Currencies are counted like any other kind of item, so the properties above differ only in
    /// the kind they pass.
    /// </summary>
    public long GetPlayerCurrency(int modelId) => GetGoodsNum(modelId);

    /// <summary>In the bag.</summary>
    public Goods? GetGoodsPos(long id) => WithId(PackegGoods, id);

    public Goods? GetGoodsPosInv(long id) => WithId(InventoryGoods, id);

    public Goods? GetGoodsInv(long id) => GetGoodsPosInv(id);

    /// <summary>In the bag, or worn.</summary>
    public Goods? GetGoods(long id) => GetGoodsPos(id) ?? GetEquip(id);

    public Goods? GetALLGoodsPos(long id) => GetGoods(id);

    /// <summary>
    /// The argument's type picks the overload: a kind held in a long would be compared with stack
    /// ids instead. Items without a template are passed over.
    /// </summary>
    public Goods? GetGoods(int modelId)
    {
        foreach (Goods item in PackegGoods)
        {
            if (item.goodindex == modelId && item.GoodsBaseInfo is not null) return item;
        }

        return null;
    }

    public Goods? GetNoneBindGoods(int modelId) => GetGoods(item => item.goodindex == modelId && !item.bBind);

    /// <summary>By its internal name.</summary>
    public Goods? GetGoods(string name) => GetGoods(item => item.OrgName == name);

    /// <summary>
    /// Goes from the kind to its template's name and compares that with OrgName, not with
    /// goodindex. An unknown kind gives null.
    /// </summary>
    public Goods? GetGoodsbyIndex(int modelId) =>
        GoodsTemplateData.FindTemplate(modelId) is { } row ? GetGoods(row.q_name) : null;

    /// <summary>
    /// Looks in the bag only. An item without a template compares as null and so matches no
    /// position.
    /// </summary>
    public Goods? GetGoodByEquipPos(int position) => GetGoods(item => item.GoodsBaseInfo?.q_Equiptype == position);

    public Goods? GetGoods(Predicate<Goods>? match) => PackegGoods.Find(match ?? Any);

    public List<Goods> GetGoodList(int modelId) => GetGoodList(item => item.goodindex == modelId);

    public List<Goods> GetGoodList(Predicate<Goods>? match) => PackegGoods.FindAll(match ?? Any);

    /// <summary>
    /// Keeps the bag's order. A subtype passed twice lists its items twice, and no subtypes give an
    /// empty list.
    /// </summary>
    public List<Goods> GetSTypeGoodList(params int[] subTypes) =>
        [.. from item in PackegGoods from subType in subTypes where item.GoodsBaseInfo?.s_subType == subType select item];

    /// <param name="job">0 for any.</param>
    public List<Goods> GetGoodListByCondition(int quality, int steps, int stars, int job, params int[] subTypes) =>
        GetSTypeGoodList(subTypes).FindAll(item => item.GoodsBaseInfo is { } row
            && (row.s_quality, row.s_steps, row.s_stars) == (quality, steps, stars) && (job == 0 || row.s_job == 0 || row.s_job == job));

    /// <param name="type">A <see cref="GoodsKind"/>.</param>
    public List<Goods> GetGoodsListByType(int type) => GetGoodList(item => item.GoodsBaseInfo?.Type == type);

    private static bool Any(Goods item) => true;

    private static Goods? WithId(List<Goods> container, long id)
    {
        foreach (Goods item in container)
        {
            if (item.ID == id) return item;
        }

        return null;
    }
}
