using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void ReqRankMessage(int rankType)
    {
        new ReqRankInfoMessage { RankType = rankType }.Send();
        Log.Info($"发送排行榜请求类型：{rankType}");
        WindowWaitServer.ShowWaitUI(ListWaitSeconds);
    }

    public void SendReqGetAdoreInfoMessage() => new ReqGetAdoreInfoMessage().Send();

    [MessageHandler]
    public void ResAdoreInfoMessage(ResAdoreInfoMessage msg) => DelegateManager.OnResAdoreInfoMessage?.Invoke(msg);
}
