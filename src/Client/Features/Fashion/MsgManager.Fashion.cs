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
