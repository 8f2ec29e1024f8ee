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

    /// <summary>During an outage the server may have opened the function that the main screen still promises.</summary>
    [On]
    private static void PreviewNext(RoleReceived received)
    {
        if (WindowMain.isShow) DelegateManager.UpdateFunciotnNotice?.Invoke(received.Record.functionId);
    }
}
