namespace Kel;

/// <summary>Why the local player's fight attributes have changed.</summary>
public enum EFightChageReason
{
    INIT = 0,
    BASE = 1,
    EQUIP = 2,
    BUFF = 3,
    SKILL = 4,
    HERO = 5,
    HERO_FORMATION = 6,
    HORSE = 7,
    STRENGTHEN = 8,
    RECAST = 9,
    INLAY = 10,
    UPSATR = 11,
    SUIT = 12,
    REALM = 13,
    Title = 14,
    Treasure = 18,
}
