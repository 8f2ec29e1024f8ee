using static Kel.EGOODS_ADDON_PRO;
using static Kel.EOCCUPATION;

namespace Kel;

/// <summary>One attribute bonus, written "type_min_max". Fight power weighs only <see cref="max"/>.</summary>
public sealed class AddonInfo
{
    public int type;
    public byte hide;
    public int flog;
    public int value1;
    public int value2;
    public int value3;
    public int min;
    public int max;
    public int nRandMaxVal;

    public AddonInfo()
    {
    }

    public AddonInfo(int type, int max) : this(type, 0, max)
    {
    }

    public AddonInfo(int type, int min, int max) => (this.type, this.min, this.max) = (type, min, max);

    private EGOODS_ADDON_PRO Kind => (EGOODS_ADDON_PRO)type;

    /// <summary>It makes its bearer stronger. The others, such as more experience, only count where items are compared.</summary>
    public bool IsStrength =>
        Kind is (>= MAX_HP and <= HP) or (>= PHY_STRIKE and <= MAGIC_REDICE) or (>= ATK_METAL and <= RES_EARTH);

    private bool IsWeighed => IsStrength || Kind is PVP_REDUCE or EXP_RATE or DROP_MONEY_RATE or MONSTER_DAMAGE or BOSSMONSTER_DAMAGE or PVP_DAMAGE
            or HIT_PRE or DODGE_PRE or CRIT_PRE or TOUGHNESS_PRE or STR_CRIT_PRE or RE_STR_CRIT_PRE;

    private bool IsPhysicalAttack => Kind is ATTACK or PHY_STRIKE or PHY_DEEP;

    private bool IsMagicAttack => Kind is MAGIC_ATTACK or MAGIC_STRIKE or MAGIC_DEEP;

    /// <summary>Null for a text without "_", and for the kind of attack that the occupation doesn't use.</summary>
    public static AddonInfo? ParsingStr(string text, int occupation)
    {
        if (text.Split('_') is not [var kind, var low, .. var rest]) return null;

        var addon = new AddonInfo(PackedText.IntOrZero(kind), PackedText.IntOrZero(low), PackedText.IntOrZero(rest.FirstOrDefault()));
        bool useless = addon.IsMagicAttack && FightsPhysically(occupation)
            || addon.IsPhysicalAttack && FightsWithMagic(occupation);
        return useless ? null : addon;
    }

    public static List<AddonInfo> GetAddonInfoList(string? text, int occupation) =>
        PackedText.IsNone(text)
            ? []
            : [.. text.Split(',').Select(entry => ParsingStr(entry, occupation)).OfType<AddonInfo>()];

    /// <summary>By kind; of two entries of one kind the later counts.</summary>
    public static Dictionary<EGOODS_ADDON_PRO, AddonInfo> AnalyticAddon(string? text)
    {
        var byKind = new Dictionary<EGOODS_ADDON_PRO, AddonInfo>();
        foreach (AddonInfo addon in GetAddonInfoList(text, (int)OC_ALL))
            byKind[addon.Kind] = addon;
        return byKind;
    }

    /// <summary>What the bonus adds to the fight power of an occupation.</summary>
    public static float GetAddonAtckValue(AddonInfo addon, int occupation)
    {
        bool useless = addon.IsPhysicalAttack && !FightsPhysically(occupation)
            || addon.IsMagicAttack && !FightsWithMagic(occupation);
        if (!addon.IsWeighed || useless && occupation != (int)OC_ALL) return 0;

        return addon.max * ForceTemplateData.forceDic.GetValueOrDefault(addon.Kind);
    }

    public static float TotalAtckValue(Dictionary<EGOODS_ADDON_PRO, AddonInfo> addons, int occupation)
    {
        float total = 0;
        foreach (AddonInfo addon in addons.Values)
            total += GetAddonAtckValue(addon, occupation);
        return total;
    }

    private static bool FightsPhysically(int occupation) =>
        (EOCCUPATION)occupation is OC_WARRIOR or OC_SHAMAN or OC_MADWARRIOR;

    private static bool FightsWithMagic(int occupation) => (EOCCUPATION)occupation is OC_MASTER or OC_MAGE;
}
