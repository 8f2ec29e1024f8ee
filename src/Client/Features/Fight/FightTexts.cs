namespace Kel;

/// <summary>The texts of the skill panel, the target's head, buffs, gains and death.</summary>
public enum FightTexts
{
    CannotJumpNow = 690021,
    ItemCooling = 700213,
    BuffLevel = 700489,
    OwnerPrefix = 700504,
    BeadGain = 700766,
    CultivationGain = 700833,
    NotOpenYet = 720148,
    MapForbidsJumps = 720316,
    HeroCannotJump = 720319,
    HeroCannotDodge = 720323,
    NothingToFight = 720325,
    SecondsToRevive = 740804,
    ReviveLocked = 740812,
    ReviveCost = 740813,
    OpensAtLevel = 740937,
    OpensAtStar = 740938,
    PkModeWait = 745007,
    NoItemsInBattle = 831401,
}
