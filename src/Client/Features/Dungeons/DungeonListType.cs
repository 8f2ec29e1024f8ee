/*
 * Numbers the dungeon lists apart from DungeonType: MATERIAL is 3 here, 2 there.
 */
namespace Kel;

/// <summary>The lists of dungeons.</summary>
public enum DungeonListType
{
    NONE = 0,
    PERSONAL = 1,
    TEAM = 2,
    MATERIAL = 3,
    HERO = 4,
    LDT = 10,
    TTJJC = 11,
    FOL = 12,
    DFJJC = 28,
}
