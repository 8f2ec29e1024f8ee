/*
 * Names texts by their numeric ids, which callers turn into strings, as the item cell does with
 * Steps.Format.
 */
namespace Kel;

/// <summary>The texts of the bag and its small windows.</summary>
internal enum GoodsText
{
    /// <summary>
    /// Stands apart from the run 700469 to 700472 of the other refusals, so counting on from
    /// InlayRefused4 doesn't reach it.
    /// </summary>
    InlayRefusedLast = 609028,
    Sort = 700376,
    SortTooSoon = 700402,
    Shop = 700419,
    Warehouse = 700421,
    TooFewGems = 700425,
    OpenCells = 700429,
    OpenNextCell = 700430,
    FightPower = 700434,
    InlayRefused1 = 700469,
    InlayRefused2 = 700470,
    InlayRefused3 = 700471,
    InlayRefused4 = 700472,
    Resolve = 700477,
    Countdown = 700506,
    NotForSale = 700568,
    SellPrecious = 700569,
    Used = 700621,
    Gained = 700736,
    Wear = 700793,
    Use = 700794,
    ContributionGained = 700862,
    BreaksSuit = 701002,
    Steps = 701006,
    BackToBag = 724002,
    TenThousands = 740927,
    BuySoMany = 1140012,
    NewName = 1140023,
}
