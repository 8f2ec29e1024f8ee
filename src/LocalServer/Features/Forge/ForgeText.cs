/*
 * Numbers of the texts the forge answers with. InlayFeature also casts some of them to an outcome,
 * which reaches the client as a state.
 */
namespace Kel.LocalServer;

public enum ForgeText
{
    NothingWorn = 1160001,
    AtTheTop = 1160002,
    RealmTooLow = 1160003,
    StrengtheningFailed = 1160004,
    Outdated = 1160005,
    NothingToRecast = 1160006,
    BadLocks = 1160007,
    NothingToTake = 1160008,
    NoFurtherSuit = 1160009,
    NoRecipe = 1160010,
    WrongMaterials = 1160011,
    ComposingFailed = 1160012,
    EmptyHole = 1160013,
    NoBetterGem = 1160014,
    SuitRefunded = 1160015,
    SlotsFailed = 1160016,
}
