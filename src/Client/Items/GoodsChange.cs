namespace Kel;

/// <summary>What the player's containers tell their windows about an item.</summary>
public enum GoodsChange
{
    Changed = 1,
    Removed = 2,

    // The game tells of neither; scripts may.
    Added = 3,
    TakenOff = 4,
}
