using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void ReqShowChongBangListMessage()
    {
        new ReqShowListMessage().Send();
        WindowWaitServer._Open();
    }

    public void ReqShowChongBangTopMessage(int group) => new ReqShowTopMessage { group = group }.Send();

    public void ReqChongBangLingquMessage(int hid) => EventModule.Race.Claim(hid: hid);

    [MessageHandler]
    public void OnShowChongBangListMessage(ResShowListMessage msg)
    {
        WindowWaitServer.HideWaitUI();
        UIChongBang.ShowListDatas = msg;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ChongBang);
    }
}
