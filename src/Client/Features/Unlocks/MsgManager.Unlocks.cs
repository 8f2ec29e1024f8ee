using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void SendPersonAttributeChangeMessage(AttributeChanged attr)
    {
        Log.Info($"发送功能开启了 ID{attr.changevalue}");
        new ReqPersonAttributeChangeMessage { attr = attr }.Send();
    }

    [On]
    private static void CheckLevel(MapShown _)
    {
        DataManager.Instance.CheckFunction(NewFunType.LEVEL, Player.MainPlayer.Level);
        DataManager.Instance.StartGuidesOfItems();
    }
}
