namespace Kel;

/// <summary>What the showcase of new things shows.</summary>
public enum EEXhibitionType
{
    EET_Weapon = 1,
    EET_Fashion = 2,
    EET_Hero = 3,
    EET_Mount = 4,
}
