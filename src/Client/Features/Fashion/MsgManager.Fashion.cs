/*
 * Sends the one request that serves both unlocking or wearing a fashion and raising the cabinet,
 * for which modelId is 0.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <param name="type"><see cref="FashionWish"/>.</param>
    public void ReqTreasurePavilionMessage(int modelId, int type)
    {
        new ReqTreasurePavilionMessage { modelID = modelId, type = type }.Send();
        Log.Info($"发送珍宝阁升级请求，ID{modelId}类型{type}");
    }
}
