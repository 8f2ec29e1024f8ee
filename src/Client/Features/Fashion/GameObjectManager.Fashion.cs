/*
 * Handles the fashion messages on the game object manager: the list and the cabinet's figures go
 * to FashionManager, worn looks go to the role with the message's id, and FashionDataUpdate tells
 * the windows once these have the data.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    [MessageHandler]
    public void ResFashionListMessage(ResFashionListMessage msg)
    {
        FashionManager.Instance.SetData(msg);
        DelegateManager.FashionDataUpdate?.Invoke(msg.type);
        Log.Error("收到时装数据消息");
    }

    [MessageHandler]
    public void ResTreasurePavilionMessage(ResTreasurePavilionMessage msg)
    {
        FashionManager fashions = FashionManager.Instance;
        fashions.treLevel = msg.treLevel;
        fashions.consumeList = PayGood.GetPayGoodNew(msg.cost, ',', ':');
        DelegateManager.FashionDataUpdate?.Invoke(FashionNews.Cabinet);
        Log.Error("收到珍宝阁数据消息");
    }

    /// <summary>The models follow the list of worn artifacts, which comes first.</summary>
    [MessageHandler]
    public void ResOnFashionPosMessage(ResOnFashionPosMessage msg)
    {
        // A role or map record that isn't there is skipped, and the news still goes out.
        GetRoleObject(msg.id)?.SetFashionData(msg);
        DelegateManager.FashionDataUpdate?.Invoke(FashionNews.State);
        GetMapObjectData(msg.id)?.person?.fashion = msg;
    }
}
