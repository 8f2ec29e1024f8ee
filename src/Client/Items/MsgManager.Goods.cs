using com.proto;

namespace Kel;

public enum GoodUseType
{
    Drop = 0,
    Use = 1,
    EquipMent = 2,

    /// <summary>Never sent: a worn bead is emptied by 4.</summary>
    ExpericePeral = 3,
}

public sealed partial class MsgManager
{
    private const int WholeContainer = 1;
    private const int UnlockByGems = 2;

    public void ReqUseGoodBackpack(Goods goods, GoodUseType type, int count = 1) => new ReqUseGoodBackpackMessage
    {
        useType = (int)type,
        gID = goods.ID,
        gridId = goods.PackegPos,
        count = count,
        modeID = goods.goodindex,
    }.Send();

    /// <param name="items">Each with its id, and the count to take apart.</param>
    public void ReqDeComposeMessage(IEnumerable<ItemAttribute> items)
    {
        var request = new ReqDeComposeMessage();
        request.item.AddRange(items);
        request.Send();
        Log.Info($"发送分解请求数量：{request.item.Count}");
    }

    /// <summary>Has the server keep the kind of item that the quick-use button holds.</summary>
    public void ReqAddLiquidMessage(long itemid)
    {
        new ReqAddLiquidMessage { itemid = itemid }.Send();
        Log.Info($"发送设置药水请求请求，ID{itemid}");
    }

    /// <summary>Buys all locked cells up to that one.</summary>
    public void SendUnlockBoxMessage(int bagType, int index)
    {
        new ReqUnlockBoxMessage { bagType = bagType, ExpandType = UnlockByGems, ExpandPosIndex = index }.Send();
        Log.Info("发送解锁背包格子消息！");
    }

    public void SendReqRollMessage(long rollsID, long goodsID, bool giveUp)
    {
        Log.Info("请求roll点");
        new ReqRollMessage { rollsID = rollsID, goodsID = goodsID, giveUp = giveUp }.Send();
    }

    public void SendPackageAsk(int bagType, int type)
    {
        new ReqBackpackListMessage { type = type, bagType = bagType }.Send();
        Log.Info("发送背包初始化信息请求！");
    }

    [On(Order.First)]
    private void AskForContainers(WorldEntered _)
    {
        SendPackageAsk(GoodsManager.Bag, WholeContainer);
        SendPackageAsk(GoodsManager.Warehouse, WholeContainer);
    }
}
