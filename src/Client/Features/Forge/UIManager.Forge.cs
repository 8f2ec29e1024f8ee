/*
 * Opens the forge and compose windows, directly or from a link, and holds the choices for
 * compounding and resolving.
 */
namespace Kel;

public sealed partial class UIManager
{
    // What the bag lists for compounding, and what it picks for resolving.
    public bool showCompound;

    public int showResolveQuality = 2;
    public int showResolveDomLevel = 9;
    public int showResolveStar;

    public bool OpenForgeUI(EForgeType type, int equipPos = (int)EquipPos.WEAPON) =>
        OpenWindow(UI_ID_ENUM.UI_Forge, type, equipPos);

    /// <summary>
    /// Numbers that the link leaves out become type 0 and the weapon slot.
    /// </summary>
    [OpensLink(UI_ID_ENUM.UI_Forge)]
    private bool OpenForgeLink(Link link) => OpenForgeUI((EForgeType)(link[0] ?? 0), link[1] ?? (int)EquipPos.WEAPON);

    [OpensLink(UI_ID_ENUM.UI_Compose)]
    private bool OpenComposeLink(Link link) => OpenWindow(link.Window, link.Numbers(most: 6));
}
