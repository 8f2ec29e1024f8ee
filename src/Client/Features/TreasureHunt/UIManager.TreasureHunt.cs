/*
 * Opens the window that a treasure hunt link names, passing its first value, or 0 if that is null.
 */
namespace Kel;

public sealed partial class UIManager
{
    [OpensLink(UI_ID_ENUM.UI_DiscoveringTreasures)]
    private bool OpenTreasureHuntLink(Link link) => OpenWindow(link.Window, link[0] ?? 0);
}
