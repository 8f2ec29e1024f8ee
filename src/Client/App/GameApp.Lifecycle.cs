namespace Kel;

public sealed partial class GameApp
{
    public void ReturnLogin(bool selectRole, bool sendLoginOutMsg, bool CallSdkLoginOut)
    {
    }

    public void CreateGateConnect(bool forceConnect)
    {
    }
}
