/*
 * Names the numbers of the character features' texts; callers turn a member into words with
 * Format, passing values where needed.
 */
namespace Kel;

internal enum CharacterText
{
    Level = 700235,
    Looks = 700404,
    Character = 700417,
    Bag = 700418,
    StrengthTier = 700495,
    StrengthTotal = 700747,
    Reached = 700748,
    StrengthButton = 700752,
    Id = 700765,
    None = 700784,
    RoleId = 700856,
    RoleIdHelp = 700857,
    StarTotal = 700941,
    NextTier = 700947,
    WorldLevelRule = 701020,
    StarTier = 701047,
    Offline = 1170001,
    HasLeft = 1170002,
}
