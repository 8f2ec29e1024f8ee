namespace Kel;

public sealed partial class UIManager
{
    /// <summary>The window opens with the server's list of races.</summary>
    [OpensLink(UI_ID_ENUM.UI_ChongBang)]
    private static bool OpenRaceLink(Link link)
    {
        MsgManager.Instance.ReqShowChongBangListMessage();
        return true;
    }
}
