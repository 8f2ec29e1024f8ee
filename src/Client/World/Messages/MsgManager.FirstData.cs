using com.proto;

namespace Kel;

// A role's data come in groups, for which their features ask.
public sealed partial class MsgManager
{
    private const float ListWaitSeconds = 2;
    private const int LateRoleData = 19;

    public void LoadPlayerData(int type) => new ReqLoadPlayerDataMessage { type1 = type }.Send();

    [On(Order.Late, 1)]
    private void AskForLateData(WorldEntered _) => LoadPlayerData(LateRoleData);
}
