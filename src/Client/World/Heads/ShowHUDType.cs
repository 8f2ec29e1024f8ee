namespace Kel;

/// <summary>Where a floating text starts, and so how it moves.</summary>
public enum ShowHUDType
{
    CENTER = 0,
    TOPLEFT = 1,
    TOPRIGHT = 2,
    BOTTOMLEFT = 3,
    BOTTOMRIGHT = 4,
    TALK = 5,
    LEFT = 6,
    RIGHT = 7,
}
