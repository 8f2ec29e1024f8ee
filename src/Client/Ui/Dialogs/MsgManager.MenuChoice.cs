using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <param name="server">Of the menu that offered the choice; -1 when there was none.</param>
    public void SendReqMenuChoice(MenuChoice menuChoice, int server) =>
        new ReqMenuChoiceMessage { MenuChoice = menuChoice, server = server == -1 ? 0 : server }.Send();
}
