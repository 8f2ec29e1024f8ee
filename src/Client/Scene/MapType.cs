/*
 * Tells kinds of map apart by fixed numbers, with NONE at -1, below the others.
 */
namespace Kel;

/// <summary>The kinds of map.</summary>
public enum MapType
{
    NONE = -1,
    PUBLIC = 0,
    INSTANCE = 1,
    PARTY = 2,
    ARENA = 3,
    TOWER = 4,
    BATTLE = 5,
    UNDERPLACE_PUBLIC = 6,
    ACTIVITY = 7,
    CAMP = 8,
    MirrorInstance = 9,
    Boss = 10,
    PersonBoss = 11,
    AngryBoss = 12,
}
