/*
 * Logs, then asks the server to quit the instance held in msgScene.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void SendLeaveInstance()
    {
        Log.Error("客户端主动发送离开副本！！！！！！！！！！！！");
        new ReqQuitInstanceMessage { id = SceneManager.Instance.msgScene.instanceID }.Send();
    }
}
