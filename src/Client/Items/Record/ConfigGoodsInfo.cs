namespace Kel;

/// <summary>An item as a table gives it. An occupation or sex of 0 means any.</summary>
public struct ConfigGoodsInfo(int goodsId, int goodsNum, int bind, int job, int sex)
{
    public int goodsId = goodsId;
    public int goodsNum = goodsNum;
    public int bind = bind;
    public int job = job;
    public int sex = sex;

    /// <summary>Empty for an item that the table lacks.</summary>
    public readonly string Name => Helper.GoodsName(goodsId);

    /// <summary>Whether the bag holds that many.</summary>
    public readonly bool IsHeld => Readiness.Holding(goodsId, goodsNum).IsReady;
}
