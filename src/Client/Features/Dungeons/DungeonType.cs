namespace Kel;

public enum DungeonType
{
    NONE = 0,
    EQUIP = 1,
    MATERIAL = 2,
    TEAM = 3,
    ACTIVITY = 4,
    ACTION = 5,
    BATTLE = 6,
    PARTY = 7,
    SURVIVE = 8,
    NEWROLE = 9,
    WORLD = 10,
    BONUS = 11,
    LOCKDEMONTOWER = 12,
    TianTiJJC = 25,
    RunTower = 26,
    FoodOfLove = 27,
    DFZC = 28,
    TianYiBattle = 29,
    LuanDouBattle = 30,
}

/// <summary>The last digit of a listed dungeon's id; the others are its group.</summary>
public enum DungeonDifficulty
{
    EASY = 1,
    DIFFICULT = 2,
}

/// <summary>How a dungeon is entered.</summary>
public enum DungeonFightType
{
    Alone = 1,
    TeamOfFive = 2,
    OtherTeam = 3,
    TowerAlone = 12,
}
