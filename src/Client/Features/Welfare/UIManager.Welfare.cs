/*
 * Opens the welfare window from a link, on the linked tab if given.
 */
namespace Kel;

public sealed partial class UIManager
{
    [OpensLink(UI_ID_ENUM.UI_Welfare)]
    private bool OpenWelfareLink(Link link) =>
        link[0] is { } tab ? OpenWindow(link.Window, (UIWelfare.ActivityType)tab) : OpenWindow(link.Window);
}
