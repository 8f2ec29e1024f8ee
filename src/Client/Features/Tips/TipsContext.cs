/*
 * Decides which buttons, comparison and sideways shift the item tips get, judged by the place they
 * were opened from. Of looks a ShowType up in a static table of contexts. ButtonsOf then runs the
 * context's ForItem rule for an owned item, or hands back the fixed ForKind set when there is only
 * a template. The rules join flags through When and read the template's columns, the item's state
 * and, in places, the player or the unlocked functions.
 */
using static Kel.ShowType;

namespace Kel;

/// <summary>The buttons of the tips, named as their objects are.</summary>
[Flags]
public enum TipsButtons
{
    /// <summary>
    /// The member names are parsed at run time from the names of the button objects, in ShowButtons
    /// and on a click. A button object whose name has no member here makes Enum.Parse throw.
    /// </summary>
    None = 0,
    equipBtn = 1 << 0,
    flauntBtn = 1 << 1,
    strengthBtn = 1 << 2,
    smeltBtn = 1 << 3,
    sellBtn = 1 << 4,
    dropBtn = 1 << 5,
    unEquipBtn = 1 << 6,
    use = 1 << 7,
    addIn = 1 << 8,
    removeOut = 1 << 9,
    putawayBtn = 1 << 10,
    buyBtn = 1 << 11,
    CompoundBtn = 1 << 12,
    batchUse = 1 << 13,
    deposit = 1 << 14,
    get = 1 << 15,
    pop = 1 << 16,
    drug = 1 << 17,
}

/// <summary>What the place from which tips were opened means for them.</summary>
/// <param name="ForItem">The buttons of an owned item.</param>
/// <param name="ForKind">The buttons of a mere kind of item.</param>
/// <param name="Compares">The kinds beside which the worn item of the same slot is shown.</param>
/// <param name="Shift">Moves the tips sideways, off the window that they belong to.</param>
internal sealed record TipsContext(
    Func<Goods, GoodsTemplate, TipsButtons> ForItem, TipsButtons ForKind = TipsButtons.None, int[]? Compares = null, float Shift = 0)
{
    /// <summary>A second kind of item that is worn.</summary>
    public const int Accessory = 7;

    /// <summary>
    /// The ExperiencePearState at which a bead is used instead of equipped.
    /// </summary>
    public const int FullBead = 2;

    private const int SellingFunction = 7;

    /// <summary>
    /// Values of s_subType whose use button ButtonsOf takes away again, whatever the context's rule
    /// has granted.
    /// </summary>
    private static readonly int[] NeverUsed = [503, 1104];
    /// <summary>
    /// Static fields are initialised in textual order, so this has to stand above Comparing and the
    /// table, which are built from it.
    /// </summary>
    private static readonly TipsContext Plain = new(Always(TipsButtons.None));
    private static readonly TipsContext Comparing = Plain with { Compares = [GoodsKind.Equipment] };

    // A context that is not listed only shows the item.
    private static readonly Dictionary<ShowType, TipsContext> Table = new()
    {
        [SHOW_COMPER] = Comparing,
        [SHOW_OTHER] = Comparing,
        [SHOW_Auction] = Comparing,
        [SHOW_PACKAGE] = new(InBag, Compares: [GoodsKind.Equipment, Accessory]),
        [SHOW_EQUIP] = new(InSlot),
        [SHOW_CompoundGrid] = new(Always(TipsButtons.addIn), TipsButtons.addIn, Shift: -180),
        [SHOW_CompoundMaterial] = new(Always(TipsButtons.removeOut), TipsButtons.removeOut, Shift: -360),
        [SHOW_CompoundMiddle] = Plain with { Shift = -360 },
        [SHOW_CHATMAIL] = new(Always(TipsButtons.addIn), TipsButtons.addIn),
        [Show_AUTOFIGHTMED] = new(Always(TipsButtons.use)),
        [SHOW_AUCTION_PUTAWAY] = new(Always(TipsButtons.putawayBtn)),
        [SHOW_AUCTION_BUY] = new(Always(TipsButtons.buyBtn)),
        [SHOW_MAIN_UI] = new(OnMainScreen),
        [Show_Inventory] = new(Always(TipsButtons.pop)),
        [Show_Inventory_Package] = new(Always(TipsButtons.deposit)),
    };

    /// <summary>Whose slot was clicked.</summary>
    public static RoleObject SlotOwner => UICharacter.Instance?.role ?? Player.MainPlayer;

    public static TipsContext Of(ShowType type) => Table.GetValueOrDefault(type, Plain);

    public static bool IsBead(GoodsTemplate row) => row.q_Equiptype == (int)EquipPos.EXP_BEAD;

    public static bool IsBloodstone(GoodsTemplate row) =>
        row is { Type: GoodsKind.Bloodstone, s_subType: HoleType.Any };

    /// <summary>
    /// ForItem runs only with an item, so the rules needn't check for null. The mask comes last: an
    /// item with q_use 1 and s_subType 503 gets the use flag from InBag and loses it here, while
    /// its other flags stay.
    /// </summary>
    public TipsButtons ButtonsOf(Goods? item, GoodsTemplate row) =>
        item is null ? ForKind : ForItem(item, row) & ~When(NeverUsed.Contains(row.s_subType), TipsButtons.use);

    private static Func<Goods, GoodsTemplate, TipsButtons> Always(TipsButtons buttons) => (_, _) => buttons;

    private static TipsButtons When(bool holds, TipsButtons buttons) => holds ? buttons : TipsButtons.None;

    private static TipsButtons InBag(Goods item, GoodsTemplate row)
    {
        // A bead ignores q_use and q_equip. Until it is full it can be equipped, and dropped if
        // s_discard is 0; once full it can only be used, and neither equipped nor dropped. The
        // remaining flags don't depend on its being a bead.
        bool isBead = IsBead(row);
        bool isFull = isBead && item.ExperiencePearState == FullBead;
        return When(isBead ? isFull : row.q_use == 1, TipsButtons.use)
            | When(isBead ? !isFull : row.q_equip == 1 && !item.IsExpired, TipsButtons.equipBtn)
            | When(row.s_discard == 0 && !isFull, TipsButtons.dropBtn)
            | When(row.q_compound == 1, TipsButtons.CompoundBtn)
            | When(IsBloodstone(row), TipsButtons.strengthBtn)
            | When(row.q_auctionType != 0 && !item.bBind && !item.IsCdTime, TipsButtons.putawayBtn)
            | When(row.s_sell == 1 && DataManager.Instance.FunctionCanUse(SellingFunction), TipsButtons.sellBtn)
            | When(CommonGotoTemplateData.GetCommonGotos(row.q_id) is [_, ..], TipsButtons.get)
            | When(row.s_subType == Player.LastingMedicine, TipsButtons.drug);
    }

    /// <summary>
    /// Somebody else's slot gives no buttons at all. On the player's own, the two excepted
    /// positions can be taken off but not strengthened.
    /// </summary>
    private static TipsButtons InSlot(Goods item, GoodsTemplate row) => When(
        SlotOwner == Player.MainPlayer,
        TipsButtons.unEquipBtn
            | When((EquipPos)row.q_Equiptype is not (EquipPos.EXP_Baby or EquipPos.Wedding_Ring), TipsButtons.strengthBtn));

    private static TipsButtons OnMainScreen(Goods item, GoodsTemplate row) =>
        IsBead(row)
            ? TipsButtons.unEquipBtn | When(item.ExperiencePearState == FullBead, TipsButtons.use)
            : TipsButtons.strengthBtn;
}
