using static Kel.ECharaType;

namespace Kel;

/// <summary>
/// A page of the character window. A feature adds its own by keeping a place of the panel's name in UICharacter.xml.
/// </summary>
/// <param name="Panel">The child that is opened with the page, and closed with any other.</param>
/// <param name="Tab">The tab that is lit.</param>
/// <param name="Bag">The <see cref="BagMode"/>: what the bag beside it is for; 0 without the bag.</param>
/// <param name="ShowsEquipment">The slots and the figure fill the left half.</param>
/// <param name="Template">What takes the panel's place when the page is first shown, so that the window
/// opens without it.</param>
internal sealed record CharacterPage(
    ECharaType Type, string? Panel, string Tab, CharacterText Title, string TitleSprite,
    int Bag = 0, bool ShowsEquipment = false, string? Template = null)
{
    public static readonly CharacterPage[] All =
    [
        new(ECT_CHARACTER, "UI_002CharactercDetail", "character", CharacterText.Character, "juese", ShowsEquipment: true),
        new(ECT_BACKPACKAGE, null, "packageBtn", CharacterText.Bag, "beibao", BagMode.Bag, ShowsEquipment: true),
        new(ECT_FASHION, "UI_CharacterFashion", "fashion", CharacterText.Looks, "waiguan", Template: "FashionPage"),
        new(ECT_COMPOUND, "UI_compound", "compound", CharacterText.Looks, "hecheng", BagMode.Compound, Template: "CompoundPanel"),
        new(ECT_RESOLVE, "UI_resolve", "packageBtn", CharacterText.Bag, "ronglian", BagMode.Resolve, Template: "ResolvePanel"),
        new(ECT_SHOP, "UIShop", "packageBtn", CharacterText.Bag, "shangdian", BagMode.Buy, Template: "NpcShop"),
        new(ECT_Inventory, "UI_Inventory", "packageBtn", CharacterText.Bag, "beibao", BagMode.Warehouse, Template: "Warehouse"),
        new(ECT_Peakedness, "UI_Peakedness", "peakedness", CharacterText.Looks, "juese", Template: "PeakPage"),
        new(ECT_Compare, "UI_Compare", "compareBtn", CharacterText.Looks, "juese", Template: "CharacterComparison"),
    ];

    /// <summary>The page that a click on this tab shows.</summary>
    public static CharacterPage? OfTab(string name) => Array.Find(All, page => page.Tab == name);

    public static CharacterPage? Of(ECharaType type) => Array.Find(All, page => page.Type == type);
}
