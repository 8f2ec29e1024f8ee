namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Player
{
    /// <summary>For each item, how often the bag could pay for compounding it.</summary>
    public readonly Dictionary<int, long> compoundDic = [];

    public void ErgodicCompoundCosume(CompoundTemplate row, int target)
    {
        long times = row.consumeDic.Select(cost => GetGoodsNum(cost.Key) / Math.Max(cost.Value, 1)).DefaultIfEmpty().Min();
        if (row.q_targetgoods != 0 && times > 0) compoundDic[target] = compoundDic.GetValueOrDefault(target) + times;
    }
}
