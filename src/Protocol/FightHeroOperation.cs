namespace Kel;

/// <summary>What becomes of a hero's place among those that fight.</summary>
public static class FightHeroOperation
{
    public const int Place = 1;
    public const int Withdraw = 2;
}
