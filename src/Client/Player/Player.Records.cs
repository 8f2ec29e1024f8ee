using System.Collections;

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

    /// <summary>The facing that <see cref="SetRoleDir"/> has asked for, and the seconds to turn in.</summary>
    public Quaternion targetRotation;
    public float RotaTime;
    public bool bTurn;

    public bool completeUpdate;

    private long npcID;

    public int Curvipvalue { get; set; }

    public long GetNPCid() => npcID;

    public void SetNPCid(long id) => npcID = id;

    public int GetMainPlayerRankByType(int type) => mainPlayerRankDic.GetValueOrDefault(type);

    /// <param name="dir">In eighths of a turn to the left, from the east.</param>
    public void SetRoleDir(int dir, float rotaTime)
    {
        (RotaTime, bTurn) = (rotaTime, true);
        targetRotation = dir is >= 0 and < 8 ? Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(90 - 45 * dir), 0, 0) : default;
        if (targetRotation == default) Log.Warning("设置方向 出  错");
    }

    public IEnumerator UpdatePackGoods() => Helper.DelayToInvokeDo(() => completeUpdate = true, 1);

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
