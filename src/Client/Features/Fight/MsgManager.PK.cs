/*
 * Sends the wish for a PK mode and takes in the server's reports of modes. Sending changes nothing
 * here; a role's state changes when ChangePKStateMessage runs.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    internal const int RedName = 2;

    private const int PlainName = 1;

    public void SendPKModel(int type)
    {
        Log.Info($"状态切换切换到 == {type}");
        new ReqChangePKStateMessage { pkState = type }.Send();
    }

    [MessageHandler]
    public void ChangePKStateMessage(ResChangePKStateMessage msg)
    {
        Log.Info($"状态切换,罪恶值{msg.sinvalue}");
        if (Registry.GetRoleObject(msg.personId) is { } role)
        {
            role.PkStateType = (PkStateType)msg.pkState;
            role.Attribute.pkState = msg.pkState;
            role.sinvalue = msg.sinvalue;
            if (msg.pkName is PlainName or RedName) role.SetPkName(msg.pkName);
        }

        // Subscribers get the state without its owner, even when the role is not registered.
        DelegateManager.PKstatechange?.Invoke(msg.pkState);
    }
}
