using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>So many lists are to bring the open window up to date, and not to open one that has been closed meanwhile.</summary>
    private int _refreshingRaces;

    public void ReqShowChongBangListMessage()
    {
        _refreshingRaces = 0;
        new ReqShowListMessage().Send();
        WindowWaitServer._Open();
    }

    internal void RefreshRaces()
    {
        _refreshingRaces++;
        new ReqShowListMessage().Send();
    }

    public void ReqShowChongBangTopMessage(int group) => new ReqShowTopMessage { group = group }.Send();

    public void ReqChongBangLingquMessage(int hid) => EventModule.Race.Claim(hid: hid);

    [MessageHandler]
    public void OnShowChongBangListMessage(ResShowListMessage msg)
    {
        WindowWaitServer.HideWaitUI();
        if (_refreshingRaces > 0)
        {
            _refreshingRaces--;
            if (UIChongBang.Instance is { Object.ActiveInHierarchy: true } open) open.Refresh(msg.datas);
            return;
        }

        UIChongBang.ShowListDatas = msg;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ChongBang);
    }
}
