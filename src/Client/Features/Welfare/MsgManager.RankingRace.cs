using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void ReqShowChongBangListMessage()
    {
        new ReqShowListMessage().Send();
        WindowWaitServer._Open();
    }
}
