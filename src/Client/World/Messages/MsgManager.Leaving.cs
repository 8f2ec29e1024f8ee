using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void SendLeaveInstance() => new ReqQuitInstanceMessage { id = SceneManager.Instance.msgScene.instanceID }.Send();
}
