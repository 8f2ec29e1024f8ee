/*
 * Opens the ranking window directly, whereas a worship link only sends a request and returns true
 * at once.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool OpenRankUI(int page, int sortType) => OpenWindow(UI_ID_ENUM.UI_Rank, page, sortType);

    // The answer opens the window.
    [OpensLink(UI_ID_ENUM.UIWorship)]
    private static bool OpenWorshipLink(Link _)
    {
        MsgManager.Instance.SendReqGetAdoreInfoMessage();
        return true;
    }
}
