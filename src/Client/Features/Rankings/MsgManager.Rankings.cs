using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>So many infos are to bring the worship window up to date, and not to open one that has been closed meanwhile.</summary>
    private int _refreshingWorship;

    public void ReqRankMessage(int rankType)
    {
        new ReqRankInfoMessage { RankType = rankType }.Send();
        Log.Info($"发送排行榜请求类型：{rankType}");
        WindowWaitServer.ShowWaitUI(ListWaitSeconds);
    }

    /// <summary>The answer opens the worship window.</summary>
    public void SendReqGetAdoreInfoMessage()
    {
        _refreshingWorship = 0;
        new ReqGetAdoreInfoMessage().Send();
    }

    /// <summary>For the open window: the server answers each of its requests with the info.</summary>
    internal void RefreshWorship(IMessage request)
    {
        _refreshingWorship++;
        request.Send();
    }

    [MessageHandler]
    public void ResAdoreInfoMessage(ResAdoreInfoMessage msg)
    {
        bool isRefresh = _refreshingWorship > 0;
        if (isRefresh) _refreshingWorship--;
        if (DelegateManager.OnResAdoreInfoMessage is { } refresh) refresh(msg);
        else if (!isRefresh) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIWorship, msg);
    }
}
