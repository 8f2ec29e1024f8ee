/*
 * Gives names to language ids, so a changed number shows another text; members fill labels and
 * toasts or say why a purchase is refused.
 */
namespace Kel;

/// <summary>The texts of the shops and their dialogs.</summary>
internal enum MallText
{
    SoldOut = 700143,
    FromLevel = 700785,
    Use = 700817,
    Buy = 700818,
    NoWares = 700836,
    NothingToSell = 700837,
    CounterEmpty = 700870,
    ConfirmPurchase = 700925,
    ConfirmSale = 743105,
    LeftInShop = 743118,
    Discount = 831328,
    LeftInMall = 831329,
    BoundGemsShort = 831334,
    CountNeeded = 1290136,
}
