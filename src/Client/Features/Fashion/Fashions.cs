/*
 * Stores what the server's fashion messages carry, in FashionManager or on the role, before it
 * raises FashionDataUpdate, because the open windows answer that event by reading the stored state
 * back.
 */
using com.proto;

namespace Kel;

/// <summary>What the server says of fashions. <see cref="FashionManager"/> keeps it.</summary>
internal sealed class Fashions : ClientFeature
{
    [MessageHandler]
    public void TakeList(ResFashionListMessage msg)
    {
        FashionManager.Instance.SetData(msg);
        DelegateManager.FashionDataUpdate?.Invoke(msg.type);
        Log.Error("收到时装数据消息");
    }

    [MessageHandler]
    public void TakeCabinet(ResTreasurePavilionMessage msg)
    {
        // Level and cost are both in place before the news goes out, since UIHouseCabinet reads
        // the two together when it hears it.
        FashionManager fashions = FashionManager.Instance;
        fashions.treLevel = msg.treLevel;
        fashions.consumeList = PayGood.GetPayGoodNew(msg.cost, ',', ':');
        DelegateManager.FashionDataUpdate?.Invoke(FashionNews.Cabinet);
        Log.Error("收到珍宝阁数据消息");
    }

    /// <summary>The models follow the list of worn artifacts, which comes first.</summary>
    [MessageHandler]
    public void TakeWorn(ResOnFashionPosMessage msg)
    {
        GameObjectManager.Instance.GetRoleObject(msg.id)?.SetFashionData(msg);
        DelegateManager.FashionDataUpdate?.Invoke(FashionNews.State);
        GameObjectManager.Instance.GetMapObjectData(msg.id)?.person?.fashion = msg;
    }
}
