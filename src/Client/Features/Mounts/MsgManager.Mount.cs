using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <param name="useType">1 gets on, 2 gets off.</param>
    public void ReqRideMountMessage(int mountId, int useType) => new ReqRideMountMessage { MountID = mountId, UsedType = useType }.Send();
}
