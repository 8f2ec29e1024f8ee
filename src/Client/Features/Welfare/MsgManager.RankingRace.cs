/*
 * Sends the requests of the ranking race and opens its window once the list arrives. Asking for
 * the list puts up the wait window, which the handler of the answer takes down before it opens
 * UI_ChongBang.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const int RankingRaceModule = 1;

    public void ReqShowChongBangListMessage()
    {
        new ReqShowListMessage().Send();
        WindowWaitServer._Open();
    }

    public void ReqShowChongBangTopMessage(int group) => new ReqShowTopMessage { group = group }.Send();

    public void ReqChongBangLingquMessage(int hid) => new ReqLingquMessage { moduleType = RankingRaceModule, hid = hid }.Send();

    [MessageHandler]
    public void OnShowChongBangListMessage(ResShowListMessage msg)
    {
        WindowWaitServer.HideWaitUI();

        // LATER(events): UIChongBang.ShowListDatas = msg
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ChongBang);
    }
}
