/*
 * Stores the newest ranking before raising LDTRankListUpdate, which carries no data, so listeners
 * read it from LDTRankInfo.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    public ResLDTRankInfoMessage LDTRankInfo = new();

    [MessageHandler]
    public void ResLDTRankInfoMessage(ResLDTRankInfoMessage msg)
    {
        Log.Error($"收到锁妖塔排行榜消息类型！{msg.RankType}");
        LDTRankInfo = msg;
        DelegateManager.LDTRankListUpdate?.Invoke();
    }
}
