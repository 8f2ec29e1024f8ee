namespace Kel;

/// <summary>The kinds of dungeon that the world treats in a way of their own.</summary>
public enum DungeonType
{
    None = 0,
    BATTLE = 6,
    TianTiJJC = 25,
    RunTower = 26,
    DFZC = 28,
}
