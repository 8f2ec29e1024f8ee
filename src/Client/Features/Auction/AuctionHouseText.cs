/*
 * Numbers the texts that the auction house's code formats into labels or shows as toasts.
 */
namespace Kel;

/// <summary>
/// Some take arguments: Page the current page and the total, ConfirmPurchase a total price, Step
/// and Stars a number in words.
/// </summary>
internal enum AuctionHouseText
{
    Quality = 701030,
    Step = 701031,
    Stars = 701032,
    AnyQuality = 701039,
    AnyStep = 701040,
    AnyStars = 701041,
    UnitPrice = 710607,
    TotalPrice = 710608,
    EmptySlot = 710614,
    ConfirmPurchase = 710615,
    LeastPrice = 726007,
    Fee = 726008,
    FreeSlots = 726016,
    PriceTooLow = 726051,
    SellAtLeastOne = 726052,
    PriceTooHigh = 726053,
    PutUp = 726054,
    Withdrawn = 726055,
    ConfirmWithdrawal = 726056,
    BuyAtLeastOne = 726057,
    NoKeyword = 726058,
    Page = 726059,
    FiltersReset = 727217,
    NotTradable = 1290217,
}
