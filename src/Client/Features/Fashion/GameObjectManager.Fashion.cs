using com.proto;

namespace Kel;

public static class FashionWish
{
    public const int Unlock = 1;
    public const int CabinetData = 2;
    public const int Buy = 3;
    public const int Wear = 4;
    public const int TakeOff = 5;
    public const int RaiseCabinet = 6;
}

public sealed partial class MsgManager
{
    /// <param name="type"><see cref="FashionWish"/>.</param>
    public void ReqTreasurePavilionMessage(int modelId, int type)
    {
        new ReqTreasurePavilionMessage { modelID = modelId, type = type }.Send();
        Log.Info($"发送珍宝阁升级请求，ID{modelId}类型{type}");
    }
}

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
        GetRoleObject(msg.id)?.SetFashionData(msg);
        DelegateManager.FashionDataUpdate?.Invoke(FashionNews.State);
        GetMapObjectData(msg.id)?.person?.fashion = msg;
    }
}
