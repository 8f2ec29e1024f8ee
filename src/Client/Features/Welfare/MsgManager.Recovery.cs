using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>It names none as known, so the whole list comes.</summary>
    public void ReqResourceRecoveryListMessage() => new ReqResourceRecoveryListMessage().Send();

    public void ReqRecoveryResourceMessage(int id, bool recoveryAll) => new ReqRecoveryResourceMessage { id = id, recoveryAll = recoveryAll }.Send();
}
