namespace Kel;

/// <summary>Higher item levels first, and within a level what adds to the attack.</summary>
public sealed class GoodsCompare : IComparer<Goods>
{
    public int Compare(Goods? x, Goods? y) => Rank(y?.GoodsBaseInfo).CompareTo(Rank(x?.GoodsBaseInfo));

    private static (int Level, bool Attacks) Rank(GoodsTemplate? row) => row is null ? default
        : (row.q_Goodlevel, row.additionIndex.ContainsKey(EGOODS_ADDON_PRO.ATTACK)
            || row.additionIndex.ContainsKey(EGOODS_ADDON_PRO.MAGIC_ATTACK));
}
