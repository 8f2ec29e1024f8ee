namespace Kel;

/// <summary>The table of message handlers, and the builders of requests.</summary>
public sealed partial class MsgManager : MonoSingleton<MsgManager>
{
    public void Offline()
    {
    }

    public void SendReqLoginOutGame(int outType)
    {
    }
}
