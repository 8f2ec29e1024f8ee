namespace Kel;

public sealed partial class UIManager
{
    // What the bag lists for compounding, and what it picks for resolving.
    public bool showCompound;

    public int showResolveQuality = 2;
    public int showResolveDomLevel = 9;
    public int showResolveStar;

    public bool OpenForgeUI(EForgeType type, int equipPos = 0) => OpenWindow(UI_ID_ENUM.UI_Forge, type, equipPos);
}
