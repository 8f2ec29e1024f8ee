namespace Kel;

/// <summary>The pages of the character window.</summary>
public enum ECharaType
{
    ECT_CHARACTER = 0,
    ECT_BACKPACKAGE = 1,
    ECT_FASHION = 2,
    ECT_COMPOUND = 3,
    ECT_RESOLVE = 4,
    ECT_SHOP = 5,
    ECT_TITLE = 6,
    ECT_Inventory = 7,
    ECT_Peakedness = 8,
    ECT_Compare = 9,
}
