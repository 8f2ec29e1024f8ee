namespace Kel;

// Small records that other features keep with the player.
public sealed partial class Player
{
    /// <summary>The player's own listings in the auction house.</summary>
    public readonly List<Goods> AuctionSellList = [];

    /// <summary>The player's place in each type of ranking.</summary>
    public readonly Dictionary<int, int> mainPlayerRankDic = [];

    /// <summary>For each item, how often the bag could pay for compounding it.</summary>
    public readonly Dictionary<int, long> compoundDic = [];

    private long npcID;

    public int Curvipvalue { get; set; }

    public long GetNPCid() => npcID;

    public void SetNPCid(long id) => npcID = id;

    public int GetMainPlayerRankByType(int type) => mainPlayerRankDic.GetValueOrDefault(type);

    public void AddAuctionGood(Goods item)
    {
        RemoveAuctionItem(item.ID);
        AuctionSellList.Add(item);
    }

    public void RemoveAuctionItem(long id) => AuctionSellList.RemoveAll(item => item.ID == id);

    public void ClearAuctionGood() => AuctionSellList.Clear();

    public void ErgodicCompound()
    {
        compoundDic.Clear();
        foreach (CompoundTemplate recipe in CompoundTemplateData.GetAll() ?? []) ErgodicCompoundCosume(recipe, recipe.q_targetgoods);
    }

    public void ErgodicCompoundCosume(CompoundTemplate row, int target)
    {
        long times = row.consumeDic.Select(cost => GetGoodsNum(cost.Key) / Math.Max(cost.Value, 1)).DefaultIfEmpty().Min();
        if (row.q_targetgoods != 0 && times > 0) compoundDic[target] = compoundDic.GetValueOrDefault(target) + times;
    }
}
