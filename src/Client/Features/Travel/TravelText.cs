namespace Kel;

internal enum TravelText
{
    NoWay = 1099010,
    TooHeavyForWind = 1099011,
    JumpQuestion = 720321,
    ShoesUnlimited = 580064,
    NoShoeOnEscort = 722044,
    LevelSuffix = 700691,
    SpotEquipment = 700220,
    SpotExperience = 700221,
}
