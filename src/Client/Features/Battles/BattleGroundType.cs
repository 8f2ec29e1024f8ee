namespace Kel;

/// <summary>A matched battleground has the number of players on each side.</summary>
public enum BattleGroundType
{
    NULL = 0,
    OneVsOne = 1,
    ThreeVsThree = 3,
    FiveVsFive = 5,
    DianFeng = 11,
    TianYi = 12,
    LuanDou = 13,
    FifteenVsFifteen = 15,
    TianTiJJC = 999,
}
