using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>Asks for the whole list, by naming no entry as known.</summary>
    public void ReqResourceRecoveryListMessage() => new ReqResourceRecoveryListMessage().Send();

    public void ReqRecoveryResourceMessage(int id, bool recoveryAll) => new ReqRecoveryResourceMessage { id = id, recoveryAll = recoveryAll }.Send();
}
