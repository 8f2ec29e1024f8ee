namespace Kel;

/// <summary>The pages of the couple's window.</summary>
public enum FoodOfLoveUiType
{
    NULL = 0,
    INFO = 1,
    RING = 2,
    BABY = 3,
    DUNGEON = 4,
    BOX = 5,
}
