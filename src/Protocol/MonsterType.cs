namespace Kel;

/// <summary>The kinds of object that the server makes from the monster table.</summary>
public enum MonsterType
{
    NONE = 0,
    MONSTER = 1,
    BOSS = 2,
    NPC = 3,
    HIDE = 4,
    GATHER = 5,
    TRAP = 6,
    TOWER = 7,
    DOOR = 8,
    BLOCK = 9,
    SHOPNPC = 10,
    WEAK = 11,
    EFFECT = 12,
    GRAVESTONE = 13,
    KYLIN = 14,
    TREASURE = 15,
    UNIONBOSS = 16,
    FLAG = 17,
    BOX = 18,
    Other = 100,
}
