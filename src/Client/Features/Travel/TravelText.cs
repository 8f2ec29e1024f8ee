/*
 * Names the travel texts by number; callers get the wording through Format.
 */
namespace Kel;

internal enum TravelText
{
    NoWay = 1099010,
    LineFull = 1050017,
    TooHeavyForWind = 1099011,
    NoShoeHere = 1099131,
    JumpQuestion = 720321,
    ShoesUnlimited = 580064,
    NoShoeOnEscort = 722044,
    LevelSuffix = 700691,
    SpotEquipment = 700220,
    SpotExperience = 700221,
}
