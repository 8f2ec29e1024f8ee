using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void SendTransmitMessage(int type, int mapModelID = 0, Vector3 targetPosition = default) =>
        new ReqTransmitMessage { type = type, mapModelID = mapModelID, targetPosition = targetPosition.ToProtoVector3() }.Send();

    public void SendLeaveInstance() => new ReqQuitInstanceMessage { id = SceneManager.Instance.msgScene.instanceID }.Send();
}
