namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial struct BaseAbility
{
    public void Parse(IEnumerable<AddonInfo> addons)
    {
        foreach (AddonInfo addon in addons) Write((EGOODS_ADDON_PRO)addon.type, addon.min, addon.max);
        ClearNegative();
    }
}
