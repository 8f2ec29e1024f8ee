/*
 * Opens the detail window for a record, and the calendar from a link's numbers.
 */
using com.proto;

namespace Kel;

public sealed partial class UIManager
{
    public bool OpenActiveDetailUI(ActivityInfo info) => OpenWindow(UI_ID_ENUM.UI_ActiveDetail, info);

    [OpensLink(UI_ID_ENUM.UI_ActivityNew)]
    private bool OpenActivityLink(Link link) => OpenWindow(link.Window, link.Numbers(most: 3));
}
