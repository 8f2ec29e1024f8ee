using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private long _lookedFor;

    /// <summary>
    /// Asks for another player's details. What they open is set in <see cref="UIManager.openTipsType"/>.
    /// </summary>
    public void ReqSelectPlayerAttributeMessage(long playerId, int targetServ)
    {
        _lookedFor = playerId;
        new ReqSelectPlayerAttributeMessage { playerID = playerId, targetServer = targetServ }.Send();
        Log.Error($"发送查看玩家信息请求，玩家ID:{playerId}");
    }

    /// <summary>Whether that player's details were asked for; true once for each request.</summary>
    internal bool TakeLookRequest(long playerId)
    {
        if (_lookedFor != playerId) return false;

        _lookedFor = 0;
        return true;
    }
}
