namespace Kel;

/// <summary>The columns of the behaviour table: what a status forbids or interrupts.</summary>
public enum RoleBehavior
{
    Nochange = 1,
    NoInitiativeMove = 2,
    NoMove = 3,
    NoSkill = 4,
    NoUseItem = 5,
    NoRide = 6,
    NoJump = 7,
    NoChangeMap = 8,
    NoChoose = 9,
    NoTurn = 10,
    NoEscort = 11,
    BreakMove = 12,
    BreakSing = 13,
    BreakRide = 14,
    BreakJump = 15,
    BreakTurn = 16,
    BreakEscort = 17,
    NoSit = 18,
    NoGather = 19,
}
